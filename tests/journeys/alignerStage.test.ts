import type { Page } from '@playwright/test'
import { PAY } from '@/domain/pay/payTypes'
import type { Backend } from '../../backend/area'
import { sendCase } from '../../backend/samples/aligners'
import { expect, test } from './fixture'
import { caseOf, loseAnswer, press } from './page'

const clinicId = 'c4'

test.beforeEach(async ({ page, backend }) => {
  await page.clock.setFixedTime('2026-05-06T10:30:00+08:00')
  backend.reset('2026-05-06 10:30:00')
  await backend.as('13800000004')
})

const newCase = (backend: Backend, patient = '甲') => sendCase(backend, clinicId, `测试患者${patient}`, '').order

const detailOf = (orderId: string) => `/#/order/invisiblePages/detail/detail?orderId=${orderId}&type=home`
const line = (page: Page, label: string) => page.locator('.row').filter({ has: page.getByText(label, { exact: true }) })
const fold = (page: Page, title: string) => page.getByRole('button', { name: title, exact: true, expanded: false })
const panel = (page: Page, title: string) =>
  page.locator('section:has(> [aria-expanded])').filter({ has: page.getByRole('button', { name: title, exact: true }) })
const sent = (backend: Backend, path: string) =>
  backend.requests.filter((one) => one.path.startsWith(`/tayuline-api${path}`)).map(({ body }) => body)

test('one of the offered plans is paid with a coupon, and its first aligners are ordered', async ({
  page,
  backend,
}) => {
  const { state } = backend
  Object.assign(state.areaFees, { stealthFee: 15 })
  state.clinicDiscounts.push({
    ...{ id: 3, clinicId, tenths: 9.5, name: '年度折扣', suitType: '1' },
    ...{ startTime: '2026-01-01 00:00:00', endTime: '2027-01-01 00:00:00' },
  })
  state.couponOffers.push({ id: 4, value: 80_000, from: 0, suitType: '1', period: false, total: 1, limit: 1 })
  state.clinicCoupons = [{ id: 5, clinicId, userId: 'u4', offerId: 4, receiveTime: '2026-05-01 00:00:00' }]
  const { orderId } = caseOf(backend, '示例患者乙')
  const plan = state.plans.findLast((one) => one.orderId === orderId)!

  await page.goto(detailOf(orderId))
  const offer = panel(page, '生产下单')
  await expect(offer.getByRole('button', { name: '立即下单' })).toHaveCount(2)
  await offer.getByRole('button', { name: '立即下单' }).last().click()
  await expect(page).toHaveURL(
    `/#/components/confirmOrder/index?orderType=invisibleOrder&orderId=${orderId}&programId=${plan.id}`,
  )

  const footer = page.locator('.footer')
  const end = page.getByRole('textbox', { name: '数量' })
  await expect(page.getByText('满500元包邮')).toBeVisible()
  await expect(line(page, '优惠')).toHaveText(/已自动选最优.*-￥800.00/s)
  await expect(footer).toContainText('合计：￥9200.00')
  await page.getByRole('radio', { name: '分期付款' }).click()
  await expect(page.getByText('第0步至第5步')).toBeVisible()
  await expect(footer).toContainText('合计：￥2850.00')
  await page.getByRole('radio', { name: '全额付款' }).click()
  await expect(footer).toContainText('合计：￥9200.00')
  await expect(end).toHaveValue('20')
  await press(page, '提交')
  await expect(page).toHaveURL(/paymentMode.*price=9200.00/)
  const [body] = sent(backend, '/stealth-order/save-pay-info') as { produceInfo: string }[]
  expect(body).toMatchObject({ couponUserId: 5, discountConfigId: 0, period: false })
  expect(JSON.parse(body.produceInfo)).toMatchObject({ begin: 0, end: 20 })

  // Thought better of: the same sheet is saved again.
  await press(page, '返回')
  await expect(end).toHaveValue('20')
  await end.fill('21')
  await press(page, '提交')
  await expect(page).toHaveURL(/paymentMode/)
  expect(state.sheets.filter((sheet) => sheet.orderId === orderId)).toHaveLength(1)

  await page.getByRole('checkbox', { name: '余额支付' }).click()
  await press(page, '立即支付')
  await page.getByPlaceholder('请输入支付密码').fill('123456')
  await press(page, '确认')
  await expect(page.getByRole('alertdialog')).toContainText('余额支付成功')
  await press(page, '确定')
  await expect(page).toHaveURL(detailOf(orderId))

  await expect(panel(page, '生产阶段（0步～21步）')).toContainText('0步-21步')
  await fold(page, '生产下单').click()
  await expect(offer.getByText('已付款')).toBeVisible()
  await expect(offer).toContainText('方案2')
  await expect(offer.getByRole('button', { name: '查看3D方案' })).toHaveCount(2)
  await expect(offer.getByRole('button', { name: '立即下单' })).toHaveCount(0)
})

test('before its design a case gets a rough plan, another series, or is given up', async ({ page, backend }) => {
  const order = newCase(backend)
  const { orderId } = order
  const laboratory = async (...labels: string[]) => {
    for (const label of labels) backend.lab.step(orderId, label)
    await page.reload()
  }
  const data = panel(page, '资料收集')
  await page.goto(detailOf(orderId))
  await laboratory('大致方案')
  await press(page, '大致方案申请')
  await press(page, '确定')
  await expect(page.getByText('请填写申请备注')).toBeVisible()
  await page.getByPlaceholder('请输入内容').fill('拔牙&不拔牙=?')
  await press(page, '确定')
  await expect(page.getByText('申请成功')).toBeVisible()
  await expect(data).toContainText('申请说明：拔牙&不拔牙=?')
  await expect(data.getByRole('button', { name: '大致方案申请' })).toHaveCount(0)
  await laboratory('大致设计', '大致完成')
  await expect(data).toContainText('大致方案设计状态：已完成')
  await press(page, '查看3D方案')
  await expect(page.frameLocator('iframe').getByText('roughScheme')).toBeAttached()

  const risky = newCase(backend, '乙')
  // It has begun anew after its end, by which its series was settled.
  risky.stages.unshift({ ...risky.stages[0], id: 1, name: '结束治疗' })
  backend.lab.step(risky.orderId, '风险评估')
  await page.goto(detailOf(risky.orderId))
  await expect(data).toContainText('评估内容：患者处于替牙期，建议更换系列')
  await press(page, '更换系列')
  await press(page, '提交')
  await expect(page.getByText('请选择适用系列')).toBeVisible()
  await page.getByRole('button', { name: /^TEEN版/ }).click()
  await press(page, '提交')
  await expect(page.getByText('保存成功')).toBeVisible()
  await expect(page.getByText('棠岳澈-TEEN版')).toBeVisible()

  backend.lab.step(risky.orderId, '高风险')
  await page.reload()
  await expect(page.getByRole('button', { name: '完善资料' })).toHaveCount(0)
  await press(page, '放弃当前正畸治疗，病例存档')
  await press(page, '确定')
  await expect(page.getByRole('button', { name: '放弃当前正畸治疗，病例存档' })).toBeDisabled()
  expect(risky.aside).toBe(29)
  await press(page, '恢复病例')
  await press(page, '确定')
  await expect(page.getByRole('button', { name: '放弃当前正畸治疗，病例存档' })).toBeEnabled()
  await expect(page.getByRole('button', { name: '我已知晓风险，继续正畸治疗' })).toBeEnabled()
})

test('a case moves to a higher series: at no cost, or for the difference once it is paid', async ({
  page,
  backend,
}) => {
  const free = newCase(backend)
  free.info.brandSerie = 'TEEN版'
  const upgrade = ({ orderId }: typeof free) =>
    `/#/order/invisiblePages/detail/seriesUpgrade?orderId=${orderId}&status=2&brandId=2&brandSerie=TEEN版`
  await page.goto(upgrade(free))
  await press(page, '确认升级')
  await expect(page.getByText('请先选择升级系列')).toBeVisible()
  await page.getByRole('radio', { name: '极光版' }).click()
  await expect(page.getByRole('row', { name: '版本特点' })).toContainText('适合大多数恒牙列病例')
  await loseAnswer(page, /series-upgrade\?/)
  await press(page, '确认升级')
  await expect(page.getByText('系列升级成功')).toBeVisible()
  expect(free.info.brandSerie).toBe('极光版')

  const paid = caseOf(backend, '示例患者丁')
  paid.info.brandSerie = 'TEEN版'
  await page.goto(upgrade(paid))
  await expect(page.getByRole('radio')).toHaveText(['极光版 补￥2000.00'])
  await page.getByRole('radio').click()
  await loseAnswer(page, /series-upgrade\?/)
  await press(page, '确认升级')
  await expect(page).toHaveURL(/orderType=invisibleSeriesUpgrade/)
  await expect(page.getByText('系列升级：TEEN版升级为极光版')).toBeVisible()

  // Not paid: it waits on top of the page, and is not ordered again.
  await page.goBack()
  await expect(page.getByText('待付款升级系列')).toBeVisible()
  await press(page, '确认升级')
  await expect(page).toHaveURL(/orderType=invisibleSeriesUpgrade/)
  expect(sent(backend, '/stealth-order/series-upgrade?')).toHaveLength(2)
  backend.state.sheets.find(({ kind }) => kind === 13)!.choice.payType = PAY.transfer
  await page.goBack()
  await expect(page.getByText('等待汇款到账')).toBeVisible()
  await expect(page.getByRole('button', { name: '确认升级' })).toBeHidden()
  await press(page, '放弃升级')
  await expect(page.getByText('极光版的汇款尚未到账，仍要放弃升级？')).toBeVisible()
  await press(page, '确定')
  await expect(page.getByText('待付款升级系列')).toBeHidden()
  expect(backend.state.sheets.filter(({ kind }) => kind === 13)).toEqual([])
})

test('an expert is asked for once, for a fee', async ({ page, backend }) => {
  const { orderId } = newCase(backend)
  await page.goto(detailOf(orderId))
  await press(page, '专家服务')
  await press(page, '《免责声明》')
  await expect(page.getByText('不承担您或任何第三人')).toBeVisible()
  await page.getByRole('button', { name: '关闭' }).last().click()
  await page.getByRole('checkbox', { name: '我已阅读并同意' }).click()
  await press(page, '立即申请')
  await expect(page.getByText('请阅读并同意免责声明')).toBeVisible()
  await page.getByRole('checkbox', { name: '我已阅读并同意' }).click()
  await loseAnswer(page, /expert-support/)
  await press(page, '立即申请')
  await expect(page).toHaveURL(/orderType=expertServices/)
  const { payInfoId } = backend.state.sheets.at(-1)!
  await expect(page).toHaveURL(new RegExp(`payInfoId=${payInfoId}$`))
  await expect(page.locator('.footer')).toContainText('合计：￥300.00')
})
