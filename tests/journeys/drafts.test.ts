import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { latest, move, newOrder, openStage } from '../../backend/core/orders'
import { expect, test } from './fixture'
import { press, tell } from './page'

test('drafts are listed page by page, and one goes on where it was left', async ({ page, backend }) => {
  await backend.as('13800000002')
  backend.switches.refuse(/hold-box/, { message: '网络繁忙', times: 1 })
  await page.goto('/#/components/stagingbox/stagingbox')
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByText('暂无数据')).toBeVisible()

  const orders = Array.from({ length: 12 }, () => newOrder(backend, 'c3', PRODUCT.aligner))
  for (const order of orders) move(latest(backend, order), STATUS.incomplete)
  await page.reload()
  const edit = page.getByRole('button', { name: '编辑' })
  await expect(edit).toHaveCount(10)
  await edit.last().scrollIntoViewIfNeeded()
  await expect(edit).toHaveCount(12)
  await edit.last().click()
  await expect(page).toHaveURL(`/#/create/invisiblePages/create/create?orderId=${orders[0].orderId}&stageId=`)

  const listed = page.waitForResponse(/hold-box/)
  await page.goBack()
  await listed
  const deleted = page.getByText(orders[11].orderId)
  await expect(deleted).toBeVisible()
  backend.state.orders = backend.state.orders.filter((one) => one !== orders[11])
  await edit.first().click()
  await expect(page.getByText('该病例已被删除')).toBeVisible()
  await expect(deleted).toHaveCount(0)
})

test('drafts of further stages stand behind their own tab and cannot be deleted', async ({ page, backend }) => {
  await backend.as('13800000002')
  const order = newOrder(backend, 'c3', PRODUCT.aligner)
  move(latest(backend, order), STATUS.received)
  openStage(latest(backend, order), '结束治疗', STATUS.incomplete)
  await page.goto('/#/components/stagingbox/stagingbox?type=4')
  await expect(page.getByRole('tab', { name: '结束病例' })).toContainText('1')
  await expect(page.getByRole('button', { name: '编辑' })).toHaveCount(1)
  await expect(page.getByRole('button', { name: '删除' })).toHaveCount(0)

  // What does not come leaves what was shown, under its own tab.
  backend.switches.refuse(/hold-box/, { message: '网络繁忙', times: 1 })
  await page.getByRole('tab', { name: '新增病例' }).click()
  await expect(page.getByText('网络繁忙')).toBeVisible()
  await expect(page.getByRole('tab', { name: '结束病例' })).toHaveAttribute('aria-selected', 'true')
})

test('who parks a refused case comes back to where it is listed', async ({ page, backend }) => {
  await backend.as('13800000002')
  const order = newOrder(backend, 'c3', PRODUCT.aligner)
  move(latest(backend, order), STATUS.dataRefused)
  await page.goto('/#/pages/orderList/orderList')
  await page.goto(`/#/create/invisiblePages/create/create?stepNum=3&orderId=${order.orderId}`)
  await press(page, '暂 存')
  await tell(page, '暂存成功')
  await expect(page).toHaveURL(/orderList$/)
})
