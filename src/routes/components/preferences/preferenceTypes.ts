import { childData } from '@/domain/preferences/childData'
import { dentureTeethData } from '@/domain/preferences/dentureTeethData'
import { preferData } from '@/domain/preferences/preferData'
import type { PreferenceItem } from '@/domain/preferences/preferenceItem'
import { removeApplianceData } from '@/domain/preferences/removeApplianceData'

export interface PreferenceType {
  orderType: number
  text: string
  items: PreferenceItem[]
}

export const APPLIANCE = 7

/** Each kind of case has preferences, a record and a tab of its own. */
export const preferenceTypes: PreferenceType[] = [
  { orderType: 1, text: '隐形正畸', items: preferData },
  { orderType: 2, text: '固定义齿', items: dentureTeethData },
  { orderType: APPLIANCE, text: '活动矫治器', items: removeApplianceData },
  { orderType: 8, text: '定制硅胶', items: childData },
]
