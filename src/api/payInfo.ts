import type { OrderKindKey } from '@/domain/order/orderKinds'
import type { PayBody, PayRecord } from '@/domain/pay/records'
import type { UnpaidOrder } from '@/domain/pay/sheets'
import { PRODUCT } from '@/domain/products'
import { isEmpty, type Id } from '@/utils/values'
import { optional, path, tayuline } from './areas'
import type { PageQuery } from './lists'
import type { Answer, Handled } from './requst'

/** How the confirm-order page is opened: for which kind of payment, and the ids that this kind needs. */
export interface PayQuery {
  orderType: OrderKindKey
  orderId?: string
  programId?: string
  payInfoId?: string
  produceId?: string
  stageId?: string
  /** The order's own type, where `orderType` names a price difference. */
  type?: string
  actionValue?: string
  platform?: string
}

/** Points short, price changed; goods off the shelf, goods short of stock. */
const CHANGED = [39701, 39702, 3001, 3002]

/** The id of the pay sheet; a record where nothing is left to pay. */
type Saved = Id | object

const save = (address: string) => (body: PayBody) => tayuline.post<Saved>(address, body, CHANGED)

export const checkPayInfo = ({ programId }: { programId: Id }) =>
  tayuline.get<PayRecord>(path`/stealth-order/check-pay-info/${programId}`)
export const savePayInfo = save('/stealth-order/save-pay-info')

export const restartCheckPayInfo = ({ orderId }: { orderId: Id }) =>
  tayuline.post<PayRecord>(path`/stealth-order/stage-restart/check-pay-info/${orderId}`)
export const restartSavePayInfo = save('/stealth-order/stage-restart/save-pay-info')

export const attachPlaceCheckPayInfo = ({ produceId }: { produceId: Id }) =>
  tayuline.post<PayRecord>(path`/stealth-place-order/attachPlace/check-pay-info/${produceId}`)
export const attachPlaceSavePayInfo = save('/stealth-place-order/attachPlace/save-pay-info')

export const modelCheckPayInfo = ({ orderId }: { orderId: Id }) =>
  tayuline.post<PayRecord>(path`/order-pay-info/brace/check/${orderId}`)
export const modelProductionSavePayInfo = save('/order-pay-info/brace/save')

export const dentureCheckPayInfo = ({ orderId }: { orderId: Id }) =>
  tayuline.post<PayRecord>(path`/order-pay-info/denture/check/${orderId}`)
export const dentureSavePayInfo = save('/order-pay-info/denture/save')

export const bracketCheckPayInfo = ({ orderId }: { orderId: Id }) =>
  tayuline.post<PayRecord>(path`/order-pay-info/bracket/check/${orderId}`)
export const bracketGuideSavePayInfo = save('/order-pay-info/bracket/save')

export const applianceCheckPayInfo = ({ orderId }: { orderId: Id }) =>
  tayuline.post<PayRecord>(path`/order-pay-info/appliance/check/${orderId}`)
export const removeApplianceSavePayInfo = save('/order-pay-info/appliance/save')

export const childCheckPayInfo = ({ programId }: { programId: Id }) =>
  tayuline.post<PayRecord>(path`/order-pay-info/child/check/${programId}`)
export const childSavePayInfo = save('/order-pay-info/child/save')

export const removeDentureCheckPayInfo = ({ orderId }: { orderId: Id }) =>
  tayuline.post<PayRecord>(path`/order-pay-info/removable/check/${orderId}`)
export const removeDentureSavePayInfo = save('/order-pay-info/removable/save')

export const queryPriceDifference = (payInfoId: Id) =>
  tayuline.post<PayRecord>(path`/order-pay-info/diff/check/${payInfoId}`)
export const priceDifferenceSavePayInfo = save('/order-pay-info/diff/save')

export const queryDenturePriceDifference = (payInfoId: Id) =>
  tayuline.post<PayRecord>(path`/order-pay-info/diffDenture/check/${payInfoId}`)
export const denturePriceDifferenceSavePayInfo = save('/order-pay-info/diffDenture/save')

/** Kinds that have a pay record of their own. */
export type PaidKind = Exclude<OrderKindKey, 'childAttachPlace' | 'shoppingMall' | 'mergePay'>

interface PayRequests {
  check(query: PayQuery): Promise<Answer<PayRecord>>
  save(body: PayBody, query: PayQuery): Promise<Answer<Saved>>
}

const DENTURE = String(PRODUCT.denture)

const difference: PayRequests = {
  check: ({ payInfoId }) => queryPriceDifference(payInfoId!),
  save: priceDifferenceSavePayInfo,
}
const braces: PayRequests = {
  check: ({ orderId }) => modelCheckPayInfo({ orderId: orderId! }),
  save: modelProductionSavePayInfo,
}

/** How each kind of payment asks for its record, and saves what the user has decided. */
export const PAY_REQUESTS: Record<PaidKind, PayRequests> = {
  invisibleOrder: { check: ({ programId }) => checkPayInfo({ programId: programId! }), save: savePayInfo },
  invisibleRestart: { check: ({ orderId }) => restartCheckPayInfo({ orderId: orderId! }), save: restartSavePayInfo },
  additionalProduction: {
    check: ({ produceId }) => attachPlaceCheckPayInfo({ produceId: produceId! }),
    save: attachPlaceSavePayInfo,
  },
  expertServices: difference,
  invisibleSeriesUpgrade: difference,
  invisibleExceedLimitStep: difference,
  priceDifference: {
    check: (query) =>
      query.type === DENTURE ? queryDenturePriceDifference(query.payInfoId!) : difference.check(query),
    save: (body, query) =>
      query.type === DENTURE ? denturePriceDifferenceSavePayInfo(body) : difference.save(body, query),
  },
  dentureTeeth: { check: ({ orderId }) => dentureCheckPayInfo({ orderId: orderId! }), save: dentureSavePayInfo },
  sportsBraces: braces,
  whiteBraces: braces,
  retainer: braces,
  bracketGuide: { check: ({ orderId }) => bracketCheckPayInfo({ orderId: orderId! }), save: bracketGuideSavePayInfo },
  removeAppliance: {
    check: ({ orderId }) => applianceCheckPayInfo({ orderId: orderId! }),
    save: removeApplianceSavePayInfo,
  },
  childCorrect: { check: ({ programId }) => childCheckPayInfo({ programId: programId! }), save: childSavePayInfo },
  removeDenture: {
    check: ({ orderId }) => removeDentureCheckPayInfo({ orderId: orderId! }),
    save: removeDentureSavePayInfo,
  },
}

/** The clinic's own discount, in tenths: 9.5 takes off 5 %. */
export interface ClinicDiscount {
  isChoose?: boolean
  discount?: number
  discountConfigId?: Id
  discountInfo?: { name?: string; startTime?: string; endTime?: string; suitType?: string }
}

export const getClinicDiscount = (orderId: Id, payId?: Id) =>
  tayuline.getRecord<ClinicDiscount>(
    path`/order-pay-info/discount/${orderId}` + (isEmpty(payId) ? '' : path`?payId=${payId}`),
  )

export interface GoodsSpec {
  id: Id
  specName?: string
  /** In yuan. */
  memberPrice?: number
  stock?: number
  /** How many a clinic may buy; 0 for any number. */
  maxOrderNum?: number
  unit?: string
  overTime?: string
  specCode?: string
  factory?: string
  makeTime?: string
  approvalNumber?: string
  /** Pictures joined by ",". */
  registrationImage?: string
  image?: string
  video?: string
  videoVersion?: string
}

/** Goods that may be bought along with an order. Lists of pictures and videos are joined by ";". */
export interface OfferedGoods {
  id: Id
  productName: string
  /** Joined by ",". */
  tag?: string
  image?: string
  video?: string
  videoVersion?: string
  specList?: GoodsSpec[]
}

export const queryProductList = (orderType: Id, payInfoId?: Id) =>
  tayuline.getList<OfferedGoods>(path`/product/listProduct/${orderType}` + optional(payInfoId))

/** Goods that stand on the pay sheet already. */
export interface BoughtGoods {
  id: Id
  productId: Id
  specId: Id
  num: number
  price: number
}

export const queryPayProductInfo = (payInfoId?: Id) =>
  tayuline.getList<BoughtGoods>('/product/payProductInfo' + optional(payInfoId))

/** In yuan: what the back-end will charge. */
export const getPayAmount = (orderPayId: Id, handles?: Handled) =>
  tayuline.get<number>(path`/pay/getPayAmount?orderPayId=${orderPayId}`, undefined, handles)

export const savePayType = (data: { orderPayId: Id; payType: number }) => tayuline.post('/pay/savePayType', data)

/** `type` 2: the second brand, answered by a pay form; 3: by the text that the provider's app takes. */
export interface ProviderOrder {
  orderPayId: Id
  type: 2 | 3
  platform: 'APP-PLUS'
  tayuvon?: Id | boolean
}

export const alipay = (data: ProviderOrder) => tayuline.post<string>('/pay/alipay', data)
export const wxpayNew = (data: ProviderOrder) => tayuline.post<string>('/pay/wxpay', { ...data })

export const newCheckIsPay = ({ orderPayId }: { orderPayId: Id }) =>
  tayuline.get<boolean>(path`/pay/checkIsPay?orderPayId=${orderPayId}`)

/** Returns the code of the link by which a friend pays. */
export const sharePay = (orderPayId: Id) => tayuline.get<string>(path`/order-pay-info/sharePay/${orderPayId}`)

export const unPayList = (query: PageQuery & { orderType: number | '' }) =>
  tayuline.postPage<UnpaidOrder, { statusCount?: { status: number; count: number }[] }>(
    '/order-pay-info/unPayList',
    query,
  )

interface MergeBody {
  payInfoIds: Id[]
  /** 1 asks whether they can be merged, 0 merges them. */
  type: 0 | 1
  invoicing?: boolean
  paperInvoice?: boolean
  invoiceType?: number
  payType?: null
  addressId?: Id
}

/** Returns the merged pay sheet. */
export const mergePay = (data: MergeBody) => tayuline.post<Id>('/order-pay-info/mergePay', data)

export const getInvoiceDetail = ({ payId }: { payId: Id }) =>
  tayuline.postList<{ url: string }>('/order-pay-info/invoiceDetail', { payId })
