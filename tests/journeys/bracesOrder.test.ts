import type { Page } from '@playwright/test'
import { PRODUCT } from '@/domain/products'
import type { Backend } from '../../backend/area'
import { newToken } from '../../backend/core/accounts'
import { pay } from '../../backend/core/payments'
import { sampleDesign } from '../../backend/samples/bracketGuide'
import { samplePhotos } from '../../backend/samples/photos'
import { ask } from '../unit/backend/ask'
import { expect, stillPage, test } from './fixture'
import { press } from './page'

test.beforeEach(({ backend }) => backend.as('13800000002'))

/** Sends off an order as its wizard does, and answers its number. */
async function send(backend: Backend, orderType: number, records: { images?: object; diagnosis?: object }) {
  const token = newToken(backend, 'u2', 'c3')
  const post = async (path: string, body: object = {}) =>
    (await ask(backend, `POST /tayuline-api/${path}`, { token, body })).data
  const { id: brandId, seriesInt } = backend.state.brands[orderType][0]
  const { orderId } = await post('order/save', { orderType, brandId, brandSerie: Object.keys(seriesInt!)[0] })
  const imageInfoList = samplePhotos([])
  if (records.images) await post('image/image/save', { orderId, imageInfoList, ...records.images })
  if (records.diagnosis) await post('stealth-order/diagnosis/save', { orderId, ...records.diagnosis })
  await post(`order/submit/${orderId}`)
  return orderId
}

const payFor = (backend: Backend, orderId: string) =>
  pay(
    backend,
    backend.state.sheets.find((sheet) => sheet.orderId === orderId)!,
    { payType: 0 },
  )

const status = (page: Page) => page.locator('.status').last()
const open = (page: Page, orderId: string) => page.goto(`/#/order/detail/index?orderId=${orderId}&type=home`)

/** The laboratory's steps, and how the page tells of them when it opens again. */
async function laboratory(page: Page, backend: Backend, orderId: string, ...labels: string[]) {
  for (const label of labels) backend.lab.step(orderId, label)
  await page.reload()
}

const pieces = { upSteps: 2, downSteps: 1 }

for (const { orderType, name, images, shown } of [
  {
    ...{ orderType: PRODUCT.sportsBraces, name: 'sports braces', shown: '备注：前牙加厚' },
    images: { produceRequirement: JSON.stringify([{ price: 320, number: 1 }]), produceRemark: '前牙加厚' },
  },
  {
    ...{ orderType: PRODUCT.whiteBraces, name: 'whitening braces', shown: '备注：留出药槽' },
    images: { produceRequirement: JSON.stringify([{ price: 160, number: pieces }]), produceRemark: '留出药槽' },
  },
  {
    ...{ orderType: PRODUCT.retainer, name: 'retainers', shown: '生产数量：上颌：2个，下颌：1个' },
    images: { produceRequirement: '均包裹牙龈2mm;1mm（推荐）', produceInfo: pieces },
  },
]) {
  test(`${name} from their payment to their receipt`, async ({ page, backend }) => {
    const orderId = await send(backend, orderType, { images })
    await open(page, orderId)
    await expect(status(page)).toHaveText('待付款')
    await expect(page.getByRole('button', { name: '修改资料' })).toBeVisible()
    await press(page, '立即付款')
    await expect(page).toHaveURL(/confirmOrder\/index/)
    await page.goBack()
    await page.waitForLoadState('networkidle')
    payFor(backend, orderId)
    await press(page, '修改资料')
    await expect(status(page)).toHaveText('待审核')

    await laboratory(page, backend, orderId, '不通过')
    await expect(status(page)).toHaveText('不通过')
    await expect(page.getByText('照片不清晰，请重新拍摄后上传')).toBeVisible()
    await press(page, '完善资料')
    await expect(page).toHaveURL(new RegExp(`createB/\\w+/create\\?orderId=${orderId}&stageId=\\d+`))
    await expect(page.locator('[aria-current="step"]')).toContainText('产品信息')
    const token = newToken(backend, 'u2', 'c3')
    await ask(backend, `POST /tayuline-api/order/submit/${orderId}`, { token, body: {} })
    await page.goBack()

    await laboratory(page, backend, orderId, '通过', '排产')
    await expect(status(page)).toHaveText('排产中')
    await expect(page.getByText('【排产中】')).toBeVisible()
    await expect(page.locator('.pairs').first()).toContainText(shown)
    await expect(page.getByRole('tab', { name: '初诊阶段' })).toHaveCount(0)

    await laboratory(page, backend, orderId, '发货')
    await press(page, '确认收货')
    await press(page, '确定')
    await expect(page.getByText('确认收货成功')).toBeVisible()
    await expect(status(page)).toHaveText('已签收')
    await expect(page.getByRole('button', { name: '确认收货' })).toHaveCount(0)
  })
}

test('a bracket guide from its payment to its receipt', async ({ page, backend }) => {
  const orderId = await send(backend, 6, { diagnosis: sampleDesign() })
  payFor(backend, orderId)
  await open(page, orderId)
  await expect(status(page)).toHaveText('待审核')

  await laboratory(page, backend, orderId, '通过', '设计')
  await expect(status(page)).toHaveText('方案设计中')
  await laboratory(page, backend, orderId, '送审')
  await press(page, '查看3D方案')
  const viewer = page.frameLocator('iframe')
  await viewer.getByPlaceholder('修改意见').fill('导板边缘避开牙龈')
  await stillPage(page)
  await viewer.getByRole('button', { name: '调整方案' }).click()
  await expect(status(page)).toHaveText('方案待调整')

  await laboratory(page, backend, orderId, '重新设计', '送审')
  await expect(page.getByRole('button', { name: /^方案审核【方案/ })).toHaveText([/方案2/, /方案1/])
  await press(page, '方案审核【方案1】')
  await expect(page.getByText('导板边缘避开牙龈')).toBeVisible()
  await page.getByRole('button', { name: '查看3D方案' }).first().click()
  await viewer.getByRole('button', { name: '确认方案' }).waitFor()
  await stillPage(page)
  await viewer.getByRole('button', { name: '确认方案' }).click()
  await expect(status(page)).toHaveText('方案已通过')

  await laboratory(page, backend, orderId, '排产', '发货')
  await expect(page.getByText('标品托槽+活动安装样式')).toBeVisible()
  await press(page, '确认收货')
  await press(page, '确定')
  await expect(status(page)).toHaveText('已签收')
})
