import type { Texts } from '@/utils/tableTypes'

/** Kind of a production order to its title in lists of parcels. */
export const PLACE_TYPE_TEXT: Texts = {
  1: '生产下单',
  2: '附加生产',
  3: '附加生产',
  4: '试戴申请',
  5: '结束治疗',
  6: '生产下单',
  8: '生产下单',
  9: '生产下单',
  10: '生产下单',
}

/** The same in an order's records, which know one kind more. */
export const productTypeText: Texts = { ...PLACE_TYPE_TEXT, 7: '生产下单' }
