import { childData } from '@/domain/preferences/childData'
import { dentureTeethData } from '@/domain/preferences/dentureTeethData'
import { preferData } from '@/domain/preferences/preferData'
import type { PreferenceItem } from '@/domain/preferences/preferenceItem'
import { removeApplianceData } from '@/domain/preferences/removeApplianceData'
import { type OrderType, PRODUCT } from '@/domain/products'

export interface PreferenceType {
  orderType: OrderType
  text: string
  items: PreferenceItem[]
}

/** Each kind of case has preferences, a record and a tab of its own. */
export const preferenceTypes: PreferenceType[] = [
  { orderType: PRODUCT.aligner, text: '隐形正畸', items: preferData },
  { orderType: PRODUCT.denture, text: '固定义齿', items: dentureTeethData },
  { orderType: PRODUCT.appliance, text: '活动矫治器', items: removeApplianceData },
  { orderType: PRODUCT.child, text: '定制硅胶', items: childData },
]
