import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { latest, move, newOrder } from '../../backend/core/orders'
import { newSheet } from '../../backend/core/sheets'
import { expect, test } from './fixture'

test.beforeEach(({ backend }) => backend.as('13800000002'))

const amount = (page: Page, label: string) => page.locator('.row', { hasText: label }).last()

test('goods that run out while they are paid for', async ({ page, backend }) => {
  const order = newOrder(backend, 'c3', PRODUCT.sportsBraces, 'u2')
  order.info = { orderType: PRODUCT.sportsBraces, brandId: backend.state.brands[3][0].id }
  const at = latest(backend, order)
  move(at, STATUS.unpaid)
  const { orderId, clinicId } = order
  const sheet = newSheet(backend, { orderId, clinicId, stageId: at.stage.id, price: 88_000 })

  const confirmPage = `/#/components/confirmOrder/index?orderType=sportsBraces&orderId=${orderId}`
  await page.goto(confirmPage)
  await page.getByRole('button', { name: '硅橡胶印模材料' }).click()
  await page.getByRole('button', { name: '添加购买' }).click()
  await expect(page.getByRole('status')).toHaveText('请至少添加一个商品')
  await page.getByRole('button', { name: '增加' }).first().click({ clickCount: 2 })
  await page.getByRole('button', { name: '添加购买' }).click()
  await expect(amount(page, '总价')).toHaveText('总价￥1000.00')

  const [spec] = backend.state.goods[0].specs
  spec.stock = 1
  await page.getByRole('button', { name: '提交' }).click()
  await expect(page.getByRole('status')).toHaveText('存在库存不足商品')
  await expect(page.getByText('剩余库存 1')).toBeVisible()
  await page.getByRole('button', { name: '减少' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(amount(page, '总价')).toHaveText('总价￥940.00')

  await page.getByRole('button', { name: '提交' }).click()
  await expect(page).toHaveURL(/paymentMode\?.*price=940\.00/)
  expect(sheet.choice.productData).toMatchObject([{ specId: spec.id, num: 1, price: 60, amount: 60 }])

  // They are not left out because a bad line has lost them.
  const later = await page.context().newPage()
  backend.switches.disconnect(/payProductInfo/, { times: 1 })
  await later.goto(confirmPage)
  await expect(amount(later, '总价')).toHaveText('总价￥880.00')
  await later.getByRole('button', { name: '提交' }).click()
  await expect(amount(later, '总价')).toHaveText('总价￥940.00')
})
