import type { Records } from '@/utils/tableTypes'

/** Where the laboratory's catalogue keeps the products of a group, and the fields that describe one. */
export interface ProductFields {
  productKey: string
  type: string
  name: string
  mapKey: string
}

/** 1 crowns, 2 implants, 3 post-cores. */
export const PRODUCT_FORMAT_KEY: Records<ProductFields> = {
  1: { productKey: 'standards', type: 'texture', name: 'products', mapKey: 'productMap' },
  2: { productKey: 'implant', type: 'type', name: 'system', mapKey: 'brandMap' },
  3: { productKey: 'postCore', type: 'material', name: 'product', mapKey: 'postCoreMap' },
}

/** Outside crown brands that the laboratory serves. */
export const DENTURE_NAME: readonly { name: string; tips: readonly string[] }[] = [
  {
    name: '3M LAVA',
    tips: [
      '通透自然，持久如新',
      '高强度氧化锆，后牙长桥同样可靠',
      '多层渐变色，贴近天然牙',
      '由棠岳云舟提供加工与售后服务',
    ],
  },
  {
    name: '德国威兰德',
    tips: ['精工细作，一次到位', '边缘密合，就位顺畅', '质地细腻，抛光后光泽持久', '由棠岳云舟提供加工与售后服务'],
  },
]
