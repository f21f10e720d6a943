import type { Page } from '@playwright/test'
import { openRework } from '../../backend/core/acceptance'
import { latest } from '../../backend/core/orders'
import { sampleExpander } from '../../backend/samples/appliance'
import { sampleDesign } from '../../backend/samples/removable'
import { expect, test } from './fixture'
import { caseOf } from './page'

test.beforeEach(({ backend }) => backend.as('13800000004'))

const open = (page: Page, orderId: string, orderType: number) =>
  page.goto(`/#/order/detail/detailInfo?detailType=dataDetail&orderId=${orderId}&stageId=&orderType=${orderType}`)

const card = (page: Page, text: string) => page.locator('.card').filter({ hasText: text })

test('a removable denture tells what it cost, and what of it is made again', async ({ page, backend }) => {
  const order = caseOf(backend, '示例患者未')
  const { upRestoreDesignGroup: [upper] = [], ...images } = sampleDesign()
  const reworkItem = [{ id: 1, reason: '翘动', amount: 50 }]
  // Of two brands the order's own one tells the price of a shade.
  const [own] = backend.state.brands[9]
  backend.state.brands[9].unshift({ ...own, id: 99, brandName: '别的品牌', brandRights: { other: [] } } as typeof own)
  order.stages[0].images = { ...images, upRestoreDesignGroup: [{ ...upper, missingColor: { 14: 'B1', 15: 'A2' } }] }
  openRework(latest(backend, order), {
    images: { upRestoreDesignGroup: [{ ...upper, reworkItem } as typeof upper], downRestoreDesignGroup: [] },
  })

  await open(page, order.orderId, 9)
  await expect(card(page, '上颌-修复体1')).toContainText('返工原因翘动')
  await expect(page.getByText('是否试戴')).toHaveCount(0)

  await page.getByText('初诊阶段').click()
  await expect(card(page, '上颌-修复体设计')).toContainText('合计：￥555.00')
  await page.getByRole('button', { name: '收费明细' }).first().click()
  const sheet = page.getByRole('dialog', { name: '收费明细' })
  await expect(sheet).toContainText('14-B1￥15.00x1')
  await expect(sheet).toContainText('总价：￥555.00')
})

test('an appliance shows its accessories with their sum, and in a rework its reasons', async ({ page, backend }) => {
  const order = caseOf(backend, '示例患者巳')
  const [spring] = sampleExpander().accessoryList!
  const line = { ...sampleExpander(), price: 200, accessoryList: [spring, { ...spring, num: 1 }] }
  order.stages[0].diagnosis = { programReview: 0, applianceProduct: [line] }

  await open(page, order.orderId, 7)
  await expect(card(page, '扩弓器')).toContainText('返工原因')
  await expect(card(page, '其他原因')).toContainText('戴入后容易松动')

  await page.getByText('初诊阶段').click()
  await expect(card(page, '产品信息')).toContainText('￥30.00 x3合计：￥90.00')
  await expect(card(page, '产品信息')).toContainText('总价：￥290.00')
  await expect(card(page, '补充说明')).toContainText('无')
})
