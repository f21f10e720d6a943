import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import type { OrderType } from '@/domain/products'
import type { Backend } from '../../backend/area'
import { makeBatch } from '../../backend/core/batches'
import { latest, move, newOrder } from '../../backend/core/orders'
import { newSheet } from '../../backend/core/sheets'
import { expect, test } from './fixture'
import { shown, tap, tell } from './page'

/*
 * The laboratory has started a product that this version of the app doesn't know.
 */

const NEW = 98 as OrderType
const NAME = '种植导板'
const clinicId = 'c3'

/** A case of it, which waits for its payment and has a parcel on its way. */
function newCase(backend: Backend): string {
  const [patient] = backend.state.patients.filter((one) => one.clinicId === clinicId)
  const order = newOrder(backend, clinicId, NEW, 'u2')
  order.info = { orderType: NEW, brandId: 100, patientId: patient.patientId }
  const at = latest(backend, order)
  move(at, STATUS.submitted)
  makeBatch(at, {}, STATUS.producing)
  newSheet(backend, { clinicId, orderId: order.orderId, stageId: at.stage.id, price: 12_300 })
  return order.orderId
}

test.beforeEach(async ({ backend }) => {
  await backend.as('13800000002')
  const { orderTypes, brands } = backend.state
  orderTypes.names.push({ code: NEW, name: NAME })
  brands[NEW] = [{ ...brands[5][0], id: 100 }]
})

const toldToOpenAnew = (page: Page) => tell(page, '请重新打开应用后查看')

test('what is known can still be ordered', async ({ page }) => {
  await page.goto('/#/pages/create/create')
  await expect(shown(page).getByRole('button', { name: '托槽导板' })).toBeVisible()
  await expect(page.getByText(NAME)).toHaveCount(0)
  await tap(page, '保持器')
  await expect(page).toHaveURL(/retainer\/create/)

  await page.route(/brand-product\/open\/group-list/, async (route) => {
    const { data, ...answer } = await (await route.fetch()).json()
    await route.fulfill({
      json: { ...answer, data: [{ ...data[0], id: 99, orderType: NEW, productName: NAME }, ...data] },
    })
  })
  await page.goto('/#/shoppingMall/productList')
  await expect(page.getByText('贴面')).toBeVisible()
  await expect(page.getByText(NAME)).toHaveCount(0)
})

for (const list of ['pages/orderList/orderList', 'components/received/received', 'components/mergePay/index']) {
  test(`a case of the new product is listed, and a tap says what to do, on ${list}`, async ({ page, backend }) => {
    newCase(backend)
    await page.goto(`/#/${list}`)
    const row = page.locator('.card', { hasText: NAME }).locator('visible=true')
    await row.getByText('测试患者丙').click()
    await toldToOpenAnew(page)
    await expect(page).toHaveURL(new RegExp(`${list}$`))
  })
}

test('nobody pays for a case that he cannot look at', async ({ page, backend }) => {
  const orderId = newCase(backend)
  await page.goto('/#/components/mergePay/index')
  await page.getByRole('checkbox', { name: `${NAME}订单` }).click()
  await toldToOpenAnew(page)
  await page.getByRole('checkbox', { name: '全选' }).click()
  await expect(shown(page)).toContainText('合计：￥0.00')

  await page.goto(`/#/order/detail/index?orderId=${orderId}&type=home`)
  await expect(page.getByText('请重新打开应用后查看').last()).toBeVisible()
  await expect(shown(page)).toContainText(orderId)
  await expect(shown(page)).not.toContainText('付款信息')
})
