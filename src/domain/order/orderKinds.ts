import { PRODUCT, PRODUCTS, productOf } from '@/domain/products'

/** What a payment is for. */
export interface OrderKind {
  /** None where orders of several types are paid together. */
  orderType?: number
  /** The page that a payment leads back to; a detail page takes `orderId` and `type`. */
  backRoute: string
  /** Title of the fee agreement. */
  agreement?: string
  /** Blocks of its confirm-order page: delivery address, the clinic's discount, goods to add, urgent production. */
  address?: true
  clinicDiscount?: true
  goods?: true
  urgent?: true
  /** `orderPayType` of the pay sheets that are paid as this kind, and what a list calls such a sheet. */
  orderPayType?: number
  paySheetText?: string
}

const aligner = {
  orderType: PRODUCT.aligner,
  backRoute: PRODUCTS[PRODUCT.aligner].page,
  agreement: '《隐形正畸收费确认单》',
}
const generic = { backRoute: PRODUCTS[PRODUCT.denture].page }
const product = { ...generic, address: true, clinicDiscount: true, goods: true, urgent: true } as const

/** Keyed as queries, return messages and the laboratory's web pages name the kinds. */
export const ORDER_KINDS = {
  // No address without production; a restarted stage has neither discount nor goods.
  invisibleOrder: {
    ...aligner,
    address: true,
    clinicDiscount: true,
    goods: true,
    orderPayType: 1,
    paySheetText: '方案付款',
  },
  additionalProduction: { ...aligner, goods: true, urgent: true, orderPayType: 2, paySheetText: '附加生产' },
  invisibleRestart: { ...aligner, orderPayType: 3, paySheetText: '阶段重启' },
  expertServices: { ...aligner, agreement: undefined, orderPayType: 9, paySheetText: '差价单' },
  invisibleSeriesUpgrade: { ...aligner, orderPayType: 13, paySheetText: '系列升级' },
  invisibleExceedLimitStep: { ...aligner, orderPayType: 15, paySheetText: '超限制步数下单补差价' },
  dentureTeeth: { ...product, orderType: PRODUCT.denture, agreement: '《固定义齿收费确认单》' },
  sportsBraces: { ...product, orderType: PRODUCT.sportsBraces, agreement: '《运动牙套收费确认单》' },
  whiteBraces: { ...product, orderType: PRODUCT.whiteBraces, agreement: '《美学牙套收费确认单》' },
  retainer: { ...product, orderType: PRODUCT.retainer, agreement: '《保持器收费确认单》' },
  bracketGuide: { ...product, orderType: PRODUCT.bracketGuide, agreement: '《托槽导板收费确认单》' },
  removeAppliance: { ...product, orderType: PRODUCT.appliance, agreement: '《活动矫治器收费确认单》' },
  // Of an order of any type from 2 to 9, whose own type travels beside the key.
  priceDifference: {
    ...generic,
    orderType: PRODUCT.appliance,
    agreement: '《差价收费确认单》',
    orderPayType: 9,
    paySheetText: '差价单',
  },
  childCorrect: { ...product, orderType: PRODUCT.child, agreement: '《儿童矫治收费确认单》' },
  removeDenture: { ...product, orderType: PRODUCT.removable, agreement: '《活动义齿收费确认单》' },
  childAttachPlace: { ...generic, orderType: 21 },
  shoppingMall: { orderType: 20, backRoute: '/shoppingMall/orderList' },
  mergePay: { backRoute: '/components/mergePay/index' },
} as const satisfies Record<string, OrderKind>

export type OrderKindKey = keyof typeof ORDER_KINDS

/** Looks up a key that may come from outside. */
export function orderKind(key: unknown): OrderKind | undefined {
  return Object.hasOwn(ORDER_KINDS, String(key)) ? ORDER_KINDS[key as OrderKindKey] : undefined
}

/** The key under which an order of this type is paid; the shop and the extra pieces of a child count as types too. */
export function orderKindKey(orderType: number | string): OrderKindKey | undefined {
  const type = Number(orderType)
  if (type === ORDER_KINDS.shoppingMall.orderType) return 'shoppingMall'
  if (type === ORDER_KINDS.childAttachPlace.orderType) return 'childAttachPlace'
  return productOf(type)?.payment
}
