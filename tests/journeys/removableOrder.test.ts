import type { Page } from '@playwright/test'
import { expect, test } from './fixture'
import { addPhoto, caseOf, loseAnswer, press } from './page'

test.beforeEach(({ backend }) => backend.as('13800000004'))

const status = (page: Page) => page.locator('.status').last()

const open = (page: Page, orderId: string) => page.goto(`/#/order/detail/index?orderId=${orderId}&type=home`)

const sheet = (page: Page) => page.getByRole('dialog', { name: '试戴返工' })

test('a try-in that does not fit goes back, with the reason and photos of its own', async ({ page, backend }) => {
  await open(page, caseOf(backend, '示例患者未').orderId)
  const upload = /sms-api\/upload/
  const sent = () => backend.requests.filter(({ path }) => path.includes('/tryCheck/')).map(({ body }) => body)

  // A photo that comes too late for one answer does not stand in the next.
  const arrive = backend.switches.hang(upload, { times: 1 })
  await press(page, '不合格')
  await addPhoto(page, sheet(page).getByRole('button', { name: '照片' }).last())
  await press(page, '取消')
  await press(page, '不合格')
  arrive()
  await press(page, '确定')
  await expect(page.getByText('请选择返工产品')).toBeVisible()
  await page.getByRole('checkbox', { name: '下颌-修复体1 (修复牙位36、37/基牙35)' }).click()
  await press(page, '确定')
  await expect(page.getByText('请输入返工原因', { exact: true })).toBeVisible()
  await page.getByPlaceholder('请输入返工原因').fill('基牙处翘动')
  await page.reload()
  await expect(page.getByPlaceholder('请输入返工原因')).toHaveValue('基牙处翘动')
  await expect(sheet(page).getByRole('button', { name: '照片' })).toHaveCount(1)

  backend.switches.refuse(upload, { times: 1, message: '图片服务繁忙' })
  await addPhoto(page, sheet(page).getByRole('button', { name: '照片' }).last())
  await expect(page.getByText('图片服务繁忙')).toBeVisible()
  await press(page, '确定')
  await expect(page.getByText('有照片未上传成功，请重新上传或删除')).toBeVisible()
  expect(sent()).toEqual([])
  await sheet(page).getByText('重新上传').click()
  await loseAnswer(page, /tryCheck/)
  await press(page, '确定')
  await expect(status(page)).toHaveText('试戴-不合格')
  await expect(sheet(page)).toBeHidden()
  const [upper, lower] = [
    { missingToothPosition: [14, 15], baseToothPosition: [13], isQualified: true },
    { missingToothPosition: [36, 37], baseToothPosition: [35], isQualified: false },
  ]
  const [answer, ...others] = sent()
  expect(others).toEqual([])
  expect(answer).toEqual({
    ...{ checkStatus: false, reason: '基牙处翘动', image: expect.stringMatching(/^[^;]+$/) },
    result: JSON.stringify([upper, lower]),
  })
})

test('a try-in that fits is made, and accepted', async ({ page, backend }) => {
  const { orderId } = caseOf(backend, '示例患者未')
  await open(page, orderId)
  await press(page, '合格')
  await press(page, '确定')
  await expect(page.getByText('试戴验收合格')).toBeVisible()
  await expect(status(page)).toHaveText('试戴-合格')

  for (const label of ['排产', '发货']) backend.lab.step(orderId, label)
  await page.reload()
  await press(page, '确认收货')
  await press(page, '确定')
  await press(page, '验收合格')
  await press(page, '确定')
  await expect(status(page)).toHaveText('验收合格')
})

test('of the plans for a child one is paid, though the other was to be transferred, and no other can be', async ({
  page,
  backend,
}) => {
  const { orderId } = caseOf(backend, '示例患者午')
  const plan = backend.state.plans.findLast((one) => one.orderId === orderId)!
  await open(page, orderId)
  await page.getByRole('button', { name: '立即下单' }).last().click()
  await expect(page).toHaveURL(
    new RegExp(`confirmOrder/index\\?orderType=childCorrect&orderId=${orderId}&programId=${plan.id}`),
  )
  await press(page, '提交')
  await page.getByRole('checkbox', { name: '对公支付' }).click()
  await press(page, '立即支付')
  await press(page, '确定')
  await expect(page.getByText('等待汇款到账')).toHaveCount(1)
  await press(page, '汇款账户')
  await expect(page.getByRole('dialog', { name: '汇款账户' })).toBeVisible()
  await press(page, '确定')

  const question = page.getByText('方案2的汇款尚未到账，仍要支付方案1？')
  await page.getByRole('button', { name: '立即下单' }).first().click()
  await expect(question).toBeVisible()
  await press(page, '确定')
  await press(page, '提交')
  await expect(page).toHaveURL(/paymentMode/)
  // Left there, it waits among the payments, too.
  await open(page, orderId)
  await page.getByRole('button', { name: '付款信息' }).click()
  await page.locator('.card', { hasText: '方案1' }).getByRole('button', { name: '支付' }).click()
  await expect(question).toBeVisible()
  await press(page, '确定')
  await press(page, '提交')
  await page.getByRole('checkbox', { name: '余额支付' }).click()
  await press(page, '立即支付')
  await page.getByPlaceholder('请输入支付密码').fill('123456')
  await press(page, '确认')
  await press(page, '确定')
  await expect(status(page)).toHaveText('已付款')
  await expect(page.getByText('生产治疗方案')).toBeVisible()
  await expect(page.getByRole('button', { name: '立即下单' })).toHaveCount(0)
})

test('an appliance that does not fit is made anew, for a price that its form tells', async ({ page, backend }) => {
  const order = caseOf(backend, '示例患者巳')
  await open(page, order.orderId)
  await press(page, '返工确认单')
  const { dataId } = order.stages[1].events[0].remark
  await expect(page).toHaveURL(new RegExp(`reworkConfirm\\?dataId=${dataId}&isFromDetail=true&orderType=7`))
  // Only what is charged has a price.
  await expect(page.getByText('/￥')).toHaveText(['重新制作/￥80.50'])
  await page.goBack()

  backend.lab.step(order.orderId, '不通过')
  await page.reload()
  await press(page, '完善资料')
  await expect(page).toHaveURL(/removeAppliance\/overAgain\?.*reworkType=complete/)
})
