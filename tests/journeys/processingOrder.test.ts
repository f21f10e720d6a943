import type { Page } from '@playwright/test'
import { PRODUCT } from '@/domain/products'
import type { ImageRecord } from '@/domain/records/image'
import { toRecord } from '@/utils/records'
import type { Backend } from '../../backend/area'
import { expect, stillPage, test } from './fixture'
import { addPhoto, button, card, sent, step, tap, tell, tooth } from './page'
import { CROWN, offerCrowns } from './processingOrder'

const line = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) }).last()

const savedImages = (backend: Backend) => sent(backend, '/image/image/save').at(-1) as ImageRecord

async function putOnTeeth(page: Page): Promise<void> {
  await line(page, '牙位').click()
  for (const number of [13, 12, 11]) await tooth(page, number).click()
  for (const number of [13, 12]) await tooth(page, number, 'isConjoined').click()
}

/** A bridge from 13 to 11 with its shade, saved; the patient is next. */
async function orderBridge(page: Page): Promise<void> {
  await putOnTeeth(page)
  await button(page, '确认').click()
  await line(page, '牙色').click()
  await button(page, '2M2').click()
  await button(page, '同步连冠牙').click()
  await button(page, '下一步').click()
  await expect(page.getByPlaceholder('请输入诊断患者姓名')).toBeVisible()
}

test.beforeEach(async ({ page, backend }) => {
  offerCrowns(backend)
  await backend.as('13800000002')
  await page.goto(CROWN)
  await button(page, '立即下单').click()
})

test('a crown from the catalogue becomes a bridge, gets its patient and models, and is sent to its payment', async ({
  page,
  backend,
}) => {
  await putOnTeeth(page)
  await tooth(page, 21).click()
  await tooth(page, 11, 'isConjoined').click()
  await tell(page, '此产品最多连冠上限3颗以内')
  await tooth(page, 21).click()
  await button(page, '确认').click()
  const products = page.locator('section.card').filter({ hasText: '牙位' })
  await expect(products).toHaveText([/13-12-11.*超过2颗的长桥，按长桥单价收费，长桥单价：￥600\.00/s])

  await button(page, '下一步').click()
  await expect(page.getByRole('dialog', { name: '您尚未完善以下产品信息' })).toContainText('牙色')
  await button(page, '继续编辑').click()
  await line(page, '牙色').click()
  await button(page, '2M2').click()
  await button(page, '同步连冠牙').click()
  await button(page, '下一步').dblclick()
  await page.getByPlaceholder('请输入诊断患者姓名').fill('测试患者甲')
  const { orderId } = backend.state.orders.at(-1)!
  expect(sent(backend, '/order/save')).toMatchObject([
    { orderType: PRODUCT.denture, brandId: 5, brandSerie: '经典版', orderId },
  ])
  expect(sent(backend, '/image/image/save')).toHaveLength(1)
  const dentures = [{ position: '13-12-11', count: 3, price: 500 }]
  expect(toRecord(savedImages(backend).produceRequirement)).toMatchObject({ dentures })

  await tap(page, '男', '硅橡胶印模/石膏模型', '合并寄件')
  await button(page, '下一步').click()
  const equity = page.getByRole('checkbox', { name: '匠心服务包' })
  await equity.click()
  const { patientId } = backend.state.patients.find(({ name }) => name === '测试患者甲')!
  expect(sent(backend, '/order/save').at(-1)).toMatchObject({ orderId, patientId })
  expect(savedImages(backend)).toMatchObject({ postModel: true, expressType: 2 })
  expect(toRecord(savedImages(backend).produceRequirement)).toMatchObject({ dentures })

  backend.switches.refuse(/order\/submit/, { code: 39702, message: '余额不足', times: 1 })
  await button(page, '提交').click()
  await tell(page, '余额不足')
  await expect(button(page, '提交')).toHaveAttribute('aria-busy', 'false')
  await button(page, '提交').dblclick()
  await expect(page).toHaveURL(`/#/components/confirmOrder/index?orderType=dentureTeeth&orderId=${orderId}`)
  const submissions = backend.requests.filter(({ path }) => path.includes('/order/submit/'))
  expect(submissions.map(({ path }) => path.split('?')[1])).toEqual(
    Array(2).fill('urgent=false&source=1&equityPackageId=1'),
  )
})

test('whoever leaves is asked, and finds the order among the drafts', async ({ page, backend }) => {
  await orderBridge(page)
  const name = page.getByPlaceholder('请输入诊断患者姓名')
  await name.fill('测试患者丁')
  await button(page, '返回').click()
  await expect(page.getByText('未保存的更改将会丢失，是否确认保存？')).toBeVisible()
  await button(page, '不保存').click()
  await expect(page).toHaveURL(CROWN)
  expect(backend.requests.some(({ path }) => path.includes('/central/create'))).toBe(false)

  await button(page, '立即下单').click()
  await orderBridge(page)
  await name.fill('测试患者丁')
  await button(page, '返回').click()
  await button(page, '保存').click()
  await expect(page).toHaveURL(/stagingbox\/stagingbox$/)
  await page.getByText('编辑', { exact: true }).first().click()
  await expect(page).toHaveURL(/#\/create\/dentureTeeth\/create/)
  await expect(page.getByRole('heading', { level: 4 })).toHaveText('连冠 13-12-11')
})

for (const isSlow of [false, true]) {
  test(`a patient who waits behind the products is asked about, and led to once, on a slow line: ${isSlow}`, async ({
    page,
    backend,
  }) => {
    const name = page.getByPlaceholder('请输入诊断患者姓名')
    const asked = page.getByText('未保存的更改将会丢失，是否确认保存？')
    await orderBridge(page)
    // Who has only looked at it is asked nothing.
    await button(page, '上一步').click()
    await button(page, '添加更多产品').waitFor()
    await page.goBack()
    await expect(page).toHaveURL(CROWN)

    await button(page, '立即下单').click()
    await orderBridge(page)
    await name.fill('测试患者丁')
    // Neither step has loaded again when the user goes on.
    const answer = isSlow && backend.switches.hang(/GET .*image\/image/)
    await button(page, '上一步').click()
    if (!isSlow) await button(page, '添加更多产品').waitFor()
    await page.goBack()
    await expect(asked).toBeVisible()
    await button(page, '保存').click()
    await tell(page, '请先确认患者信息')
    if (!isSlow) await expect(name).toHaveValue('测试患者丁')
    await button(page, '返回').click()
    await expect(asked).toBeVisible()
    if (answer) answer()
    await button(page, '保存').click()
    await expect(page).toHaveURL(/stagingbox\/stagingbox$/)
    const { patients, orders } = backend.state
    expect(patients.at(-1)).toMatchObject({ name: '测试患者丁', patientId: orders.at(-1)!.info.patientId })
  })
}

test('a shade photo stays though the products got their teeth only after it', async ({ page, backend }) => {
  await button(page, '添加更多产品').click()
  await page.getByRole('dialog').getByText('全瓷冠丙').click()
  await button(page, '确认已选产品').click()
  await step(page, '患者信息').click()
  await addPhoto(page, card(page, '比色图').getByRole('button', { name: '照片' }))
  await step(page, '产品信息').click()
  await putOnTeeth(page)
  expect(sent(backend, '/order/save')).toMatchObject([{ brandSerie: '经典版' }])
  await button(page, '确认').click()
  await step(page, '患者信息').click()
  await expect(page.getByPlaceholder('请输入诊断患者姓名')).toBeVisible()
  const stored = toRecord(savedImages(backend).produceRequirement)
  expect(stored).toMatchObject({ dentures: [{ position: '13-12-11' }], colorimetric: [expect.any(String)] })
})

test('the next product begins an order of its own, though the phone has cut off the last one', async ({ page }) => {
  await orderBridge(page)
  await page.getByPlaceholder('请输入诊断患者姓名').fill('测试患者戊')
  await page.goto(CROWN)
  await page.reload()
  await button(page, '立即下单').click()
  await expect(line(page, '牙位')).toContainText('请选择')
})

test('a product that is taken off its teeth leaves the saved order too', async ({ page }) => {
  await orderBridge(page)
  await step(page, '产品信息').click()
  await line(page, '牙位').click()
  for (const number of [13, 12, 11]) await tooth(page, number).click()
  await button(page, '确认').click()
  await step(page, '预览提交').click()
  await expect(page.getByText('请选择产品下单')).toBeVisible()
})

test('a step that is left before it has loaded takes nothing from the order', async ({ page, backend }) => {
  await orderBridge(page)
  const answer = backend.switches.hang(/GET .*image\/image\//)
  await step(page, '产品信息').click()
  await expect(page.locator('[aria-current="step"]')).toContainText('产品信息')
  const saves = sent(backend, '/image/image/save').length
  await step(page, '预览提交').click()
  answer()
  await expect(page.getByText('您还有以下信息待完善，请确认无误后在提交')).toBeVisible()
  await expect(page.getByText('产品信息')).toHaveCount(1)
  expect(sent(backend, '/image/image/save')).toHaveLength(saves)
})

test('the way to the upload page and back loses nothing, and a choice stays when products are looked at', async ({
  page,
  backend,
}) => {
  await orderBridge(page)
  const remark = page.getByPlaceholder('请输入内容，限制在500字内')
  await remark.fill('邻接●稍紧')
  await tap(page, '我确认后再发货', '本地上传')
  const frame = page.frameLocator('iframe')
  await frame.getByRole('button', { name: '上传上下颌模型' }).waitFor()
  await stillPage(page)
  await frame.getByRole('button', { name: '上传上下颌模型' }).click()
  await expect(page.getByText(/\.stl$/)).toHaveCount(2)
  await expect(remark).toHaveValue('邻接•稍紧')
  await expect(page.getByRole('radio', { name: '我确认后再发货' })).toBeChecked()

  await step(page, '产品信息').click()
  await expect(button(page, '添加更多产品')).toBeVisible()
  await button(page, '下一步').click()
  await expect(page.getByRole('radio', { name: '我确认后再发货' })).toBeChecked()
  expect(savedImages(backend)).toMatchObject({ confirmDelivery: 1, produceRemark: '邻接•稍紧' })
})
