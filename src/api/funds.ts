import type { Movement } from '@/domain/pay/fundRecords'
import type { Id } from '@/utils/values'
import { path, tayuline } from './areas'
import type { PageQuery } from './lists'

/** Money is in yuan; the laboratory's second company keeps its own. */
export interface Balances {
  balanceAmount?: number
  balanceAmountTayuvon?: number
  frozenAmount?: number
  frozenAmountTayuvon?: number
}

/** What one company's balance can be filled with, and what it pays. */
export interface BalanceConfig {
  tayuvon: boolean
  /** JSON text of the amounts that are offered. */
  amountDesc?: string
  /** The rules of gifts, as HTML, and whether they are shown. */
  remark?: string
  remarkStatus?: number | boolean
  /** Joined by ",". */
  orderTypes?: string
}

export interface Recharge {
  id: Id
  amount: number
  /** 1 unpaid, 2 paid. */
  status: number
  payType: number
  createName?: string
  createTime: string
  remark?: string
  tayuvon?: boolean
}

export interface Repayment {
  id: Id
  amount: number
  /** 1 open, 2 paid, 3 paid late, 4 overdue. */
  status: number
  repaymentDate: string
  repaymentTime?: string
  remark?: string
  tayuvon?: boolean
}

/** A part of the balance that an unpaid order holds. */
export interface FrozenAmount {
  businessId: Id
  orderType: number
  orderId?: Id
  patientName?: string
  amount: number
  createTime: string
}

export interface LedgerQuery extends PageQuery {
  startDate?: string
  endDate?: string
  total?: number
}

/** Type 3 asks for the order text of a payment app, 2 for a form that leads to the provider's own page. */
export interface FundOrder {
  openId: ''
  type: 2 | 3
  platform: 'APP-PLUS'
  tayuvon: boolean
}

export const clinicConsumeData = () => tayuline.postRecord<Balances>('/clinic/getClinicConsumeData')
export const balanceConfig = () => tayuline.getList<BalanceConfig>('/clinic/balance/config')

export interface RechargeBody {
  /** null records a new one. */
  id: Id | null
  amount: number
  payType: number
  remark: string
  tayuvon: boolean
}

/** Returns the id of what is to be paid, as `saveRePaymentInfo` does. */
export const saveRechargeInfo = (recharge: RechargeBody) => tayuline.post<Id>('/clinic/saveRechargeInfo', recharge)
export const aliRecharge = (order: FundOrder & { id: Id }) => tayuline.post<string>('/clinic/aliRecharge', order)
export const wxReRecharge = (order: FundOrder & { id: Id }) => tayuline.post<string>('/clinic/wxReRecharge', order)

export const listBalanceDetail = (query: LedgerQuery, tayuvon: boolean) =>
  tayuline.postPage<Movement>(path`/clinic/listBalanceDetail?tayuvon=${tayuvon}`, query)
export const listBalanceRecharge = (query: LedgerQuery, tayuvon: boolean) =>
  tayuline.postPage<Recharge>(path`/clinic/listBalanceRecharge?tayuvon=${tayuvon}`, query)
export const listFrozenDetail = (query: LedgerQuery, tayuvon: boolean) =>
  tayuline.postPage<FrozenAmount>(path`/clinic/listFrozenDetail?tayuvon=${tayuvon}`, query)

export const listClinicQuotaDetail = (query: LedgerQuery) =>
  tayuline.postPage<Movement>('/clinic/listClinicQuotaDetail', query)
/** Status "1" asks for all that are still open. */
export const listClinicQuotaDetailRePayment = (query: LedgerQuery & { status: '' | '1' }) =>
  tayuline.postPage<Repayment>('/clinic/listClinicQuotaDetailRePayment', query)

export const saveRePaymentInfo = (repayment: Repayment & { payType: number; remark: string; tayuvon: boolean }) =>
  tayuline.post<Id>('/clinic/saveRePaymentInfo', repayment)
export const aliRePayment = (order: FundOrder & { rePaymentId: Id }) =>
  tayuline.post<string>('/clinic/aliRePayment', order)
export const wxRePayment = (order: FundOrder & { rePaymentId: Id }) =>
  tayuline.post<string>('/clinic/wxRePayment', order)

export const checkIsQuota = ({ orderType }: { orderType: Id }) =>
  tayuline.post<boolean>(path`/clinic/checkIsQuota?orderType=${orderType}`)
export const listPayOrder = (query: PageQuery) => tayuline.post('/clinic/listPayOrder', query)
export const queryQuickAmountList = () => tayuline.get('/clinic/setting')
