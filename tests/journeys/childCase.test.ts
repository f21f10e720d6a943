import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import type { Backend } from '../../backend/area'
import { makeBatch } from '../../backend/core/batches'
import { latest, move, newOrder, openStage } from '../../backend/core/orders'
import { photoSlots } from '../../src/domain/photos/photoSlots'
import { expect, stillPage, test } from './fixture'
import { button, loseLine, sent, tell } from './page'
import { pickPhotos } from './pickPhotos'

const WIZARD = '/#/create/childCorrect/create'
const VIEWS = [...photoSlots.childFaceUploadList, ...photoSlots.xPhonts].map(({ engTitle }) => engTitle)

async function tap(page: Page, ...texts: string[]) {
  for (const text of texts) await page.getByText(text, { exact: true }).filter({ visible: true }).last().click()
}
const question = (page: Page, name: string) => page.locator(`[data-field="${name}"]`)
const answer = (page: Page, name: string, text: string) =>
  question(page, name).getByText(text, { exact: true }).first().click()

const files = (...names: string[]) =>
  names.map((photoName) => ({ photoName, url: `tayuline/image/${photoName}.png`, version: '1' }))

/** Complete but for what a test names. */
function savedCase(backend: Backend, { images = {}, diagnosis = {} }: { images?: object; diagnosis?: object } = {}) {
  const order = newOrder(backend, 'c3', PRODUCT.child)
  move(latest(backend, order), STATUS.incomplete)
  const patient = backend.state.patients.find(({ name }) => name === '测试患者丙')!
  Object.assign(order.info, { patientId: patient.patientId, doctorName: '测试医生', brandId: 10, brandSerie: '2' })
  const findings = {
    ...{ mainDesc: [1], target: [1], badHabit: [0], comply: 1, pastHistory: [1] },
    ...{ TMJAbnormal: [1], softTissueAbnormal: [1], ...diagnosis },
  }
  Object.assign(order.stages[0], {
    diagnosis: { childCorrect: JSON.stringify(findings) },
    images: { imageInfoList: files(...VIEWS), postModel: false, scanOrderInfo: '{"scanType":6}', ...images },
  })
  return order.orderId
}

test.beforeEach(({ backend }) => backend.as('13800000002'))

test('from the create tab to the submitted case', async ({ page, backend }) => {
  await page.goto('/#/pages/create/create')
  await button(page, '儿童早矫').click()
  await tap(page, '定制硅胶', '下一步')
  await page.getByPlaceholder('请输入诊断医生姓名').fill('测试医生')
  await page.getByPlaceholder('请输入联系方式').fill('13800001234')
  await page.getByPlaceholder('请输入诊断患者姓名').fill('测试患者甲')
  await tap(page, '男', '下一步')

  await expect(page.getByText('全身正面照', { exact: true })).toBeVisible()
  await tap(page, '下一步')
  await tell(page, '请上传全身正面照')
  await pickPhotos(page, VIEWS)
  await expect(page.locator('[data-drop="imagePool"] [data-photo]')).toHaveCount(VIEWS.length)
  await tap(page, '一键分类', '下一步')

  await question(page, 'mainDesc').waitFor()
  const refused = async (message: string) => {
    await tap(page, '下一步')
    await tell(page, message)
  }
  await refused('请选择主诉')
  await answer(page, 'mainDesc', '其他')
  await refused('请填写主诉备注')
  await question(page, 'mainDesc').getByRole('textbox').fill('前牙外突')
  await answer(page, 'target', '排齐牙齿')
  await answer(page, 'badHabit', '存在不良习惯')
  await refused('请选择不良习惯')
  await answer(page, 'badHabit', '吐舌')
  await refused('请选择依从性')
  await answer(page, 'comply', '良好')
  await refused('请选择既往史')
  await answer(page, 'pastHistory', '无')

  await answer(page, 'TMJAbnormal', '开口度异常')
  await tap(page, '确认')
  await tell(page, '当前选项不能为空')
  await tap(page, '取消')
  const finding = question(page, 'TMJAbnormal').getByRole('checkbox', { name: '开口度异常' })
  await expect(finding).not.toBeChecked()
  await finding.click()
  await tap(page, '偏小', '确认')
  await expect(question(page, 'TMJAbnormal').getByText('开口度异常：偏小')).toBeVisible()
  await refused('请选择软组织是否存在异常')
  await answer(page, 'softTissueAbnormal', '无异常')
  await tap(page, '下一步')

  await tap(page, '频泰口扫', '无目标颌位', '下一步')
  await expect(page.getByRole('heading', { name: '测试患者甲' })).toBeVisible()
  await tap(page, '提 交')

  const { orderId, info, stages } = backend.state.orders.at(-1)!
  await expect(page).toHaveURL(new RegExp(`#/order/detail/index\\?orderId=${orderId}&type=home$`))
  await expect(page.getByText('待审核').first()).toBeVisible()
  expect(sent(backend, '/order/save')).toEqual([
    {
      ...{ orderType: PRODUCT.child, orderId: null, stageType: 1, brandId: 10, brandSerie: '2' },
      ...{ patientId: info.patientId, doctorName: '测试医生', doctorMobile: '13800001234' },
    },
  ])
  expect(JSON.parse(stages[0].diagnosis!.childCorrect as string)).toMatchObject({
    ...{ mainDesc: [8], mainDescRemark: '前牙外突', target: [1], badHabit: [2], comply: 1, pastHistory: [1] },
    ...{ TMJAbnormal: [2], openDegree: 2, softTissueAbnormal: [1] },
  })
  expect(stages[0].diagnosis).toMatchObject({ checkFill: true })
  expect(stages[0].images).toMatchObject({ modelTarget: 2, scanOrderInfo: '{"scanType":6}' })
  expect(stages[0].images!.imageInfoList!.map(({ photoName }) => photoName)).toEqual(VIEWS)
})

test('a draft keeps what other steps have saved, and says what it lacks', async ({ page, backend }) => {
  const mailed = { postModel: true, expressType: 2, accessory: '{"咬合记录":1}', scanOrderInfo: '' }
  const orderId = savedCase(backend, {
    images: { ...mailed, imageInfoList: files(...VIEWS.filter((view) => view !== 'occlusionRight'), 'faceFront') },
    diagnosis: { TMJAbnormal: [], softTissueAbnormal: [] },
  })
  await page.goto(`${WIZARD}?orderId=${orderId}`)
  await expect(page.getByRole('button', { name: '定制硅胶' })).toHaveAttribute('aria-pressed', 'true')
  await tap(page, '预览提交')
  await expect(page.getByText('您尚未提交以下资料，请确认资料完善后再提交')).toBeVisible()
  await expect(page.getByRole('main').locator('section')).toHaveText([
    /^影像资料\s*口内外照片$/,
    /^诊断设计\s*颞下颌关节是否存在异常\s*软组织是否存在异常$/,
  ])
  expect(sent(backend, '/order/save')).toEqual([])
  await tap(page, '提 交')
  await tell(page, '请先完善资料后再提交')

  await tap(page, '口内外照片', '下一步')
  await tell(page, '请上传口内右侧')
  await tap(page, '暂 存')
  await tell(page, '暂存成功')
  expect(sent(backend, '/image/image/save')).toMatchObject([mailed])
})

test('a birthday that nobody has on record can be picked, and corrected until it is saved', async ({
  page,
  backend,
}) => {
  const patient = backend.state.patients.find(({ name }) => name === '测试患者丙')!
  patient.birthday = ''
  await page.goto(`${WIZARD}?orderId=${savedCase(backend)}&stepNum=1`)
  await tap(page, '请选择患者出生日期', '确认')
  await button(page, '2000-01-01').click()
  await tap(page, '2002', '确认')
  await tap(page, '下一步')
  await expect(page.getByText('全身正面照', { exact: true })).toBeVisible()
  expect(patient.birthday).toBe('2002-01-01')
  await tap(page, '基本信息')
  await expect(button(page, '2002-01-01')).toBeDisabled()
})

test('the target bite comes from the upload page', async ({ page, backend }) => {
  const orderId = savedCase(backend)
  await page.goto(`${WIZARD}?orderId=${orderId}&stepNum=4`)
  await tap(page, '上传目标颌位', '下一步')
  await tell(page, '请选择目标颌位提供方式')
  const target = page.locator('[data-field="target"]')
  const web = page.frameLocator('iframe')
  const upload = async () => {
    await target.getByText('本地上传').click()
    await web.getByRole('button', { name: '不上传，返回' }).waitFor()
    await stillPage(page)
  }
  // Nothing is uploaded at first, so that the former choice stands.
  await target.getByText('频泰口扫').click()
  await upload()
  await web.getByRole('button', { name: '不上传，返回' }).click()
  await expect(target.getByRole('checkbox', { name: '频泰口扫' })).toBeChecked()
  await upload()
  const [, parked] = [...backend.state.parkedSteps].at(-1)!
  expect(parked.data).toMatchObject({ modelTarget: 1, scanOrderInfo_Target: '{"scanType":-1}' })
  const models = ['fileMaxilla_Target', 'fileMandible_Target'].map((photoName) => ({
    ...{ photoName, url: `tayuline/model/${photoName}.stl`, version: '1' },
  }))
  parked.data.imageInfoList.push(...models)
  await web.getByRole('button', { name: '不上传，返回' }).click()

  await expect(page.getByText('下颌.STL')).toBeVisible()
  await expect(page.getByText('请在口扫软件中发送至棠岳云舟')).toBeVisible()
  await tap(page, '下一步')
  await tell(page, '请上传目标颌位咬颌模型')
  await tap(page, '影像资料')
  await tell(page, '已为您自动暂存')
  await expect(page.getByText('全身正面照', { exact: true })).toBeVisible()
  await tap(page, '诊断设计', '模型信息')
  await expect(page.getByText('下颌.STL')).toBeVisible()
  expect(sent(backend, '/image/image/save')).toMatchObject([{ imageInfoList: [...files(...VIEWS), ...models] }])
})

for (const reloaded of [false, true]) {
  test(`a series of aligners leads to their wizard, and a child's series back${reloaded ? ', after a reload too' : ''}`, async ({
    page,
    backend,
  }) => {
    const before = backend.state.orders.length
    await page.goto(WIZARD)
    await tap(page, 'TEEN版', '下一步')
    await expect(page).toHaveURL(/invisiblePages\/create\/create\?parent=child$/)
    await page.getByPlaceholder('请输入诊断医生姓名').waitFor()
    if (reloaded) await page.reload()
    await tap(page, '系列选择', '个性定制', '下一步')

    await expect(page).toHaveURL(/childCorrect\/create$/)
    await page.getByPlaceholder('请输入诊断医生姓名').fill('测试医生')
    await page.getByPlaceholder('请输入诊断患者姓名').fill('测试患者甲')
    await tap(page, '男', '下一步')
    await expect(page.getByText('全身正面照', { exact: true })).toBeVisible()
    expect(sent(backend, '/order/save').at(-1)).toMatchObject({
      orderType: PRODUCT.child,
      brandId: 10,
      brandSerie: '1',
    })
    // The aligner case that was begun on the way is gone.
    await expect.poll(() => backend.state.orders.length).toBe(before + 1)
  })
}

test("a child's draft that becomes a case for aligners is not left behind", async ({ page, backend }) => {
  const drafts = () => backend.state.orders.slice(before).map(({ orderType }) => orderType)
  const before = backend.state.orders.length
  const fill = async (name: string) => {
    await page.getByPlaceholder('请输入诊断医生姓名').fill('测试医生')
    await page.getByPlaceholder('请输入诊断患者姓名').fill(name)
    await page.getByPlaceholder('请输入患者年龄').fill('12')
    await tap(page, '男', '下一步')
  }
  await page.goto(WIZARD)
  await tap(page, '个性定制', '下一步')
  await fill('测试患者甲')
  await expect(page.getByText('全身正面照', { exact: true })).toBeVisible()
  expect(drafts()).toEqual([PRODUCT.child])
  await tap(page, '系列选择', 'TEEN版', '下一步')
  await expect(page).toHaveURL(/invisiblePages\/create\/create/)
  await fill('测试患者乙')
  await expect.poll(drafts).toEqual([PRODUCT.aligner])
  await page.goBack()
  await expect(page).toHaveURL(/childCorrect\/create$/)
  await expect(async () => {
    await tap(page, '基本信息')
    await expect(page.getByPlaceholder('请输入诊断患者姓名')).toHaveValue('', { timeout: 500 })
  }).toPass()
})

test('steps are made once more, and ordered once', async ({ page, backend }) => {
  const order = newOrder(backend, 'c3', PRODUCT.child)
  const at = latest(backend, order)
  makeBatch(at, {}, STATUS.producing)
  await loseLine(page, /attachPlace$/)
  await page.goto(`/#/order/childCorrect/attachProduction?orderId=${order.orderId}&stageId=${order.stages[0].id}`)
  await expect(page.getByRole('heading', { name: '总步数：4步' })).toBeVisible()
  await tap(page, '下单')
  await tell(page, '请选择下单步数')
  await tap(page, '第3步', '第1步')
  await page.getByLabel('生产备注').fill('加厚')
  await tap(page, '下单')
  await tell(page, '网络')
  await page.context().setOffline(false)
  await page.reload()
  await tap(page, '下单')

  const [sheet, ...more] = backend.state.sheets.filter(({ orderId }) => orderId === order.orderId)
  await expect(page).toHaveURL(new RegExp(`paymentMode.*orderPayId=${sheet.payInfoId}.*childAttachPlace`))
  expect(more).toEqual([])
  expect(backend.state.batches.at(-1)).toMatchObject({ content: { steps: [1, 3] }, remark: '加厚' })

  backend.lab.receivePayment(sheet.payInfoId, 2)
  for (const [records, status] of [
    ['payRecord', '已支付'],
    ['productRecord', '排产中'],
  ]) {
    await page.goto(`/#/order/detail/detailInfo?detailType=${records}&orderId=${order.orderId}&orderType=8`)
    await expect(page.locator('.card', { hasText: '第1步、第3步' }).last()).toContainText(status)
  }
})

test('who leaves a draft at its series is asked only if he has chosen another one', async ({ page, backend }) => {
  savedCase(backend)
  const asked = page.getByText('未保存的更改将会丢失，是否确认保存？')
  for (const [series, isAsked] of [
    ['定制硅胶', false],
    ['个性定制', true],
  ] as const) {
    await page.goto('/#/components/stagingbox/stagingbox')
    await button(page, '编辑').click()
    const card = page.getByRole('button', { name: series })
    if (isAsked) await card.click()
    await expect(card).toHaveAttribute('aria-pressed', 'true')
    await button(page, '返回').click()
    await (isAsked ? expect(asked).toBeVisible() : expect(page).toHaveURL(/stagingbox|home/))
  }
})

test('a draft whose wizard is left while it is sent goes from the list as soon as the laboratory has it', async ({
  page,
  backend,
}) => {
  savedCase(backend)
  backend.switches.delay(/order\/submit/, 1500)
  await page.goto('/#/components/stagingbox/stagingbox')
  await button(page, '编辑').click()
  await tap(page, '预览提交', '提 交')
  await expect.poll(() => backend.requests.some(({ path }) => path.includes('/order/submit/'))).toBe(true)
  await button(page, '返回').click()
  await expect(button(page, '编辑')).toBeVisible()
  await tell(page, '提交成功')
  await expect(page.getByText('暂无数据')).toBeVisible()
})

test('a treatment begins anew with the models of the stage before', async ({ page, backend }) => {
  const order = newOrder(backend, 'c3', PRODUCT.child)
  const at = latest(backend, order)
  makeBatch(at, {}, STATUS.producing)
  const { id } = openStage(at, '阶段重启1', STATUS.incomplete)
  await page.goto(`/#/create/childCorrect/restartCreate?orderId=${order.orderId}&stageId=${id}`)
  await page.getByText('全身正面照', { exact: true }).waitFor()
  await tap(page, '诊断设计')
  await tell(page, '请上传全身正面照')
  await pickPhotos(page, VIEWS)
  await expect(page.locator('[data-drop="imagePool"] [data-photo]')).toHaveCount(VIEWS.length)
  await tap(page, '一键分类', '下一步')

  await expect(page.getByText('（已发货4，总期数4期）')).toBeVisible()
  await tap(page, '直接生产', '可佩戴，限制牙弓的发育', '更改矫治计划', '暂 存')
  await tell(page, '请选择矫治目标')
  await tap(page, '维持原有矫治计划', '下一步')
  await page.getByText('使用原有数据').waitFor()
  await tap(page, '下一步')
  await tell(page, '请选择使用模型类型')
  await tap(page, '使用原有数据', '下一步')
  await expect(page.getByText('（已发货4，总期数4期）')).toBeVisible()
  await expect(page.getByRole('radio', { name: '直接生产' })).toBeDisabled()
  await tap(page, '提 交')

  await expect(page).toHaveURL(new RegExp(`#/order/detail/index\\?orderId=${order.orderId}&type=home$`))
  const stage = order.stages.at(-1)!
  expect(JSON.parse(stage.diagnosis!.childCorrect as string)).toMatchObject({
    ...{ AIReport: 2, currentWearType: 2, currentDesignType: 1, wearStep: 4 },
  })
  expect(stage.images).toMatchObject({ oldModel: 1 })
  await tap(page, '资料详情')
  await expect(page.getByRole('radio', { name: '可佩戴，限制牙弓的发育' })).toBeChecked()
})
