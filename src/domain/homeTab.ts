import type { LabelledValue } from '@/utils/tableTypes'

export interface HomeButton {
  label: string
  url: string
  icon: string
  /** Which of the home answer's counts the badge shows. */
  markersName?: string
  /** Opens the recharge entry. */
  multi?: boolean
  /** Opens the picture analysis in the web-view page. */
  web?: boolean
}

export interface PictureAnalysis extends LabelledValue {
  icon: string
}

export const PICTURE_ANALYSIS: readonly PictureAnalysis[] = [
  { value: 1, label: '侧位分析', icon: 'icon-touyingceliang-01' },
  { value: 2, label: 'VTO分析', icon: 'icon-cemaofenxi' },
  { value: 3, label: '面型分析', icon: 'icon-mianxingfenxi-01' },
  { value: 4, label: '骨龄分析', icon: 'icon-gulingfenxi-01' },
]

/** Tabs over the plans to confirm; `type` is the order type, none for all. */
export const CONFIRM_CASE_TABS: readonly { label: string; type: number | null; count: number }[] = [
  { label: '全部', type: null, count: 0 },
  { label: '隐形正畸', type: 1, count: 0 },
  { label: '固定义齿', type: 2, count: 0 },
  { label: '托槽导板', type: 6, count: 0 },
  { label: '活动矫治器', type: 7, count: 0 },
  { label: '定制硅胶', type: 8, count: 0 },
]
