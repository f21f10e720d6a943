import { PRODUCT, PRODUCTS, isProduct } from '@/domain/products'
import { imageAddress } from '@/utils/imageList'
import { toCents, yuanText } from '@/utils/money'
import { type Id, isEmpty } from '@/utils/values'

/** Its record stands under the name of its kind; tags are joined by ",", pictures by ";". */
export interface RecommendedItem {
  /** 1 shop goods, 2 laboratory product, 3 goods for points, 4 article, 5 video. */
  type: number
  productId: Id
  product?: { productName?: string; tags?: string; image?: string; memberPrice?: number; marketPrice?: number }
  brandProduct?: {
    productName?: string
    productLabels?: string
    productPics?: string
    detailId?: Id
    brandId?: number
    brandSeries?: string
    orderType?: number
  }
  integrationProduct?: { name?: string; tags?: string; image?: string; integration?: number }
  article?: { name?: string; tag?: string; cover?: string }
}

/** What a card of the wall shows. */
export interface WallItem {
  /** Whole address, '' without a picture. */
  cover: string
  /** Stands for a picture that is not there. */
  icon?: string
  name: string
  tags?: string[]
  /** In yuan, or in points where `unit` says so. */
  price?: number
  unit?: '￥' | '积分'
  /** What others pay. */
  oldPrice?: string | number
}

export interface RecommendedCard extends WallItem {
  item: RecommendedItem
}

const VIDEO = 5

export const isVideo = ({ item }: RecommendedCard): boolean => item.type === VIDEO
/** Articles and videos keep the proportions of their covers. */
export const isReading = ({ item }: RecommendedCard): boolean => item.type >= 4

/** The shop also tells what costs nothing, and what others pay. */
export function cardOf(item: RecommendedItem, inShop = false): RecommendedCard {
  const { type, product, brandProduct, integrationProduct, article } = item
  const priced = (price: number | undefined, unit: WallItem['unit']) =>
    isEmpty(price) || !(inShop || Number(price)) ? {} : { price, unit }
  const card = (name = '', tags = '', pictures = '', price?: Pick<WallItem, 'price' | 'unit' | 'oldPrice'>) => {
    const picture = pictures.split(';').find(Boolean)
    return {
      item,
      name,
      cover: picture ? imageAddress(picture) : '',
      tags: tags.split(',').filter(Boolean),
      ...price,
    }
  }
  if (type === 1) {
    const { productName, tags, image, memberPrice, marketPrice } = product ?? {}
    const oldPrice = inShop && !isEmpty(marketPrice) ? yuanText(toCents(marketPrice)) : undefined
    return card(productName, tags, image, { ...priced(memberPrice, '￥'), oldPrice })
  }
  if (type === 2) {
    const { productName, productLabels, productPics, orderType = PRODUCT.denture } = brandProduct ?? {}
    const icon = isProduct(orderType) ? PRODUCTS[orderType].glyph : undefined
    return { ...card(productName, productLabels, productPics), icon }
  }
  if (type === 3) {
    const { name, tags, image, integration } = integrationProduct ?? {}
    return card(name, tags, image, priced(integration, '积分'))
  }
  return card(article?.name, article?.tag, article?.cover)
}

/** How high a card will be, on a screen 750 wide. */
function heightOf(card: RecommendedCard): number {
  const lines = card.name.length > 11 ? 2 : 1
  return 64 + (card.cover || card.icon ? 344 : 0) + lines * 44 + (card.tags?.length ? 52 : 0) + (card.unit ? 60 : 0)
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
