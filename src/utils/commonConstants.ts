import { picture } from './tables/picture'
import type { LabelledValue, Records, Texts } from './tables/types'

export const DATE = 'YYYY-MM-DD'
export const DATE_TIME = 'YYYY-MM-DD HH:mm:ss'

export const GENDER: Texts = { 0: '男', 1: '女', 2: '-' }

/** Courier by its express type or the first two letters of a tracking number. */
export const expressMapping: Records<{ name: string; icon: string }> = {
  JD: { name: '京东', icon: picture('JDLogo.png') },
  SF: { name: '顺丰', icon: picture('SFLogo.png') },
}

/** Hours in which a courier picks up a model. */
export const defaultTimeRange: readonly string[] = [
  '08:00-09:00',
  '09:00-10:00',
  '10:00-11:00',
  '11:00-12:00',
  '12:00-13:00',
  '13:00-14:00',
  '14:00-15:00',
  '15:00-16:00',
  '16:00-17:00',
  '17:00-18:00',
  '18:00-19:00',
]

/** The two companies that a clinic holds money and points with. */
export const company_List: readonly LabelledValue[] = [
  { label: '棠岳云舟', value: 0 },
  { label: '棠岳澈', value: 1 },
]
