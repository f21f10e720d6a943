import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type EffectScope, effectScope, nextTick, ref, shallowRef } from 'vue'
import { showToast } from '@/host'
import { queryAreaExpressFee } from '@/api/address'
import { type PaymentCoupons, orderCoupon } from '@/api/coupon'
import {
  type PayQuery,
  type ClinicDiscount,
  getClinicDiscount,
  queryPayProductInfo,
  queryProductList,
} from '@/api/payInfo'
import { type UsablePoints, availableIntegration } from '@/api/points'
import { type Terms, termsOf } from '@/domain/pay/planTerms'
import type { PayRecord } from '@/domain/pay/records'
import { PRODUCT } from '@/domain/products'
import { usePrice } from '@/routes/components/confirmOrder/usePrice'

vi.mock('@/host', async (original) => ({ ...(await original<object>()), showToast: vi.fn() }))
vi.mock('@/utils/kept')
vi.mock('@/api/address')
vi.mock('@/api/coupon')
vi.mock('@/api/points')
vi.mock('@/api/payInfo')

let scope: EffectScope
afterEach(() => scope.stop())

const answer = (request: (...args: never[]) => Promise<unknown>, data: unknown) =>
  vi.mocked(request).mockResolvedValue({ code: 200, data } as never)

const coupon50 = { id: 71, discountValue: 50, conditionAmount: 500 }
const coupon800 = { id: 72, discountValue: 800 }
const coupons = (...availableCoupons: object[]) => answer(orderCoupon, { availableCoupons } as PaymentCoupons)

const rubber = { id: 7, productName: '硅橡胶', specList: [{ id: 71, specName: '轻体', memberPrice: 60, stock: 5 }] }

beforeEach(() => {
  vi.clearAllMocks()
  coupons()
  answer(getClinicDiscount, {} as ClinicDiscount)
  answer(availableIntegration, {} as UsablePoints)
  answer(queryAreaExpressFee, { isDenture: true, dentureFee: 12, denturePostFree: 1000 })
  answer(queryProductList, [])
  answer(queryPayProductInfo, [])
})

const settled = async () => {
  await nextTick()
  await new Promise((done) => setTimeout(done))
  await nextTick()
}

async function open(more: PayRecord, query: Partial<PayQuery> = {}) {
  const record = shallowRef<PayRecord>()
  const terms = ref<Terms>(termsOf({}))
  const orderType = query.orderType ?? 'dentureTeeth'
  scope = effectScope()
  const price = scope.run(() =>
    usePrice({
      query: () => ({ orderId: '5', ...query, orderType }),
      record: () => record.value,
      terms: () => terms.value,
      production: () => undefined,
      addressId: () => 1,
      equity: () => 0,
    }),
  )!
  async function load(now: PayRecord): Promise<void> {
    record.value = { orderInfo: { orderId: '5', orderType: orderType === 'dentureTeeth' ? 2 : 1 }, ...now }
    terms.value = termsOf(record.value)
    await settled()
  }
  await load(more)
  return { price, terms, load }
}

test('the best coupon is chosen; once a save has found another price, it is chosen again', async () => {
  coupons(coupon50)
  answer(getClinicDiscount, { isChoose: false, discount: 9.5, discountConfigId: 8 })
  const { price, load } = await open({ price: 600, couponId: 0, invoicing: false })
  expect(price.settlement).toMatchObject({ discount: 5000, payable: 56200, reduced: 5000 })
  expect(price.saved()).toMatchObject({ couponUserId: 71, discountConfigId: 0 })

  void price.discount.refused()
  await load({ price: 678 })
  expect(price.settlement.payable).toBe(64000)

  price.discount.choose({ tenths: 9.5 })
  expect(showToast).toHaveBeenLastCalledWith('已切换门诊折扣，优惠券已取消')
  expect(price.settlement.payable).toBe(65610)
  expect(price.saved()).toMatchObject({ couponUserId: 0, discountConfigId: 8 })
  await load({ price: 700 })
  expect(price.discount.choice).toEqual({ discount: { tenths: 9.5 }, by: 'user' })
})

const plan = { price: 10000, isSeparate: true, firstAmount: 3000, finalAmount: 7500 }

test.each<[PayRecord, Partial<PayQuery>, number]>([
  [{ price: 600 }, {}, 56200],
  [{ ...plan, period: true }, { orderType: 'invisibleOrder' }, 295000],
])("a pay sheet's coupon stays, whichever answer comes first: %o", async (record, query, payable) => {
  answer(getClinicDiscount, { discount: 9, discountConfigId: 8 })
  let tell!: (answer: never) => void
  vi.mocked(orderCoupon).mockReturnValue(new Promise((resolve) => (tell = resolve)))
  const { price } = await open({ ...record, payInfoId: 3, couponId: 71, discountAmount: 50 }, query)
  expect([price.settlement.payable, price.loading]).toEqual([payable, true])
  tell({ code: 200, data: { availableCoupons: [coupon800, { ...coupon50, period: true }] } } as never)
  await settled()
  expect([price.settlement.payable, price.loading]).toEqual([payable, false])
  expect(price.discount.choice.by).toBe('saved')
})

test.each<[string, object[], Partial<ClinicDiscount>, number]>([
  ['a coupon that was taken off stays off', [coupon50], {}, 61200],
  ["the clinic's discount in its place stays", [coupon50], { isChoose: true, discount: 9.5 }, 58200],
  ['the best one is chosen where there was none to take', [], {}, 68200],
])('a pay sheet without coupon: %s', async (_, offered, clinic, payable) => {
  coupons(...offered)
  answer(getClinicDiscount, { ...clinic, discountConfigId: 8 })
  answer(queryProductList, [rubber])
  const { price } = await open({ price: 600, payInfoId: 3, couponId: 0, invoicing: true })
  if (!offered.length) {
    coupons(coupon50)
    price.goods.chooseOf(rubber, [{ ...rubber.specList[0], productId: 7, num: 2, payId: null }])
    await settled()
  }
  expect(price.settlement.payable).toBe(payable)
})

test('a coupon waits while a first instalment is looked at', async () => {
  coupons(coupon800)
  answer(getClinicDiscount, { discount: 9.5, discountConfigId: 8 })
  const { price, terms } = await open(plan, { orderType: 'invisibleOrder' })
  expect(price.settlement.payable).toBe(920000)
  terms.value = { ...terms.value, pays: 'first' }
  await settled()
  expect(price.settlement.payable).toBe(285000)
  expect(price.discount.both).toBe(false)
  terms.value = { ...terms.value, pays: 'whole' }
  await settled()
  expect(price.settlement.payable).toBe(920000)
})

test('points that a save has refused are unticked, though the pay sheet still has them', async () => {
  answer(availableIntegration, { suitType: '1,2', point: 0, useIntegration: 1000, pointAmount: 0.01 })
  const { price } = await open({ price: 600 })
  expect(price.settlement.payable).toBe(60200)
  expect(price.saved()).toMatchObject({ useIntegration: 1000 })
  await price.points.refused()
  expect(price.settlement.payable).toBe(61200)
  expect(price.saved()).not.toHaveProperty('useIntegration')
})

test('goods count until they run out, and outlive a new record of the payment', async () => {
  answer(queryProductList, [rubber])
  const { price, load } = await open({ price: 880 })
  const [spec] = rubber.specList
  price.goods.chooseOf(rubber, [{ ...spec, productId: 7, num: 2, payId: null }])
  await settled()
  expect(price.settlement).toMatchObject({ shownTotal: 100000, payable: 100000 })

  answer(queryProductList, [{ ...rubber, specList: [{ ...spec, stock: 1 }] }])
  await price.goods.refused({ code: 3002, msg: '71,硅橡胶', data: null, extra: {} })
  const { specs, offShelf } = price.goods.shortage!
  expect([specs[0].stock, offShelf]).toEqual([1, false])
  price.goods.adjust([{ ...specs[0], num: 1 }])

  answer(queryPayProductInfo, [{ id: 90, productId: 7, specId: 71, num: 2, price: 60 }])
  await load({ price: 880, payInfoId: 3 })
  expect(price.saved().productData).toEqual([{ productId: 7, specId: 71, num: 1, price: 60, amount: 60, id: 90 }])
})

test.each<[string, PayRecord, Partial<PayQuery>, number]>([
  ['a fee that the pay sheet fixes', { price: 600, expressPayAmount: 20 }, {}, 62000],
  ['free from a total on', { price: 1000 }, {}, 100000],
  [
    "none with an aligner's later stage",
    { price: 600, orderInfo: { orderId: '5', orderType: PRODUCT.aligner, stageType: 2 } },
    { orderType: 'invisibleOrder' },
    60000,
  ],
  ['none without anything else to pay', { price: 0, expressPayAmount: 20 }, {}, 0],
])('the parcel: %s', async (_, record, query, payable) => {
  answer(queryAreaExpressFee, {
    isDenture: true,
    dentureFee: 12,
    denturePostFree: 1000,
    isStealth: true,
    stealthFee: 15,
  })
  const { price } = await open(record, query)
  expect(price.settlement.payable).toBe(payable)
})
