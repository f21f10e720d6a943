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

interface PictureAnalysis extends LabelledValue {
  icon: string
}

export const PICTURE_ANALYSIS: readonly PictureAnalysis[] = [
  { value: 1, label: '侧位分析', icon: 'icon-touyingceliang-01' },
  { value: 2, label: 'VTO分析', icon: 'icon-cemaofenxi' },
  { value: 3, label: '面型分析', icon: 'icon-mianxingfenxi-01' },
  { value: 4, label: '骨龄分析', icon: 'icon-gulingfenxi-01' },
]
