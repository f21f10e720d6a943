import { pointsOf } from '@/domain/pay/points'
import { toRecord } from '@/utils/records'
import type { Id } from '@/utils/values'
import { optional, path, tayuline } from './areas'
import { type PageQuery, WHOLE_LIST } from './lists'
import { sendOnce } from './sendOnce'

export interface UsablePoints {
  /** Types of the orders that points can pay, joined by ",". */
  suitType?: string
  point: number
  /** Those that the pay sheet has reserved already. */
  useIntegration: number
  /** Of one point, in yuan. */
  pointAmount?: number
  /** Points earned for each yuan. */
  integrationTimes?: number
}

interface PointsQuestion {
  payInfoId?: Id
  orderType: Id
  orderId?: Id
}

/** Nothing for a clinic that can't pay with points. */
export async function availableIntegration({ payInfoId, orderType, orderId }: PointsQuestion) {
  const answer = await tayuline.get<UsablePoints | undefined>(
    '/integration/availableIntegration' + optional(payInfoId) + path`?orderType=${orderType}&orderId=${orderId}`,
  )
  const { data } = answer
  return {
    ...answer,
    data: data && { ...data, point: pointsOf(data.point), useIntegration: pointsOf(data.useIntegration) },
  }
}

/** The laboratory's second company keeps its own. */
export type Points = Record<'point' | 'freezePoint' | 'pointTayuvon' | 'freezePointTayuvon', number>

export async function myIntegration(): Promise<{ data: Points }> {
  const { data } = await tayuline.getRecord<Record<keyof Points, number | string>>('/integration/myIntegration')
  return {
    data: {
      point: pointsOf(data.point),
      freezePoint: pointsOf(data.freezePoint),
      pointTayuvon: pointsOf(data.pointTayuvon),
      freezePointTayuvon: pointsOf(data.freezePointTayuvon),
    },
  }
}

/** The rules are HTML. */
export const getPointRule = () => tayuline.getRecord<{ introduce?: string }>('/integration/getRule')

export interface PointsMovement {
  /** 1 came in, 2 went out. */
  type: number
  /** 2 a refund, 6 a gift. */
  businessType?: number
  orderType?: number
  orderId?: Id
  patientName?: string
  /** Without a sign. */
  point: number
  /** What was left after it. */
  availablePoint: number
  createTime: string
}

/** Points that an unpaid order holds. */
export interface FrozenPoints {
  businessId: Id
  orderType: number
  orderId?: Id
  patientName?: string
  point: number
  createTime: string
}

interface PointsLedgerQuery extends PageQuery {
  startDate: string
  endDate: string
  total?: number
  orderType: number | null
}

/** Type 1 asks for what came in, 2 for what went out. */
export const listIntegrationDetail = (query: PointsLedgerQuery & { type: number | null }, tayuvon: boolean) =>
  tayuline.postPage<PointsMovement>(path`/integration/listIntegrationDetail?tayuvon=${tayuvon}`, query)
export const listIntegrationFreeze = (query: PointsLedgerQuery & { doctorId: string }, tayuvon: boolean) =>
  tayuline.postPage<FrozenPoints>(path`/integration/listIntegrationFreeze?tayuvon=${tayuvon}`, query)

/** What a clinic can have for points. */
export interface PointsProduct {
  id: Id
  name: string
  /** Paths joined by ";". */
  image: string
  /** Points for one. */
  integration: number
  /** In yuan, for those who would buy it. */
  price?: number
  stock: number
  unit?: string
  /** For one exchange; 0 sets no limit. */
  maxOrderNum: number
  /** Joined by ",". */
  tag?: string
  /** HTML. */
  content?: string
  /** Key in the object store. */
  video?: string
  /** 1 is sent to an address, 2 to a phone number. */
  type: number
}

/** null leaves an end open. */
export interface PointsRange {
  minIntegration: number | null
  maxIntegration: number | null
}

export const integrationProductpage = (query: PageQuery & PointsRange) =>
  tayuline.postPage<PointsProduct>('/integrationProduct/page', query)
export const integrationProductdetail = ({ id }: { id: Id }) =>
  tayuline.get<PointsProduct>(path`/integrationProduct/detail/${id}`)

export interface ExchangeOrder {
  productId: Id
  num: number
  message: string
  addressId?: Id
  phone?: string
}

export const EXCHANGE = { waits: 1, shipped: 2, received: 3, cancelled: -1 } as const

export interface Exchange {
  id: Id
  /** One of `EXCHANGE`. */
  status: number
  createTime: string
  productImage: string
  productName: string
  productType: Id
  num: number
  /** Points for one. */
  integration: number
  logisticsNo?: string
  /** JSON text of the address it is sent to. */
  address?: string
  phone?: string
}

export const integrationOrderPage = (query: PageQuery) =>
  tayuline.postPage<Exchange>('/integrationProduct/integrationOrderPage', query)

const allExchanges = async () => (await integrationOrderPage(WHOLE_LIST)).data.list

export const exchangeOnce = (productName: string, order: ExchangeOrder) =>
  sendOnce(`exchange ${productName}`, {
    wish: order,
    look: async () =>
      (await allExchanges()).filter((one) => one.productName === productName && one.status !== EXCHANGE.cancelled),
    send: () => tayuline.post('/integrationProduct/createIntegrationOrder', order),
    done: '兑换成功',
  })

interface ExchangeChange {
  /** What it changes, as it stands now. */
  read: (exchange: Exchange) => unknown
  wish: Id
  send: () => Promise<unknown>
  done: string
}

const changeOnce = (orderId: Id, action: string, { read, wish, send, done }: ExchangeChange) =>
  sendOnce(`exchange ${orderId} ${action}`, {
    async look() {
      const own = (await allExchanges()).filter(({ id }) => String(id) === String(orderId))
      return own.map((one) => ({ id: String(read(one)) }))
    },
    isOurs: ({ id }) => id === String(wish),
    send,
    done,
  })

export const sendExchangeTo = (orderId: Id, addressId: Id) =>
  changeOnce(orderId, 'address', {
    read: ({ address }) => toRecord(address)?.id,
    wish: addressId,
    send: () => tayuline.post('/integrationProduct/address', { orderId, addressId }),
    done: '修改成功',
  })

export const sendExchangeToPhone = (orderId: Id, phone: string) =>
  changeOnce(orderId, 'phone', {
    read: (exchange) => exchange.phone,
    wish: phone,
    send: () => tayuline.post('/integrationProduct/exchangeInfo', { orderId, phone }),
    done: '修改成功',
  })

export const cancelExchange = (id: Id) =>
  changeOnce(id, 'cancel', {
    read: ({ status }) => status,
    wish: EXCHANGE.cancelled,
    send: () => tayuline.post(path`/integrationProduct/cancelExchange/${id}`),
    done: '取消兑换成功',
  })

export const receiveExchange = (id: Id) =>
  changeOnce(id, 'receive', {
    read: ({ status }) => status,
    wish: EXCHANGE.received,
    send: () => tayuline.post(path`/integrationProduct/signIn/${id}`),
    done: '收货成功',
  })

/** What came for the points without a parcel; pictures are joined by ";". */
export const integrationProductintegrationOrder = ({ id }: { id: Id }) =>
  tayuline.getRecord<{ remark?: string; remarkImage?: string }>(path`/integrationProduct/integrationOrder/${id}`)

export interface LotteryCode {
  activityId?: Id
  activityName: string
  code: string
  drawTime: string
  createTime: string
  articleId?: Id
  /** HTML. */
  activityRemark?: string
  /** 4: it is over. */
  activityStatus: number
}

export interface LotteryWin {
  winPrize: string
  code: string
  activityName: string
  drawTime: string
}

export const getLotteryCodes = () => tayuline.getList<LotteryCode>('/lottery-code/clinic-codes')
export const getUnreadWinCount = () => tayuline.get<number | undefined>('/lottery-code/unread-win-count')
export const getWinRecords = (query: PageQuery) => tayuline.postPage<LotteryWin>('/lottery-code/win-records', query)
export const markWinRecordsViewed = () => tayuline.post('/lottery-code/mark-win-records-viewed')
