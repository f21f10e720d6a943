import type { LabelledValue, Texts } from '@/utils/tableTypes'

/** What the order is for; 1 and 4 ask for a custom tray too. */
export const ORDER_PROPERTY_MAP: Texts = { 0: '活动义齿', 1: '活动义齿', 2: '个性化托盘', 3: '全口义齿', 4: '全口义齿' }

export const ORDER_PROPERTY_LIST: readonly LabelledValue[] = [
  { label: '活动义齿', value: 0 },
  { label: '全口义齿', value: 3 },
  { label: '个性化托盘', value: 2 },
]

export const FULL_DENTURE_ORDER_PROPERTY: readonly number[] = [3, 4]
export const WITH_TRAY: readonly number[] = [1, 2, 4]

export const JAW_TYPE_OPTIONS: readonly LabelledValue[] = [
  { label: '全颌', value: 0 },
  { label: '上颌', value: 1 },
  { label: '下颌', value: 2 },
]

/** How the restorations of a jaw are designed. */
export const RESTORE_DESIGN_MAP: Texts = { 0: '整体设计', 1: '多个修复体设计' }
