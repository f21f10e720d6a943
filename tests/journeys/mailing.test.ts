import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import type { OrderType } from '@/domain/products'
import type { Backend } from '../../backend/area'
import { mail } from '../../backend/areas/modelSend'
import { latest, move, newOrder } from '../../backend/core/orders'
import { addPatient } from '../../backend/core/patients'
import { expect, stillPage, test } from './fixture'
import { loseLine, press, tell } from './page'

/** A case whose models lie ready in the clinic. */
function waitingCase(backend: Backend, name: string, orderType: OrderType, brandId: number, brandSerie: string) {
  const order = newOrder(backend, 'c3', orderType)
  const { patientId } = addPatient(backend, 'c3', { name, mobile: name })
  Object.assign(order.info, { orderType, patientId, brandId, brandSerie })
  order.stages[0].images = { imageInfoList: [], postModel: true, expressType: 2 }
  move(latest(backend, order), STATUS.submitted)
  return order
}

async function addPatientByName(page: Page, name: string): Promise<void> {
  await page.getByRole('button', { name: '直接添加新病例' }).click()
  await page.getByPlaceholder('请输入患者姓名').fill(name)
  await page.getByRole('radio', { name: '保持器' }).click()
  await page.getByRole('button', { name: '确认添加' }).click()
}

async function send(page: Page): Promise<void> {
  await press(page, '立即寄送')
  await press(page, '确定')
}

test('a courier takes the models of several cases of one plant, and a new patient too', async ({ page, backend }) => {
  await backend.as('13800000002')
  const partner = backend.state.brands[2].find(({ brandName }) => brandName === 'vazu')!
  const own = waitingCase(backend, '患者子', 2, 3, '经典版')
  waitingCase(backend, '患者丑', 2, partner.id, '晶透')

  await page.goto(`/#/components/mailimodel/mailimodel?orderId=${own.orderId}&backType=2`)
  const entry = (name: string) => page.getByRole('checkbox', { name })
  await expect(entry('患者子')).toBeChecked()
  await stillPage(page)
  await entry('患者丑').click({ force: true })
  await expect(page.getByText('生产厂区不同，无法合并寄件')).toBeVisible()
  await expect(entry('患者丑')).not.toBeChecked()

  await addPatientByName(page, '患者寅')
  const [main] = backend.state.addresses.filter(({ clinicId }) => clinicId === own.clinicId)
  backend.state.addresses.push({ ...main, id: backend.newId(), name: '测试护士乙', isDefault: 0 })
  await page.getByRole('button', { name: main.name }).click()
  await page.getByRole('button', { name: '测试护士乙' }).click()
  await page.getByRole('switch', { name: '随单附件' }).click()
  await page.getByRole('checkbox', { name: '咬合记录' }).click()

  await loseLine(page, /modelSend\/delivery/)
  await send(page)
  await tell(page, '网络请求失败')

  // Nothing is lost with the page, and only what is new goes into another parcel.
  await page.context().setOffline(false)
  await page.reload()
  await addPatientByName(page, '患者卯')
  await send(page)
  await tell(page, '上次已提交成功，本次未重复提交')
  await expect(page.getByRole('button', { name: /^移除/ })).toHaveAccessibleName('移除患者卯')
  await send(page)
  await expect(page.getByText('寄送成功')).toBeVisible()
  const mailings = backend.state.mailings.filter(({ clinicId }) => clinicId === own.clinicId)
  expect(mailings).toHaveLength(2)
  const [{ cases, made, accessory, expressNo }, later] = mailings
  expect(cases).toEqual([own.orderId, ...made])
  expect(accessory).toBe('{"咬合记录":1}')
  expect(later).toMatchObject({ cases: later.made, accessory, addressId: backend.state.addresses.at(-1)!.id })

  await page.getByRole('button', { name: '提交病例' }).click()
  await expect(page).toHaveURL(new RegExp(`createB/retainer/create\\?orderId=${later.made[0]}`))
  await page.goBack()
  await page.getByRole('button', { name: /寄送记录/ }).click()
  const record = page.locator('section.card').filter({ hasText: '患者寅' })
  await expect(record).toContainText(`工厂待收件`)
  await record.getByRole('button', { name: '查看物流' }).click()
  await expect(page.getByText(`顺丰快递 ${expressNo}`)).toBeVisible()
  await expect(page.getByRole('listitem')).toHaveText([/已预约上门取件/])
  await page.goBack()
  await record.getByRole('button', { name: '完善病例' }).click()
  await expect(page).toHaveURL(new RegExp(`createB/retainer/create\\?orderId=${made[0]}`))
})

test('no second courier comes for what a colleague has mailed meanwhile', async ({ page, backend }) => {
  await backend.as('13800000002')
  const [mailed, left] = ['患者子', '患者丑'].map((name) => waitingCase(backend, name, 2, 3, '经典版'))
  await page.goto(`/#/components/mailimodel/mailimodel?orderId=${mailed.orderId}`)
  await page.getByRole('checkbox', { name: '患者丑' }).click()
  const parcel = { expressNo: 'SF1', clinicId: 'c3', addressId: 1, startTime: '', endTime: '', accessory: null }
  mail(backend, { ...parcel, photo: '', cases: [mailed.orderId], made: [] })
  await send(page)
  await tell(page, '患者子的模型已无需寄送，已移出本次寄件')
  await expect(page.getByText('寄送成功')).toBeVisible()
  expect(backend.state.mailings.at(-1)!.cases).toEqual([left.orderId])
})

test('the courier comes also where the user leaves as soon as he has called him', async ({ page, backend }) => {
  await backend.as('13800000002')
  const { orderId } = waitingCase(backend, '患者子', 2, 3, '经典版')
  await page.goto('/#/components/mailimodel/modelrecord')
  await page.goto(`/#/components/mailimodel/mailimodel?orderId=${orderId}`)
  await expect(page.getByRole('checkbox', { name: '患者子' })).toBeChecked()
  await expect(page.getByText('示例路3号')).toBeVisible()
  const answer = backend.switches.hang(/listAddress/)
  await send(page)
  await page.goBack()
  await expect(page).toHaveURL(/modelrecord/)
  answer()
  await tell(page, '寄送成功')
  expect(backend.state.mailings.at(-1)!.cases).toEqual([orderId])
})

test('no courier comes to an address that was still on its way when he was called', async ({ page, backend }) => {
  await backend.as('13800000002')
  const answer = backend.switches.hang(/listAddress/)
  await page.goto('/#/components/mailimodel/mailimodel')
  await addPatientByName(page, '患者寅')
  await press(page, '立即寄送')
  answer()
  await expect(page.getByText('示例路3号')).toBeVisible()
  await press(page, '确定')
  await tell(page, '请确认取件地址')
  expect(backend.requests.filter(({ path }) => path.endsWith('/delivery'))).toEqual([])
  await send(page)
  await expect(page.getByText('寄送成功')).toBeVisible()
})

test('who calls the courier to another address after a lost answer learns that he comes to the first one', async ({
  page,
  backend,
}) => {
  await backend.as('13800000002')
  const [main] = backend.state.addresses.filter(({ clinicId }) => clinicId === 'c3')
  backend.state.addresses.push({ ...main, id: backend.newId(), name: '测试护士乙', isDefault: 0 })
  await page.goto('/#/components/mailimodel/mailimodel')
  await addPatientByName(page, '患者寅')
  await loseLine(page, /modelSend\/delivery/)
  await send(page)
  await tell(page, '网络请求失败')
  await page.context().setOffline(false)
  await page.getByRole('button', { name: main.name }).click()
  await page.getByRole('button', { name: '测试护士乙' }).click()
  await send(page)
  await expect(page.getByText('上次已提交成功，本次内容有变化，是否再次提交？')).toBeVisible()
  await press(page, '不提交')
  await expect(page.getByRole('button', { name: /^移除/ })).toHaveCount(0)
  expect(backend.state.mailings.filter(({ made }) => made.length)).toMatchObject([{ addressId: main.id }])
})

test('a late answer takes what was sent from the next parcel, and leaves the rest', async ({ page, backend }) => {
  await backend.as('13800000002')
  await page.goto('/#/components/mailimodel/modelrecord')
  const answer = backend.switches.hang(/modelSend\/delivery/)
  const compose = async (name: string) => {
    await page.goto('/#/components/mailimodel/mailimodel')
    await addPatientByName(page, name)
  }
  const waiting = page.getByRole('button', { name: /^移除/ })
  await compose('患者寅')
  await send(page)
  await press(page, '返回')
  await compose('患者卯')
  await expect(waiting).toHaveCount(2)
  answer()
  await tell(page, '寄送成功')
  await expect(waiting).toHaveAccessibleName('移除患者卯')
  await send(page)
  await page.getByRole('dialog', { name: '寄送成功' }).getByRole('button', { name: '返回' }).click()
  await expect(page.locator('section.card').filter({ hasText: /患者[寅卯]/ })).toHaveCount(2)
  expect(backend.state.mailings.filter(({ made }) => made.length).map(({ cases }) => cases.length)).toEqual([1, 1])
})

test('a case that is found by name joins the parcel once', async ({ page, backend }) => {
  await backend.as('13800000002')
  waitingCase(backend, '患者子', 2, 3, '经典版')
  const answer = backend.switches.hang(/modelSend\/list$/)
  await page.goto('/#/components/mailimodel/mailimodel')
  await addPatientByName(page, '患者寅')
  answer()
  await expect(page.getByRole('checkbox', { name: '患者子' })).toBeVisible()
  await expect(page.getByRole('button', { name: '移除患者寅' })).toBeVisible()
  await page.getByRole('button', { name: '添加寄送' }).last().click()
  const words = page.getByPlaceholder('输入邮寄患者姓名')
  await words.fill('患者')
  const card = (name: string) => page.locator('section.card').filter({ hasText: name }).last()
  await expect(card('患者子')).toContainText('已添加')
  await card('测试患者丙').getByRole('button', { name: '添加' }).click()
  await expect(card('测试患者丙')).toContainText('已添加')
  await page.goBack()
  await expect(page.getByRole('button', { name: '移除测试患者丙' })).toBeVisible()
  await expect(page.getByRole('checkbox', { name: '患者子' })).toBeVisible()
})
