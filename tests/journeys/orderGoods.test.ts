import type { Page } from '@playwright/test'
import { move, unpaid } from '../../backend/orders'
import { newSheet } from '../../backend/sheets'
import { expect, test } from './fixture'

test.beforeEach(({ backend }) => backend.as('13800000002'))

/** Sports braces that wait for their payment. */
async function orderBraces(page: Page): Promise<string> {
  await page.goto('/#/pages/account/account')
  return page.evaluate(async () => {
    const headers = { Authorization: JSON.parse(localStorage.token), 'Content-Type': 'application/json' }
    const post = async (path: string, body: object = {}) => {
      const answer = await fetch(`/tayuline-api/order${path}`, { method: 'POST', headers, body: JSON.stringify(body) })
      return (await answer.json()).data
    }
    const orderId = await post('/createOrderNo/3')
    await post('/save', { orderId, orderType: 3, patientName: '测试患者乙', patientGender: 0, patientAge: 30 })
    return orderId
  })
}

const amount = (page: Page, label: string) => page.locator('.row', { hasText: label }).last()

test('goods that run out while they are paid for', async ({ page, backend }) => {
  const orderId = await orderBraces(page)
  const order = backend.state.orders.find((one) => one.orderId === orderId)!
  const [stage] = order.stages
  move({ backend, order, stage }, unpaid)
  const sheet = newSheet(backend, { orderId, clinicId: order.clinicId, stageId: stage.id, price: 88_000 })

  await page.goto(`/#/components/confirmOrder/index?orderType=sportsBraces&orderId=${orderId}`)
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
})
