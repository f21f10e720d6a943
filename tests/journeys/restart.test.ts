import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PAY } from '@/domain/pay/payTypes'
import type { Backend } from '../../backend/area'
import { alignerPlan } from '../../backend/core/alignerPlan'
import { receiveBatch } from '../../backend/core/batches'
import { type Order, latest, move, statusOf } from '../../backend/core/orders'
import { pay } from '../../backend/core/payments'
import { newSheet } from '../../backend/core/sheets'
import { expect, stillPage, test } from './fixture'
import { button, caseOf, sent, tell } from './page'
import { VIEWS, pickPhotos } from './pickPhotos'

const API = '/tayuline-api'

/** As the first diagnosis has marked them. */
const MARKS: Record<number, object> = {
  18: { exelcymosisInfo: true },
  36: { noMoveTooth: true },
  46: { noDesignTooth: true },
}
const teeth = (...numbers: number[]) => numbers.map((fdi) => ({ fdi: String(fdi), ...MARKS[fdi] }))
const dental = [
  ...[[], []],
  teeth(18, 17, 16, 15, 14, 13, 12, 11),
  teeth(21, 22, 23, 24, 25, 26, 27, 28),
  teeth(48, 47, 46, 45, 44, 43, 42, 41),
  teeth(31, 32, 33, 34, 35, 36, 37, 38),
  ...[[], []],
]

/** 20 of 40 aligners for the upper jaw, and a restart whose data are asked for. */
function restartedCase({ state }: Backend): Order {
  const { patientId } = state.patients.find(({ name }) => name === '示例患者己')!
  const order = state.orders.find(({ info }) => info.patientId === patientId)!
  order.stages[0].diagnosis = { diagnosisInfo: { dental } }
  const plan = state.plans.find(({ orderId }) => orderId === order.orderId)!
  const design = JSON.parse(alignerPlan(40).produceJson!)
  plan.produceJson = JSON.stringify({ ...design, active_down: { stepStart: -1, stepEnd: -1 } })
  return order
}

let order: Order

test.beforeEach(async ({ backend }) => {
  await backend.as('13800000004')
  order = restartedCase(backend)
})

const open = (page: Page, more = '') => {
  const { orderId, stages } = order
  const query = `orderId=${orderId}&stageId=${stages.at(-1)!.id}${more}`
  return page.goto(`/#/create/invisiblePages/stageRestart/restartCreate?${query}`)
}
const tap = async (page: Page, ...texts: string[]) => {
  for (const text of texts) await page.getByText(text, { exact: true }).last().click()
}

test('a treatment begins anew: feedback, photos, models, submission', async ({ page, backend }) => {
  await open(page, '&isCycle=0')
  await expect(page.getByText('（已发货至20步，总步数为40步）')).toBeVisible()
  await expect(page.getByText('上一次设计不可移动牙位：36')).toBeVisible()
  await expect(page.getByText('上一次设计不可添加附件牙位：46')).toBeVisible()

  const steps: [text: string, answer: () => Promise<void>][] = [
    ['请选择当前矫治器佩戴情况', () => tap(page, '矫治器不贴合')],
    ['请填写上颌已佩戴步数', () => page.getByLabel('数量').fill('18')],
    ['请选择附件调整内容', () => tap(page, '保留指定附件')],
    ['请选择颞下颌关节是否存在异常', () => tap(page, '异常')],
    ['请选择需要保留的附件牙齿', () => page.getByRole('button', { name: '11', exact: true }).click()],
    ['请填写牙列间隙', () => page.getByRole('radio', { name: '无', exact: true }).click()],
    ['请输入颞下颌关节异常描述', () => page.getByPlaceholder('请输入内容').first().fill('弹响')],
  ]
  for (const [text, answer] of steps) {
    await tap(page, '下一步')
    await tell(page, text)
    await answer()
  }
  await page.getByLabel('数量').fill('21')
  await tap(page, '下一步')
  await tell(page, '步数须在0至20之间')
  await page.getByLabel('数量').fill('18')
  await tap(page, '下一步')

  await expect(page.getByText('正面微笑照')).toBeVisible()
  const [saved] = sent(backend, '/stealth-order/diagnosis/save') as { stageId: string; diagnosisInfo: string }[]
  expect(saved.stageId).toBe(String(order.stages[1].id))
  const feedback = JSON.parse(saved.diagnosisInfo)
  expect(feedback).toMatchObject({ wearing: 2, upStep: 18, attach: 2, deglaze: 2, mebrane: 0, exceptRemark: '弹响' })
  expect(feedback).not.toHaveProperty('downStep')

  // Aligners that do not fit need a new model.
  await expect(page.getByText('已佩戴步数重启')).toBeHidden()
  await tap(page, '下一步')
  await tell(page, '请上传正面微笑照图片')
  await pickPhotos(page, VIEWS)
  await expect(page.locator('[data-drop="imagePool"] [data-photo]')).toHaveCount(10)
  await tap(page, '一键分类', '下一步')
  await tell(page, '请至少选择一种模型类型')
  await tap(page, '频泰口扫', '下一步')
  await expect(page.getByText('您尚未提交以下资料，请确认资料完善后再提交')).toBeVisible()
  const [images] = sent(backend, '/image/image/save') as { imageInfoList: unknown[] }[]
  expect(images).toMatchObject({ modelRework: 1, postModel: false })
  expect(images.imageInfoList).toHaveLength(10)

  await expect(page.getByRole('main').locator('section')).toHaveText([/^诊断信息\s*去釉量记录$/])
  await tap(page, '提 交')
  await tell(page, '请先完善资料后再提交')
  expect(statusOf(order)).toBe(STATUS.incomplete)
  await tap(page, '去釉量记录')
  await page.getByLabel('17-16').fill('0.7')
  await tap(page, '预览提交')
  await tell(page, '已为您自动暂存')
  expect(order.stages[1].diagnosis).toMatchObject({
    diagnosisInfo: { dental: { 2: { 1: { fdi: '17', sliceNum: 0.5 } } } },
  })

  await expect(page.getByText('4. 去釉量记录')).toBeVisible()
  const { orderId, clinicId, stages } = order
  const fee = newSheet(backend, { orderId, clinicId, stageId: stages[1].id, kind: 3, price: 50_000 })
  await tap(page, '提 交')
  await expect(page).toHaveURL(/confirmOrder\/index\?orderType=invisibleRestart/)
  await page.goBack()
  fee.choice.payType = PAY.transfer
  const submitOnceMore = async () => {
    await expect(button(page, '提 交')).toHaveAttribute('aria-busy', 'false')
    await tap(page, '提 交')
  }
  await submitOnceMore()
  await tell(page, '汇款到账后即可提交')
  pay(backend, fee, { payType: PAY.transfer })
  await submitOnceMore()
  await expect(page).toHaveURL(`/#/order/invisiblePages/detail/detail?orderId=${order.orderId}&type=home`)
  expect(statusOf(order)).toBe(STATUS.submitted)
  expect(backend.requests.map(({ path }) => path)).toContain(
    `${API}/order/submit/${order.orderId}/${order.stages[1].id}?urgent=false&source=1`,
  )
})

test('a restart costs nothing again: its plan is passed, and its aligners are ordered', async ({ page, backend }) => {
  const { orderId } = order
  await page.goto(`/#/order/invisiblePages/detail/detail?orderId=${orderId}&type=home`)
  for (const stage of ['阶段重启1', '初诊阶段']) {
    await tap(page, stage, '附加生产')
    await tell(page, '当前阶段暂未生产')
    await page.reload()
  }

  const at = latest(backend, order)
  move(at, STATUS.submitted)
  for (const label of ['通过', '待设计', '设计中', '送审']) backend.lab.step(orderId, label)
  const sheets = backend.state.sheets.length
  await page.reload()
  await button(page, '查看3D方案').click()
  const pass = page.frameLocator('iframe').getByRole('button', { name: '确认方案' })
  await pass.waitFor()
  await stillPage(page)
  await pass.click()
  await button(page, '立即下单').click()
  await page.getByText('(单层膜片)').click()
  await tap(page, '提交生产单')
  await expect(page.getByText('生产阶段（0步～20步）')).toBeVisible()
  expect(statusOf(order)).toBe(STATUS.producing)
  expect(backend.state.sheets).toHaveLength(sheets)
})

test('who has no free restart left reads that it may cost something', async ({ page, backend }) => {
  const treated = caseOf(backend, '示例患者丁')
  receiveBatch(backend, backend.state.batches.find(({ orderId }) => orderId === treated.orderId)!.id)
  await page.goto(`/#/order/invisiblePages/detail/detail?orderId=${treated.orderId}&type=home`)
  const hint = page.getByText('本次重启可能需付费，费用以付款单为准')
  await tap(page, '阶段重启')
  await expect(page.getByText('确认重启')).toBeVisible()
  await expect(hint).toBeHidden()
  await button(page, '取消').click()

  const [first] = treated.stages
  treated.stages.unshift({ ...first, id: 1, name: '阶段重启1' }, { ...first, id: 2, name: '阶段重启2' })
  await tap(page, '阶段重启')
  await expect(hint).toBeVisible()

  // Whoever does not wait for the answer learns that it has begun.
  const answer = backend.switches.hang(/stage-restart/)
  await button(page, '确定').click()
  await expect.poll(() => sent(backend, `/stealth-order/stage-restart/${treated.orderId}`)).toHaveLength(1)
  await button(page, '返回').click()
  answer()
  await tell(page, '阶段重启已创建')
  await expect(page).not.toHaveURL(/restartCreate/)
})

const saves = (backend: Backend) => [
  ...sent(backend, '/stealth-order/diagnosis/save'),
  ...sent(backend, '/image/image/save'),
]

/** Feedback and photos are saved; the aligners do not fit. */
function fillIn() {
  const records = {
    diagnosis: { diagnosisInfo: { wearing: 2, upStep: 18, attach: 1, clearance: 1, except: 1, deglaze: 1, dental } },
    images: { imageInfoList: VIEWS.map((photoName) => ({ photoName, url: `tayuline/image/${photoName}.png` })) },
  }
  Object.assign(order.stages[1], structuredClone(records))
  return records
}

test('what has not loaded is never saved over', async ({ page, backend }) => {
  const { orderId, stages } = order
  const records = fillIn()
  backend.switches.refuse(`${API}/stealth-order/diagnosis/${orderId}/${stages[1].id}`, {
    message: '网络繁忙',
    times: 1,
  })
  await open(page)
  await button(page, '重新加载').waitFor()
  backend.switches.refuse(`${API}/image/image/${orderId}/${stages[1].id}`, { message: '网络繁忙', times: 1 })
  await tap(page, '影像资料')
  await button(page, '重新加载').waitFor()
  await button(page, '返回').click()
  await expect(page).toHaveURL(`/#/order/invisiblePages/detail/detail?orderId=${orderId}&type=home`)
  expect(saves(backend)).toEqual([])
  expect(stages[1]).toMatchObject(records)
})

test('the feedback is given though nobody tells what was made before', async ({ page, backend }) => {
  backend.switches.refuse(/stealth-place-order.findInfo/, { message: '暂无方案' })
  await open(page)
  await tap(page, '矫治器贴合', '影像资料')
  await tell(page, '已为您自动暂存')
  expect(order.stages[1].diagnosis).toMatchObject({ diagnosisInfo: { wearing: 1, noMoveTooth: '36' } })
})

test('model files come into the step as it was left', async ({ page, backend }) => {
  fillIn()
  await open(page)
  await tap(page, '影像资料', '本地上传')
  const upload = page.frameLocator('iframe').getByRole('button', { name: '上传上下颌模型' })
  await upload.waitFor()
  await stillPage(page)
  await upload.click()
  await expect(page.getByText(/\.stl$/)).toHaveCount(2)
  await expect(page.locator('[data-photo]').getByLabel('删除')).toHaveCount(10)
  expect(
    backend.requests.filter(({ path }) => path.startsWith(`${API}/order/temp-g?orderId=${order.orderId}`)),
  ).toHaveLength(1)
})

test('who leaves a case that was opened from the drafts comes back to them', async ({ page }) => {
  const drafts = '/#/components/stagingbox/stagingbox'
  await page.goto(drafts)
  await expect(page.getByText('暂存病例')).toBeVisible()
  await open(page)
  await tap(page, '矫治器贴合')
  await button(page, '返回').click()
  await button(page, '保存').click()
  await expect(page).toHaveURL(`${drafts}?type=2`)
  expect(order.stages[1].diagnosis).toMatchObject({ diagnosisInfo: { wearing: 1 } })
})

test('the stage before is found in a full-cycle case, and behind the end of a treatment', async ({ page }) => {
  await open(page, '&isCycle=1')
  await expect(page.getByText('（已发货至20步，总步数为40步）')).toBeVisible()
  await tap(page, '矫治器贴合', '影像资料')
  await tell(page, '已为您自动暂存')
  expect(order.stages[1].diagnosis).toMatchObject({ diagnosisInfo: { historyUpStep: 20, tayuBuckle: 1 } })

  order.stages.splice(1, 0, { ...order.stages[0], id: 1, name: '结束治疗', diagnosis: {} })
  order.stages[2].diagnosis = undefined
  await open(page, `&endFirstStageId=${order.stages[2].id}`)
  await expect(page.getByRole('heading', { name: '1.临床检查' })).toBeVisible()
  await expect(page.getByText('上一次设计不可移动牙位：36')).toBeVisible()
})
