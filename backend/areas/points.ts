import type {
  ExchangeOrder,
  FrozenPoints,
  LotteryCode,
  LotteryWin,
  Points,
  PointsMovement,
  PointsProduct,
  Exchange as ShownExchange,
} from '@/api/points'
import { PRODUCTS } from '@/domain/products'
import { isPhoneNumber } from '@/utils/values'
import { type Ask, type Backend, defineArea, page, refuse } from '../area'
import { day } from '../clock'
import { type Address, ownAddress } from '../core/addresses'
import { clinicNameOf } from '../core/clinics'
import { ownOrder } from '../core/orders'
import { newParcel } from '../core/parcels'
import { enter, held, pointWorth } from '../core/purse'
import { draftSheet, ofSecondCompany, ownSheet, paidOrder, spendable } from '../core/sheets'
import { pointsPerYuan } from '../core/vipRights'
import { gifts } from '../samples/gifts'

/** What a clinic gets for points; the price is in yuan. */
export interface Gift extends PointsProduct {
  id: number
  /** 1 goods, 2 something without a parcel. */
  type: 1 | 2
}

export interface Exchange {
  id: number
  clinicId: string
  giftId: number
  num: number
  /** Of each company, the first one's first. */
  spent: number[]
  message: string
  address?: Address
  phone?: string
  /** 1 waits, 2 shipped, 3 received, -1 cancelled. */
  status: 1 | 2 | 3 | -1
  createTime: string
  shipTime?: string
  logisticsNo?: string
  /** What came without a parcel. */
  remark?: string
}

interface Lottery {
  id: number
  name: string
  drawTime: string
  /** 4: it is over. */
  status: number
  prize: string
  remark?: string
  codes: { clinicId: string; code: string; createTime: string; won?: boolean; seen?: boolean }[]
}

declare module '../area' {
  interface State {
    gifts: Gift[]
    exchanges: Exchange[]
    lotteries: Lottery[]
  }
  interface Lab {
    /** Sends what a clinic has got for its points. */
    shipExchange(id: number): void
    drawLottery(id: number): void
  }
}

/** Every order can be paid with points, the shop's not. */
const suitType = Object.keys(PRODUCTS).join()
const [order, refund, gift] = [1, 2, 6]
const companies = [false, true]

const rule =
  '<p>每支付1元，获赠1积分。</p><p>积分可抵扣订单金额，也可在积分商城兑换商品。</p><p>退款时，已使用的积分原路退回。</p>'

/** Unpaid sheets keep the points that were set on them. */
const freezing = (backend: Backend, clinicId: string, tayuvon: boolean) =>
  backend.state.sheets.filter(
    (sheet) =>
      sheet.clinicId === clinicId &&
      !sheet.paid &&
      sheet.choice.useIntegration &&
      ofSecondCompany(backend, sheet) === tayuvon,
  )

const frozen = (backend: Backend, clinicId: string, tayuvon: boolean) =>
  freezing(backend, clinicId, tayuvon).reduce((sum, { choice }) => sum + choice.useIntegration!, 0)

const free = (backend: Backend, clinicId: string, tayuvon: boolean) =>
  Math.max(0, held(backend, clinicId, 'points', tayuvon) - frozen(backend, clinicId, tayuvon))

/** What has moved the points of one company, newest first. */
function movements({ backend, state, clinic, query }: Ask): PointsMovement[] {
  let left = 0
  return state.entries
    .filter((one) => one.clinicId === clinic.clinicId && one.purse === 'points')
    .filter(({ tayuvon }) => String(tayuvon) === query.tayuvon)
    .sort((one, other) => one.createTime.localeCompare(other.createTime))
    .map(({ payInfoId, type, amount, createTime }) => {
      const sheet = state.sheets.find((one) => one.payInfoId === payInfoId)
      return {
        ...(sheet && paidOrder(backend, sheet)),
        ...{ type: amount > 0 ? 1 : 2, businessType: type, createTime },
        ...{ point: Math.abs(amount), availablePoint: (left += amount) },
      }
    })
    .reverse()
}

const giftOf = ({ state }: Pick<Ask, 'state'>, id: unknown) =>
  state.gifts.find((one) => one.id === Number(id)) ?? refuse('商品不存在')

function ownExchange({ state, clinic }: Ask, id: unknown, status?: Exchange['status']): Exchange {
  const exchange = state.exchanges.find((one) => one.id === Number(id) && one.clinicId === clinic.clinicId)
  if (!exchange) refuse('兑换订单不存在')
  if (status && exchange.status !== status) refuse('订单状态已变更，请刷新后重试')
  return exchange
}

const phoneOf = (phone: unknown): string =>
  typeof phone === 'string' && isPhoneNumber(phone) ? phone : refuse('手机号格式不正确')

function spend(backend: Backend, clinicId: string, due: number): number[] {
  let left = due
  const spent = companies.map((tayuvon) => {
    const amount = Math.min(left, free(backend, clinicId, tayuvon))
    left -= amount
    return amount
  })
  if (left) refuse('积分不足')
  for (const [company, amount] of spent.entries()) {
    enter(backend, { clinicId, purse: 'points', tayuvon: companies[company], type: order, amount: -amount })
  }
  return spent
}

function exchange(backend: Backend, details: Pick<Exchange, 'clinicId' | 'giftId' | 'num'> & Partial<Exchange>) {
  const { state, clock, newId } = backend
  const { clinicId, num } = details
  const wanted = giftOf(backend, details.giftId)
  if (!Number.isInteger(num) || num < 1) refuse('兑换数量有误')
  if (wanted.maxOrderNum && num > wanted.maxOrderNum) refuse(`每次限兑${wanted.maxOrderNum}${wanted.unit}`)
  if (num > wanted.stock) refuse('库存不足')
  const spent = spend(backend, clinicId, num * wanted.integration)
  wanted.stock -= num
  const made: Exchange = { id: newId(), message: '', status: 1, createTime: clock.text(), spent, ...details }
  state.exchanges.push(made)
  return made
}

function cancel(backend: Backend, { clinicId, spent, giftId, num }: Exchange) {
  for (const [company, amount] of spent.entries()) {
    enter(backend, { clinicId, purse: 'points', tayuvon: companies[company], type: refund, amount })
  }
  giftOf(backend, giftId).stock += num
}

function ship(backend: Backend, sent: Exchange) {
  if (sent.status !== 1) refuse('该订单不在待发货状态')
  Object.assign(sent, { status: 2, shipTime: backend.clock.text() })
  if (sent.address) sent.logisticsNo = newParcel(backend).expressNo
  else sent.remark = `已发放至手机号${sent.phone}，兑换码：DH${sent.id}`
}

function shown(ask: Ask, { giftId, spent, address, ...one }: Exchange): ShownExchange {
  const { image, name, type } = giftOf(ask, giftId)
  const integration = spent.reduce((sum, amount) => sum + amount, 0) / one.num
  return {
    ...{ id: one.id, status: one.status, createTime: one.createTime, num: one.num, integration },
    ...{ productImage: image, productName: name, productType: type },
    ...{ logisticsNo: one.logisticsNo, phone: one.phone, address: address && JSON.stringify(address) },
  }
}

/** Each lottery code of the clinic, with its lottery. */
const codesOf = ({ state, clinic }: Ask) =>
  state.lotteries.flatMap((lottery) =>
    lottery.codes.filter(({ clinicId }) => clinicId === clinic.clinicId).map((code) => ({ lottery, code })),
  )

const winsOf = (ask: Ask) => codesOf(ask).filter(({ code }) => code.won)

function sampleExchanges(backend: Backend) {
  const { state, clock } = backend
  const clinicId = 'c4'
  const address = state.addresses.find((one) => one.clinicId === clinicId)
  const phone = '13800000004'
  const [box, brush, , , gloves, , , credit] = state.gifts
  const make = (days: number, wanted: Gift, num: number, act?: (made: Exchange) => void) =>
    clock.ago(days * day, () => {
      const made = exchange(backend, {
        ...{ clinicId, num, giftId: wanted.id },
        ...(wanted.type === 1 ? { address } : { phone, message: '请充值到此号码' }),
      })
      act?.(made)
    })
  make(20, brush, 2, (made) => {
    ship(backend, made)
    made.status = 3
  })
  make(12, gloves, 1, (made) => {
    made.status = -1
    cancel(backend, made)
  })
  make(6, credit, 1, (made) => ship(backend, made))
  make(1, box, 3)
}

export const points = defineArea({
  seed(backend) {
    const { state, clock, newId } = backend
    state.gifts = gifts.map((sample) => ({
      ...{ id: newId(), type: 1, stock: 50, maxOrderNum: 0 },
      content: `<p>${sample.name}，兑换后3个工作日内发出。</p>`,
      ...sample,
    }))
    state.exchanges = []
    const clinicId = 'c4'
    clock.ago(25 * day, () => {
      const given = { clinicId, purse: 'points', type: gift } as const
      enter(backend, { ...given, tayuvon: false, amount: 20_000 })
      enter(backend, { ...given, tayuvon: true, amount: 10_000 })
    })
    sampleExchanges(backend)
    const codes = (days: number, ...texts: string[]) =>
      texts.map((code) => ({ clinicId, code, createTime: clock.text(-days * day) }))
    return {
      lotteries: [
        {
          ...{ id: newId(), name: '春季感恩抽奖', status: 1, prize: '冲牙器', drawTime: clock.text(10 * day) },
          remark: '<p>活动期间每下一单，即得一个抽奖码。</p>',
          codes: codes(2, 'CJ0318', 'CJ0425', 'CJ0731'),
        },
        {
          ...{ id: newId(), name: '新年抽奖', status: 4, prize: '牙套收纳盒', drawTime: clock.text(-5 * day) },
          codes: codes(30, 'XN1024').map((code) => ({ ...code, won: true })),
        },
      ],
    }
  },

  handlers: {
    // What the pay sheet uses already is not among those that are left.
    'GET /tayuline-api/integration/availableIntegration[/{payInfoId}]': (ask) => {
      const { backend, clinic, params, query } = ask
      const sheet = params.payInfoId
        ? ownSheet(ask, params.payInfoId)
        : draftSheet({ clinicId: clinic.clinicId, orderId: ownOrder(ask, query.orderId).orderId })
      const useIntegration = sheet.paid ? 0 : (sheet.choice.useIntegration ?? 0)
      const point = Math.max(0, spendable(backend, sheet, 'points') - useIntegration)
      const integrationTimes = pointsPerYuan(backend, clinic.clinicId)
      return { suitType, point, useIntegration, pointAmount: pointWorth, integrationTimes }
    },

    'GET /tayuline-api/integration/myIntegration': ({ backend, clinic: { clinicId } }): Points => ({
      ...{ point: free(backend, clinicId, false), freezePoint: frozen(backend, clinicId, false) },
      ...{ pointTayuvon: free(backend, clinicId, true), freezePointTayuvon: frozen(backend, clinicId, true) },
    }),

    'GET /tayuline-api/integration/getRule': () => ({ introduce: rule }),

    'POST /tayuline-api/integration/listIntegrationDetail': (ask) => {
      const { type, startDate, endDate } = ask.body
      const asked = movements(ask).filter(({ createTime, ...one }) => {
        const date = createTime.slice(0, 10)
        return (!type || one.type === type) && (!startDate || date >= startDate) && (!endDate || date <= endDate)
      })
      return page(asked, ask.body)
    },

    'POST /tayuline-api/integration/listIntegrationFreeze': ({ backend, clinic, query, body }) => {
      const rows = freezing(backend, clinic.clinicId, query.tayuvon === 'true').map((sheet): FrozenPoints => ({
        ...{ businessId: sheet.payInfoId, point: sheet.choice.useIntegration!, createTime: sheet.createTime },
        ...paidOrder(backend, sheet),
      }))
      return page(rows.reverse(), body)
    },

    'POST /tayuline-api/integrationProduct/page': ({ state, body }) => {
      const { minIntegration, maxIntegration } = body
      const asked = state.gifts.filter(
        ({ integration }) => integration >= (minIntegration ?? 0) && integration <= (maxIntegration ?? Infinity),
      )
      return page(asked, body)
    },

    'GET /tayuline-api/integrationProduct/detail/{id}': (ask) => giftOf(ask, ask.params.id),

    'POST /tayuline-api/integrationProduct/createIntegrationOrder': (ask) => {
      const { productId, num, message, addressId, phone } = ask.body as ExchangeOrder
      const isParcel = giftOf(ask, productId).type === 1
      exchange(ask.backend, {
        ...{ clinicId: ask.clinic.clinicId, giftId: Number(productId), num: Number(num), message },
        ...(isParcel ? { address: ownAddress(ask, addressId) } : { phone: phoneOf(phone) }),
      })
      return null
    },

    'POST /tayuline-api/integrationProduct/integrationOrderPage': (ask) => {
      const own = ask.state.exchanges.filter(({ clinicId }) => clinicId === ask.clinic.clinicId)
      return page(own.map((one) => shown(ask, one)).reverse(), ask.body)
    },

    'POST /tayuline-api/integrationProduct/address': (ask) => {
      ownExchange(ask, ask.body.orderId, 1).address = ownAddress(ask, ask.body.addressId)
      return null
    },

    'POST /tayuline-api/integrationProduct/exchangeInfo': (ask) => {
      ownExchange(ask, ask.body.orderId, 1).phone = phoneOf(ask.body.phone)
      return null
    },

    'POST /tayuline-api/integrationProduct/cancelExchange/{id}': (ask) => {
      const cancelled = ownExchange(ask, ask.params.id, 1)
      cancelled.status = -1
      cancel(ask.backend, cancelled)
      return null
    },

    'POST /tayuline-api/integrationProduct/signIn/{id}': (ask) => {
      ownExchange(ask, ask.params.id, 2).status = 3
      return null
    },

    'GET /tayuline-api/integrationProduct/integrationOrder/{id}': (ask) => {
      const { remark = '' } = ownExchange(ask, ask.params.id)
      return { remark, remarkImage: '' }
    },

    'GET /tayuline-api/lottery-code/clinic-codes': (ask) =>
      codesOf(ask).map(({ lottery, code: { code, createTime } }): LotteryCode => ({
        ...{ activityId: lottery.id, activityName: lottery.name, drawTime: lottery.drawTime, code, createTime },
        ...{ activityRemark: lottery.remark, activityStatus: lottery.status },
      })),

    'GET /tayuline-api/lottery-code/unread-win-count': (ask) => winsOf(ask).filter(({ code }) => !code.seen).length,

    'POST /tayuline-api/lottery-code/win-records': (ask) => {
      const { list, ...paging } = page(winsOf(ask), ask.body)
      const records = list.map(({ lottery, code }): LotteryWin => ({
        ...{ winPrize: lottery.prize, code: code.code, activityName: lottery.name, drawTime: lottery.drawTime },
      }))
      return { records, ...paging }
    },

    'POST /tayuline-api/lottery-code/mark-win-records-viewed': (ask) => {
      for (const { code } of winsOf(ask)) code.seen = true
      return null
    },
  },

  lab: (backend) => ({
    shipExchange(id) {
      ship(backend, backend.state.exchanges.find((one) => one.id === id) ?? refuse('兑换订单不存在'))
    },
    drawLottery(id) {
      const lottery = backend.state.lotteries.find((one) => one.id === id && one.status !== 4) ?? refuse('活动已结束')
      lottery.status = 4
      lottery.drawTime = backend.clock.text()
      lottery.codes[Math.floor(Math.random() * lottery.codes.length)].won = true
    },
  }),

  desk: ({ state }) => [
    ...state.exchanges
      .filter(({ status }) => status === 1)
      .map(({ id, clinicId, giftId, num }) => ({
        title: `积分兑换 ${id}`,
        text: `${clinicNameOf(state, clinicId)}，${giftOf({ state }, giftId).name} x ${num}`,
        buttons: [{ label: '发货', action: 'shipExchange' as const, args: [id] }],
      })),
    ...state.lotteries
      .filter(({ status }) => status !== 4)
      .map(({ id, name, codes }) => ({
        title: name,
        text: `${codes.length}个抽奖码`,
        buttons: [{ label: '开奖', action: 'drawLottery' as const, args: [id] }],
      })),
  ],
})
