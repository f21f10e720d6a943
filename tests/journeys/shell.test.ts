import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { latest, move, newOrder } from '../../backend/core/orders'
import { expect, test } from './fixture'
import { caseOf, press, shown, signIn, tap, tooth } from './page'
import { tapNotice, withNotices, withPartner } from './shell'

const CREATE = '/#/pages/create/create'
const PATIENT = '请输入诊断患者姓名'

async function typePatient(page: Page) {
  await page.goto('/#/create/invisiblePages/create/create')
  await tap(page, '极光版', '下一步')
  await page.getByPlaceholder(PATIENT).fill('王小明')
}

/** He goes on with what he has typed. */
async function goOn(page: Page) {
  const field = shown(page).getByPlaceholder(PATIENT)
  await expect(field).toHaveValue('王小明')
  await field.click()
}

test('a notice leaves alone what is being typed', async ({ page, backend }) => {
  await backend.as('13800000002')
  await withNotices(page)
  const { orderId } = caseOf(backend, '测试患者丙')
  await page.goto(CREATE)
  await typePatient(page)
  await tapNotice(page, `/order/detail/index?orderId=${orderId}&type=home`)
  await expect(shown(page).getByText('操作功能')).toBeVisible()
  await press(page, '返回')
  await goOn(page)
  await tapNotice(page, '/components/programme/programme')
  await expect(page.getByRole('heading', { name: '方案待确认' })).toBeVisible()
  await press(page, '返回')
  await goOn(page)

  await tapNotice(page, '/pages/orderList/orderList')
  await press(page, '不保存')
  await expect(page).toHaveURL(/orderList$/)
})

test('a case that a notice leads to changes nothing in the one below', async ({ page, backend }) => {
  await backend.as('13800000002')
  await withNotices(page)
  const usual = { clinicId: 'c3', brandId: 3, series: '经典版', type: 1, productName: '高透;氧化锆全瓷冠' }
  backend.state.commonProducts.push(usual)
  const order = newOrder(backend, 'c3', PRODUCT.denture)
  Object.assign(order.info, { orderType: PRODUCT.denture, brandId: 3, brandSerie: '标准' })
  move(latest(backend, order), STATUS.dataRefused)
  await page.goto(CREATE)
  await page.goto('/#/create/dentureTeeth/create')
  await tooth(page, 13).click()
  const visitOther = async () => {
    await tapNotice(page, `/order/detail/index?orderId=${order.orderId}`)
    await tap(page, '完善资料')
    await expect(shown(page).getByText('选择牙位')).toBeVisible()
    await press(page, '返回')
    await expect(page).toHaveURL(/detail/)
  }
  await visitOther()
  await press(page, '返回')
  await tooth(page, 23).click()
  const crowns = shown(page).getByText('高透(氧化锆全瓷冠)')
  await expect(crowns).toHaveCount(2)
  await visitOther()
  // The phone drops the pages below.
  await page.reload()
  await page.goto('/#/create/dentureTeeth/create')
  await expect(crowns).toHaveCount(2)
})

test('a notice of another clinic closes what is being typed only after a question', async ({ page, backend }) => {
  await backend.as('13800000004', '戊门诊')
  await withNotices(page)
  const { orderId } = backend.state.orders.find(({ orderType }) => orderType === PRODUCT.bracketGuide)!
  await page.goto(CREATE)
  await typePatient(page)
  await tapNotice(page, `/order/detail/index?orderId=${orderId}`)
  await press(page, '切换门诊')
  await press(page, '丁门诊')
  await expect(page.getByText('未保存的内容将会丢失')).toBeVisible()
  await page.getByRole('alertdialog').getByText('取消').click()
  await press(page, '取消')
  await press(page, '返回')
  await goOn(page)
})

test('a notice that starts the app opens its order, after the sign-in where that has expired', async ({
  page,
  backend,
}) => {
  await backend.as('13800000002')
  const { orderId } = newOrder(backend, 'c3', PRODUCT.denture)
  await withNotices(page, `/order/detail/index?orderId=${orderId}`)
  await page.goto('/#/pages/home/home')
  await expect(page).toHaveURL(new RegExp(`orderId=${orderId}$`))
  backend.state.signIns.clear()
  await page.goto('about:blank')
  await page.goto('/#/pages/home/home')
  await signIn(page, '13800000002')
  await expect(page).toHaveURL(new RegExp(`orderId=${orderId}$`))
})

test("under the partner's app a reload is no new start, and a new one keeps the clinic, but not another account", async ({
  page,
  backend,
}) => {
  const [first, second] = backend.state.partnerAccounts
  Object.assign(first, { userId: 'u1' })
  Object.assign(second, { userId: 'u2' })
  const start = async ({ phone }: typeof first) => {
    await withPartner(page, { token: backend.lab.partnerToken(phone), path: '/pages/create/create' })
    await page.goto('about:blank')
    await page.goto('/#/pages/home/reloadPage')
    await expect(page.getByText('产品介绍').first()).toBeVisible()
  }
  const clinic = async (name: string) => {
    await press(page, '我的')
    await expect(shown(page).getByText(name)).toBeVisible()
  }

  await start(first)
  await clinic('甲门诊')
  await tap(page, '切换门诊', '乙门诊')
  await press(page, '创建病例')
  for (let times = 0; times < 2; times++) {
    await page.reload()
    await expect(page.getByText('产品介绍').first()).toBeVisible()
  }
  await clinic('乙门诊')
  await start(first)
  await clinic('乙门诊')
  await start(second)
  await clinic('丙门诊')
})

test("where the partner's sign-in has failed, each tab leads to where it can be tried again", async ({
  page,
  backend,
}) => {
  await withPartner(page, { token: backend.lab.partnerToken('13900000001'), path: '/pages/home/home' })
  backend.switches.refuse(/pelidor-token/)
  await page.goto('/#/pages/home/reloadPage')
  await expect(page.getByText('加载失败')).toBeVisible()
  await page.goBack()
  for (const tab of ['创建病例', '病例', '创建病例']) {
    await press(page, tab)
    await expect(page).toHaveURL(/home$/)
    await expect(shown(page).getByText('加载失败')).toBeVisible()
  }
  backend.switches.clear()
  await press(page, '重新加载')
  await expect(shown(page).getByText('加载失败')).toBeHidden()
  await press(page, '创建病例')
  await expect(page.getByText('产品介绍').first()).toBeVisible()
})

for (const [tab, text] of [
  ['创建病例', '产品介绍'],
  ['病例', '测试患者丙'],
  ['我的', '丙门诊'],
]) {
  test(`"${tab}", opened before the partner's sign-in has come, waits for it`, async ({ page, backend }) => {
    await withPartner(page, { token: backend.lab.partnerToken('13900000001') })
    const answer = backend.switches.hang(/pelidor-token/)
    await page.goto('/#/pages/home/home')
    await press(page, tab)
    answer()
    await expect(shown(page).getByText(text).first()).toBeVisible()
  })
}

test("the carrier's page, where it says nothing or too late, stands in nobody's way", async ({ page, backend }) => {
  backend.state.carrierProofs.set('proof', '13800000005')
  await page.clock.install()
  await page.addInitScript(() => {
    window.phoneShell = { openCarrierSignIn: () => new Promise((answer) => Object.assign(window, { answer })) }
  })
  await page.goto('/#/login/login/login')
  await tap(page, '手机号快捷登录')
  await page.clock.runFor(3000)
  await expect(page.getByPlaceholder('请输入验证码')).toBeVisible()
  await press(page, '返回')
  await tap(page, '手机号快捷登录')
  await signIn(page, '13800000002')
  await expect(page).toHaveURL(/home$/)
  await page.evaluate(() => {
    const { answer } = window as unknown as { answer: (proof: object) => void }
    answer({ message: 'login:ok', openid: 'o', access_token: 'proof' })
  })
  await press(page, '我的')
  await expect(shown(page).getByText('丙门诊')).toBeVisible()
  expect(backend.requests.filter(({ path }) => path.endsWith('/getPhoneNumber'))).toEqual([])
})
