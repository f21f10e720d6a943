import { picture } from '@/utils/picture'
import type { LabelledValue, Texts } from '@/utils/tableTypes'

/** Letter: standard, individual or custom brackets. Digit: fixed or removable mounting. */
export const ORDER_ATTR_MAP: Texts = {
  1: '固定安装样式',
  2: '活动安装样式',
  b: '个性化托槽',
  c: '定制/舌侧托槽',
  'a-1': '标品托槽+固定安装样式',
  'b-1': '个性化托槽+固定安装样式',
  'c-1': '定制/舌侧+固定安装样式',
  'a-2': '标品托槽+活动安装样式',
  'b-2': '个性化托槽+活动安装样式',
  'c-2': '定制/舌侧+活动安装样式',
}

/** Corrected jaw (`corrDental`); appliances count their jaws differently (`DENTAL_JAW`). */
export const CORR_DENTAL_MAP: Texts = { 1: '全颌', 2: '上颌', 3: '下颌' }

export interface ToothState extends LabelledValue<string> {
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
