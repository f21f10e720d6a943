import { draft, latest, move, newOrder } from '../../backend/orders'
import { expect, test } from './fixture'

test('drafts are listed page by page, and one goes on where it was left', async ({ page, backend }) => {
  await backend.as('13800000002')
  backend.switches.refuse(/hold-box/, { message: '网络繁忙', times: 1 })
  await page.goto('/#/components/stagingbox/stagingbox')
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByText('暂无数据')).toBeVisible()

  const orders = Array.from({ length: 12 }, () => newOrder(backend, 'c3', 1))
  for (const order of orders) move(latest(backend, order), draft)
  await page.reload()
  const edit = page.getByRole('button', { name: '编辑' })
  await expect(edit).toHaveCount(10)
  await edit.last().scrollIntoViewIfNeeded()
  await expect(edit).toHaveCount(12)
  await edit.last().click()
  await expect(page).toHaveURL(`/#/create/invisiblePages/create/create?orderId=${orders[0].orderId}&stageId=`)
})
