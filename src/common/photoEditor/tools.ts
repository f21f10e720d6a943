import { picture } from '@/utils/picture'

export type ToolName = 'pen' | 'rectangle' | 'circle' | 'line' | 'arrow' | 'text' | 'crop' | 'turn'

const icon = (name: string) => picture(`imgEdit/${name}.png`)

/** In the order in which they are shown; icons of others are handed in by this order's numbers. */
export const tools: readonly { name: ToolName; label: string; icon: string }[] = [
  { name: 'pen', label: '画笔', icon: icon('iconPathGraffiti-1') },
  { name: 'rectangle', label: '矩形', icon: icon('iconPathGraffiti-2') },
  { name: 'circle', label: '圆形', icon: icon('iconPathGraffiti-3') },
  { name: 'line', label: '直线', icon: icon('iconPathGraffiti-4') },
  { name: 'arrow', label: '箭头', icon: icon('iconPathGraffiti-5') },
  { name: 'text', label: '文本', icon: icon('iconPathGraffiti-6') },
  { name: 'crop', label: '裁剪', icon: icon('crop') },
  { name: 'turn', label: '翻转', icon: icon('rotate') },
]

export const defaultIcons = {
  positionReset: icon('positionReset'),
  goForward_active: icon('goForward_active'),
  goForward_inactive: icon('goForward_inactive'),
  retreat_active: icon('retreat_active'),
  retreat_inactive: icon('retreat_inactive'),
  reset: icon('reset'),
  close: icon('close'),
  confirm: icon('confirm'),
  pen: icon('pen'),
  rubber: icon('rubber'),
}

export type EditorIcons = typeof defaultIcons

/** What the next stroke is made with. */
export interface Brush {
  tool: ToolName
  erasing: boolean
  color: string
  /** Width of lines in px. */
  size: number
  /** Height of letters in px. */
  textSize: number
}

export const newBrush = (): Brush => ({ tool: 'pen', erasing: false, color: '#ff0000', size: 1, textSize: 18 })
