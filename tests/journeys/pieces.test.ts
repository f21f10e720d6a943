import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { latest, move, newOrder } from '../../backend/core/orders'
import { type Sheet, newSheet } from '../../backend/core/sheets'
import { expect, stillPage, test } from './fixture'
import { button, press, step, tell } from './page'

const stepper = (page: Page, text: string) => page.locator('.row').filter({ hasText: text })
async function fillPatient(page: Page): Promise<void> {
  await page.getByPlaceholder('请输入诊断患者姓名').fill('测试患者甲')
  await page.getByText('男', { exact: true }).last().click()
  await button(page, '下一步').click()
}

test.beforeEach(({ backend }) => backend.as('13800000002'))

test('sports braces are put together, counted and sent to their payment', async ({ page, backend }) => {
  await page.goto('/#/createB/sportsBraces/create')
  await fillPatient(page)
  await expect(page.getByRole('radio', { name: '3mm' })).toHaveAttribute('aria-checked', 'true')
  await button(page, '下一步').click()
  await expect(page.getByText('请选择颜色并加入生产单')).toBeVisible()

  await page.getByRole('radio', { name: '蓝色' }).click()
  await page.reload()
  await button(page, '加入生产单').click()
  await button(page, '加入生产单').click()
  await stepper(page, '上颌数量').getByRole('textbox').click()
  await page.keyboard.type('2')
  await expect(page.getByText(/总价：/)).toContainText('640.00')
  await page.getByText('频泰口扫', { exact: true }).last().click()
  await page.getByRole('radio', { name: '5mm' }).click()
  await button(page, '下一步').click()
  await tell(page, '所选内容尚未加入生产单')
  await step(page, '预览提交').click()
  await press(page, '所选内容尚未加入生产单')
  await expect(page.getByRole('radio', { name: '5mm' })).toBeChecked()
  await page.getByRole('radio', { name: '3mm' }).click()
  await button(page, '下一步').click()

  await expect(page.getByText('测试患者甲')).toBeVisible()
  await expect(page.getByText('640.00')).toBeVisible()
  await button(page, '提 交').dblclick()
  await expect(page).toHaveURL(/confirmOrder\/index\?orderType=sportsBraces/)
  await expect(page.getByText('640.00').last()).toBeVisible()
  const [order] = backend.state.orders.slice(-1)
  expect(JSON.parse(order.stages[0].images!.produceRequirement!)).toMatchObject([{ thickness: '3mm', number: 2 }])

  // Who comes back from the payment corrects this case.
  await page.goBack()
  await step(page, '产品信息').click()
  await page.getByLabel('下单备注').fill('急')
  await page.reload()
  await expect(page.getByLabel('下单备注')).toHaveValue('急')
  await button(page, '下一步').click()
  await button(page, '提 交').click()
  await expect(page).toHaveURL(/confirmOrder/)

  // The next case is another one, also where the phone has ended the app meanwhile.
  await page.reload()
  await page.goto('/#/createB/sportsBraces/create')
  await expect(page.getByPlaceholder('请输入诊断患者姓名')).toHaveValue('')
})

test('braces that were put together but not added are asked about, until the order is paid', async ({
  page,
  backend,
}) => {
  const { stages, info } = backend.state.orders.find(
    (one) => one.orderType === PRODUCT.sportsBraces && one.clinicId === 'c4',
  )!
  const order = newOrder(backend, 'c3', PRODUCT.sportsBraces)
  move(latest(backend, order), STATUS.incomplete)
  const { patientId } = backend.state.patients.find(({ name }) => name === '测试患者丙')!
  Object.assign(order.info, structuredClone(info), { patientId })
  order.stages[0].images = structuredClone(stages[0].images)
  const open = async (name: string) => {
    await page.goto('/#/components/stagingbox/stagingbox')
    await press(page, '编辑')
    await step(page, name).click()
  }
  const thickness = page.getByRole('radio', { name: '5mm' })
  await open('产品信息')
  await thickness.click()
  await page.getByRole('radio', { name: '蓝色' }).click()
  // What is saved before a help document opens leaves them out.
  await page.getByText('棠小岳口扫平台', { exact: true }).last().click()
  await press(page, '操作手册>')
  await expect(page).toHaveURL(/web/i)
  await page.goBack()
  await press(page, '关闭')
  await page.goBack()
  await press(page, '保存')
  await tell(page, '所选内容尚未加入生产单')
  await step(page, '基本信息').click()
  await page.getByPlaceholder('请输入诊断患者姓名').waitFor()
  await press(page, '返回')
  await open('产品信息')
  await expect(thickness).toBeChecked()

  newSheet(backend, { orderId: order.orderId, clinicId: 'c3', paid: { time: '2026-05-06 10:30:00' } as Sheet['paid'] })
  await page.reload()
  await button(page, '下一步').click()
  await expect(page.getByText('测试患者丙')).toBeVisible()
})

test('a retainer needs two pieces, and what was chosen survives a reload', async ({ page, backend }) => {
  await page.goto('/#/createB/retainer/create')
  await fillPatient(page)
  await page.getByRole('radio', { name: '0.75mm' }).click()
  await page.getByText('频泰口扫', { exact: true }).last().click()
  await stepper(page, '上颌数量').getByRole('button').last().click()
  await page.reload()
  await expect(page.getByRole('radio', { name: '0.75mm' })).toHaveAttribute('aria-checked', 'true')
  await button(page, '下一步').click()
  await expect(page.getByText('生产数量不可小于2个', { exact: true })).toBeVisible()
  await stepper(page, '下颌数量').getByRole('button').last().click()
  await page.getByText('本地上传', { exact: true }).click()
  const upload = page.frameLocator('iframe').getByRole('button', { name: '上传上下颌模型' })
  await upload.waitFor()
  await stillPage(page)
  await upload.click()
  await expect(page.getByText(/\.stl$/)).toHaveCount(2)
  await button(page, '下一步').click()
  await expect(page.getByText('300.00')).toBeVisible()
  await expect
    .poll(() => backend.state.orders.at(-1)?.stages[0].images)
    .toMatchObject({
      produceRequirement: '按照颈缘线制作（推荐）;0.75mm',
      produceInfo: { upSteps: 1, downSteps: 1 },
    })
})

test('an older draft of a retainer is ordered in the words of today', async ({ page, backend }) => {
  const order = newOrder(backend, 'c3', PRODUCT.retainer)
  move(latest(backend, order), STATUS.incomplete)
  Object.assign(order.info, { brandId: 5, brandSerie: '' })
  order.stages[0].images = {
    ...{ produceRequirement: '均短于牙冠高度-龈上2mm;0.75mm', produceInfo: { upSteps: 1, downSteps: 0 } },
    ...{ postModel: false, scanOrderInfo: '{"scanType":6}' },
  }
  await page.goto(`/#/createB/retainer/create?orderId=${order.orderId}&stepNum=1`)
  await expect(page.getByRole('radio', { name: '均短于临床牙冠2mm' })).toHaveAttribute('aria-checked', 'true')
  await stepper(page, '下颌数量').getByRole('button').last().click()
  await button(page, '下一步').click()
  await expect(page.getByText('您尚未提交以下资料，请确认资料完善后再提交')).toBeVisible()
  expect(order.stages[0].images).toMatchObject({
    produceRequirement: '均短于临床牙冠2mm;0.75mm',
    produceInfo: { upSteps: 1, downSteps: 1 },
  })
})
