import type { Id } from '@/utils/values'
import type { Address } from './address'
import { optional, path, tayuline } from './areas'
import type { PageQuery } from './lists'
import { sendOnce } from './sendOnce'
import { type StageKey, payRecord } from './stage'

interface StepRange {
  minStep?: number
  maxStep?: number
}

/** What can be produced next of an aligner stage. */
export interface Placement {
  programId?: Id
  programSteps?: { upTotalSteps: number; downTotalSteps: number; totalSteps?: number }
  /** Up to which step aligners have been made. */
  alreadyStep?: number
  upperAlreadySteps?: StepRange
  lowerAlreadySteps?: StepRange
  /** 1 both jaws, 2 upper, 3 lower. */
  stlPosition?: number
  beginStep?: number
  endStep?: number
  totalStep?: number
  minStep?: number
  maxStep?: number
  remark?: string
  /** Days for each step. */
  wearCycle?: number
  produceWay?: number
  /** The series' limit, and in yuan each aligner beyond it. */
  product?: { applianceType?: number; applianceNum?: number }
  activePrice?: number
  activeTotal?: number
  device?: boolean
  give?: boolean
  /** 1 single layer, 2 three layers. */
  mebraneType?: number
  isOpenMebrane?: boolean
  mebraneTip?: boolean
  image?: string
  noUpImage?: string
  productText?: string
  noUpProductText?: string
  lastAddressForm?: Address
}

/** Empty as long as there is no plan. */
export const findInfo = ({ orderId, stageId }: StageKey) =>
  tayuline.getRecord<Placement>(path`/stealth-place-order/findInfo?orderId=${orderId}&stageId=${stageId}`)

export interface ProductionOrder extends StageKey {
  addressId?: Id
  begin: number
  end: number
  remark?: string
  remindDate?: string
  produceUrgent?: boolean
  mebraneType?: number | null
  isCloseMebraneTip?: boolean | null
}

export function placeProdOrder(order: ProductionOrder) {
  const { orderId, stageId, addressId, begin, end, remark, remindDate, produceUrgent, mebraneType, isCloseMebraneTip } =
    order
  return tayuline.post('/stealth-place-order/placeOrder', {
    orderId,
    stageId,
    addressId,
    begin,
    end,
    remark,
    remindDate,
    produceUrgent,
    mebraneType,
    isCloseMebraneTip,
  })
}

/** The type of a batch of ordered aligners, and the status of one that is not paid. */
const ALIGNERS = 1
const UNPAID = 0

/** Orders the next aligners of a stage. */
export const placeProdOnce = (order: ProductionOrder) =>
  sendOnce(`aligners ${order.stageId}`, {
    wish: order,
    async look() {
      const { data } = await productRecord(order)
      return data.filter(({ type, status }) => type === ALIGNERS && status !== UNPAID)
    },
    send: () => placeProdOrder(order),
    done: '生产下单成功',
  })

/** Production beyond the series' limit; returns its pay sheet. */
export const continueProd = (order: ProductionOrder) => tayuline.post<number>('/stealth-order/continueProd', order)

export interface AttachOrder extends StageKey {
  addressId?: Id
  /** JSON text. */
  produceJson: string
  remark?: string
}

/** Returns the attached production; for a child its pay sheet. */
export const attachPlace = ({ addressId, orderId, stageId, produceJson, remark }: AttachOrder) =>
  tayuline.post<number, { tayuvon?: boolean }>('/stealth-place-order/attachPlace', {
    addressId,
    orderId,
    stageId,
    produceJson,
    remark,
  })

/** Gives up what waits for its payment. */
export const withdrawOnce = (orderId: Id, payInfoId: Id) =>
  sendOnce(`withdraw ${payInfoId}`, {
    async look() {
      const { data } = await payRecord({ orderId })
      return data.some((sheet) => sheet.payInfoId === payInfoId) ? [] : [{ id: payInfoId }]
    },
    send: () => tayuline.post(path`/stealth-place-order/attachPlace/cancel-pay/${payInfoId}`),
    done: '取消成功',
  })

/** The last instalment; in cents. */
export interface FinalPayment {
  id: number
  orderId: string
  programId: Id
  /** Of its pay sheet; -1 when there is none yet. */
  status: number
  amount: number
}

/** Empty when nothing is due. Type 1 asks before production, 2 before everything else. */
export const checkFinalPay = (orderId: Id, type = 2) =>
  tayuline.post<Partial<FinalPayment>>(path`/stealth-place-order/checkFinalPay?orderId=${orderId}&type=${type}`)

export const maxActiveStep = (programId: Id) =>
  tayuline.get<number>(path`/stealth-place-order/maxActiveStep?programId=${programId}`)

/** Only a record tells of an unpaid production. */
export const unPaidProd = (orderId: Id) =>
  tayuline.get<{ endStep: number } | string | undefined>(path`/stealth-place-order/unPaidProd?orderId=${orderId}`)

/** A production batch; which of the contents it has depends on the case and on its kind. */
export interface Batch {
  id: Id
  /** 1 order, 2 and 3 attached, 4 try-in, 5 end of treatment, 6 to 10 products of other kinds. */
  type: number
  /** 0 unpaid, 1 in production, 2 shipped, 3 received. */
  status: number
  stageName?: string
  beginStep?: number
  endStep?: number
  orderAttr?: Id
  attachInfo?: Record<string, unknown>
  tryProduceInfo?: Record<string, unknown>
  /** JSON texts. */
  attachJson?: string
  produceInfo?: string
  produceInfoNew?: string
  createTime?: string
  expressNo?: string
  products?: BatchProduct[]
}

/** Goods sent along; pictures and videos are joined by ";". */
export interface BatchProduct {
  id?: Id
  productId: Id
  productName: string
  spec?: string
  num: number
  image?: string
  video?: string
  videoVersion?: string
}

/** Without a stage those of the whole case. */
export const productRecord = ({ orderId, stageId }: StageKey) =>
  tayuline.getList<Batch>(path`/stealth-place-order/record/${orderId}` + optional(stageId))

export const produceDetail = (data: object) => tayuline.post('/stealth-place-order/produceDetail', data)

export const produceList4phone = (query: PageQuery) => tayuline.post('/stealth-place-order/produceList4phone', query)

export const confirmGoods = ({ produceId }: { produceId: Id }) =>
  tayuline.post(path`/stealth-place-order/confirmGoods/${produceId}`)

const RECEIVED = 3

/** Confirms that a batch has arrived. */
export const receiveOnce = (orderId: Id, produceId: Id, done = '确认收货成功') =>
  sendOnce(`batch ${produceId}`, {
    async look() {
      const { data } = await productRecord({ orderId })
      return data.filter(({ id, status }) => id === produceId && status === RECEIVED)
    },
    send: () => confirmGoods({ produceId }),
    done,
  })

/** True when the confirmation sheet of the plan must be paid first. */
export const checkPlanPay = (programId: Id) => tayuline.get<boolean>(path`/order-pay-info/check-plan-pay/${programId}`)
