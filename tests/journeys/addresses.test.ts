import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import type { Backend } from '../../backend/area'
import type { Address } from '../../backend/core/addresses'
import { latest, move, newOrder } from '../../backend/core/orders'
import { enter } from '../../backend/core/purse'
import { newSheet } from '../../backend/core/sheets'
import { expect, test } from './fixture'
import { caseOf, loseAnswer, loseLine, press, shown } from './page'

const clinicId = 'c3'

test.beforeEach(async ({ backend }) => {
  await backend.as('13800000002')
})

/** The confirmation of an order that waits for its payment. */
async function confirmOrder(page: Page, backend: Backend, price = 30_000) {
  const { orderId } = newOrder(backend, clinicId, PRODUCT.sportsBraces, 'u2')
  const order = backend.state.orders.find((one) => one.orderId === orderId)!
  const [patient] = backend.state.patients.filter((one) => one.clinicId === clinicId)
  order.info = { orderType: PRODUCT.sportsBraces, brandId: backend.state.brands[3][0].id, patientId: patient.patientId }
  const at = latest(backend, order)
  move(at, STATUS.unpaid)
  newSheet(backend, { clinicId, orderId, stageId: at.stage.id, price })
  await page.goto(`/#/components/confirmOrder/index?orderType=sportsBraces&orderId=${orderId}`)
}

function addAddress({ state, newId }: Backend, details: Partial<Address>): Address {
  const region = { province: '广东省', city: '深圳市', district: '南山区' }
  const address = { id: newId(), clinicId, name: '测试护士甲', phone: '13800000009', ...region, address: '测试路8号' }
  state.addresses.push({ ...address, isMain: 0, isDefault: 0, ...details })
  return state.addresses.at(-1)!
}

/** Two pages may have a button of the same name: the right one must be there first. */
const arrives = (page: Page, title: string) => expect(page.getByRole('heading', { name: title })).toBeVisible()
const message = (page: Page, text: string) => expect(page.getByRole('status').getByText(text)).toBeVisible()
const card = (page: Page, text: string) => page.locator('.card', { hasText: text }).locator('visible=true')
const sent = (backend: Backend, path: string) =>
  backend.requests.filter((request) => request.path.endsWith(path)).map(({ body }) => body)

test('an address that is made while paying becomes the address of the order', async ({ page, backend }) => {
  await confirmOrder(page, backend)
  await page.getByRole('button', { name: '机构地址 丙门诊 13800000103 浙江省杭州市西湖区示例路3号' }).click()
  await expect(page).toHaveURL('/#/components/selectaddress/selectaddress?type=confirmOrder')
  await press(page, '添加地址')

  await press(page, '保存地址')
  await message(page, '请输入姓名')
  await page.getByLabel('姓名').fill('测试医生丙')
  await page.getByLabel('手机号').fill('12345678901')
  await press(page, '保存地址')
  await message(page, '输入的手机号码不正确')
  await page.getByLabel('手机号').fill('13800000008')
  await page.getByLabel('详细地址').fill('测试大道66号')
  await press(page, '保存地址')
  await message(page, '请选择省市区')

  await page.getByRole('button', { name: '省市区' }).click()
  await page.getByText('广东省', { exact: true }).click()
  await page.getByText('东莞市', { exact: true }).click()
  await press(page, '确定')
  await expect(page.getByText('广东省/东莞市')).toBeVisible()
  await loseLine(page, /addAddress/)
  await page.getByRole('button', { name: '保存地址' }).dblclick()
  await message(page, '网络请求失败，请先检测网络！')
  await page.context().setOffline(false)
  await press(page, '保存地址')
  await message(page, '新建成功')
  expect(sent(backend, '/addAddress')).toEqual([
    expect.objectContaining({ province: '440000●广东省', city: '441900●东莞市', district: '', clinicId }),
  ])

  await page.getByRole('button', { name: '测试医生丙' }).click()
  await expect(card(page, '测试医生丙')).toContainText(/13800000008\s*广东省东莞市测试大道66号/)
  await page.reload()
  await expect(card(page, '测试医生丙')).toBeVisible()
  const { id } = backend.state.addresses.at(-1)!
  await press(page, '提交')
  await expect(page).toHaveURL(/paymentMode/)
  expect(sent(backend, `/areaExpressFee/get/${id}`).length).toBeGreaterThan(0)
  expect(sent(backend, '/brace/save')).toEqual([expect.objectContaining({ addressId: id })])
})

test('an address that is corrected while it is being added is one address', async ({ page, backend }) => {
  await page.goto('/#/components/selectaddress/selectaddress?type=account')
  await press(page, '添加地址')
  await page.getByLabel('姓名').fill('测试医生丙')
  await page.getByLabel('手机号').fill('13800000008')
  await page.getByLabel('详细地址').fill('测试大道66号')
  await page.getByRole('button', { name: '省市区' }).click()
  await page.getByText('天津市', { exact: true }).first().click()
  await press(page, '确定')
  const answer = backend.switches.hang(/addAddress/)
  await press(page, '保存地址')
  await press(page, '返回')
  await press(page, '添加地址')
  await page.getByLabel('详细地址').fill('测试大道88号')
  await press(page, '保存地址')
  answer()
  await expect(card(page, '测试医生丙')).toContainText('测试大道88号')
  expect(backend.state.addresses.filter(({ name }) => name === '测试医生丙')).toHaveLength(1)
})

test('an order goes to the usual address, and nowhere else unseen when that is deleted', async ({ page, backend }) => {
  const [main] = backend.state.addresses.filter((one) => one.clinicId === clinicId)
  addAddress(backend, { name: '测试护士乙' })
  await confirmOrder(page, backend)
  await card(page, '丙门诊').click()
  await expect(card(page, '丙门诊').getByRole('button')).toHaveCount(1)
  await card(page, '测试护士乙').getByRole('button', { name: '设为默认' }).click()
  await expect(card(page, '丙门诊').getByRole('button', { name: '设为默认' })).toBeVisible()
  await press(page, '返回')
  await card(page, '测试护士乙').click()

  await press(page, '编辑')
  await arrives(page, '编辑地址')
  await press(page, '删除')
  await loseAnswer(page, /delAddress/)
  await press(page, '确定')
  await arrives(page, '邮寄地址')
  await expect(card(page, '测试护士乙')).toHaveCount(0)
  await press(page, '返回')
  await card(page, '收货地址已删除，请重新选择').click()

  // A colleague deletes the next one too, which the page still shows.
  const other = addAddress(backend, { name: '测试护士丁' })
  await page.getByRole('button', { name: main.address }).click()
  await expect(page).toHaveURL(/confirmOrder\/index/)
  await card(page, main.address).click()
  await page.getByRole('button', { name: '测试护士丁' }).click()
  await expect(card(page, '测试护士丁')).toBeVisible()
  backend.state.addresses = backend.state.addresses.filter((one) => one !== other)
  await press(page, '提交')
  await message(page, '收货地址已删除，请重新选择')
  expect(sent(backend, '/brace/save')).toEqual([])
})

const UNSEEN = [
  {
    name: '确认兑换',
    path: '/createIntegrationOrder',
    async open(page: Page, backend: Backend) {
      enter(backend, { clinicId: 'c4', purse: 'points', type: 6, tayuvon: false, amount: 9000 })
      await page.goto(`/#/components/pointsMall/productDetails?id=${backend.state.gifts[0].id}`)
      await press(page, '立即兑换')
      await press(page, '添加兑换')
    },
  },
  {
    name: '提交生产单',
    path: '/stealth-place-order/placeOrder',
    async open(page: Page, backend: Backend) {
      const { orderId, stages } = caseOf(backend, '示例患者丙')
      const query = `orderId=${orderId}&stageId=${stages[0].id}&fullPay=1`
      await page.goto(`/#/order/invisiblePages/create/placeProduction?${query}`)
      await press(page, '关闭')
    },
  },
  {
    name: '提交订单',
    path: '/order/create',
    async open(page: Page) {
      await page.goto('/#/shoppingMall/shoppingCart')
      await page.getByRole('checkbox', { name: /正畸护理漱口水/ }).click()
      await press(page, '结算')
    },
  },
  {
    name: '确认下单',
    path: '/brace/save',
    phone: '13800000002',
    open: (page: Page, backend: Backend) => confirmOrder(page, backend, 0),
  },
]

for (const { name, path, phone = '13800000004', open } of UNSEEN) {
  test(`${name} sends nothing to an address that comes only with the tap`, async ({ page, backend }) => {
    await backend.as(phone)
    backend.switches.disconnect(/listAddress/, { times: 1 })
    await open(page, backend)
    await expect(page.getByText('地址加载失败，点击重试')).toBeVisible()
    await press(page, name)
    await message(page, '请确认收货地址')
    await expect(page.getByText(/示例路\d号/)).toBeVisible()
    expect(sent(backend, path)).toEqual([])
    await press(page, name)
    await expect.poll(() => sent(backend, path)).toHaveLength(1)
  })

  test(`who leaves ${name} before the address has come hears that nothing was ordered`, async ({ page, backend }) => {
    await backend.as(phone)
    backend.switches.disconnect(/listAddress/, { times: 1 })
    await open(page, backend)
    await expect(page.getByText('地址加载失败，点击重试')).toBeVisible()
    const answer = backend.switches.hang(/listAddress/)
    await press(page, name)
    await shown(page).getByRole('button', { name: '返回' }).click()
    await expect(page.getByRole('button', { name, exact: true })).toBeHidden()
    answer()
    await message(page, '未提交')
    expect(sent(backend, path)).toEqual([])
  })
}

test('an address is changed, not doubled, while its regions are out of reach', async ({ page, backend }) => {
  const { id } = addAddress(backend, { city: '宝安市', name: '测试护士乙' })
  await page.goto('/#/components/selectaddress/selectaddress?type=account')
  backend.switches.disconnect(/getAddress/, { times: 2 })
  await press(page, '编辑')
  await expect(page.getByLabel('姓名')).toHaveValue('测试护士乙')
  await page.getByLabel('手机号').fill('13800000007')
  await press(page, '保存地址')
  await message(page, '网络请求失败，请先检测网络！')
  // What is typed outlives a phone that throws the page away.
  await page.reload()
  await expect(page.getByLabel('手机号')).toHaveValue('13800000007')

  // The list has no such city.
  await press(page, '保存地址')
  await message(page, '请选择省市区')
  const region = page.getByRole('button', { name: '省市区' })
  await region.click()
  await press(page, '关闭')
  await expect(region).toContainText('广东省/宝安市/南山区')
  await region.click()
  await page.getByText('天津市', { exact: true }).first().click()
  await press(page, '确定')
  await expect(region).toContainText('天津市/天津市/和平区')
  await press(page, '保存地址')
  await message(page, '修改成功')
  await page.goto('/#/components/selectaddress/selectaddress')
  await expect(card(page, '测试护士乙')).toContainText(/13800000007\s*天津市天津市和平区测试路8号/)
  expect(sent(backend, '/updateAddress')).toEqual([expect.objectContaining({ id, isDefault: 0 })])
  expect(sent(backend, '/addAddress')).toEqual([])
})

test('a special invoice waits for the approval of what the clinic has handed in', async ({ page, backend }) => {
  const ordinary = page.getByRole('radio', { name: '电子普通发票' })
  const special = page.getByRole('radio', { name: '增值税专用发票' })
  await confirmOrder(page, backend)
  await special.click()
  await expect(page.getByText('请先完善专票资质信息')).toBeVisible()
  backend.switches.disconnect(/authInfo/, { times: 1 })
  await press(page, '去完善')
  await press(page, '重新加载')
  await arrives(page, '企业信息')

  await press(page, '提交')
  await message(page, '请填写纳税人识别码')
  for (const [label, typed, held] of [
    ['单位名称', ' 测试口腔', '测试口腔'],
    ['纳税人识别码', '91-ab12', '91AB12'],
    ['注册地址', '测试路8号', '测试路8号'],
    ['注册电话', '0571-88888888', '0571-88888888'],
    ['开户银行', '测试银行', '测试银行'],
    ['银行账户', '6222 0000 1111 2222', '6222000011112222'],
  ]) {
    await page.getByLabel(label).fill(typed)
    await expect(page.getByLabel(label)).toHaveValue(held)
  }
  // It arrives, its answer does not.
  await page.route(/invoiceAuth.submit/, async (route) => {
    await route.fetch()
    await route.abort()
  })
  await page.getByRole('button', { name: '提交', exact: true }).dblclick()
  await message(page, '提交成功')
  await expect(page.getByText('正在审核中')).toBeVisible()
  await expect(page.getByRole('button', { name: '提交' })).toHaveCount(0)
  await expect(page.getByText('622 **** **** **** 2222')).toBeVisible()
  expect(sent(backend, '/invoiceAuth/submit')).toHaveLength(1)

  await press(page, '返回')
  await special.click()
  await message(page, '当前门诊专票资质审核中')
  await expect(ordinary).toBeChecked()

  backend.lab.decideInvoiceAuth(clinicId, true)
  await page.getByRole('switch', { name: '纸质发票' }).click()
  await card(page, '丙门诊').click()
  await arrives(page, '邮寄地址')
  await press(page, '返回')
  await expect(special).toBeChecked()
  // The best one is offered until the user has chosen.
  await ordinary.click()
  await card(page, '丙门诊').click()
  await arrives(page, '邮寄地址')
  await press(page, '返回')
  await expect(ordinary).toBeChecked()
  await special.click()
  await press(page, '提交')
  await expect(page).toHaveURL(/paymentMode/)
  expect(sent(backend, '/brace/save')).toEqual([
    expect.objectContaining({ invoicing: true, invoiceType: 1, paperInvoice: true }),
  ])
})
