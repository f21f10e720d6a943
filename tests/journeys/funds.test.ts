import type { Page } from '@playwright/test'
import { PRODUCT } from '@/domain/products'
import type { Backend } from '../../backend/area'
import { receiveFund } from '../../backend/areas/funds'
import { memberOf } from '../../backend/core/clinics'
import { newOrder } from '../../backend/core/orders'
import { enter } from '../../backend/core/purse'
import { newSheet } from '../../backend/core/sheets'
import { expect, test } from './fixture'
import { lookAway, loseLine, provide } from './page'

const own = { clinicId: 'c1', tayuvon: false }

test.beforeEach(async ({ page, backend }) => {
  backend.reset('2026-03-10 10:00:00')
  await page.clock.setFixedTime('2026-03-10T10:00:00+08:00')
  await page.route(/\/web\/done\/pay/, (route) => {
    const isTaken = receiveFund(backend, new URL(route.request().url()).searchParams.get('order')!)
    return route.fulfill({ status: isTaken ? 204 : 409 })
  })
  await backend.as('13800000001', '甲门诊')
})

const tap = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).locator('visible=true').click()
const way = (page: Page, name: string) => page.getByRole('checkbox', { name }).click()
const answer = (page: Page, text: string) =>
  page.getByRole('alertdialog', { name: text }).getByRole('button', { name: '确定' }).click()
const sent = (backend: Backend, path: string) =>
  backend.requests.filter((one) => one.path.startsWith(`/tayuline-api/clinic/${path}`)).map(({ body }) => body)

async function chooseCompany(page: Page, name: string) {
  await tap(page, new RegExp(`^${name}`))
  await tap(page, '确认')
}

test('a recharge that fails is paid by the next try', async ({ page, backend }) => {
  enter(backend, { ...own, purse: 'balance', type: 2, amount: 10_050 })
  await provide(page, '支付失败')
  await page.goto('/#/components/clinicData/balanceData')
  await expect(page.getByText('￥100.50')).toBeVisible()
  await tap(page, '充值')
  await expect(page).toHaveURL('/#/components/clinicData/recharge?type=detail')

  const submit = () => tap(page, '立即充值')
  await way(page, '对公支付')
  await expect(page.getByText('请先选择充值类型')).toBeVisible()
  await chooseCompany(page, '棠岳云舟')
  await submit()
  await expect(page.getByText('充值金额不能为空')).toBeVisible()
  await tap(page, '其他金额')
  await page.getByLabel('输入充值金额').fill('0.005')
  await submit()
  await expect(page.getByText('最低充值标准0.01元')).toBeVisible()

  // The other company does not offer that amount.
  await tap(page, '300元')
  await chooseCompany(page, '棠岳澈')
  await submit()
  await expect(page.getByText('充值金额不能为空')).toBeVisible()
  await chooseCompany(page, '棠岳云舟')
  await tap(page, '300元')
  await submit()
  await expect(page.getByText('请选择支付方式')).toBeVisible()
  expect(sent(backend, 'saveRechargeInfo')).toEqual([])

  await way(page, '支付宝支付')
  await submit()
  await answer(page, '支付失败')
  await expect(page.locator('[aria-busy=true]')).toHaveCount(0)
  await submit()
  await answer(page, '充值成功')
  await expect(page).toHaveURL('/#/components/clinicData/balanceData')
  await expect(page.getByText('￥400.50')).toBeVisible()

  const [{ id }] = backend.state.recharges
  const recharge = { amount: 300, payType: 0, remark: '', tayuvon: false }
  expect(sent(backend, 'saveRechargeInfo')).toEqual([
    { id: null, ...recharge },
    { id, ...recharge },
  ])
  const order = { openId: '', id, type: 3, platform: 'APP-PLUS', tayuvon: false }
  expect(sent(backend, 'aliRecharge')).toEqual([order, order])
  await expect(page.getByText('+300.00')).toBeVisible()
  await page.getByRole('tab', { name: '充值记录' }).click()
  await expect(page.getByText('300.00（充值金额）')).toHaveCount(1)
  await expect(page.getByText('已支付')).toBeVisible()
})

test('neither lost answers nor a silent payment app make a clinic pay twice', async ({ page, backend }) => {
  await provide(page, '')
  // Nobody chooses a company before it is known what its balance pays for.
  backend.switches.disconnect(/balance\/config/, { times: 1 })
  await page.goto('/#/components/clinicData/recharge')
  await tap(page, '重新加载')
  await chooseCompany(page, '棠岳云舟')
  await tap(page, '其他金额')
  await page.getByLabel('输入充值金额').fill('120')
  await way(page, '微信支付')
  await loseLine(page, /saveRechargeInfo/)
  await tap(page, '立即充值')
  await expect(page.getByText('网络请求失败')).toBeVisible()
  await page.context().setOffline(false)
  await page.reload()
  await tap(page, '立即充值')
  await expect.poll(() => backend.state.recharges.map(({ paidTime }) => paidTime)).toEqual(['2026-03-10 10:00:00'])

  // The user comes back from the app, which says nothing.
  await lookAway(page)
  await answer(page, '充值成功')
  await expect(page).toHaveURL('/#/pages/home/home')
  expect(sent(backend, 'wxReRecharge')).toHaveLength(1)
})

test('a recharge is recorded as it stood at the tap, also for who leaves then', async ({ page, backend }) => {
  await provide(page, '支付失败')
  await page.goto('/#/components/clinicData/balanceData')
  await tap(page, '充值')
  await chooseCompany(page, '棠岳云舟')
  await tap(page, '300元')
  await way(page, '支付宝支付')
  await tap(page, '立即充值')
  await answer(page, '支付失败')
  await way(page, '对公支付')
  const free = backend.switches.hang(/listBalanceRecharge/)
  await tap(page, '立即充值')
  await page.getByText('500元', { exact: true }).click({ force: true })
  await page.goBack()
  free()
  await expect(page.getByRole('status')).toContainText('我们在收到银行汇款后一个工作日内审核订单')
  expect(sent(backend, 'saveRechargeInfo').at(-1)).toMatchObject({ amount: 300, payType: 2 })
})

test('who may not pay is refused before a recharge is filled in', async ({ page, backend }) => {
  memberOf(backend, { userId: 'u1', clinicId: 'c1' })!.hidePrice = 1
  await page.goto('/#/components/clinicData/recharge')
  await expect(page.locator('.empty')).toHaveText('您没有支付权限')
  await expect(page.getByRole('button', { name: '立即充值' })).toBeHidden()
})

test('the second company is paid in the mini program or on a page of the provider', async ({ page, backend }) => {
  await page.addInitScript(() => {
    window.phoneShell = {
      getShareServices: async () => [{ id: 'weixin' }],
      openMiniProgram: async ({ path }) => {
        document.title = path
        return true
      },
    }
  })
  const record = { ...own, tayuvon: true, userId: 'u1', createTime: '2026-03-01 08:00:00', remark: '三月' }
  backend.state.recharges = [{ ...record, id: 7, amount: 25_000, payType: 1 }]
  await page.goto('/#/components/clinicData/balanceData')
  await page.getByRole('tab', { name: '充值记录' }).click()
  await expect(page.getByText('暂无数据')).toBeVisible()
  await page.getByRole('tab', { name: '棠岳澈余额' }).click()
  await tap(page, '去支付')
  await expect(page.getByLabel('输入充值金额')).toHaveValue('250')
  await tap(page, '立即充值')
  await expect(page).toHaveTitle(/path=\/components\/clinicData\/recharge&type=detail&id=7&amount=250&payType=1&token=/)
  expect(sent(backend, 'saveRechargeInfo')).toEqual([])

  await way(page, '支付宝支付')
  await tap(page, '立即充值')
  await expect(page).toHaveURL('/web/payment/provider')
  await page.getByRole('button', { name: '付款' }).click()
  await expect(page.getByText('付款成功')).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL('/#/components/clinicData/balanceData')
  await page.getByRole('tab', { name: '棠岳澈余额' }).click()
  await expect(page.getByText('￥250.00')).toBeVisible()
})

test('an overdue repayment gives the clinic its credit back', async ({ page, backend }) => {
  backend.state.clinics.find(({ clinicId }) => clinicId === 'c1')!.quota.total = 1_000_000
  enter(backend, { ...own, purse: 'quota', type: 1, amount: -300_000 })
  const bill = { ...own, createTime: '2026-03-01 00:00:00' }
  backend.state.repayments = [
    { ...bill, id: 11, amount: 100_000, dueDate: '2026-03-31' },
    { ...bill, id: 12, amount: 200_000, dueDate: '2026-03-09' },
    { ...bill, id: 13, amount: 50_000, createTime: '2025-12-01 00:00:00', dueDate: '2025-12-31' },
  ]
  await provide(page)
  await page.goto('/#/components/clinicData/quotaData')
  await expect(page.getByText('￥7000.00')).toBeVisible()
  await tap(page, '账期还款')
  const row = (amount: string) => page.locator('.record', { hasText: amount })
  await expect(row('1000.00')).toContainText('暂未还款')
  await expect(row('2000.00')).toContainText('逾期暂未还款')
  await expect(row('500.00')).toContainText('逾期暂未还款')
  await row('2000.00').getByRole('button', { name: '去还款' }).click()
  await expect(page).toHaveURL('/#/components/clinicData/quota?type=detail&id=12')

  await expect(page.getByLabel('输入还款金额/元')).toHaveValue('2000.00')
  await page.getByLabel('还款备注').fill('二月')
  await way(page, '对公支付')
  await tap(page, '确认还款')
  await answer(page, '对公支付')
  await expect(row('2000.00')).toContainText('逾期暂未还款')

  backend.switches.disconnect(/RePayment$/, { times: 1 })
  await row('2000.00').getByRole('button', { name: '去还款' }).click()
  await tap(page, '重新加载')
  await way(page, '支付宝支付')
  await tap(page, '确认还款')
  await answer(page, '还款成功')
  await expect(page.getByText('￥9000.00')).toBeVisible()
  await expect(row('2000.00').locator('.status')).toHaveText('逾期还款')
  await expect(row('1000.00').locator('.status')).toHaveText('暂未还款')
  expect(sent(backend, 'saveRePaymentInfo')).toMatchObject([
    { id: 12, payType: 2, remark: '二月', tayuvon: false },
    { id: 12, remark: '二月' },
  ])
  expect(sent(backend, 'aliRePayment')).toEqual([
    { openId: '', rePaymentId: 12, type: 3, platform: 'APP-PLUS', tayuvon: false },
  ])
})

test('a ledger shows the days and the company that were asked for, and nothing else', async ({ page, backend }) => {
  await backend.as('13800000004', '戊门诊')
  await page.goto('/#/components/clinicData/balanceData')
  const rows = page.locator('.entry')
  await expect(page.getByText('暂无数据')).toBeVisible()

  const wheel = (year: string) => page.getByRole('dialog').getByRole('button', { name: year }).first().click()
  await tap(page, '结束时间')
  await wheel('2025')
  await tap(page, '确认')
  await expect(page.getByText('结束时间不能小于开始时间')).toBeVisible()
  await tap(page, '开始时间')
  await wheel('2025')
  await tap(page, '确认')
  await expect(rows).toHaveCount(20)
  await rows.last().scrollIntoViewIfNeeded()
  await expect(rows).toHaveCount(40)

  const free = backend.switches.hang(/listBalanceDetail/)
  await page.getByRole('tab', { name: '棠岳澈余额' }).click()
  await expect(rows).toHaveCount(0)
  free()
  await expect(page.getByText('暂无数据')).toBeVisible()
})

test('what waits at a provider is frozen, and leads to its order', async ({ page, backend }) => {
  enter(backend, { ...own, purse: 'balance', type: 2, amount: 10_050 })
  const { orderId } = newOrder(backend, 'c1', PRODUCT.denture, 'u1')
  const sheet = newSheet(backend, { clinicId: 'c1', orderId, price: 50_000 })
  const until = backend.clock.now() + 60_000
  sheet.atProvider = { key: 'k', payType: 5, userId: 'u1', balance: 10_050, third: 39_950, until }
  await page.goto('/#/components/clinicData/balanceData')
  await expect(page.getByText('-￥100.50')).toBeVisible()
  await tap(page, /^冻结金额/)
  await tap(page, '查看详情')
  await page.getByRole('button', { name: orderId }).waitFor()
  await page.reload()
  await tap(page, '返回')
  await expect(page).toHaveURL('/#/components/clinicData/balanceData')
  await tap(page, /^冻结金额/)
  await tap(page, '查看详情')
  await page.getByRole('button', { name: orderId }).click()
  await expect(page).toHaveURL(`/#/order/detail/index?orderId=${orderId}&type=frozenAmount`)
})

test("inside the partner's app the clinic pays on the laboratory's web page", async ({ page, backend }) => {
  const record = { ...own, userId: 'u1', createTime: '2026-03-01 08:00:00' }
  backend.state.recharges = [{ ...record, id: 7, amount: 25_000, payType: 1 }]
  await page.addInitScript(() => {
    // The sign-in was exchanged for the partner's when the app started.
    sessionStorage.setItem('enteredWith', '"P1"')
    window.phoneShell = {
      getReferrerData: () => ({ token: 'P1' }),
      callPartnerHost: async (payload) => (document.title = JSON.stringify(payload)),
    }
  })
  await page.goto('/#/components/clinicData/balanceData')
  await page.getByRole('tab', { name: '充值记录' }).click()
  await tap(page, '去支付')
  await expect(page).toHaveTitle(/webJump.*\/payment\/balancePay\?id=7&payType=1&amount=250&tayuvon=0&token=/)
  expect(await page.evaluate(() => sessionStorage.webviewurl)).toBe('"components/clinicData/balanceData"')
})
