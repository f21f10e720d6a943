import { PRODUCT } from '@/domain/products'
import { expect, stillPage, test } from './fixture'
import { press } from './page'

test('a case is ignored once it is confirmed, and comes back by the same tap', async ({ page, backend }) => {
  await backend.as('13800000004')
  const { orderId } = backend.state.orders.find(({ orderType, aside }) => orderType === PRODUCT.bracketGuide && !aside)!
  await page.goto(`/#/order/detail/index?orderId=${orderId}&type=home`)
  await press(page, '忽略病例')
  await expect(page.getByText(`确认对病例【${orderId}】进行忽略病例处理吗？`)).toBeVisible()
  await press(page, '取消')
  await press(page, '忽略病例')
  backend.switches.refuse(/archive/, { times: 1, message: '系统繁忙' })
  // The app still looks whether it has arrived all the same.
  backend.switches.delay(/order\/detail/, 500, { times: 2 })
  await press(page, '确定')
  await expect(page.getByText('系统繁忙')).toBeVisible()
  await press(page, '忽略病例')
  await press(page, '确定')
  await expect(page.getByText('忽略病例成功')).toBeVisible()
  await expect(page.locator('.status')).toHaveText('已忽略')
  await press(page, '恢复病例')
  await press(page, '确定')
  await expect(page.locator('.status')).toHaveText('方案待调整')
})

test('a case of another clinic of the account is opened there', async ({ page, backend }) => {
  const { orderId } = backend.state.orders.find(({ orderType }) => orderType === PRODUCT.bracketGuide)!
  await backend.as('13800000004', '戊门诊')
  await page.goto(`/#/order/detail/index?orderId=${orderId}&type=home`)
  await press(page, '切换门诊')
  await expect(page.getByRole('button', { name: '戊门诊' })).toHaveAttribute('aria-current', 'true')
  await press(page, '丁门诊')
  await expect(page.getByText(`病例编号：${orderId}`)).toBeVisible()
})

test('a plan that is passed in the viewer has its verdict when the dentist is back', async ({ page, backend }) => {
  await backend.as('13800000004')
  const { orderId } = backend.state.orders.find(({ orderType }) => orderType === PRODUCT.bracketGuide)!
  for (const label of ['重新设计', '送审']) backend.lab.step(orderId, label)
  await page.goto(`/#/order/detail/index?orderId=${orderId}&type=home`)
  const plan = page.getByRole('button', { name: '方案2' }).first()
  await expect(plan).toContainText('待审核')
  await plan.click()
  const pass = page.frameLocator('iframe').getByRole('button', { name: '确认方案' })
  await pass.waitFor()
  await stillPage(page)
  await pass.click()
  await expect(plan).toContainText('已通过')
})

test('slow plans hold nothing up, and an after-sale rework waits for the word of the laboratory', async ({
  page,
  backend,
}) => {
  await backend.as('13800000004')
  const { orderId } = backend.state.orders.find(({ orderType }) => orderType === PRODUCT.removable)!
  const free = backend.switches.hang(/showRework|program-record/)
  const answer = backend.switches.hang(/modelSend\/list/)
  await page.goto(`/#/order/detail/index?orderId=${orderId}&type=home`)
  await press(page, '售后返工')
  await expect(page.getByText('加载中...')).toBeVisible()
  const answered = page.waitForResponse(/modelSend\/list/)
  answer()
  await (await answered).finished()
  await expect(page.getByText('模型请寄到杭州')).toBeVisible()
  await expect(page.getByText('加载中...')).toBeVisible()
  free()
  await expect(page.getByText('产品验收合格后才能申请售后返工')).toBeVisible()
  await expect(page.getByText('3D动画')).toBeVisible()
})
