import type { Page } from '@playwright/test'
import type { ImageRecord } from '@/domain/records/image'
import { toRecord } from '@/utils/records'
import { expect, test } from './fixture'
import { button, sheet, tell } from './page'
import { CROWN, offerCrowns } from './processingOrder'

const card = (page: Page, title: string) => page.locator('section.card').filter({ hasText: title })

test.beforeEach(async ({ page, backend }) => {
  offerCrowns(backend)
  await backend.as('13800000002')
  await page.goto(CROWN)
  const answer = backend.switches.hang(/GET .*image\/image\//)
  await button(page, '立即下单').click()
  await button(page, '添加更多产品').click()
  answer()
})

test('more products of the brand are found, reviewed and added, others taken away', async ({ page }) => {
  const picker = sheet(page, '添加更多产品')
  const products = picker.getByRole('article')
  await expect(products).toHaveText([
    /全瓷冠甲高透￥500\.00单颗牙位/,
    /种植冠乙高透￥800\.00/,
    /全瓷冠丙高透￥500\.00/,
    /纤维桩纤维￥150\.00/,
  ])
  await picker.getByRole('button', { name: '纤维', exact: true }).click()
  await expect(products).toHaveCount(1)
  await picker.getByPlaceholder('产品名称').fill('没有')
  await expect(picker.getByText('暂无产品')).toBeVisible()
  await picker.getByRole('button', { name: '全部', exact: true }).click()
  for (const name of ['种植冠乙', '纤维桩', '全瓷冠甲']) await picker.getByText(name).click()

  await picker.getByRole('tab', { name: '已选产品（3）' }).click()
  await expect(picker).toContainText('￥800.00')
  await picker.getByRole('button', { name: '移除纤维桩' }).click()
  await picker.getByRole('tab', { name: '已添加产品（1）' }).click()
  await picker.getByRole('button', { name: '牙位' }).click()
  await expect(picker).toContainText('请在产品信息页选择牙位信息')
  await button(page, '确认已选产品').dblclick()
  const titles = page.locator('section.card header b')
  await expect(titles).toHaveText(['高透（全瓷冠甲）', '高透（全瓷冠甲）', '高透（种植冠乙）'])

  await button(page, '添加更多产品').click()
  await picker.getByRole('tab', { name: '已添加产品（2）' }).click()
  await picker.getByRole('button', { name: '牙位' }).first().click()
  await picker.getByRole('button', { name: '移除' }).first().click()
  await button(page, '返回').click()
  await expect(titles).toHaveCount(3)
  await button(page, '添加更多产品').click()
  await picker.getByRole('tab', { name: '已添加产品（2）' }).click()
  await picker.getByRole('button', { name: '牙位' }).last().click()
  await picker.getByRole('button', { name: '移除' }).click()
  await button(page, '确认已选产品').click()
  await expect(titles).toHaveText(['高透（全瓷冠甲）', '高透（全瓷冠甲）'])
})

test('what is chosen for one implant goes to all under the crowns, and is there after a save', async ({
  page,
  backend,
}) => {
  await sheet(page, '添加更多产品').getByText('种植冠乙').click()
  await button(page, '确认已选产品').click()
  const crown = card(page, '种植冠乙')
  await crown.getByRole('button', { name: /^牙位/ }).click()
  const chart = sheet(page, '选择牙位')
  for (const tooth of [13, 46]) await chart.locator(`[data-tooth="${tooth}"][data-mark="selected"]`).click()
  await chart.getByRole('button', { name: '确认' }).click()
  await expect(crown).toHaveCount(2)

  const [first, second] = [crown.first(), crown.last()]
  await first.getByRole('checkbox', { name: '13' }).click()
  await tell(page, '当前产品至少选择一个种植牙位')
  await first.getByRole('button', { name: '种植13' }).click()
  const detail = sheet(page, '种植系统及基台详情')
  await detail.getByRole('button', { name: '同步所有牙' }).click()
  await tell(page, '请选择基台产品')
  await detail.getByRole('radio', { name: '自寄' }).click()
  await detail.getByRole('button', { name: /^基台产品/ }).click()
  const brands = sheet(page, '植体品牌')
  await brands.getByRole('button', { name: '确认' }).click()
  await tell(page, '请选择植体品牌')
  await brands.getByRole('radio', { name: '示例系统' }).click()
  await brands.getByRole('button', { name: '确认' }).click()
  await expect(detail).toContainText(/原厂（示例系统）.*系统：标准\s*型号：RC/)
  await expect(detail.getByRole('radio', { name: '购买' })).toBeChecked()
  await detail.getByRole('radio', { name: '自寄' }).click()
  await detail.getByRole('button', { name: /^固位方式/ }).click()
  await sheet(page, '固位方式').getByRole('radio', { name: '由设计师决定' }).click()
  await button(page, '确认').click()
  await expect(second).toContainText(/种植46\s*请选择/)
  await detail.getByRole('button', { name: '同步所有牙' }).click()
  await expect(second).toContainText(/种植46\s*原厂（示例系统）/)

  // The first product has no teeth: it stays, while the others are saved.
  await page.getByRole('navigation').getByText('患者信息').click()
  const saved = () => backend.requests.find(({ path }) => path.endsWith('/image/image/save'))?.body as ImageRecord
  await expect.poll(saved).toBeTruthy()
  const implant = { id: 511, analog: false, price: 260, retention: '由设计师决定', edge: '龈下0.5mm' }
  expect(toRecord(saved().produceRequirement)).toMatchObject({
    dentures: [
      { position: '13', implantTeeth: [13] },
      { position: '46', implantTeeth: [46] },
    ],
    implants: [
      { ...implant, position: '13' },
      { ...implant, position: '46' },
    ],
  })
  await page.getByRole('navigation').getByText('产品信息').click()
  await expect(second).toContainText(/种植46\s*原厂（示例系统）/)
})
