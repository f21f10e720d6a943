import type { ToothMarks } from '@/domain/denture/productStep/chart'

export type SideMark = Exclude<keyof ToothMarks, 'selected'>

/** How a tooth looks on the charts of a denture. */
export interface ToothLook {
  selected: boolean
  /** Its crown is one piece with that of the next tooth of the arch. */
  isJoined?: boolean
  /** The tooth itself takes no taps; its marks still do. */
  disabled?: boolean
  /** Not for what is being placed; a tap tells why. */
  dimmed?: boolean
  /** The marks that are offered at it, and whether they are set. */
  marks: Partial<Record<SideMark, boolean>>
}

export const SIDE_MARKS: Readonly<Record<SideMark, { icon: string; text: string }>> = {
  isConjoined: { icon: 'icon-relation', text: '连冠' },
  isExplant: { icon: 'icon-zhongzhiti', text: '植体' },
  isPostCore: { icon: 'icon-zhuanghe', text: '桩核' },
}
