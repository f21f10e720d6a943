/*
 * Builds the two choices of traction system from a series' rights, with full image addresses and
 * formatted text.
 */
import { tayuBuckleTextFormart } from '@/domain/order/caseText'
import type { SeriesRights } from '@/domain/records/brand'
import { config } from '@/utils/config'

/** The traction system upgraded, and as it is. */
export function buckleOffers({ tayuBuckle }: SeriesRights) {
  // Without `tayuBuckle` both choices still come back, and a missing image stays empty instead of
  // becoming the bare prefix.
  const { image, noUpImage, productTrait, productText, noUpProductText } = tayuBuckle ?? {}
  return [
    {
      value: 1,
      image: image && config.imgUrl + image,
      lines: [productTrait, productText].flatMap(tayuBuckleTextFormart),
    },
    { value: 0, image: noUpImage && config.imgUrl + noUpImage, lines: tayuBuckleTextFormart(noUpProductText) },
  ] as const
}
