import type { Page } from '@playwright/test'
import { PRODUCT } from '@/domain/products'
import { newToken } from '../../backend/core/accounts'
import { newSheet } from '../../backend/core/sheets'
import { expect, test } from './fixture'
import { loseAnswer, loseLine, press, shown, signIn, tap, tell } from './page'

const COUPONS = '/#/components/myCoupon/myCoupon'
const offer = { id: 70, value: 8000, from: 0, suitType: '2', period: false, total: 10, limit: 1 }

const tab = (page: Page, name: string) => page.getByRole('tab', { name })

test('a coupon is taken once and is there on the way back', async ({ page, backend }) => {
  const { state, requests } = backend
  const given = { clinicId: 'c9', userId: 'u9', offerId: 70, receiveTime: '2026-05-01 00:00:00' }
  state.couponOffers = [offer]
  state.clinicCoupons = Array.from({ length: 8 }, (_, index) => ({ ...given, id: 80 + index }))
  await backend.as('13800000004')
  await page.goto(COUPONS)
  await expect(page.getByText('暂无优惠券')).toBeVisible()

  await press(page, '领更多好券 领取中心')
  await expect(page.getByText('剩余数量：2张')).toBeVisible()
  await page.getByRole('button', { name: '立即领取' }).dblclick()
  await expect(page.getByText('领取成功')).toBeVisible()
  await expect(page.getByText('剩余数量：1张')).toBeVisible()
  await expect(page.getByRole('button', { name: '立即领取' })).toBeDisabled()
  expect(requests.filter(({ path }) => path.includes('coupon/receive/'))).toHaveLength(1)

  await press(page, '返回')
  await expect(tab(page, '未使用')).toHaveText('未使用 1')
  await expect(page.getByText('无门槛', { exact: true })).toBeVisible()
})

test('a coupon that was taken without an answer is not taken again', async ({ page, backend }) => {
  const { state, switches } = backend
  state.couponOffers = [{ ...offer, limit: 3 }]
  await backend.as('13800000001')
  await page.goto('/#/components/receiveCoupon/receiveCoupon')
  await loseLine(page, /coupon\/receive\//)
  await press(page, '立即领取')
  await tell(page, '网络请求失败，请先检测网络！')
  await page.context().setOffline(false)
  await press(page, '立即领取')
  await tell(page, '上次已提交成功，本次未重复提交')
  await expect(page.getByText('已领取：1张')).toBeVisible()

  // What is read afterwards says nothing of it.
  switches.disconnect(/receivePage/)
  await press(page, '立即领取')
  await tell(page, '领取成功')
  await expect(page.getByText('加载失败，点击重试')).toBeVisible()
  await expect(page.getByText('网络请求失败')).toHaveCount(0)
  expect(state.clinicCoupons.filter(({ offerId }) => offerId === 70)).toHaveLength(2)
})

test('a scanned coupon is found, whatever becomes of the answers', async ({ page, backend }) => {
  const { state, switches } = backend
  state.couponOffers = [70, 71, 72].map((id) => ({ ...offer, id }))
  await backend.as('13800000001')
  await loseAnswer(page, /coupon\/scan/)
  await page.goto('/#/components/makeCoupon?id=70')
  await expect(shown(page).getByText('领取成功')).toBeVisible()

  await loseLine(page, /coupon\/scan/)
  await page.goto('/#/components/makeCoupon?id=71')
  await expect(shown(page).getByText('加载失败')).toBeVisible()
  await page.context().setOffline(false)
  await expect(shown(page).getByText('领取成功')).toBeVisible()

  // It is still on its way while the page is loaded again.
  const answer = switches.hang(/coupon\/scan/)
  await page.goto('/#/components/makeCoupon?id=72')
  await expect.poll(() => scans(72)).toBe(1)
  await page.reload()
  await tell(page, '正在确认上次是否已提交…')
  answer()
  await expect(shown(page).getByText('领取成功')).toBeVisible()
  expect(scans(72)).toBe(1)

  function scans(id: number) {
    return backend.requests.filter(({ path }) => path.endsWith(`coupon/scan/${id}`)).length
  }
})

test('who reads on while a coupon goes finds all others', async ({ page, backend }) => {
  const { state } = backend
  const given = { clinicId: 'c4', userId: 'u4', offerId: 70, receiveTime: '2026-05-01 00:00:00' }
  state.couponOffers = [{ ...offer, total: 100 }]
  state.clinicCoupons = Array.from({ length: 25 }, (_, index) => ({ ...given, id: 80 + index }))
  await backend.as('13800000004')
  await page.goto(COUPONS)
  const cards = page.locator('article')
  await expect(cards.first()).toBeVisible()
  state.clinicCoupons.pop()
  await cards.last().scrollIntoViewIfNeeded()
  await page.mouse.wheel(0, 10_000)
  await expect(cards).toHaveCount(25)
})

test('a spent coupon leads to its order and back; a tab never shows the rows of another', async ({ page, backend }) => {
  const { state, switches } = backend
  const { orderId } = state.orders.find(
    ({ orderType, clinicId }) => orderType === PRODUCT.removable && clinicId === 'c4',
  )!
  newSheet(backend, { clinicId: 'c4', orderId, kind: 9, choice: { couponUserId: state.clinicCoupons[0].id } })
  await backend.as('13800000004')
  await page.goto(COUPONS)
  const cards = page.locator('article')
  await expect(cards).toHaveCount(1)

  const late = switches.hang(/couponUserPage/)
  await tab(page, '已失效').click()
  await expect(cards).toHaveCount(0)
  await tab(page, '已使用').click()
  late()
  await expect(cards).toHaveCount(1)
  await expect(cards).toContainText('已占用')
  await cards.click()
  await expect(page).toHaveURL(new RegExp(`/order/detail/index\\?orderId=${orderId}&type=coupon$`))
  await press(page, '返回')
  await expect(page).toHaveURL(/myCoupon$/)
})

test('a scanned code gives its coupon to whoever is signed in', async ({ page, backend }) => {
  const { state, requests } = backend
  state.couponOffers.push(offer)
  await backend.as('13800000001')
  const other = newToken(backend, 'u4', 'c4')
  await page.goto(`/#/components/makeCoupon?id=70&token=${other}`)
  await expect(page.getByText('领取成功')).toBeVisible()
  expect(state.clinicCoupons.at(-1)).toMatchObject({ offerId: 70, userId: 'u1' })
  await press(page, '返回')
  await expect(page).toHaveURL(/pages\/home\/home$/)
  await expect(page.getByText('创建加工单')).toBeVisible()
  expect(new Set(requests.map(({ headers }) => headers.authorization))).not.toContain(other)

  const asked = () => requests.filter(({ path }) => path.includes('/coupon/')).length
  const before = asked()
  await page.goto('/#/components/makeCoupon?id=../receive/9')
  await expect(page.getByText('缺少优惠券参数')).toBeVisible()
  expect(asked()).toBe(before)
})

test('a code signs in who is not, and an expired one leads to the sign-in', async ({ page, backend }) => {
  backend.state.couponOffers.push({ ...offer, batchId: 7 })
  await page.goto(`/#/components/makeCoupon?batchId=7&token=${newToken(backend, 'u4', 'c4')}`)
  await expect(page.getByText('领取成功')).toBeVisible()
  await expect(page).toHaveURL('/#/components/makeCoupon?batchId=7')
  await press(page, '查看现金券')
  await expect(tab(page, '未使用')).toHaveText('未使用 3')
  await press(page, '返回')
  await expect(page.getByText('测试医生丁')).toBeVisible()
  await page.getByText('病例', { exact: true }).click()
  await expect(page.getByText('病例ID').first()).toBeVisible()
  // Which clinic that was for he has not been told; its cases go all the same when he chooses another one.
  await tap(page, '我的', '切换门诊', '戊门诊')
  const answer = backend.switches.hang(/list4phone/)
  await tap(page, '病例')
  await expect(page.getByText('病例ID')).toHaveCount(0)
  answer()

  const signOut = async () => {
    await page.evaluate(() => localStorage.clear())
    await page.goto('about:blank')
  }
  await signOut()
  await page.goto(`/#/components/makeCoupon?token=${newToken(backend, 'u2', 'c3')}`)
  await expect(page.getByText('缺少优惠券参数')).toBeVisible()
  await page.goto('/#/pages/account/account')
  await expect(page.getByText('丙门诊')).toBeVisible()

  await signOut()
  await page.goto('/#/components/makeCoupon?batchId=7&token=expired')
  await expect(page).toHaveURL(/login\/login/)
  await page.getByText('账号密码登录').click()
  await page.getByRole('checkbox').click()
  await page.getByPlaceholder('请输入棠岳云舟账号').fill('13800000002')
  await page.getByPlaceholder('请输入密码').fill('Abc12345')
  await press(page, '登录')
  await expect(page.getByText('领取成功')).toBeVisible()
})

test('a code signs in nobody else where a sign-in has expired: its account goes on, and has the coupon', async ({
  page,
  backend,
}) => {
  const { state, requests } = backend
  state.couponOffers.push(offer)
  const other = newToken(backend, 'u4', 'c4')
  const link = `/#/components/makeCoupon?id=70&token=${other}`
  const street = page.getByPlaceholder('请填写详细地址')
  await backend.as('13800000002')
  await page.goto('/#/components/edutaddress/edutaddress')
  await street.fill('示例路 5 号')
  state.signIns.delete(await page.evaluate(() => JSON.parse(localStorage.getItem('token')!)))
  await page.reload()
  await expect(page.getByText('账号密码登录')).toBeVisible()

  // The app is open, and then begins with it.
  await page.goto(link)
  await expect(page).toHaveURL(/login\/login$/)
  await page.goto('about:blank')
  await page.goto(link)
  await expect(page).toHaveURL(/login\/login$/)
  expect(await page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }]))).not.toContain(other)
  await signIn(page, '13800000002')
  await expect(page.getByText('领取成功')).toBeVisible()
  expect(state.clinicCoupons.at(-1)).toMatchObject({ offerId: 70, userId: 'u2' })
  expect(requests.map(({ headers }) => headers.authorization)).not.toContain(other)
  await page.goto('/#/components/edutaddress/edutaddress')
  await expect(street).toHaveValue('示例路 5 号')
})
