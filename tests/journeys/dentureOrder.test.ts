import type { Page } from '@playwright/test'
import { PAY } from '@/domain/pay/payTypes'
import type { Backend } from '../../backend/area'
import { judge } from '../../backend/core/acceptance'
import { receiveBatch } from '../../backend/core/batches'
import { latest } from '../../backend/core/orders'
import { pay } from '../../backend/core/payments'
import { decide } from '../../backend/core/plans'
import { expect, stillPage, test } from './fixture'
import { loseAnswer, press } from './page'

test.beforeEach(({ backend }) => backend.as('13800000002'))

/** Sends a photo of a paper form, which is typed in and paid, and answers the number of the new order. */
async function orderDenture(page: Page, backend: Backend): Promise<string> {
  await page.goto('/#/pages/account/account')
  const orderId = await page.evaluate(async () => {
    const headers = { Authorization: JSON.parse(localStorage.token), 'Content-Type': 'application/json' }
    const post = async (path: string, body: object = {}) => {
      const answer = await fetch(`/tayuline-api/denture-order${path}`, {
        method: 'POST',
        headers,
        body: JSON.stringify(body),
      })
      return (await answer.json()).data
    }
    const orderId = await post('/getOrderId')
    await post('/quickOrder', { orderId, isQuick: true, produceRemark: '邻接稍紧' })
    return orderId as string
  })
  backend.lab.step(orderId, '通过')
  pay(backend, backend.state.sheets.at(-1)!, { payType: PAY.alipay })
  return orderId
}

const status = (page: Page) => page.locator('.status').last()

test('a denture from its first look to its acceptance', async ({ page, backend }) => {
  const orderId = await orderDenture(page, backend)
  const laboratory = async (...labels: string[]) => {
    for (const label of labels) backend.lab.step(orderId, label)
    await page.reload()
  }
  const address = `/order/detail/index?orderId=${orderId}&type=home`
  await page.goto(`/#${address}`)
  await expect(status(page)).toHaveText('待审核')
  await expect(status(page)).not.toHaveClass(/act/)

  await laboratory('通过', '设计', '送审')
  await expect(status(page)).toHaveText('方案待审核')
  await expect(status(page)).toHaveClass(/act/)
  await press(page, '查看3D方案')
  const viewer = page.frameLocator('iframe')
  await viewer.getByPlaceholder('修改意见').fill('边缘再收一点')
  await stillPage(page)
  await viewer.getByRole('button', { name: '调整方案' }).click()
  await expect(status(page)).toHaveText('方案待调整')
  await page.goBack()
  await expect(status(page)).toHaveText('方案待调整')
  await expect(page.getByText('边缘再收一点')).toBeVisible()

  await laboratory('重新设计', '送审')
  await press(page, '查看3D方案')
  await viewer.getByRole('button', { name: '确认方案' }).waitFor()
  await stillPage(page)
  await viewer.getByRole('button', { name: '确认方案' }).click()
  await expect(status(page)).toHaveText('方案已通过')

  await laboratory('排产', '发货')
  await expect(page.getByText('13-12-11')).toBeVisible()
  await press(page, '确认收货')
  await press(page, '确定')
  await expect(page.getByText('确认收货成功')).toBeVisible()
  await expect(status(page)).toHaveText('待验收')
  await press(page, '验收合格')
  await press(page, '确定')
  await expect(page.getByText('确认验收合格成功')).toBeVisible()
  await expect(status(page)).toHaveText('验收合格')
  await expect(page.getByRole('button', { name: '返工', exact: true })).toHaveCount(0)

  await press(page, '资料收集')
  await expect(page.getByRole('button', { name: '查看资料' })).toBeVisible()
  await press(page, '返回')
  await expect(page).toHaveURL(/#\/pages\/orderList\/orderList$/)
})

/** What the laboratory does until the product is on its way; the plan is decided elsewhere. */
function ship(backend: Backend, orderId: string) {
  for (const label of ['通过', '设计', '送审']) backend.lab.step(orderId, label)
  decide(backend, backend.state.plans.at(-1)!.id, true)
  for (const label of ['排产', '发货']) backend.lab.step(orderId, label)
}

test('a bad line neither doubles a receipt nor hides an acceptance', async ({ page, backend }) => {
  const orderId = await orderDenture(page, backend)
  ship(backend, orderId)
  const sent = (path: string) => backend.requests.filter((request) => request.path.includes(path)).length
  await page.goto('/#/create/quickCreate/quickOrder')
  await press(page, '病例详情')

  const free = backend.switches.hang(/confirmGoods/)
  await press(page, '确认收货')
  await page.getByRole('button', { name: '确定', exact: true }).dblclick()
  await press(page, '确认收货')
  await expect(page.getByRole('alertdialog')).toHaveCount(0)
  free()
  await expect(status(page)).toHaveText('待验收')
  expect(sent('/confirmGoods/')).toBe(1)

  // The acceptance arrives, its answer does not.
  await loseAnswer(page, /denture-order\/check/)
  await press(page, '验收合格')
  await press(page, '确定')
  await expect(status(page)).toHaveText('验收合格')
  expect(sent('/check/')).toBe(1)

  await page.getByRole('button', { name: '返回' }).click()
  await expect(page).toHaveURL(/quickOrder$/)
})

test('no stage shows the steps of another, and a rework that is taken back leaves the denture to accept', async ({
  page,
  backend,
}) => {
  const orderId = await orderDenture(page, backend)
  ship(backend, orderId)
  receiveBatch(backend, backend.state.batches.at(-1)!.id)
  judge(
    latest(
      backend,
      backend.state.orders.find((order) => order.orderId === orderId)!,
    ),
    false,
  )
  await page.goto(`/#/order/detail/index?orderId=${orderId}&type=home`)
  await expect(page.getByRole('button', { name: '取消订单' })).toBeVisible()

  const [first, rework] = backend.state.orders.at(-1)!.stages
  const free = backend.switches.hang(`/tayuline-api/order/progress/${orderId}/${first.id}`)
  await page.getByRole('tab', { name: first.name }).click()
  await expect(page.getByText('资料收集')).toBeHidden()
  await page.getByRole('tab', { name: rework.name }).click()
  await expect(page.getByText('资料收集')).toBeVisible()
  free()
  await page.waitForTimeout(300)
  await expect(page.getByText('产品验收')).toBeHidden()

  await press(page, '取消订单')
  await press(page, '确认')
  await expect(page.getByText('请输入取消原因', { exact: true })).toBeVisible()
  await page.getByRole('checkbox', { name: '牙位选错' }).click()
  await page.getByPlaceholder('请输入取消原因').fill('应为 13 至 11')
  backend.switches.refuse(/cancelOrder/, { times: 1, message: '系统繁忙' })
  await press(page, '确认')
  await expect(page.getByText('系统繁忙')).toBeVisible()
  await press(page, '确认')
  await expect(status(page)).toHaveText('待验收')
  await expect(page.getByPlaceholder('请输入取消原因')).toBeHidden()
  expect(backend.requests.findLast(({ path }) => path.endsWith('/cancelOrder'))?.body).toMatchObject({
    reason: '牙位选错应为 13 至 11',
  })
  await page.getByRole('tab', { name: rework.name }).click()
  await expect(page.getByRole('list').getByText('订单已取消')).toBeVisible()
  await page.getByRole('tab', { name: first.name }).click()
  await press(page, '验收合格')
  await press(page, '确定')
  await expect(status(page)).toHaveText('验收合格')
})
