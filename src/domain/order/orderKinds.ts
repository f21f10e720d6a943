import { PRODUCT } from '@/domain/products'
import { DETAIL_URL } from './orderRoutes'

/** What a payment is for. */
export interface OrderKind {
  /** None where orders of several types are paid together. */
  orderType?: number
  /** The page that a payment leads back to; a detail page takes `orderId` and `type`. */
  backRoute: string
  /** Product card on the confirm-order page. */
  card?: string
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

const aligner = { orderType: PRODUCT.aligner, backRoute: DETAIL_URL[1], agreement: '《隐形正畸收费确认单》' }
const generic = { backRoute: DETAIL_URL[2] }
const product = { ...generic, address: true, clinicDiscount: true, goods: true, urgent: true } as const

/**
 * Keyed as queries, return messages and the laboratory's web pages name the kinds.
 * The first kind of a type is the one that pays for an ordinary order of that type.
 */
export const ORDER_KINDS = {
  // No address without production; a restarted stage has neither discount nor goods.
  invisibleOrder: {
    ...aligner,
    address: true,
    clinicDiscount: true,
    goods: true,
    card: 'InvisibleOrder',
    orderPayType: 1,
    paySheetText: '方案付款',
  },
  additionalProduction: {
    ...aligner,
    goods: true,
    urgent: true,
    card: 'AdditionalProduction',
    orderPayType: 2,
    paySheetText: '附加生产',
  },
  invisibleRestart: { ...aligner, card: 'InvisibleRestart', orderPayType: 3, paySheetText: '阶段重启' },
  expertServices: {
    ...aligner,
    card: 'PriceDifference',
    agreement: undefined,
    orderPayType: 9,
    paySheetText: '差价单',
  },
  invisibleSeriesUpgrade: { ...aligner, card: 'PriceDifference', orderPayType: 13, paySheetText: '系列升级' },
  invisibleExceedLimitStep: {
    ...aligner,
    card: 'PriceDifference',
    orderPayType: 15,
    paySheetText: '超限制步数下单补差价',
  },
  dentureTeeth: { ...product, orderType: PRODUCT.denture, card: 'Denture', agreement: '《固定义齿收费确认单》' },
  sportsBraces: {
    ...product,
    orderType: PRODUCT.sportsBraces,
    card: 'SportsBraces',
    agreement: '《运动牙套收费确认单》',
  },
  whiteBraces: { ...product, orderType: PRODUCT.whiteBraces, card: 'WhiteBraces', agreement: '《美学牙套收费确认单》' },
  retainer: { ...product, orderType: PRODUCT.retainer, card: 'Retainer', agreement: '《保持器收费确认单》' },
  bracketGuide: {
    ...product,
    orderType: PRODUCT.bracketGuide,
    card: 'BracketGuide',
    agreement: '《托槽导板收费确认单》',
  },
  removeAppliance: {
    ...product,
    orderType: PRODUCT.appliance,
    card: 'RemoveAppliance',
    agreement: '《活动矫治器收费确认单》',
  },
  // Of an order of any type from 2 to 9, whose own type travels beside the key.
  priceDifference: {
    ...generic,
    orderType: PRODUCT.appliance,
    card: 'PriceDifference',
    agreement: '《差价收费确认单》',
    orderPayType: 9,
    paySheetText: '差价单',
  },
  childCorrect: { ...product, orderType: PRODUCT.child, card: 'ChildCorrect', agreement: '《儿童矫治收费确认单》' },
  removeDenture: {
    ...product,
    orderType: PRODUCT.removable,
    card: 'RemoveDenture',
    agreement: '《活动义齿收费确认单》',
  },
  childAttachPlace: { ...generic, orderType: 21 },
  shoppingMall: { orderType: 20, backRoute: '/shoppingMall/orderList' },
  mergePay: { backRoute: '/components/mergePay/index' },
} as const satisfies Record<string, OrderKind>

export type OrderKindKey = keyof typeof ORDER_KINDS

/** Looks up a key that may come from outside. */
export function orderKind(key: unknown): OrderKind | undefined {
  return Object.hasOwn(ORDER_KINDS, String(key)) ? ORDER_KINDS[key as OrderKindKey] : undefined
}

/** The key under which an order of this type is paid. */
export function orderKindKey(orderType: number | string): OrderKindKey | undefined {
  const kinds: [string, OrderKind][] = Object.entries(ORDER_KINDS)
  return kinds.find(([, kind]) => kind.orderType === Number(orderType))?.[0] as OrderKindKey | undefined
}
