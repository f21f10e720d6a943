import type { Page } from '@playwright/test'
import { PRODUCT } from '@/domain/products'
import { newSheet } from '../../backend/core/sheets'
import { expect, test } from './fixture'
import { caseOf, loseAnswer } from './page'

test.beforeEach(({ backend }) => backend.as('13800000004', '丁门诊'))

const tap = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).click()
const tab = (page: Page, name: string | RegExp) => page.getByRole('tab', { name })
const shown = (page: Page) => page.locator('.page-layer').last()

const openRecords = (page: Page, detailType: string, orderId: string, stageId?: number) =>
  page.goto(
    `/#/order/invisiblePages/detail/detailInfo?detailType=${detailType}&orderId=${orderId}&stageId=${stageId ?? ''}&brand=极光版`,
  )

test('each stage of a treatment shows the form with which it began', async ({ page, backend }) => {
  const order = caseOf(backend, '示例患者己')
  const [first, restart] = order.stages
  restart.diagnosis = { diagnosisInfo: { wearing: 2, upStep: 18, attach: 1 } }
  const { images } = first
  order.stages.push(
    { ...first, id: 9001, name: '结束治疗', diagnosis: { diagnosisInfo: { correctSituation: 0, customRetainer: 0 } } },
    { ...first, id: 9002, name: '阶段重启2', images: { ...images, modelRework: 0 } },
  )

  await page.goto(`/#/order/invisiblePages/detail/detail?orderId=${order.orderId}&type=home`)
  await tab(page, '阶段重启1').click()
  await tap(page, '资料详情')
  await expect(tab(page, /阶段重启1/)).toHaveAttribute('aria-selected', 'true')
  await expect(shown(page)).toContainText('矫治器不贴合')
  await expect(shown(page).getByText('模型', { exact: true })).toHaveCount(0)

  await tab(page, /初诊阶段/)
    .last()
    .click()
  await expect(shown(page)).toContainText('牙齿不齐')
  await expect(shown(page)).toContainText('正面微笑照')
  await expect(shown(page)).not.toContainText('矫治器不贴合')
  await tab(page, /结束治疗/)
    .last()
    .click()
  await expect(shown(page)).toContainText('实现矫治目标')

  // Begun anew after its end with the form of a new case.
  await tab(page, /阶段重启2/)
    .last()
    .click()
  await expect(shown(page)).toContainText('牙齿不齐')
  await expect(shown(page)).toContainText('已佩戴步数重启')
})

test('a full-cycle case shows its records treatment by treatment', async ({ page, backend }) => {
  const { orderId, stages } = caseOf(backend, '示例患者庚')
  const appliance = stages.find(({ orderType }) => orderType === PRODUCT.appliance)!
  await openRecords(page, 'dataDetail', orderId, appliance.id)
  await expect(tab(page, '活动矫治器')).toHaveAttribute('aria-selected', 'true')
  await expect(shown(page)).toContainText('天蓝色')
  await tab(page, '活动矫治器').click()
  await expect(page.getByRole('dialog')).toContainText('扩弓器-初诊阶段')
  await page.getByRole('dialog').getByRole('tab', { name: '隐形正畸' }).click()
  await tap(page, '初诊阶段')
  await expect(tab(page, '隐形正畸').first()).toHaveAttribute('aria-selected', 'true')
  await expect(shown(page)).toContainText('牙齿不齐')
  await tab(page, '矫治计划确认单').click()
  await expect(tab(page, '矫治计划确认单')).toHaveAttribute('aria-selected', 'true')
  await expect(shown(page)).toContainText('牙齿不齐')

  await openRecords(page, 'productRecord', orderId)
  await expect(shown(page)).toContainText('扩弓器（配件：弹簧×2）')
})

test('aligners are received among the records, and the case knows of it', async ({ page, backend }) => {
  const { orderId } = caseOf(backend, '示例患者丁')
  await page.goto(`/#/order/invisiblePages/detail/detail?orderId=${orderId}&type=home`)
  await tap(page, '生产信息')
  await expect(shown(page)).toContainText('第0步 至 第20步')
  await expect(shown(page).getByRole('tab')).toHaveCount(0)
  await tap(page, '确认收货')
  await tap(page, '确定')
  await expect(shown(page)).toContainText('已签收')
  await tap(page, '返回')
  await expect(page.locator('.status').first()).toHaveText('已签收')
})

test('a pay sheet is withdrawn although the answer gets lost', async ({ page, backend }) => {
  const { orderId, stages } = caseOf(backend, '示例患者丁')
  const sheet = { kind: 2, orderId, clinicId: 'c4', stageId: stages[0].id, price: 10000 } as const
  newSheet(backend, sheet)
  await openRecords(page, 'payRecord', orderId)
  await expect(shown(page)).toContainText('待支付')
  await loseAnswer(page, /cancel-pay/)
  await tap(page, '取消')
  await tap(page, '确定')
  await expect(shown(page)).not.toContainText('待支付')
  await expect(page.getByText('网络请求失败')).toHaveCount(0)
})

test('whoever comes to the payments by a link goes back to the case after a change', async ({ page, backend }) => {
  const { orderId } = caseOf(backend, '示例患者戊')
  await openRecords(page, 'payRecord', orderId)
  await tap(page, '支付')
  await expect(page).toHaveURL(/confirmOrder/)
  await page.goBack()
  await expect(shown(page)).toContainText('待支付')
  await tap(page, '返回')
  await expect(page).toHaveURL(new RegExp(`/detail/detail\\?orderId=${orderId}`))
})
