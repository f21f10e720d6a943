import { h, nextTick, ref } from 'vue'
import { expect, test } from 'vitest'
import PayPriceDetail from '@/routes/components/confirmOrder/PayPriceDetail.vue'
import PaymentDialog from '@/routes/components/confirmOrder/PaymentDialog.vue'
import { showOnPage } from './common/phonePage'

const text = () => document.body.textContent!.replace(/\s+/g, '')

test('tells how a payment goes on, and how its price comes about', async () => {
  const payMode = ref<number>()
  const priceInfo = { totalPrice: 280.5, adjustDiscountAmount: 100, couponPrice: 20, deductPointsAmount: 0 }
  await showOnPage(() =>
    h('div', [h(PaymentDialog, { show: true, payMode: payMode.value }), h(PayPriceDetail, { show: true, priceInfo })]),
  )
  await expect.poll(text).toContain('线上支付')
  expect(text()).toContain('支付遇到困难已完成支付')
  expect(text()).toContain('价格合计￥380.50优惠优惠券￥20.00平台优惠￥100.00')

  payMode.value = 2
  await nextTick()
  expect(text()).toContain('对公支付')
  expect(text()).toContain('取消确定')
})
