import { toCents, yuanText } from '@/utils/money'
import { type DateValue, labTime } from '@/utils/time/labTime'
import type { Cents } from './bill'
import { PAY_METHOD_ICON } from './payMethods'
import { PAY } from './payTypes'
import type { PaySetting } from './records'

export interface PayWay {
  /** Pay type. */
  type: number
  /** Its name, and in brackets what it has left or has to pay. */
  text: string
  disabled: boolean
}

/** What the clinic can pay with. */
export interface Means extends PaySetting {
  /** What its other payments hold, once they leave nothing of the balance. */
  frozen?: Cents
  /** Whoever is paid has no bank account. */
  noTransfer?: boolean
}

/** What is paid for: one order, several at once, goods of the shop, or the clinic's own funds. */
export type PayPlace = 'order' | 'merged' | 'shop' | 'fund'

const isProvider = (type: number) => type === PAY.alipay || type === PAY.wechat

/** What the balance does not cover. */
export const restOf = (setting: PaySetting | undefined, due: Cents = 0): Cents =>
  Math.max(due - toCents(setting?.amount), 0)

/** The ways that are offered. */
export function payWays(
  place: PayPlace,
  setting?: Means,
  due: Cents = 0,
  chosen: number[] = [],
  now: DateValue = Date.now(),
): PayWay[] {
  const { isBalance, isBalanceLocked, isBalanceLockedTime, frozen = 0 } = setting ?? {}
  const balance = toCents(setting?.amount)
  const { isQuota = !setting, quotaAmount, isQuotaLocked, isQuotaLockedTime } = setting ?? {}
  const rest = restOf(setting, due)
  const asksSecond = rest > 0 && chosen.includes(PAY.balance)
  const isLocked = (locked?: boolean, until?: string) =>
    !setting || Boolean(locked && !labTime(until ?? '').isBefore(labTime(now)))

  const isOffered: Record<number, boolean> = {
    [PAY.balance]: place !== 'fund' && Boolean(isBalance) && (balance > 0 || frozen > 0),
    [PAY.quota]: place !== 'fund' && isQuota,
    [PAY.friend]: place === 'order' || place === 'merged',
    [PAY.transfer]: !setting?.noTransfer,
  }
  const isOff: Record<number, boolean> = {
    [PAY.balance]: isLocked(isBalanceLocked, isBalanceLockedTime) || balance <= 0 || (place === 'merged' && rest > 0),
    [PAY.quota]: isLocked(isQuotaLocked, isQuotaLockedTime) || due > toCents(quotaAmount) || asksSecond,
    [PAY.transfer]: asksSecond,
  }
  const note = (type: number) => {
    if (type === PAY.balance) {
      return balance > 0 ? `（余额：${yuanText(balance)}元）` : `（已冻结￥${yuanText(frozen)}）`
    }
    if (type === PAY.quota) return `（剩余额度：${yuanText(toCents(quotaAmount))}元）`
    return asksSecond && isProvider(type) && chosen.includes(type) ? `（支付${yuanText(rest)}元）` : ''
  }
  return PAY_METHOD_ICON.filter(({ type }) => isOffered[type] ?? true).map(({ type, text }) => ({
    type,
    text: text + note(type),
    disabled: isOff[type] ?? false,
  }))
}

/** What is chosen after a tap: one way, or with a `short` balance a provider beside it. */
export function tapWay(ways: PayWay[], type: number, chosen: number[], short: boolean): number[] {
  if (ways.find((way) => way.type === type)?.disabled ?? true) return chosen
  const combines = short && chosen.includes(PAY.balance) && type !== PAY.friend
  const others = combines ? chosen.filter((other) => !(isProvider(type) && isProvider(other))) : []
  const next = chosen.includes(type) ? others.filter((other) => other !== type) : [...others, type]
  return ways.map((way) => way.type).filter((one) => next.includes(one))
}

/** What is left of a choice after new answers about balance, credit and sum. */
export function keepWays(ways: PayWay[], chosen: number[], short: boolean): number[] {
  const kept = ways.filter(({ type, disabled }) => !disabled && chosen.includes(type)).map(({ type }) => type)
  return short ? kept : kept.slice(0, 1)
}

/** The pay type of what is chosen; none while nothing is. */
export function payTypeOf(chosen: number[]): number | undefined {
  if (!chosen.includes(PAY.balance)) return chosen[0]
  if (chosen.includes(PAY.alipay)) return PAY.balanceAndAlipay
  return chosen.includes(PAY.wechat) ? PAY.balanceAndWechat : PAY.balance
}
