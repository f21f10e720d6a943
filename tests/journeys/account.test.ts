import { enter } from '../../backend/core/purse'
import { expect, test } from './fixture'

const ACCOUNT = '/#/pages/account/account'

test('a dentist goes on in another clinic, whose licence has run out', async ({ page, backend }) => {
  await page.clock.install()
  const own = { clinicId: 'c1', type: 2 }
  enter(backend, { ...own, purse: 'balance', tayuvon: false, amount: 123_450 })
  enter(backend, { ...own, purse: 'balance', tayuvon: true, amount: 10_000 })
  enter(backend, { ...own, purse: 'points', tayuvon: false, amount: 120 })
  backend.state.clinics.find(({ clinicId }) => clinicId === 'c2')!.licenceExpDate = '20200101'
  await backend.as('13800000001', '甲门诊')
  await page.goto(ACCOUNT)

  const wallet = page.locator('section.card').filter({ hasText: '我的钱包' })
  const figures = wallet.getByRole('button', { name: /积分|优惠券|余额|账期/ })
  await expect(figures).toHaveText(['*** 积分', '*** 优惠券', '*** 余额'])
  await wallet.getByRole('button', { name: '显示我的钱包' }).click()
  await expect(figures).toHaveText(['120 积分', '0张 优惠券', '￥1334.50 余额'])

  const picker = page.getByRole('dialog', { name: '选择切换门诊' })
  const sent = (path: string) => backend.requests.filter((request) => request.path.includes(path))
  await page.getByRole('button', { name: '切换门诊' }).click()
  await picker.getByRole('button', { name: '甲门诊' }).click()
  await expect(picker).toHaveCount(0)
  expect(sent('change-clinic')).toEqual([])

  // Nobody begins anything before it is settled; whoever gives it up works on where he is.
  const late = backend.switches.hang(/change-clinic/, { times: 1 })
  await page.getByRole('button', { name: '切换门诊' }).click()
  await picker.getByRole('button', { name: '乙门诊' }).click()
  await expect.poll(() => sent('change-clinic').length).toBe(1)
  await page.mouse.click(180, 60)
  await expect(picker).toBeVisible()
  await page.clock.runFor(10_000)
  await page.goBack()
  await expect(picker).toHaveCount(0)
  const answer = page.waitForResponse(/change-clinic/)
  late()
  await (await answer).finished()

  // Nobody answers it.
  backend.switches.hang(/unBindClientId/)
  await page.getByRole('button', { name: '甲门诊 切换门诊' }).click()
  await picker.getByRole('button', { name: '乙门诊' }).click()
  await expect(figures).toHaveText(['0 积分', '0张 优惠券', '￥0.00 余额'])
  await expect(page.getByRole('button', { name: '乙门诊 切换门诊' })).toBeVisible()
  expect([sent('change-clinic').length, sent('unBindClientId').length]).toEqual([2, 1])

  const tokens = ['change-clinic', 'unBindClientId', 'home/my'].map((path) => sent(path).at(-1)?.headers.authorization)
  expect(tokens[1]).toBe(tokens[0])
  expect(backend.state.signIns.get(tokens[2]!)?.clinicId).toBe('c2')

  await page.getByRole('button', { name: '好的，去更新' }).click()
  await expect(page).toHaveURL(/myclinic/)
})

test('a long clinic name leaves room for the change of clinic on a small phone', async ({ page, backend }) => {
  backend.state.clinics[0].clinicName = '甲门诊口腔医院朝阳区望京分院第二门诊部'
  await page.setViewportSize({ width: 320, height: 568 })
  await backend.as('13800000001')
  await page.goto(ACCOUNT)
  await expect(page.getByText('切换门诊').first()).toBeInViewport({ ratio: 1 })
})

test('who does not run the clinic sees neither its staff nor its money', async ({ page, backend }) => {
  await backend.as('13800000005')
  await page.goto(ACCOUNT)
  await expect(page.getByRole('button', { name: '临床偏好' })).toBeVisible()
  await expect(page.getByText(/员工管理|门诊数据|余额|账期/)).toHaveCount(0)
})

test('a shop order waits for its payment until it closes', async ({ page, backend }) => {
  await page.clock.install({ time: '2026-03-10T10:00:00+08:00' })
  backend.clock.set('2026-03-10 10:00:00')
  const { specs } = backend.state.goods[0]
  backend.state.shopOrders.push({
    ...{ orderId: 5, orderNo: 'S5', clinicId: 'c1', address: {}, parcels: [], createTime: '2026-03-09 12:00:30' },
    lines: [{ specId: specs[0].id, num: 1, makes: [] }],
  })
  await backend.as('13800000001')
  await page.goto(ACCOUNT)
  await expect(page.getByText('0天2时00分')).toBeVisible()
  await expect(page.getByRole('button', { name: '待付款' })).toHaveText('待付款 1')

  backend.clock.advance(7300_000)
  await page.clock.fastForward(7300_000)
  await expect(page.getByText('后订单自动关闭')).toHaveCount(0)
  await expect(page.getByRole('button', { name: '待付款' })).toHaveText('待付款')
})

test('a clinic calls its own service line, or leaves a message', async ({ page, backend }) => {
  await page.addInitScript(() => {
    window.phoneShell = { canCallPhone: () => true, callPhone: (number) => (document.title = number) }
  })
  await page.clock.install({ time: '2026-03-10T10:00:00+08:00' })
  backend.clock.set('2026-03-10 10:00:00')
  backend.state.vipRights.c1!.levelName = '金卡会员'
  await backend.as('13800000001')
  await page.goto(ACCOUNT)

  const call = page.getByRole('button', { name: '立即呼叫' })
  await page.getByRole('button', { name: '立即拨打' }).click()
  await expect(page.getByText('138-0000-0001')).toBeVisible()
  await call.click()
  await expect(page).toHaveTitle('00000000001')

  await page.getByRole('button', { name: '立即拨打' }).click()
  await page.getByRole('button', { name: '非本机号码，请修改' }).click()
  await page.getByPlaceholder('请输入本机号码').fill('1380000000')
  await call.click()
  await expect(page.getByText('当前输入的手机号格式不正确')).toBeVisible()
  await page.getByPlaceholder('请输入本机号码').fill('13800000009')
  backend.clock.set('2026-03-10 20:00:00')
  await call.click()
  const message = page.getByPlaceholder(/请简单阐述/)
  await message.fill('a&b')
  // The phone's back key closes the sheet, not the page.
  await page.goBack()
  await expect(message).toBeHidden()
  await page.getByRole('button', { name: '立即拨打' }).click()
  await call.click()
  await expect(message).toHaveValue('a&b')
  await page.getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('留言成功')).toBeVisible()
  expect(backend.state.vipMessages.map(({ message }) => message)).toEqual(['a&b'])
})

test('an administrator is urged to link the partner account, for its coupons', async ({ page, backend }) => {
  backend.state.vipRights.c1!.levelName = '铂金会员'
  await backend.as('13800000001')
  await page.goto(ACCOUNT)
  await page.getByRole('button', { name: '会员权益' }).click()
  await page.getByRole('button', { name: '取消' }).click()
  await page.getByRole('button', { name: '沛可可优惠券 未绑定' }).click()
  await expect(page).toHaveURL(/pexempower/)
})

test('clinics that got lost at the start are asked for again', async ({ page, backend }) => {
  await backend.as('13800000002')
  backend.switches.disconnect('/tenant-api/v1/switch-clinic')
  await page.goto('/#/pages/home/home')
  await expect(page.getByText('重新加载')).toBeVisible()
  backend.switches.clear()
  await page.getByRole('button', { name: '我的', exact: true }).click()
  await expect(page.getByText('丙门诊')).toBeVisible()
})

test('an answer that got lost keeps nothing else away, now or at the next look', async ({ page, backend }) => {
  await backend.as('13800000002')
  backend.switches.disconnect(/vip\/rights/, { times: 1 })
  await page.goto(ACCOUNT)
  const menu = page.getByRole('button', { name: '临床偏好' })
  await expect(menu).toBeVisible()
  await page.getByRole('button', { name: '首页', exact: true }).click()
  backend.switches.hang(/vip\/rights/)
  await page.getByRole('button', { name: '我的', exact: true }).click()
  await expect(menu).toBeVisible()
})

test('product names that got lost at the start come with the next page, and are kept', async ({ page, backend }) => {
  await backend.as('13800000004')
  backend.switches.disconnect('/tayuline-api/order/open/order/name', { times: 1 })
  const lost = page.waitForEvent('requestfailed')
  await page.goto('/#/pages/home/home')
  await lost
  await page.getByRole('button', { name: '病例', exact: true }).click()
  const name = page.locator('.kind').getByText('固定义齿').first()
  await expect(name).toBeVisible()
  backend.switches.disconnect('/tayuline-api/order/open/order/name')
  await page.reload()
  await expect(name).toBeVisible()
})

test('a visitor signs in first', async ({ page }) => {
  await page.goto('/#/pages/home/home')
  await page.getByRole('button', { name: '我的', exact: true }).click()
  await expect(page).toHaveURL(/login\/login/)
})
