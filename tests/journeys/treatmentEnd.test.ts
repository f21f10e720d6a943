import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import type { Backend } from '../../backend/area'
import { receiveBatch } from '../../backend/core/batches'
import { latest, openStage, statusOf } from '../../backend/core/orders'
import { orderAligners, receive } from '../../backend/samples/aligners'
import { expect, stillPage, test } from './fixture'
import { button, tap, tell } from './page'
import { VIEWS, pickPhotos } from './pickPhotos'

const API = '/tayuline-api'
const PHOTOS = VIEWS.filter((view) => !view.startsWith('xray'))

test.beforeEach(async ({ page, backend }) => {
  await page.clock.install({ time: '2026-05-06T10:30:00+08:00' })
  backend.reset('2026-05-06 10:30:00')
  await backend.as('13800000004')
})

/** A case of the upper jaw alone. Of 40 steps the laboratory has made 21 to 30 last. */
function treatedCase(backend: Backend) {
  const { patientId } = backend.state.patients.find(({ name }) => name === '示例患者丁')!
  const order = backend.state.orders.find(({ info }) => info.patientId === patientId)!
  const at = latest(backend, order)
  const plan = backend.state.plans.find(({ orderId }) => orderId === order.orderId)!
  const none = { stepStart: -1, stepEnd: -1 }
  plan.produceJson = JSON.stringify({ ...JSON.parse(plan.produceJson), active_down: none })
  receiveBatch(backend, backend.state.batches.find(({ orderId }) => orderId === order.orderId)!.id)
  orderAligners(at, 21, 30)
  receive(at)
  return order
}

const entries = (page: Page) => page.getByRole('navigation').getByRole('button')
const step = (page: Page, jaw: string) => page.getByRole('textbox', { name: jaw })

const sent = ({ requests }: Backend, path: string) =>
  requests.filter((one) => one.method === 'POST' && one.path.startsWith(API + path)).map(({ body }) => body)
const forms = (backend: Backend) =>
  (sent(backend, '/stealth-order/diagnosis/save') as { diagnosisInfo: string }[]).map(({ diagnosisInfo }) =>
    JSON.parse(diagnosisInfo),
  )

test('a treatment ends with a retainer made from one of its last steps', async ({ page, backend }) => {
  const order = treatedCase(backend)
  const { orderId } = order
  const detail = `/#/order/invisiblePages/detail/detail?orderId=${orderId}&type=home`
  await page.goto('/#/pages/home/home')
  await page.goto(detail)
  await tap(page, '结束治疗')
  await expect(page.getByText('确认结束治疗')).toBeVisible()
  await button(page, '确定').click()
  await expect(page).toHaveURL(/overTreatCreate/)
  const stageId = order.stages.at(-1)!.id
  await expect(page).toHaveURL(
    `/#/create/invisiblePages/overTreat/overTreatCreate?orderId=${orderId}&stageId=${stageId}`,
  )

  await tap(page, '2026-05-06')
  await tap(page, '07', '确认')
  await expect(page.getByText('2026-05-07')).toBeVisible()
  await tap(page, '其他', '下一步')
  await tell(page, '请填写矫治完成情况的其他内容')
  await page.getByPlaceholder('其他情况描述限制在200字内').fill('转诊')
  await expect(entries(page)).toHaveText(['1确认完成单', '2预览提交'])

  await tap(page, '需要')
  await expect(entries(page)).toHaveText(['1确认完成单', '2影像资料', '3预览提交'])
  await expect(page.getByText('上颌：21~30步　下颌：无')).toBeVisible()
  await expect(step(page, '下颌')).toBeDisabled()
  await tap(page, '不需要', '确认完成单')
  await tell(page, '已为您自动暂存')
  await tap(page, '需要')
  await expect(step(page, '上颌')).toHaveValue('30')
  await expect(step(page, '下颌')).toHaveValue('0')

  await tap(page, '下一步')
  await tell(page, '请选择收货地址')
  await tap(page, '请选择收货地址')
  await expect(page).toHaveURL(/selectaddress\?type=overTreatReceive$/)
  const address = backend.state.addresses.find(({ clinicId }) => clinicId === order.clinicId)!
  await page.getByRole('button', { name: address.name }).first().click()
  await expect(page.getByText(address.phone)).toBeVisible()

  await step(page, '上颌').fill('35')
  await tap(page, '下一步')
  await tell(page, '仅支持输入最后一次生产区间')
  await expect(step(page, '上颌')).toHaveValue('30')
  expect(forms(backend)).toMatchObject([{ customRetainer: 0, produceSteps: {} }])
  await step(page, '上颌').click()
  await page.keyboard.type('28')
  await tap(page, '下一步')

  await expect(page.getByText('正面微笑照')).toBeVisible()
  expect(forms(backend)[1]).toMatchObject({
    ...{ completeDate: '2026-05-07', correctSituation: 3, correctRemark: '转诊', customRetainer: 1 },
    ...{ retainerProdRequire: 0, produceSteps: { upSteps: 28, downSteps: 0 }, addressId: address.id },
    ...{ totalSteps: { upSteps: '40步', downSteps: '无' }, alreadySteps: { upSteps: 30, downSteps: '无' } },
  })

  await pickPhotos(page, PHOTOS)
  await expect(page.locator('[data-drop="imagePool"] [data-photo]')).toHaveCount(8)
  await tap(page, '一键分类', '下一步')
  await expect(page.getByText('第28步')).toBeVisible()
  expect(sent(backend, '/image/image/save')).toMatchObject([
    { postModel: false, stageId: String(stageId), imageInfoList: PHOTOS.map((photoName) => ({ photoName })) },
  ])

  await tap(page, '提 交')
  await expect(page).toHaveURL(detail)
  expect(sent(backend, `/stealth-order/submitEndTreatment/${orderId}/${stageId}`)).toHaveLength(1)
  expect(statusOf(order)).toBe(STATUS.submitted)
  await page.goBack()
  await expect(page).toHaveURL(/home\/home$/)
})

test('new models and all that was typed outlast the upload page, a reload and the staging box', async ({
  page,
  backend,
}) => {
  const order = treatedCase(backend)
  const { orderId, clinicId } = order
  const { id: stageId } = openStage(latest(backend, order), '结束治疗', STATUS.incomplete)
  const address = backend.state.addresses.find((one) => one.clinicId === clinicId)!
  const wizard = `/#/create/invisiblePages/overTreat/overTreatCreate?orderId=${orderId}&stageId=${stageId}`

  // What the laboratory has made comes apart from what the dentist has saved.
  backend.switches.refuse(`${API}/stealth-order/getPreStageId/${orderId}`, { times: 1 })
  await page.goto(wizard)
  await tap(page, '需要', '重新加载')
  await expect(step(page, '上颌')).toHaveValue('30')
  await tap(page, '请选择收货地址')
  await page.getByRole('button', { name: address.name }).first().click()
  await page.getByPlaceholder('下单描述，限制在200字内').fill('请尽快')
  await tap(page, '提交新的模型定制保持器', '本地上传')
  const upload = page.frameLocator('iframe').getByRole('button', { name: '上传上下颌模型' })
  await upload.waitFor()
  await stillPage(page)
  await upload.click()
  await expect(page.getByText(/\.stl$/)).toHaveCount(2)
  await page.reload()
  await expect(page.getByText(/\.stl$/)).toHaveCount(2)
  await expect(page.getByPlaceholder('下单描述，限制在200字内')).toHaveValue('请尽快')
  await tap(page, '频泰口扫', '暂 存')
  await expect(page.getByRole('tab', { name: '结束病例' })).toHaveAttribute('aria-selected', 'true')
  await expect(page.getByRole('button', { name: '编辑' })).toBeVisible()
  expect(forms(backend)).toMatchObject([
    { retainerProdRequire: 2, produceSteps: { upSteps: 1, downSteps: 1 }, modelChecked: [8], addressId: address.id },
  ])

  backend.state.addresses = backend.state.addresses.filter((one) => one !== address)
  await button(page, '编辑').click()
  await expect(page.getByText('频泰口扫')).toHaveAttribute('aria-checked', 'true')
  await tap(page, '带附件制作保持器', '下一步')
  await tell(page, '请选择收货地址')
  await expect(step(page, '上颌')).toHaveValue('30')
  await expect(step(page, '下颌')).toHaveValue('0')
})
