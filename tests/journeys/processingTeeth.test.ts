import type { Page } from '@playwright/test'
import type { DentureBrand } from '@/domain/records/brand'
import { expect, test } from './fixture'
import { CROWN, offerCrowns } from './processingOrder'

const chartOf = (page: Page) => page.getByRole('dialog', { name: '选择牙位' })
const tooth = (page: Page, number: number) => chartOf(page).locator(`[data-tooth="${number}"][data-mark="selected"]`)
const teethLines = (page: Page) => page.getByRole('button', { name: /^牙位/ })

async function openChart(page: Page, product = 0): Promise<void> {
  await teethLines(page).nth(product).click()
  // It has come to rest.
  await chartOf(page).getByText('确认').click({ trial: true })
}

test.beforeEach(async ({ page, backend }) => {
  offerCrowns(backend)
  await backend.as('13800000002')
  // Made for bridges alone.
  const brand = backend.state.brands[2].find(({ id }) => id === 5) as DentureBrand
  brand.settings![2].limits!.single = {}
  await page.goto(CROWN)
  await page.getByText('立即下单').click()
})

test('a crown goes on three teeth, which become a bridge as long as the product allows', async ({ page }) => {
  await openChart(page)
  const chart = chartOf(page)
  for (const number of [13, 12, 11, 21]) await tooth(page, number).click()
  for (const number of [13, 12, 11]) await chart.getByLabel(`${number}连冠`).click()
  await expect(page.getByRole('status')).toHaveText('此产品最多连冠上限3颗以内')
  await tooth(page, 21).click()
  await chart.getByText('确认').click()
  await expect(teethLines(page)).toHaveText(['牙位13-12-11'])

  await openChart(page)
  await tooth(page, 12).click()
  await chart.getByText('取消').click()
  await expect(teethLines(page)).toHaveText(['牙位13-12-11'])
})

test('a finger that meets the crown of another product is asked which one counts', async ({ page }) => {
  await page.getByText('添加更多产品').click()
  await page.getByText('全瓷冠丙').click()
  await page.getByText('确认已选产品').click()
  await openChart(page)
  for (const number of [36, 46]) await tooth(page, number).click()
  await chartOf(page).getByText('确认').click()
  await expect(teethLines(page)).toHaveText(['牙位36', '牙位请选择', '牙位46'])

  await openChart(page, 1)
  const { x, y, width, height } = (await tooth(page, 46).boundingBox())!
  const finger = await page.context().newCDPSession(page)
  const touchPoints = [{ x: x + width / 2, y: y + height / 2 }]
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints })
  const question = page.getByRole('dialog', { name: '提示' })
  await expect(question).toContainText('46牙位产品和当前产品不同，是否设置新产品')
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await question.getByText('高透(全瓷冠丙)').click()
  await expect(question).toBeHidden()

  await chartOf(page).getByText('确认').click()
  const refusal = page.getByRole('alertdialog')
  await expect(refusal).toContainText('当前产品不支持单冠，请修改下列牙位选择：46')
  await refusal.getByText('确定').click()
  await tooth(page, 47).click()
  await chartOf(page).getByLabel('47连冠').click()
  await chartOf(page).getByText('确认').click()
  await expect(teethLines(page)).toHaveText(['牙位36', '牙位47-46'])
})
