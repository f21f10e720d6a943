import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import type { AlignerBrand } from '@/domain/records/brand'
import type { Backend } from '../../backend/area'
import { type Order, latest, move, newOrder } from '../../backend/core/orders'
import { expect, test } from './fixture'

let order: Order

test.beforeEach(async ({ backend }) => {
  await backend.as('13800000002')
  order = newOrder(backend, 'c3', PRODUCT.aligner)
  move(latest(backend, order), STATUS.incomplete)
  Object.assign(order.info, { brandId: 2, brandSerie: '极光版' })
})

const SAVE = '/tayuline-api/stealth-order/diagnosis/save'
const open = (page: Page, query = `&orderId=${order.orderId}`) =>
  page.goto(`/#/create/invisiblePages/create/create?stepNum=2${query}`)
const question = (page: Page, title: string) => page.locator('section', { hasText: title }).last()
const answer = (page: Page, title: string, text: string) =>
  question(page, title).getByText(text, { exact: true }).click()
const saves = ({ requests }: Backend) => requests.filter(({ path }) => path === SAVE)
const tell = (page: Page, text: string) => expect(page.getByRole('status')).toHaveText(text)

test('the laboratory makes the plan: what is missing comes into view, what is saved is whole', async ({
  page,
  backend,
}) => {
  await open(page)
  for (const text of ['牙齿不齐', '排齐牙齿', '全颌', '无异常', '不拔牙', '厂家3D方案设计后再确定']) {
    await page.getByRole('main').getByText(text, { exact: true }).last().click()
  }
  await page.getByText('9.方案设计').scrollIntoViewIfNeeded()
  await page.getByText('下一步').click()
  await tell(page, '如存在拥挤，倾向于哪些方式解除不能为空')
  await expect(page.getByText('1.如存在拥挤')).toBeInViewport()
  expect(saves(backend)).toEqual([])

  await answer(page, '1.如存在拥挤', '邻面去釉')
  await answer(page, '2.如存在过小牙', '是')
  await answer(page, '3.如存在缺失牙', '否')
  await answer(page, '4.当美观和功能', '功能')
  backend.switches.refuse(`POST ${SAVE}`, { message: '保存失败', times: 1 })
  await page.getByText('下一步').click()
  await tell(page, '保存失败')
  await page.getByText('下一步').click()
  await expect.poll(() => order.stages[0].diagnosis).toBeDefined()

  const { diagnosisInfo, ...body } = saves(backend)[1].body as { diagnosisInfo: string }
  expect(body).toEqual({ batch: '', orderId: order.orderId, stageId: null })
  const { dental, ...info } = JSON.parse(diagnosisInfo)
  expect(dental.map((row: unknown[]) => row.length)).toEqual([5, 5, 8, 8, 8, 8, 5, 5])
  expect(Object.keys(info)).toHaveLength(56)
  expect(info).toMatchObject({
    mainDesc: [1],
    target: [1],
    willTarget: 1,
    except: 1,
    extractTooth: 1,
    mebrane: 2,
    design: 2,
    crowdRemovalMethod: [1],
    repairSpaceForSmall: 1,
    repairSpaceForMissing: 2,
    prioritizeBeautyOrFunc: 2,
    remark: '',
    coverToothChild1: [null, []],
  })
})

test('teeth, details and words come back as they were left', async ({ page }) => {
  await open(page)
  await page.getByText('上颌', { exact: true }).click()
  await page.getByText('拔除以下牙齿').click()
  await page.getByRole('button', { name: '14' }).click()
  await page.getByText('临床制定详细方案').click()
  await expect(page.getByRole('heading', { name: '临床制定详细方案' })).toBeInViewport()

  await answer(page, '9.中线', '改善中线（可能需要邻面去釉）')
  await page.getByText('确定', { exact: true }).click()
  await tell(page, '请选择')
  await page.getByText('向患者左侧移动').click()
  await page.getByText('确定', { exact: true }).click()
  await answer(page, '11.拥挤的矫治', '邻面去釉')
  await page.getByText('取消', { exact: true }).click()
  // The phone's back key too answers the sheet, and leaves the page where it is.
  await answer(page, '7.前牙反𬌗', '纠正')
  await page.goBack()
  await expect(page.getByRole('dialog', { name: '7.前牙反𬌗' })).toBeHidden()
  await expect(question(page, '7.前牙反𬌗').getByText('纠正')).toHaveAttribute('aria-checked', 'false')
  // Straight from the keyboard to the next step.
  await page.getByPlaceholder('请输入补充说明，限制在500字内').pressSequentially('请尽快')
  await page.getByText('影像资料').click()
  await tell(page, '已为您自动暂存')

  await page.getByText('诊断设计').click()
  await expect(page.getByPlaceholder('请输入补充说明，限制在500字内')).toHaveValue('请尽快')
  await expect(page.getByRole('button', { name: '14 拔除' })).toBeVisible()
  await expect(question(page, '9.中线')).toContainText('向患者左侧移动')
  await expect(question(page, '11.拥挤的矫治').getByText('邻面去釉')).toHaveAttribute('aria-checked', 'false')
})

test('a diagnosis that has not loaded is never saved over', async ({ page, backend }) => {
  order.stages[0].diagnosis = { diagnosisInfo: { mainDesc: [3] } }
  backend.switches.refuse('GET /tayuline-api/stealth-order/diagnosis/{orderId}[/{stageId}]', {
    message: '网络繁忙',
    times: 1,
  })
  await open(page)
  await page.getByText('重新加载').waitFor()
  await page.getByText('影像资料').click()
  await page.getByText('诊断设计').click()
  await expect(page.getByText('嘴突')).toHaveAttribute('aria-checked', 'true')
  expect(saves(backend)).toEqual([])
})

test('what was answered before there is an order waits for it', async ({ page, backend }) => {
  await open(page, '')
  await page.getByText('牙齿不齐').click()
  await page.getByText('下一步').click()
  await tell(page, '请先完善基本信息后进行保存')
  expect(saves(backend)).toEqual([])

  await page.getByText('基本信息', { exact: true }).click()
  await page.getByPlaceholder('请输入诊断医生姓名').fill('测试医生')
  await page.getByPlaceholder('请输入诊断患者姓名').fill('测试患者甲')
  await page.getByPlaceholder('请输入患者年龄').fill('30')
  await page.getByText('下一步').click()
  await expect(page.getByText('牙齿不齐')).toHaveAttribute('aria-checked', 'true')
  await page.getByText('暂 存').click()
  await expect
    .poll(() => backend.state.orders.at(-1)!.stages[0].diagnosis)
    .toMatchObject({ diagnosisInfo: { mainDesc: [1] } })
})

test('an upgrade that the order was sold with stays, through a reload too', async ({ page, backend }) => {
  const [brand] = backend.state.brands[1] as AlignerBrand[]
  brand.brandRights!.极光版!.tayuBuckle = { isEnabled: true, isUpGrade: 0 }
  Object.assign(order.info, { tayuBuckle: 1 })
  await open(page)
  await page.getByText('升级牵引系统').waitFor()
  await page.reload()
  const upgrade = question(page, '升级牵引系统').getByRole('radio')
  await expect(upgrade.first()).toBeChecked()
  await expect(upgrade.last()).toBeDisabled()
})
