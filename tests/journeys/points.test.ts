import type { Page } from '@playwright/test'
import { PRODUCT } from '@/domain/products'
import { enter } from '../../backend/core/purse'
import { newSheet } from '../../backend/core/sheets'
import { type test as fixture, expect, test } from './fixture'
import { loseAnswer, loseLine, press, shown } from './page'

type TestBackend = Parameters<Parameters<typeof fixture>[2]>[0]['backend']

const CREATE = /createIntegrationOrder/

const told = (page: Page, text: string) => expect(page.locator('.toast')).toHaveText(text)
const tap = (page: Page, name: string) => shown(page).getByRole('button', { name }).click()

/** 甲门诊 has points with both companies. */
function give(backend: TestBackend, point: number, pointTayuvon: number) {
  const given = { clinicId: 'c1', purse: 'points', type: 6 } as const
  enter(backend, { ...given, tayuvon: false, amount: point })
  enter(backend, { ...given, tayuvon: true, amount: pointTayuvon })
}

test('a clinic exchanges its points once, sends the parcel elsewhere, and gets the points back', async ({
  page,
  backend,
}) => {
  give(backend, 2000, 500)
  const home = backend.state.addresses.find(({ clinicId }) => clinicId === 'c1')!
  backend.state.addresses.push({ ...home, id: backend.newId(), name: '测试医生丙', isMain: 0, isDefault: 0 })
  await backend.as('13800000001')
  await page.goto('/#/components/pointsMall/pointsMalls?type=homepage')
  const free = shown(page).locator('section.card b')
  await expect(free).toHaveText('2500')

  await page.getByRole('tab', { name: '30000以上' }).click()
  await expect(shown(page).getByRole('button', { name: /积分$/ })).toHaveText([/光固化灯/])
  await tap(page, '光固化灯')
  await expect(shown(page).getByRole('button', { name: '积分不足' })).toBeDisabled()
  await tap(page, '返回')
  await page.getByRole('tab', { name: '全部' }).click()

  await tap(page, '牙套收纳盒')
  await tap(page, '立即兑换')
  const more = page.getByRole('button', { name: '增加' })
  await more.click()
  await more.click()
  await expect(more).toBeDisabled()
  await expect(page.getByText('合计：积分2400')).toBeVisible()
  await page.getByRole('button', { name: '添加兑换' }).click()

  await expect(shown(page).getByText('示例路1号')).toBeVisible()
  await shown(page).getByPlaceholder('请输入内容').fill('放在前台')
  const answer = backend.switches.hang(/listAddress/)
  await page.reload()
  await expect(shown(page).getByPlaceholder('请输入内容')).toHaveValue('放在前台')
  await loseAnswer(page, CREATE)
  await tap(page, '确认兑换')
  answer()
  await expect(shown(page).getByText('兑换成功')).toBeVisible()
  expect(backend.state.exchanges.filter(({ clinicId }) => clinicId === 'c1')).toHaveLength(1)

  await tap(page, '查看订单')
  await tap(page, '修改地址')
  await tap(page, '切换地址')
  await tap(page, '测试医生丙')
  await expect(page.getByRole('dialog', { name: '修改地址' })).toContainText('测试医生丙')
  await tap(page, '确认')
  await told(page, '修改成功')
  expect(backend.state.exchanges.at(-1)).toMatchObject({ num: 3, address: { name: '测试医生丙' }, spent: [2000, 400] })

  await loseAnswer(page, /cancelExchange/)
  await tap(page, '取消兑换')
  await page.getByRole('button', { name: '确定' }).click()
  await told(page, '取消兑换成功')
  await expect(shown(page).getByText('已取消')).toBeVisible()
  await tap(page, '返回')
  await expect(free).toHaveText('2500')
})

test('points are spent once, though no answer comes and the user begins again', async ({ page, backend }) => {
  give(backend, 9000, 0)
  await backend.as('13800000001')
  const made = () => backend.state.exchanges.filter(({ clinicId }) => clinicId === 'c1').length
  const exchange = async (tab: Page) => {
    await tap(tab, '立即兑换')
    await press(tab, '添加兑换')
    await expect(shown(tab).getByText('示例路1号')).toBeVisible()
    await tap(tab, '确认兑换')
  }
  const product = `/#/components/pointsMall/productDetails?id=${backend.state.gifts[0].id}`
  await page.goto(product)
  await loseLine(page, CREATE)
  await exchange(page)
  await told(page, '网络请求失败，请先检测网络！')
  await page.context().setOffline(false)
  await tap(page, '返回')
  await exchange(page)
  await told(page, '上次已提交成功，本次未重复提交')
  await expect(shown(page).getByText('兑换成功')).toBeVisible()
  expect(made()).toBe(1)

  // Another one is really wanted; this time the phone ends the app.
  await tap(page, '返回')
  await loseLine(page, CREATE)
  await exchange(page)
  await told(page, '网络请求失败，请先检测网络！')
  await page.context().setOffline(false)
  const next = await page.context().newPage()
  await page.close()
  await next.goto(product)
  await exchange(next)
  await told(next, '上次已提交成功，本次未重复提交')
  expect(made()).toBe(2)
})

test('what needs no parcel goes to a phone number, and its code is read in the app', async ({ page, backend }) => {
  give(backend, 5000, 0)
  await backend.as('13800000001')
  await page.goto('/#/components/pointsMall/pointsMalls')
  await tap(page, '手机话费')
  await tap(page, '立即兑换')
  await page.getByRole('button', { name: '添加兑换' }).click()

  const phone = shown(page).getByPlaceholder('请输入虚拟商品兑换手机号')
  await expect(phone).toHaveValue('13800000001')
  for (const [number, complaint] of [
    ['', '请填写手机号'],
    ['12800000001', '手机号格式不正确'],
    ['13800000009', '请完善留言以便兑换'],
  ]) {
    await phone.fill(number)
    await tap(page, '确认兑换')
    await told(page, complaint)
  }
  await shown(page).getByPlaceholder('请输入内容').fill('充值')
  await tap(page, '确认兑换')
  await tap(page, '查看订单')

  // While the sheet sends, nothing in it can be tapped, and nothing closes it.
  await tap(page, '修改手机号')
  const sheet = page.getByRole('dialog', { name: '修改手机号' })
  await sheet.getByPlaceholder('请输入虚拟商品兑换手机号').fill('13800000008')
  const release = backend.switches.hang(/exchangeInfo/)
  await loseAnswer(page, /exchangeInfo/)
  await press(page, '确认')
  await expect(page.locator('.bottom-sheet[inert]')).toBeVisible()
  release()
  await told(page, '修改成功')
  await expect(sheet).toBeHidden()

  backend.lab.shipExchange(backend.state.exchanges.at(-1)!.id)
  await page.reload()
  await tap(page, '兑换信息')
  await expect(shown(page).getByText('已发放至手机号13800000008')).toBeVisible()
  await tap(page, '返回')
  await tap(page, '确认收货')
  await page.getByRole('button', { name: '确定' }).click()
  await expect(shown(page).getByText('已签收')).toBeVisible()
})

test('an order page without a chosen product leads to it', async ({ page, backend }) => {
  await backend.as('13800000001')
  await page.goto(`/#/components/pointsMall/paymentsorder?id=${backend.state.gifts[0].id}`)
  await expect(shown(page).getByRole('heading', { name: '牙套收纳盒' })).toBeVisible()
  await tap(page, '返回')
  await expect(page).toHaveURL(/pointsMalls/)
})

test('points of each company are accounted for, with those that an unpaid order holds', async ({ page, backend }) => {
  give(backend, 120, 7)
  const order = backend.state.orders.find(({ orderType }) => orderType === PRODUCT.denture)!
  newSheet(backend, { clinicId: 'c1', orderId: order.orderId, choice: { useIntegration: 20 } })
  await backend.as('13800000001')
  await page.goto('/#/components/points/accountPoint')
  const card = shown(page).locator('section.card').first()
  await expect(card).toContainText(/100\s*我的积分：120\s*冻结：20/)
  await expect(shown(page).getByText('剩余：120')).toBeVisible()
  await page.getByRole('tab', { name: '积分支出' }).click()
  await expect(shown(page).getByText('暂无数据')).toBeVisible()

  await page.getByRole('tab', { name: '棠岳澈积分' }).click()
  await expect(card).toContainText(/7\s*我的积分：7\s*冻结：0/)
  await page.getByRole('tab', { name: '积分收入' }).click()
  await expect(shown(page).getByText('+7')).toBeVisible()

  await page.getByRole('tab', { name: '棠岳云舟积分' }).click()
  await card.getByRole('button', { name: '冻结：20' }).click()
  await page.getByRole('button', { name: '查看详情' }).click()
  await expect(shown(page).getByText(order.orderId)).toBeVisible()
})

test('a clinic learns once what its lottery codes have won', async ({ page, backend }) => {
  const [spring] = backend.state.lotteries
  spring.codes = ['A', 'B'].map((code) => ({ clinicId: 'c1', code, createTime: '2026-03-01 10:00:00' }))
  backend.lab.drawLottery(spring.id)
  await backend.as('13800000001')
  await page.goto('/#/components/lotteryCode')
  await expect(shown(page).locator('section.card')).toContainText(/券码1：A\s*券码2：B.*该活动已结束/)
  await tap(page, '活动说明')
  await expect(page.getByRole('dialog')).toContainText('即得一个抽奖码')
  await page.getByRole('button', { name: '我知道了' }).click()

  const wins = page.getByRole('tab', { name: '中奖记录' })
  await expect(wins).toHaveText('中奖记录1')
  await wins.click()
  await expect(shown(page).getByText('冲牙器')).toBeVisible()
  await expect(wins).toHaveText('中奖记录')
})
