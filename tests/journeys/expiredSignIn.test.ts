import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { latest, move, newOrder } from '../../backend/core/orders'
import { expect, stillPage, test } from './fixture'
import { press, signIn, tap, tell, tooth } from './page'
import { VIEWS, pickPhotos } from './pickPhotos'
import { tapNotice, withNotices, withPartner } from './shell'

for (const [who, phone, opened] of [
  ['the same account goes on where it was', '13800000002', /#\/create\/quickCreate\/quickGuide\?orderType=1$/],
  ['another one begins at the home tab', '13800000003', /#\/pages\/home\/home$/],
] as const) {
  test(`a sign-in expires while the app is in use: ${who}`, async ({ page, backend }) => {
    await backend.as('13800000002')
    await page.goto('/#/pages/create/create')
    await expect(page.getByText('产品介绍').first()).toBeVisible()
    await page.evaluate(() => sessionStorage.setItem('orderId', '"5"'))
    backend.state.signIns.clear()
    await page.goto('/#/create/quickCreate/quickGuide?orderType=1')
    await expect(page.getByText('登录已过期，请重新登录')).toBeVisible()
    await signIn(page, phone)
    await expect(page).toHaveURL(opened)
    const left = await page.evaluate(() => sessionStorage.getItem('orderId'))
    expect(left).toBe(phone === '13800000002' ? '"5"' : null)
  })
}

test('a link opened with an expired sign-in opens after the next one, whoever signs in', async ({ page, backend }) => {
  await backend.as('13800000002')
  backend.state.signIns.clear()
  await page.goto('/#/components/accountSetting/accountSetting?from=link')
  await page.getByText('账号密码登录').click()
  await page.getByText('忘记密码').click()
  await expect(page).toHaveURL(/forgetPassword/)
  await page.reload()
  await expect(page.getByRole('heading', { name: '找回密码' })).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  // The form that was open still is.
  await expect(page.getByPlaceholder('请输入棠岳云舟账号')).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  await signIn(page, '13800000003')
  await expect(page).toHaveURL(/#\/components\/accountSetting\/accountSetting\?from=link$/)
})

test('the order that was opened last opens again, not the one that the app began with', async ({ page, backend }) => {
  await backend.as('13800000002')
  const [first, last] = [newOrder(backend, 'c3', PRODUCT.denture), newOrder(backend, 'c3', PRODUCT.denture)]
  // Without this answer nobody knows yet whether the sign-in holds.
  backend.switches.disconnect('/tenant-api/v1/switch-clinic', { times: 1 })
  await page.goto(`/#/order/detail/index?orderId=${first.orderId}`)
  await page.waitForLoadState('networkidle')
  backend.state.signIns.clear()
  await page.goto(`/#/order/detail/index?orderId=${last.orderId}`)
  await signIn(page, '13800000002')
  await expect(page).toHaveURL(new RegExp(`orderId=${last.orderId}$`))
})

const toPreferences = (page: Page) => tap(page, '去完善')
const toPlans = (page: Page) => tapNotice(page, '/components/programme/programme')

for (const { above, first, open } of [
  { above: 'his preferences', open: toPreferences },
  { above: 'the page of a notice', open: toPlans },
  { above: 'the page of a notice, above his preferences', first: toPreferences, open: toPlans },
]) {
  test(`a sign-in expires on ${above}, above a new case: the way back leads to what was typed`, async ({
    page,
    backend,
  }) => {
    await backend.as('13800000002')
    await withNotices(page)
    await page.goto('/#/pages/create/create')
    await page.goto('/#/create/dentureTeeth/create')
    await tooth(page, 13).click()
    await first?.(page)
    if (first) await expect(page.getByText('邻接设计')).toBeVisible()
    backend.state.signIns.clear()
    await open(page)
    await signIn(page, '13800000002')
    await expect(page).toHaveURL(/components/)
    await press(page, '返回')
    await expect(tooth(page, 13)).toHaveAttribute('aria-pressed', 'true')
  })
}

test('a sign-in expires on an address, two pages above a case: the way back leads to the case', async ({
  page,
  backend,
}) => {
  await backend.as('13800000002')
  const order = newOrder(backend, 'c3', PRODUCT.aligner)
  move(latest(backend, order), STATUS.incomplete)
  await page.goto(`/#/create/invisiblePages/create/create?stepNum=3&orderId=${order.orderId}`)
  const address = backend.state.addresses.find(({ clinicId }) => clinicId === 'c3')!
  backend.state.addresses.push({ ...address, id: backend.newId(), isMain: 0, isDefault: 0 })
  const mailed = page.getByRole('checkbox', { name: '硅橡胶印模/石膏模型' })
  await mailed.click()
  await press(page, '切换')
  await press(page, '编辑')
  await page.getByLabel('姓名').fill('测试医生丙')
  backend.state.signIns.clear()
  await press(page, '保存地址')
  await signIn(page, '13800000002')
  await expect(page.getByLabel('姓名')).toHaveValue('测试医生丙')
  await press(page, '返回')
  await expect(mailed).toBeChecked()
})

test('a sign-in expires on the address book: he chooses anew where the address was asked for', async ({
  page,
  backend,
}) => {
  await backend.as('13800000004')
  await page.goto('/#/shoppingMall/orderList')
  const change = page.getByRole('button', { name: '修改地址' })
  await change.waitFor()
  backend.state.signIns.clear()
  await change.click()
  await signIn(page, '13800000004')
  await tap(page, '丁门诊')
  await press(page, '登录')
  await change.click()
  await page.getByRole('button', { name: '机构地址' }).click()
  await tell(page, '修改成功')
})

test('a sign-in expires while models are uploaded: they are there after the next one', async ({ page, backend }) => {
  await backend.as('13800000002')
  const order = newOrder(backend, 'c3', PRODUCT.aligner)
  move(latest(backend, order), STATUS.incomplete)
  await page.goto(`/#/create/invisiblePages/create/create?stepNum=3&orderId=${order.orderId}`)
  await page.getByRole('checkbox', { name: '本地上传' }).click()
  const upload = page.frameLocator('iframe').getByText('上传上下颌模型')
  await upload.waitFor()
  await stillPage(page)
  backend.state.signIns.clear()
  await upload.click()
  await signIn(page, '13800000002')
  await expect(page.getByText('上颌.stl')).toBeVisible()
})

test('a sign-in expires while a denture is designed: the design is there, and all that was chosen before', async ({
  page,
  backend,
}) => {
  await backend.as('13800000002')
  await page.goto('/#/createB/removeDenture/create')
  await page.getByRole('radio', { name: '全颌' }).click()
  await page.getByRole('button', { name: '标记修复牙位' }).first().click()
  await tap(page, '14', '开始设计修复体')
  const design = page.frameLocator('iframe').getByRole('button', { name: '完成设计' })
  await design.waitFor()
  await stillPage(page)
  backend.state.signIns.clear()
  await design.click()
  await signIn(page, '13800000002')
  await expect(page.getByText('上颌-修复体设计')).toBeVisible()
  await expect(page.getByRole('radio', { name: '全颌' })).toBeChecked()
})

test('a sign-in expires while several orders are paid together: they still are after the next one', async ({
  page,
  backend,
}) => {
  await backend.as('13800000004')
  await page.goto('/#/components/mergePay/index')
  for (const name of ['差价单', '固定义齿订单']) await page.getByRole('checkbox', { name }).click()
  await press(page, '结算')
  const price = page.getByText('￥770.50')
  await price.waitFor()
  backend.state.signIns.clear()
  await press(page, '立即支付')
  await signIn(page, '13800000004')
  await tap(page, '丁门诊')
  await press(page, '登录')
  await expect(price).toBeVisible()
})

test('a sign-in expires on a payment: back from it leads to no case that has been sent', async ({ page, backend }) => {
  await backend.as('13800000002')
  const { orderId } = newOrder(backend, 'c3', PRODUCT.whiteBraces)
  await page.goto(`/#/createB/whiteBraces/create?orderId=${orderId}`)
  await expect(page.getByText('下一步')).toBeVisible()
  backend.state.signIns.clear()
  await page.goto(`/#/components/confirmOrder/index?orderType=whiteBraces&orderId=${orderId}`)
  await signIn(page, '13800000002')
  await expect(page).toHaveURL(/confirmOrder/)
  await page.goBack()
  await expect(page).toHaveURL(/pages\/home\/home$/)
})

test('an upload finds the sign-in expired, and goes on after the next one', async ({ page, backend }) => {
  await backend.as('13800000002')
  const order = newOrder(backend, 'c3', PRODUCT.aligner)
  move(latest(backend, order), STATUS.incomplete)
  await page.goto(`/#/create/invisiblePages/create/create?stepNum=3&orderId=${order.orderId}`)
  const photos = page.locator('[data-drop="imagePool"] [data-photo]')
  await pickPhotos(page, VIEWS.slice(0, 2))
  await expect(photos).toHaveCount(2)
  backend.state.signIns.clear()
  await pickPhotos(page, VIEWS.slice(2, 4))
  await expect(page.getByRole('status')).toHaveText('登陆失效')
  await signIn(page, '13800000002')
  await expect(photos).toHaveCount(4)
  await page.getByText('暂 存').click()
  await expect.poll(() => order.stages[0].images?.imageInfoList).toHaveLength(4)
})

test("under the partner's app the sign-in is renewed by itself, and what was being typed goes on", async ({
  page,
  backend,
}) => {
  await withPartner(page, { token: backend.lab.partnerToken('13900000001'), path: '/pages/orderList/orderList' })
  await page.goto('/#/pages/home/reloadPage')
  await expect(page.getByText('测试患者丙')).toBeVisible()
  await page.goto('/#/create/invisiblePages/create/create')
  await tap(page, '极光版', '下一步')
  const searched = page.waitForResponse(/likePatient/)
  await page.getByPlaceholder('请输入诊断患者姓名').fill('王小明')
  await page.getByPlaceholder('请输入患者年龄').fill('30')
  await searched
  backend.state.signIns.clear()
  await tap(page, '下一步')
  await expect(page.getByText('账号密码登录')).toBeVisible()
  await press(page, '返回')
  await expect(page.getByPlaceholder('请输入诊断患者姓名')).toHaveValue('王小明')
})
