import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import type { BracketBrand } from '@/domain/records/brand'
import type { DiagnosisRecord } from '@/domain/records/diagnosis'
import type { Backend } from '../../backend/area'
import { type Order, latest, move, newOrder, statusOf } from '../../backend/core/orders'
import { type Sheet, newSheet } from '../../backend/core/sheets'
import { sampleDesign } from '../../backend/samples/bracketGuide'
import { expect, test } from './fixture'
import { addPhoto, button, card, step, tell } from './page'

const WIZARD = '/#/create/bracketGuide/create'
const DIAGNOSIS = '/tayuline-api/stealth-order/diagnosis/save'

const radio = (page: Page, name: string) => page.getByRole('radio', { name, exact: true })
const next = (page: Page) => button(page, '下一步').click()

const designs = ({ requests }: Backend) =>
  requests
    .filter(({ method, path }) => method === 'POST' && path === DIAGNOSIS)
    .map(({ body }) => body as DiagnosisRecord)

function savedCase(backend: Backend, diagnosis: DiagnosisRecord = sampleDesign()): Order {
  const order = newOrder(backend, 'c3', PRODUCT.bracketGuide)
  move(latest(backend, order), STATUS.incomplete)
  Object.assign(order.info, {
    orderType: PRODUCT.bracketGuide,
    brandId: 8,
    brandSerie: '标准版',
    doctorName: '测试医生',
  })
  order.stages[0].diagnosis = { ...diagnosis }
  return order
}

test.beforeEach(async ({ backend }) => {
  await backend.as('13800000002')
  const [brand] = backend.state.brands[6] as BracketBrand[]
  brand.standards = { fence: { fixed: { full: 300, half: 200 }, floated: { full: 250, half: 150 } } }
  backend.state.bracketModels[brand.id] = [
    { id: 1, groupName: 'M托槽', price: 1000, attrType: ['a-1', 'a-2'] },
    { id: 2, groupName: 'N托槽', price: 500, attrType: ['a-1'] },
  ]
})

test('a guide is designed, priced, completed and sent to its payment', async ({ page, backend }) => {
  await page.goto(WIZARD)
  await page.getByPlaceholder('请输入诊断患者姓名').fill('测试患者甲')
  await page.getByText('男', { exact: true }).last().click()
  await next(page)

  await expect(page.getByRole('radiogroup', { name: '导板样式' }).getByRole('radio')).toHaveText([/活动/, /固定/])
  await expect(radio(page, '标品托槽+活动安装样式')).toHaveAttribute('aria-checked', 'true')
  await button(page, '11').click()
  await tell(page, '请先选择计划矫治牙颌')
  await radio(page, '全颌').click()
  await next(page)
  await tell(page, '请选择托槽型号')

  const total = card(page, '托槽型号').getByText('总价')
  await button(page, '请选择托槽型号').click()
  await expect(page.getByText('N托槽')).toHaveCount(0)
  await button(page, 'M托槽 ￥1250.00').click()
  await expect(total).toHaveText('总价：￥1250.00')
  await radio(page, '标品托槽+固定安装样式').click()
  await expect(total).toHaveText('总价：￥1300.00')
  await button(page, 'M托槽').click()
  await button(page, 'N托槽 ￥800.00').click()
  // The other style has none for these.
  await radio(page, '标品托槽+活动安装样式').click()
  await expect(page.getByText('切换将清空已选托槽型号')).toBeVisible()
  await button(page, '取消').click()
  await expect(total).toHaveText('总价：￥800.00')
  await button(page, 'N托槽').click()
  await button(page, 'M托槽 ￥1300.00').click()

  await button(page, '不可粘接').click()
  await tell(page, '请先选中牙位')
  await button(page, '18').click()
  await button(page, '正常').click()
  await page.getByRole('group', { name: '下颌' }).getByRole('radio', { name: '3-3,4-7' }).click()
  await radio(page, '上颌').click()
  await expect(page.getByText('切换将会重置【牙齿状态】【导板分段】部分已填写信息')).toBeVisible()
  await button(page, '取消').click()
  await expect(radio(page, '全颌')).toHaveAttribute('aria-checked', 'true')
  await radio(page, '上颌').click()
  await button(page, '确定').click()
  await expect(total).toHaveText('总价：￥1200.00')
  await expect(page.getByRole('group', { name: '下颌' })).toHaveCount(0)
  await next(page)

  await button(page, '全景片').waitFor()
  await next(page)
  await tell(page, '请上传全景片照片')
  const [design] = designs(backend)
  expect(design).toMatchObject({ corrDental: 2, fenceInfo: '{"up":"","down":""}' })
  expect(JSON.parse(design.toothInfo!).missing).not.toContain('18')
  await button(page, '上一步').click()
  await tell(page, '已为您自动暂存')
  await expect(button(page, '18').locator('span')).not.toHaveClass(/missing/)
  await next(page)

  await addPhoto(page, button(page, '全景片'))
  await page.getByText('频泰口扫', { exact: true }).last().click()
  await next(page)
  await expect(page.getByText('M托槽')).toBeVisible()
  await button(page, '提 交').dblclick()
  await expect(page).toHaveURL(/confirmOrder\/index\?orderType=bracketGuide/)
  await expect(page.getByText('1200.00').first()).toBeVisible()
  expect(statusOf(backend.state.orders.at(-1)!)).toBe(STATUS.unpaid)
})

test('a draft opens without its bracket models, and the review leads to what is missing', async ({ page, backend }) => {
  const { orderId } = savedCase(backend, { ...sampleDesign(), bracketInfo: '{}', remark: '导板边缘避开牙龈' })
  backend.switches.refuse('GET /tayuline-api/bracket/standards/{brandId}/{isNotStandard}', { times: 1 })
  await page.goto(`${WIZARD}?orderId=${orderId}`)
  await page.getByText('预览提交', { exact: true }).click()
  await expect(page.getByRole('main').locator('section')).toHaveText([
    /^基本信息\s*患者$/,
    /^诊断设计\s*托槽型号$/,
    /^影像资料\s*全景片\s*邮寄模型\s*数字模型$/,
  ])
  await button(page, '提 交').click()
  await tell(page, '请先完善资料后再提交')

  await button(page, '托槽型号').click()
  await expect(page.getByPlaceholder('请输入内容')).toHaveValue('导板边缘避开牙龈')
  await expect(page.getByRole('group', { name: '上颌' }).getByRole('radio', { name: '1-3,4-7' })).toBeChecked()
  await step(page, '影像资料').click()
  await expect(page.getByText('全景片', { exact: true })).toBeVisible()
  await step(page, '诊断设计').click()
  await button(page, '请选择托槽型号').click()
  await button(page, 'M托槽 ￥1250.00').click()
  await page.reload()
  await expect(card(page, '托槽型号').getByText('总价')).toHaveText('总价：￥1250.00')
  await button(page, '暂 存').click()
  await expect(page).toHaveURL(/stagingbox/)
  expect(designs(backend).at(-1)).toMatchObject({ bracketInfo: '{"groupId":1,"groupName":"M托槽","price":1000}' })
})

test('what was paid for stays, while the teeth can still be corrected', async ({ page, backend }) => {
  const order = savedCase(backend)
  const { orderId, clinicId } = order
  newSheet(backend, { orderId, clinicId, paid: { time: '2026-05-06 10:30:00' } as Sheet['paid'] })
  move(latest(backend, order), STATUS.dataRefused)

  await page.goto(`${WIZARD}?orderId=${orderId}`)
  await page.getByText('诊断设计', { exact: true }).click()
  // The step has found out its stage, which the address doesn't name; what is typed is found again all the same.
  await page.getByPlaceholder('请输入内容').fill('导板边缘避开牙龈')
  await page.reload()
  await expect(page.getByPlaceholder('请输入内容')).toHaveValue('导板边缘避开牙龈')
  await radio(page, '标品托槽+固定安装样式').click()
  await expect(radio(page, '标品托槽+活动安装样式')).toBeChecked()
  await expect(radio(page, '上颌')).toBeDisabled()
  await expect(button(page, '自锁托槽')).toBeDisabled()
  await button(page, '36').click()
  await button(page, '拔除').click()
  await next(page)
  await expect(button(page, '全景片')).toBeVisible()
  const [design] = designs(backend)
  expect(design.bracketInfo).toBe(sampleDesign().bracketInfo)
  expect(JSON.parse(design.toothInfo!).remove).toEqual(['36'])
})
