import { PARTNER_BRAND } from '@/domain/order/partnerBrand'
import { isEmpty } from '@/utils/values'

/** A product of a row: its material or line, and its name. */
export interface Product {
  texture?: string | null
  textureType?: string | null
}

/*
 * The laboratory tells by the words of a name what a product is.
 */

const says = ({ texture, textureType }: Product, word: string) =>
  `${texture ?? ''}(${textureType ?? ''})`.includes(word)

export const productName = ({ texture, textureType }: Product): string =>
  (texture ?? '') + (textureType ? `(${textureType})` : '')

/** Brand and series of an order. */
export interface Made {
  brandName?: string
  brandSerie?: string
}

/** With the series that the partner made it in: its products have the same names in each. */
export const productOfSeries = (product: Product, { brandName, brandSerie }: Made): string =>
  [brandName === PARTNER_BRAND && !isEmpty(brandSerie) && brandSerie, productName(product)].filter(Boolean).join(' ')

/** A post that is its own crown. It may have porcelain, and never has a handle. */
export const isOnePiece = ({ textureType }: Product): boolean => Boolean(textureType?.includes('桩核一体冠'))

/** Only such crowns stand on a post-core. */
export const isZirconia = ({ textureType }: Product): boolean => /氧化锆冠|氧化锆全瓷冠/.test(textureType ?? '')

export const isVeneer = (product: Product): boolean => says(product, '贴面')

/** Its front teeth look well without porcelain. */
export const needsNoPorcelain = (product: Product): boolean => says(product, '魅影')
