import type { Locator, Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import type { DentureBrand } from '@/domain/records/brand'
import { latest, move, newOrder } from '../../backend/core/orders'
import { sampleBridge } from '../../backend/samples/denture'
import { expect, test } from './fixture'

const rows = (page: Page) => page.getByText(/^(单冠|连冠|长桥) \d/)
const tooth = (picker: Locator, number: number) => picker.locator(`[data-tooth="${number}"][data-mark="selected"]`)

async function openPicker(page: Page): Promise<Locator> {
  await page.getByText('全屏操作').click()
  const picker = page.getByRole('dialog', { name: '选择牙位' })
  // It has come to rest.
  await picker.getByText('确认').click({ trial: true })
  return picker
}

test.beforeEach(({ backend }) => backend.as('13800000002'))

test('a finger sweeps across the teeth; what it has marked counts once it is confirmed', async ({ page }) => {
  await page.goto('/#/create/dentureTeeth/create')
  const picker = await openPicker(page)
  const finger = await page.context().newCDPSession(page)
  const touch = async (type: 'touchStart' | 'touchMove', number: number) => {
    const { x, y, width, height } = (await tooth(picker, number).boundingBox())!
    await finger.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x: x + width / 2, y: y + height / 2 }] })
  }
  await touch('touchStart', 13)
  await touch('touchMove', 11)
  await touch('touchMove', 22)
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await expect(picker.locator('[data-mark="selected"][aria-pressed="true"]')).toHaveText(['13', '12', '11', '21', '22'])
  await picker.getByText('关闭').click()
  await expect(rows(page)).toHaveCount(0)

  await openPicker(page)
  await picker.getByText('确认').click()
  await expect(page.getByRole('status')).toHaveText('请选择牙位信息')
  for (const number of [13, 12, 11, 21]) await tooth(picker, number).click()
  await picker.getByText('全部连冠').click()
  await picker.getByLabel('11连冠').click()
  await picker.getByText('确认').click()
  await expect(rows(page)).toHaveText(['连冠 13-12-11', '单冠 21'])
})

test('whoever parts a bridge on the whole screen is told that its product goes', async ({ page, backend }) => {
  // It is made for bridges alone.
  const [crown] = (backend.state.brands[2][0] as DentureBrand).settings!
  Object.assign(crown, { texture: '臻瓷', limits: { ...crown.limits, single: { singleLimit: [] } } })
  const order = newOrder(backend, 'c3', PRODUCT.denture)
  move(latest(backend, order), STATUS.incomplete)
  Object.assign(order.info, { orderType: PRODUCT.denture, brandId: 3, brandSerie: '经典版' })
  order.stages[0].images = { produceRequirement: JSON.stringify(sampleBridge()) }
  await page.goto(`/#/create/dentureTeeth/create?orderId=${order.orderId}&brandId=3`)

  const picker = await openPicker(page)
  await picker.getByText('全部单冠').click()
  await picker.getByText('确认').click()
  const question = page.getByRole('alertdialog')
  await expect(question).toContainText('连冠或单冠切换操作，将会清空已选牙位产品信息')
  await question.getByText('取消').click()
  await expect(picker).toBeVisible()
  await picker.getByText('确认').click()
  await question.getByText('确定').click()
  await expect(picker).toBeHidden()
  await expect(rows(page)).toHaveText(['单冠 13', '单冠 12', '单冠 11'])
})
