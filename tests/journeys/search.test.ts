import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { latest, move, newOrder } from '../../backend/core/orders'
import { expect, test } from './fixture'
import { press } from './page'

const input = (page: Page) => page.getByPlaceholder('请输入您要查询的内容')

test('one text finds cases and products', async ({ page, backend }) => {
  await backend.as('13800000002')
  const searches = () => backend.requests.filter(({ path }) => path.endsWith('/home/search')).map(({ body }) => body)
  await page.goto('/#/components/search/search?type=orderList')
  await input(page).pressSequentially('透明保持器', { delay: 50 })
  await expect(page.getByText('透明保持器')).toBeVisible()
  expect(searches()).toEqual([expect.objectContaining({ keyWords: '透明保持器', type: 0, pageNum: 1 })])
  await expect(page.getByRole('tab')).toHaveText(['全部', '产品(1)'])

  // A late answer to the former text does not come up under the new one.
  const free = backend.switches.hang(/home\/search/)
  await input(page).fill('义齿')
  await expect.poll(() => searches().length).toBe(2)
  await input(page).fill('没有这个')
  await expect(page.getByText('搜索结果为空')).toBeHidden()
  free()
  await expect(page.getByText('搜索结果为空')).toBeVisible()

  const series = { caseType: 'brandProduct', name: '经典版' }
  const products = [PRODUCT.denture, PRODUCT.retainer].map((orderType) => ({ ...series, orderType }))
  backend.switches.refuse(/home\/search/, { code: 200, data: { products, totalCount: 2 }, times: 1 })
  await input(page).fill('经典')
  await expect(page.getByText('经典版')).toHaveCount(2)

  // Without an answer nothing stands there as if it had been found.
  backend.switches.disconnect(/home\/search/, { times: 1 })
  await input(page).fill('义齿')
  await expect(page.getByText('加载失败')).toBeVisible()
  await expect(page.getByText('经典版')).toHaveCount(0)

  await input(page).fill('测试患者丙')
  await press(page, '搜索')
  const order = backend.state.orders.find(({ clinicId }) => clinicId === 'c3')!
  const { orderId } = order
  await page.getByRole('tab', { name: '病例(1)' }).click()
  await expect(page.locator('.card', { hasText: orderId })).toContainText(order.createTime.slice(0, 16))
  await page.getByText(`病例ID：${orderId}`).click()
  await expect(page).toHaveURL(`/#/order/invisiblePages/detail/detail?orderId=${orderId}&type=home`)
  order.urgent = true
  await page.goBack()
  await expect(page.locator('.card', { hasText: orderId })).toContainText('加急')
})

test('a search can be repeated from the tab that it was begun from', async ({ page, backend }) => {
  await backend.as('13800000002')
  const order = newOrder(backend, 'c3', PRODUCT.aligner)
  move(latest(backend, order), STATUS.incomplete)
  await page.goto('/#/components/search/search?type=orderList')
  for (const text of ['甲', order.orderId, '甲']) {
    await input(page).fill(text)
    await press(page, '搜索')
  }
  await press(page, '清除')
  const history = page.locator('.card', { hasText: '历史搜索' })
  await expect(history.locator('.chip')).toHaveText([order.orderId, '甲'])

  await press(page, order.orderId)
  await page.getByRole('tab', { name: '病例(1)' }).click()
  await press(page, '清除')
  await press(page, order.orderId)
  await expect(page.getByRole('tab', { selected: true })).toHaveText('全部')
  await press(page, '删除')
  await press(page, '确定')
  await expect(page.getByText('删除成功')).toBeVisible()
  await expect(page.getByText(`病例ID：${order.orderId}`)).toBeHidden()
  expect(backend.state.orders).not.toContain(order)

  await page.goto('/#/components/search/search?type=mallPage')
  await expect(page.getByText('热门搜索')).toBeVisible()
  await expect(history).toHaveCount(0)
  await page.goto('/#/components/search/search?type=orderList')
  await history.getByRole('button', { name: '清除' }).click()
  await press(page, '确认')
  await expect(history).toHaveCount(0)
})
