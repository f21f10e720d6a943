import { tayuBuckleTextFormart } from '@/domain/order/caseText'
import { config } from '@/utils/config'
import { picture } from '@/utils/picture'

interface Membranes {
  image?: string
  noUpImage?: string
  productText?: string
  noUpProductText?: string
}

/** The two membranes of which aligners are made, the better one first; without a picture a drawing of ours stands. */
export const membraneOffers = ({ image, noUpImage, productText, noUpProductText }: Membranes = {}) =>
  [
    {
      value: 2,
      title: '三层复合膜片',
      image: image ? config.imgUrl + image : picture('products/film-three.svg'),
      lines: tayuBuckleTextFormart(productText),
    },
    {
      value: 1,
      title: '单层膜片',
      image: noUpImage ? config.imgUrl + noUpImage : picture('products/film-one.svg'),
      lines: tayuBuckleTextFormart(noUpProductText),
    },
  ] as const
