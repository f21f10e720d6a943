import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import type { OrderType } from '@/domain/products'
import type { Backend } from '../../backend/app'
import { addPatient } from '../../backend/areas/patients'
import { latest, move, newOrder } from '../../backend/orders'
import { expect, stillPage, test } from './fixture'
import { loseAnswer } from './page'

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

test('a courier takes the models of several cases of one plant, and a new patient too', async ({ page, backend }) => {
  await backend.as('13800000002')
  const partner = backend.state.brands[2].find(({ brandName }) => brandName === 'vazu')!
  const own = waitingCase(backend, '患者子', 2, 3, '臻瓷')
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

  await loseAnswer(page, /modelSend\/delivery/)
  const send = page.getByRole('button', { name: '立即寄送' })
  await send.click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('网络请求失败')).toBeVisible()

  // Nothing is lost with the page, and only what is new goes into another parcel.
  await page.reload()
  await addPatientByName(page, '患者卯')
  await send.click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('寄送成功')).toBeVisible()
  const mailings = backend.state.mailings.filter(({ clinicId }) => clinicId === own.clinicId)
  expect(mailings).toHaveLength(2)
  const [{ cases, made, accessory, expressNo }, later] = mailings
  expect(cases).toEqual([own.orderId, ...made])
  expect(accessory).toBe('{"咬合记录":1}')
  expect(later).toMatchObject({ cases: later.made, accessory, addressId: backend.state.addresses.at(-1)!.id })

  await page.getByRole('button', { name: '提交病例' }).click()
  const record = page.locator('section.card').filter({ hasText: '患者寅' })
  await expect(record).toContainText(`工厂待收件`)
  await record.getByRole('button', { name: '查看物流' }).click()
  await expect(page.getByText(`顺丰快递 ${expressNo}`)).toBeVisible()
  await expect(page.getByRole('listitem')).toHaveText([/已预约上门取件/])
  await page.goBack()
  await record.getByRole('button', { name: '完善病例' }).click()
  await expect(page).toHaveURL(new RegExp(`createB/retainer/create\\?orderId=${made[0]}`))
})

test('a case that is found by name joins the parcel once', async ({ page, backend }) => {
  await backend.as('13800000002')
  waitingCase(backend, '患者子', 2, 3, '臻瓷')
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
