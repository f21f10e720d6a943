import { html } from 'hono/html'
import { randomBytes } from 'node:crypto'
import type { BalanceConfig, Balances, Repayment as Due, FrozenAmount, Recharge as ShownRecharge } from '@/api/funds'
import type { Movement } from '@/domain/pay/fundRecords'
import { PAY } from '@/domain/pay/payTypes'
import { toCents, toYuan, yuanText } from '@/utils/money'
import { isEmpty } from '@/utils/values'
import { type Ask, type Backend, type State, defineArea, page, refuse } from '../area'
import { day } from '../clock'
import { clinicNameOf, memberOf } from '../core/clinics'
import { type Entry, enter, held } from '../core/purse'
import { ofSecondCompany, paidOrder } from '../core/sheets'

/** Money that a clinic pays to the laboratory other than for an order; in cents. */
interface Fund {
  id: number
  clinicId: string
  tayuvon: boolean
  amount: number
  payType?: number
  remark?: string
  createTime: string
  /** A provider was asked to take it; what was asked earlier holds no more. */
  atProvider?: { key: string; until: number }
  /** A transfer is on its way, whatever is changed or paid since. */
  announced?: { amount: number; time: string }
  paidTime?: string
}

/** Into its balance. */
export interface Recharge extends Fund {
  userId: string
}

/** For the quota that it has used. */
export interface Repayment extends Fund {
  /** "YYYY-MM-DD". */
  dueDate: string
}

declare module '../area' {
  interface State {
    recharges: Recharge[]
    repayments: Repayment[]
  }
  interface Lab {
    /** A bank transfer has come in. */
    receiveFund(id: number): void
    /** The clinic gets a bill for the quota that it has used since the last one. */
    billQuota(clinicId: string): void
  }
}

const paidIn = 2
const orderTime = 30 * 60_000

const toShop = '2,3,4,5,6,7,8,9,20'
const quick = (...amounts: [number, string?][]) =>
  JSON.stringify(amounts.map(([amount, descrip = '']) => ({ amount, descrip })))

const configs: BalanceConfig[] = [
  {
    ...{ tayuvon: false, orderTypes: toShop, remarkStatus: 1 },
    amountDesc: quick([100], [300], [500], [1000], [5000, '送牙套收纳盒']),
    remark: '<p>单笔充值满<b>5000元</b>，赠送牙套收纳盒一个，随下一个包裹寄出。</p>',
  },
  { tayuvon: true, orderTypes: '1,8', remarkStatus: 0, remark: '', amountDesc: quick([500], [1000], [3000]) },
]

const asking = ({ backend, account: { userId }, clinic: { clinicId } }: Ask) => memberOf(backend, { userId, clinicId })!

/** What a clinic holds is for those who may spend it. */
function checkRight(ask: Ask, right?: 'balancePay' | 'quotaPay') {
  const member = asking(ask)
  if (member.hidePrice || (right && !member[right])) refuse('您没有查看权限')
}

/** Who sees no prices pays nothing in. */
function checkPayer(ask: Ask) {
  if (asking(ask).hidePrice) refuse('您没有支付权限')
}

/** An end without a time means that whole day. */
function within({ startDate, endDate }: { startDate?: string; endDate?: string }) {
  const end = endDate?.length === 10 ? `${endDate} 23:59:59` : endDate
  return (time: string) => (!startDate || time >= startDate) && (!end || time <= end)
}

/** One page, newest first; every row where the app asks for no pages. */
const listed = <Row>(rows: Row[], query: { whetherPage?: boolean; pageNum?: number; pageSize?: number }) =>
  page(rows.reverse(), query.whetherPage === false ? {} : query)

/** What has moved a purse, with what was left each time. */
function movements(ask: Ask, purse: 'balance' | 'quota', tayuvon: boolean) {
  const { backend, state, clinic, body } = ask
  checkRight(ask, purse === 'balance' ? 'balancePay' : 'quotaPay')
  let left = purse === 'quota' ? clinic.quota.total : 0
  const rows = state.entries
    .filter((one) => one.clinicId === clinic.clinicId && one.purse === purse && one.tayuvon === tayuvon)
    .sort((one, other) => one.createTime.localeCompare(other.createTime))
    .map((entry) => ({ entry, left: (left += entry.amount) }))
  const isAsked = within(body)
  const asked = listed(
    rows.filter(({ entry }) => isAsked(entry.createTime)),
    body,
  )
  return { ...asked, list: asked.list.map((row) => movement(backend, row.entry, row.left)) }
}

function movement(backend: Backend, entry: Entry, left: number): Movement {
  const { state } = backend
  const sheet = state.sheets.find(({ payInfoId }) => payInfoId === entry.payInfoId)
  return {
    type: entry.type,
    ...(sheet && { payOrderType: sheet.kind, ...paidOrder(backend, sheet) }),
    doctorName: state.accounts.find(({ userId }) => userId === entry.userId)?.employeeName ?? '',
    amount: toYuan(Math.abs(entry.amount)),
    availableAmount: toYuan(left),
    createTime: entry.createTime,
  }
}

/** Sheets for which a provider is being asked keep their part of the balance. */
const freezing = ({ backend, state, clinic }: Ask, tayuvon: boolean) =>
  state.sheets.filter(
    (sheet) =>
      sheet.clinicId === clinic.clinicId &&
      !sheet.paid &&
      sheet.atProvider?.balance &&
      sheet.atProvider.until > backend.clock.now() &&
      ofSecondCompany(backend, sheet) === tayuvon,
  )

function statusOf({ clock }: Backend, { dueDate, paidTime }: Repayment): number {
  const isLate = (paidTime?.slice(0, 10) ?? clock.date()) > dueDate
  if (paidTime) return isLate ? 3 : 2
  return isLate ? 4 : 1
}

const allFunds = ({ recharges, repayments }: State): (Recharge | Repayment)[] => [...recharges, ...repayments]

/** How the clinic wants to pay; a transfer is on its way from then on. */
const wayOf = ({ clock }: Backend, payType: unknown, amount: number) => ({
  payType: Number(payType),
  ...(Number(payType) === PAY.transfer && { announced: { amount, time: clock.text() } }),
})

function unpaid<Record extends Fund>({ clinic }: Ask, records: Record[], id: unknown): Record {
  const record = records.find((one) => one.id === Number(id) && one.clinicId === clinic.clinicId)
  if (!record) refuse('记录不存在')
  if (record.paidTime) refuse('该笔款项已支付，请勿重复支付')
  return record
}

/** Returns what the provider's app takes, or a form that leads to the provider's own page. */
function handOver(ask: Ask, records: Fund[], id: unknown): string {
  const { backend, body, origin } = ask
  const record = unpaid(ask, records, id)
  const key = randomBytes(16).toString('hex')
  record.atProvider = { key, until: backend.clock.now() + orderTime }
  const order = String(new URLSearchParams({ id: String(record.id), amount: yuanText(record.amount), key }))
  if (body.type !== 2) return order
  return String(
    html`<form action="${origin}/web/payment/provider" method="post">
      <input type="hidden" name="order" value="${order}" />
    </form>`,
  )
}

function receive(backend: Backend, fund: Recharge | Repayment) {
  if (fund.paidTime) refuse('该笔款项已支付，请勿重复支付')
  fund.paidTime = backend.clock.text()
  const { clinicId, tayuvon, amount } = fund
  const [purse, userId] = 'dueDate' in fund ? (['quota', undefined] as const) : (['balance', fund.userId] as const)
  enter(backend, { clinicId, tayuvon, amount, purse, userId, type: paidIn })
}

/** Where the sum was paid in another way since, it stays with the clinic, on its balance. */
function receiveTransfer(backend: Backend, fund: Recharge | Repayment) {
  const { clinicId, tayuvon, announced } = fund
  const { amount } = announced ?? refuse('没有待到账的汇款')
  fund.announced = undefined
  if (fund.paidTime) enter(backend, { clinicId, tayuvon, amount, purse: 'balance', type: paidIn })
  else receive(backend, Object.assign(fund, { amount, payType: PAY.transfer }))
}

/** A provider has taken the money of this order. Returns false where the order was for something else. */
export function receiveFund(backend: Backend, order: string): boolean {
  const key = new URLSearchParams(order).get('key')
  const fund = allFunds(backend.state).find(({ atProvider }) => atProvider?.key === key)
  if (!key || !fund) return false
  if (fund.atProvider!.until < backend.clock.now()) refuse('支付订单已失效，请重新支付')
  receive(backend, fund)
  return true
}

/** Used, and in no bill yet. */
function unbilled(backend: Backend, clinicId: string): number {
  const { clinics, repayments } = backend.state
  const { total, tayuvon } = clinics.find((clinic) => clinic.clinicId === clinicId)!.quota
  return repayments
    .filter((one) => one.clinicId === clinicId && !one.paidTime)
    .reduce((sum, { amount }) => sum - amount, total - held(backend, clinicId, 'quota', tayuvon))
}

export const funds = defineArea({
  seed(backend) {
    const { state, clock, newId } = backend
    const owed = { clinicId: 'c4', tayuvon: false, amount: 200_000 }
    state.clinics.find(({ clinicId }) => clinicId === owed.clinicId)!.quota.total += owed.amount
    clock.ago(28 * day, () => enter(backend, { ...owed, purse: 'quota', userId: 'u4', type: 1, amount: -owed.amount }))
    return {
      recharges: [],
      repayments: [{ ...owed, id: newId(), createTime: clock.text(-25 * day), dueDate: clock.date(-5 * day) }],
    }
  },

  handlers: {
    'POST /tayuline-api/clinic/getClinicConsumeData': (ask): Balances => {
      checkRight(ask, 'balancePay')
      const balance = (tayuvon: boolean) => toYuan(held(ask.backend, ask.clinic.clinicId, 'balance', tayuvon))
      const frozen = (tayuvon: boolean) =>
        toYuan(freezing(ask, tayuvon).reduce((sum, { atProvider }) => sum + atProvider!.balance, 0))
      return {
        ...{ balanceAmount: balance(false), balanceAmountTayuvon: balance(true) },
        ...{ frozenAmount: frozen(false), frozenAmountTayuvon: frozen(true) },
      }
    },

    'POST /tayuline-api/clinic/listBalanceDetail': (ask) => movements(ask, 'balance', ask.query.tayuvon === 'true'),
    'POST /tayuline-api/clinic/listClinicQuotaDetail': (ask) => movements(ask, 'quota', ask.clinic.quota.tayuvon),

    'POST /tayuline-api/clinic/listFrozenDetail': (ask) => {
      checkRight(ask, 'balancePay')
      const frozen = freezing(ask, ask.query.tayuvon === 'true').map((sheet): FrozenAmount => ({
        ...{ businessId: sheet.payInfoId, amount: toYuan(sheet.atProvider!.balance), createTime: sheet.createTime },
        ...paidOrder(ask.backend, sheet),
      }))
      return listed(frozen, ask.body)
    },

    'GET /tayuline-api/clinic/balance/config': (ask) => {
      checkPayer(ask)
      return configs
    },

    'POST /tayuline-api/clinic/listBalanceRecharge': (ask) => {
      checkRight(ask)
      const { state, clinic, query, body } = ask
      const isAsked = within(body)
      const own = state.recharges.filter(
        (one) => one.clinicId === clinic.clinicId && String(one.tayuvon) === query.tayuvon && isAsked(one.createTime),
      )
      const shown = own.map(
        ({ id, amount, payType = 0, remark, tayuvon, createTime, userId, paidTime }): ShownRecharge => ({
          ...{ id, amount: toYuan(amount), payType, remark, tayuvon, createTime, status: paidTime ? 2 : 1 },
          createName: state.accounts.find((account) => account.userId === userId)?.employeeName,
        }),
      )
      return listed(shown, body)
    },

    'POST /tayuline-api/clinic/saveRechargeInfo': (ask) => {
      checkPayer(ask)
      const { backend, state, account, clinic, body } = ask
      const amount = toCents(body.amount)
      if (amount < 1) refuse('充值金额有误')
      const way = wayOf(backend, body.payType, amount)
      const choice = { amount, ...way, remark: body.remark, tayuvon: body.tayuvon === true }
      if (!isEmpty(body.id)) {
        return Object.assign(unpaid(ask, state.recharges, body.id), choice, { atProvider: undefined }).id
      }
      const id = backend.newId()
      const { clinicId } = clinic
      state.recharges.push({ id, clinicId, userId: account.userId, createTime: backend.clock.text(), ...choice })
      return id
    },

    'POST /tayuline-api/clinic/aliRecharge': (ask) => handOver(ask, ask.state.recharges, ask.body.id),
    'POST /tayuline-api/clinic/wxReRecharge': (ask) => handOver(ask, ask.state.recharges, ask.body.id),

    'POST /tayuline-api/clinic/listClinicQuotaDetailRePayment': (ask) => {
      checkRight(ask, 'quotaPay')
      const { backend, state, clinic, body } = ask
      const isAsked = within(body)
      const shown = state.repayments
        .filter((one) => one.clinicId === clinic.clinicId && isAsked(one.createTime))
        .map((one): Due => ({
          ...{ id: one.id, amount: toYuan(one.amount), status: statusOf(backend, one), tayuvon: one.tayuvon },
          ...{ repaymentDate: one.dueDate, repaymentTime: one.paidTime ?? one.announced?.time, remark: one.remark },
        }))
      return listed(body.status === '1' ? shown.filter(({ status }) => [1, 4].includes(status)) : shown, body)
    },

    'POST /tayuline-api/clinic/saveRePaymentInfo': (ask) => {
      checkRight(ask, 'quotaPay')
      const { payType, remark, id } = ask.body
      const repayment = unpaid(ask, ask.state.repayments, id)
      return Object.assign(repayment, wayOf(ask.backend, payType, repayment.amount), { remark }).id
    },

    'POST /tayuline-api/clinic/aliRePayment': (ask) => handOver(ask, ask.state.repayments, ask.body.rePaymentId),
    'POST /tayuline-api/clinic/wxRePayment': (ask) => handOver(ask, ask.state.repayments, ask.body.rePaymentId),
  },

  lab: (backend) => ({
    receiveFund(id) {
      receiveTransfer(backend, allFunds(backend.state).find((one) => one.id === id) ?? refuse('记录不存在'))
    },
    billQuota(clinicId) {
      const { state, clock, newId } = backend
      const amount = unbilled(backend, clinicId)
      if (amount <= 0) refuse('没有需要出账的额度')
      const { tayuvon } = state.clinics.find((clinic) => clinic.clinicId === clinicId)!.quota
      const bill = { clinicId, tayuvon, amount, createTime: clock.text(), dueDate: clock.date(30 * day) }
      state.repayments.push({ ...bill, id: newId() })
    },
  }),

  desk: (backend) => [
    ...allFunds(backend.state)
      .filter(({ announced }) => announced)
      .map((fund) => ({
        title: `${'dueDate' in fund ? '还款' : '充值'} ${fund.id}`,
        text: [
          clinicNameOf(backend.state, fund.clinicId),
          `汇款 ￥${yuanText(fund.announced!.amount)}`,
          ...(fund.paidTime ? ['已无需支付，到账后转入门诊余额'] : []),
        ].join('，'),
        buttons: [{ label: '汇款已到', action: 'receiveFund' as const, args: [fund.id] }],
      })),
    ...backend.state.clinics
      .filter(({ clinicId }) => unbilled(backend, clinicId) > 0)
      .map(({ clinicId, clinicName }) => ({
        title: `账期 ${clinicName}`,
        text: `未出账 ￥${yuanText(unbilled(backend, clinicId))}`,
        buttons: [{ label: '出账单', action: 'billQuota' as const, args: [clinicId] }],
      })),
  ],
})
