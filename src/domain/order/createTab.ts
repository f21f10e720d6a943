import type { Texts } from '@/utils/tableTypes'

/** Groups of the create tab, which fills each `list` with the products of the group's order types. */
export const ORDER_TYPE_LIST: readonly { label: string; list: never[]; suitType: readonly number[] }[] = [
  { label: '正畸类', list: [], suitType: [1, 6, 7, 8] },
  { label: '修复类', list: [], suitType: [2, 9] },
  { label: '其他', list: [], suitType: [3, 4, 5] },
]

/** Background of a product's introduction. */
export const INTRO_COLOR_MAP: Texts = {
  1: '#F0FDFF',
  2: '#F9F6FF',
  3: '#FFFAF6',
  4: '#FDF6FF',
  5: '#F5FCED',
  6: '#F5FCED',
  7: '#F0F5FF',
  8: '#FFF6F0',
  9: '#F6F8FF',
}
