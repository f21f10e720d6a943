import { PAY } from '@/domain/pay/payTypes'
import type { GoodsLine, PayBody } from '@/domain/pay/records'
import { toCents } from '@/utils/money'
import { type Ask, type Backend, Refusal, refuse } from '../area'
import { checkAddress } from './addresses'
import { discountFor } from './clinicDiscount'
import { couponOf, isUsable } from './coupons'
import { goodsOf, specOf, stockFor } from './goods'
import { pay } from './payments'
import { type Sheet, addressIdOf, isFinal, isUrgent, newSheet, placeOf, priceOf, spendable, sumsOf } from './sheets'

/** A refusal after which the app asks anew for what has changed; in `msg` it reads which goods are meant. */
function tellChange(code: number, message: string, msg = message): never {
  throw new Refusal({ code, data: null, message, msg, extra: {} })
}

const couponChanged = () => tellChange(39700, '优惠券已失效，请重新选择')
const pointsChanged = () => tellChange(39701, '可用积分已变更')
const priceChanged = () => tellChange(39702, '价格已变更')

function goodsOrdered(backend: Backend, { payInfoId }: Sheet, lines: GoodsLine[] = []): GoodsLine[] {
  const rows = lines.map((line) => ({
    line,
    product: goodsOf(backend.state, line.specId) ?? refuse('商品不存在'),
    spec: specOf(backend.state, line.specId)!,
  }))
  if (rows.some(({ line: { num } }) => !Number.isInteger(num) || num < 1)) refuse('商品数量错误')
  const named = (found: typeof rows) => found.map(({ spec, product }) => `${spec.id},${product.name}`).join(';')
  const gone = rows.filter(({ product }) => !product.onShelf)
  if (gone.length) tellChange(3001, '存在已下架商品', named(gone))
  const short = rows.filter(({ line, spec }) => stockFor(backend, spec, payInfoId) < line.num)
  if (short.length) tellChange(3002, '存在库存不足商品', named(short))
  if (rows.some(({ line, spec }) => toCents(line.price) !== spec.price)) priceChanged()
  return lines.map((line) => ({ ...line, id: line.id || backend.newId() }))
}

/** Ends the request where something that the dentist has chosen does not hold any more. */
function checkChoice(ask: Ask, sheet: Sheet) {
  const { backend, state, clinic } = ask
  const { choice } = sheet
  const { couponUserId, discountConfigId, useIntegration } = choice
  checkAddress(ask, addressIdOf(choice))
  const { orderType } = placeOf(backend, sheet)!.order
  if (discountConfigId && discountFor(backend, clinic.clinicId, orderType)?.id !== Number(discountConfigId))
    priceChanged()
  if (couponUserId) {
    const coupon = couponOf(state, clinic.clinicId, couponUserId)
    const isFirst = choice.period && !isFinal(state, sheet)
    const holds = coupon && isUsable(backend, coupon, sheet, orderType, sumsOf(backend, sheet).total)
    if (!holds || (isFirst && !coupon.period)) couponChanged()
  }
  if (useIntegration && useIntegration > spendable(backend, sheet, 'points')) pointsChanged()
  if (isUrgent(choice) && !state.vipRights[clinic.clinicId]?.urgentProduce) refuse('生产加急次数不足')
}

/** Paid already, or another plan of the same stage was. */
const isSettled = ({ sheets }: Ask['state'], { paid, kind, stageId, planId }: Sheet) =>
  paid ||
  (kind === 1 && sheets.some((one) => one.kind === 1 && one.paid && one.stageId === stageId && one.planId !== planId))

/** Keeps what was decided about a payment; returns its pay sheet, or a record when nothing is due. */
export function savePayment(ask: Ask, sheet: Sheet): number | object {
  const { backend, state, account } = ask
  const body: Partial<PayBody> = ask.body
  if (isSettled(state, sheet)) return {}
  if (sheet.quoted !== undefined && sheet.quoted !== priceOf(backend, sheet, false)) priceChanged()
  const points = Math.trunc(Number(body.useIntegration))
  const choice = {
    ...body,
    productData: goodsOrdered(backend, sheet, body.productData),
    useIntegration: points > 0 ? points : undefined,
  }
  checkChoice(ask, { ...sheet, choice })

  const saved = sheet.payInfoId ? sheet : newSheet(backend, sheet)
  Object.assign(saved, { choice, savedTime: backend.clock.now(), atProvider: undefined })
  if (sumsOf(backend, saved).payable) return saved.payInfoId
  pay(backend, saved, { payType: PAY.balance, userId: account.userId })
  return {}
}
