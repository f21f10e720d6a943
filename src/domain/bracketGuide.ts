import type { GuideSeries, GuideStyle } from '@/domain/records/brand'
import { picture } from '@/utils/picture'
import type { LabelledValue, Texts } from '@/utils/tableTypes'

/** Brackets from stock are ordered by their model. */
export const hasModel = (attrType = '') => ['a-1', 'a-2'].includes(attrType)

const USUAL_STYLE = 'a-2'

/** What a series offers, the usual style first. */
export function offeredStyles({ orderAttr = [] }: GuideSeries = {}): GuideStyle[] {
  const isUsual = ({ attrType }: GuideStyle) => Number(attrType === USUAL_STYLE)
  return orderAttr.filter(({ enable }) => enable).sort((one, other) => isUsual(other) - isUsual(one))
}

/** Corrected jaw (`corrDental`); appliances count their jaws differently (`DENTAL_JAW`). */
export const CORR_DENTAL_MAP: Texts = { 1: '全颌', 2: '上颌', 3: '下颌' }

interface ToothState extends LabelledValue<string> {
  border?: string
  icon?: string
}

/** `value` names the flag that the state sets on a tooth; `reset` only clears the others. */
export const TEETH_STATUS: readonly ToothState[] = [
  { label: '正常', value: 'reset' },
  { label: '缺失', value: 'missingTooth', border: 'switch-btn_dashed' },
  { label: '拔除', value: 'exelcymosisInfo', border: 'switch-btn_border', icon: 'iconfont icon-icon_bachu' },
  { label: '不可粘接', value: 'noStickTooth', border: 'switch-btn_border', icon: 'iconfont icon-icon_bukeniantie' },
  { label: '不可移动', value: 'noMoveTooth', border: 'switch-btn_border', icon: 'iconfont icon-icon_bukeyidong' },
]

/** What the guide's designer decides where the dentist has not; stored as an empty text. */
export const BY_DESIGNER = '由设计师分段'

/** How the guide of a jaw can be cut, as it is stored: with full-width commas. */
export const GUIDE_SEGMENTS = [BY_DESIGNER, '3-3，4-7', '1-1，2-3，4-7', '1-2，3-5，6-7', '1-3，4-5，6-7', '1-3，4-7']

/** "up-" or "down-" and the stored segmentation, whose commas are full-width, to its picture. */
export const GUID_IMAGE: Texts = {
  'up-3-3，4-7': picture('up-3-3.png'),
  'up-1-1，2-3，4-7': picture('up-1-1.png'),
  'up-1-2，3-5，6-7': picture('up-1-2.png'),
  'up-1-3，4-5，6-7': picture('up-1-3.png'),
  'up-1-3，4-7': picture('up-1-3-4-7.png'),
  'down-3-3，4-7': picture('down-3-3.png'),
  'down-1-1，2-3，4-7': picture('down-1-1.png'),
  'down-1-2，3-5，6-7': picture('down-1-2.png'),
  'down-1-3，4-5，6-7': picture('down-1-3.png'),
  'down-1-3，4-7': picture('down-1-3-4-7.png'),
}
