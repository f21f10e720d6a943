import type { RecommendedItem } from '@/api/home'
import { imageAddress } from '@/utils/imageList'
import { isEmpty } from '@/utils/values'

/** A recommended item as its card shows it. */
export interface RecommendedCard {
  item: RecommendedItem
  /** Whole address, '' without a picture. */
  cover: string
  name: string
  tags: string[]
  /** In yuan, or in points where `unit` says so. */
  price?: number
  unit?: '￥' | '积分'
}

const VIDEO = 5

export const isVideo = ({ item }: RecommendedCard): boolean => item.type === VIDEO
/** Articles and videos keep the proportions of their covers. */
export const isReading = ({ item }: RecommendedCard): boolean => item.type >= 4

export function cardOf(item: RecommendedItem): RecommendedCard {
  const { type, product, brandProduct, integrationProduct, article } = item
  const card = (name = '', tags = '', pictures = '', price?: Pick<RecommendedCard, 'price' | 'unit'>) => {
    const picture = pictures.split(';').find(Boolean)
    return {
      ...{ item, name, cover: picture ? imageAddress(picture) : '', tags: tags.split(',').filter(Boolean) },
      ...price,
    }
  }
  if (type === 1) {
    return card(product?.productName, product?.tags, product?.image, { price: product?.memberPrice, unit: '￥' })
  }
  if (type === 2) return card(brandProduct?.productName, brandProduct?.productLabels, brandProduct?.productPics)
  if (type === 3) {
    const { name, tags, image, integration } = integrationProduct ?? {}
    return card(name, tags, image, { price: integration, unit: '积分' })
  }
  return card(article?.name, article?.tag, article?.cover)
}

export const hasPrice = ({ price }: RecommendedCard): boolean => !isEmpty(price) && Number(price) !== 0

/** How high a card will be, on a screen 750 wide. */
function heightOf(card: RecommendedCard): number {
  const lines = card.name.length > 11 ? 2 : 1
  return 64 + (card.cover ? 344 : 0) + lines * 44 + (card.tags.length ? 52 : 0) + (hasPrice(card) ? 60 : 0)
}

/** Deals the cards to two columns, each to the shorter one; `leftTop` is what already stands in the left one. */
export function dealColumns(cards: RecommendedCard[], leftTop = 0): [RecommendedCard[], RecommendedCard[]] {
  const columns: [RecommendedCard[], RecommendedCard[]] = [[], []]
  const heights = [leftTop, 0]
  for (const card of cards) {
    const side = heights[0] <= heights[1] ? 0 : 1
    columns[side].push(card)
    heights[side] += heightOf(card)
  }
  return columns
}
