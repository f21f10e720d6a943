import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import type { AlignerBrand } from '@/domain/records/brand'
import { latest, move, newOrder } from '../../backend/core/orders'
import { type Sheet, newSheet } from '../../backend/core/sheets'
import { addPatient } from '../../backend/core/patients'
import { expect, test } from './fixture'
import { button, loseLine, press, shown, signIn, step, tap, tell, tooth } from './page'
import { VIEWS, pickPhotos } from './pickPhotos'

const WIZARD = '/#/create/invisiblePages/create/create'
const PATIENT = '请输入诊断患者姓名'
const NOTE = '请输入补充说明，限制在500字内'

/** The dentist looks at another app and comes back. */
const lookAway = (page: Page) =>
  page.evaluate(() => {
    for (const hidden of [true, false]) {
      Object.defineProperty(document, 'hidden', { value: hidden, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }
    Reflect.deleteProperty(document, 'hidden')
  })

test.beforeEach(({ backend }) => backend.as('13800000002'))

const lost = (page: Page) =>
  expect(page.getByRole('status').filter({ hasText: '网络请求失败，请先检测网络！' })).toBeVisible()

/** The line breaks before the answer, and comes back once the user has been told. */
async function loseAnswerTo(page: Page, path: RegExp, button: string) {
  await loseLine(page, path)
  await tap(page, button)
  await lost(page)
  await page.context().setOffline(false)
}

test('lost answers make neither a second patient nor a second case, though the case is begun anew', async ({
  page,
  backend,
}) => {
  const { patients, orders } = backend.state
  const before = { patients: patients.length, orders: orders.length }
  const begin = async () => {
    await page.goto(WIZARD)
    await tap(page, '极光版', '下一步')
    await page.getByPlaceholder(PATIENT).fill('测试患者庚')
    await page.getByPlaceholder('请输入患者年龄').fill('30')
  }
  await begin()
  await loseAnswerTo(page, /central\/create/, '下一步')
  // Nor does a reload forget that there was a try.
  await page.reload()
  await loseAnswerTo(page, /order\/save/, '下一步')
  await press(page, '返回')
  await press(page, '不保存')
  await expect(page).toHaveURL(/home/)
  await begin()
  await tap(page, '下一步')
  // Who does not take up the patient there means him all the same.
  await expect(page.getByRole('heading', { name: '选择患者' })).toBeVisible()
  await page.goBack()
  await tap(page, '下一步')
  await expect(page.getByText('牙齿不齐')).toBeVisible()
  expect([patients.length, orders.length]).toEqual([before.patients + 1, before.orders + 1])
  expect(orders.at(-1)!.info.patientId).toBe(patients.at(-1)!.patientId)
})

test('a case whose answer was lost is sent once, and then left', async ({ page, backend }) => {
  const order = savedCase(backend, backend.state.patients.find(({ name }) => name === '测试患者丙')!.patientId)
  await page.goto(`${WIZARD}?orderId=${order.orderId}&stepNum=4`)
  await loseAnswerTo(page, /order\/submit/, '提 交')
  await tap(page, '提 交')
  await expect(page).toHaveURL(/detail\/detail/)
  await expect(page.getByText('上次已提交成功，本次未重复提交')).toBeVisible()
  expect(order.stages[0].events.filter(({ status }) => status === STATUS.submitted)).toHaveLength(1)
})

test('a refused case leads on only where another phone has sent it', async ({ page, backend }) => {
  const order = savedCase(backend, backend.state.patients.find(({ name }) => name === '测试患者丙')!.patientId)
  const restart = newSheet(backend, { kind: 3, orderId: order.orderId, clinicId: 'c3', stageId: order.stages[0].id })
  await page.goto(`${WIZARD}?orderId=${order.orderId}&stepNum=4`)
  await tap(page, '提 交')
  await tell(page, '请先支付阶段重启费用')
  await expect(button(page, '提 交')).toHaveAttribute('aria-busy', 'false')
  await expect(page).toHaveURL(/create\/create/)
  restart.paid = {} as Sheet['paid']
  move(latest(backend, order), STATUS.submitted)
  await tap(page, '提 交')
  await expect(page).toHaveURL(/detail\/detail/)
})

test("the phone's back key asks what becomes of a wizard's first step", async ({ page }) => {
  await page.goto('/#/pages/create/create')
  await page.getByText('正畸类').waitFor()
  await page.goto('/#/create/removeAppliance/create')
  await page.getByRole('button', { name: '添加矫治产品' }).click()
  await page.getByRole('checkbox', { name: '扩弓器' }).click()
  await press(page, '确认')
  await page.goBack()
  await expect(page.getByText('未保存的更改将会丢失，是否确认保存？')).toBeVisible()
  await press(page, '不保存')
  await expect(page).toHaveURL(/pages\/create\/create$/)
})

test("the phone's back key waits for what is being saved", async ({ page, backend }) => {
  const order = savedCase(backend, backend.state.patients.find(({ name }) => name === '测试患者丙')!.patientId)
  await page.goto('/#/pages/create/create')
  await page.getByText('正畸类').waitFor()
  await page.goto(`${WIZARD}?orderId=${order.orderId}&stepNum=3`)
  const release = backend.switches.hang(/uploadFile/)
  await pickPhotos(page, ['other'])
  await tap(page, '暂 存')
  await expect(page.getByText('照片上传中，请稍后...')).toBeVisible()
  await page.goBack()
  release()
  await expect(page).toHaveURL(/stagingbox/)
  expect(order.stages[0].images?.imageInfoList).toContainEqual(expect.objectContaining({ photoName: 'imagePool' }))
})

test('a wizard that is opened by its address begins a case of its own', async ({ page, backend }) => {
  const known = backend.state.patients.find(({ name }) => name === '测试患者丙')!
  const order = savedCase(backend, known.patientId)
  move(latest(backend, order), STATUS.submitted)
  const before = structuredClone(order.info)
  await page.goto(`/#/order/invisiblePages/detail/detail?orderId=${order.orderId}`)
  await expect(page.getByText(order.orderId).first()).toBeVisible()
  await page.goto('/#/createB/retainer/create')
  await page.getByPlaceholder(PATIENT).fill('测试患者癸')
  await tap(page, '男', '下一步')
  await expect(page.getByPlaceholder(PATIENT)).toBeHidden()
  expect([order.info, known.name]).toEqual([before, '测试患者丙'])
  expect(backend.state.orders.at(-1)).toMatchObject({ orderType: PRODUCT.retainer, stages: [{ events: [{}] }] })
})

const complete = () => ({
  diagnosis: {
    diagnosisInfo: {
      ...{ mainDesc: [1], target: [1], willTarget: 1, except: 1, extractTooth: 1, mebrane: 2, design: 2 },
      ...{ crowdRemovalMethod: [1], repairSpaceForSmall: 1, repairSpaceForMissing: 2, prioritizeBeautyOrFunc: 2 },
    },
  },
  images: {
    imageInfoList: VIEWS.map((photoName) => ({ photoName, url: `tayuline/image/${photoName}.png`, version: '1' })),
    ...{ imagePathId: 'p1', postModel: false, scanOrderInfo: '{"scanType":6}', modelChecked: [8] },
  },
})

function savedCase(backend: Parameters<typeof newOrder>[0], patientId?: string) {
  const order = newOrder(backend, 'c3', PRODUCT.aligner)
  move(latest(backend, order), STATUS.incomplete)
  Object.assign(order.info, { patientId, doctorName: '测试医生', brandId: 2, brandSerie: '极光版' })
  Object.assign(order.stages[0], complete())
  return order
}

test('the next case is empty, though the last one had been left half typed and was sent from the drafts', async ({
  page,
  backend,
}) => {
  const { orders, patients } = backend.state
  const name = page.getByPlaceholder(PATIENT)
  await page.goto('/#/create/dentureTeeth/create?brandId=3')
  await tooth(page, 21).click()
  await step(page, '基本信息').click()
  await name.fill('测试患者辰')
  await press(page, '返回')
  await expect(page).toHaveURL(/home/)
  await page.goto('/#/components/stagingbox/stagingbox')
  await press(page, '编辑')
  await expect(name).toHaveValue('测试患者辰')
  const order = orders.at(-1)!
  const { images } = orders.find((one) => one.orderType === PRODUCT.denture && one.clinicId === 'c4')!.stages[0]
  const models = { postModel: false, scanOrderInfo: '{"scanType":6}', modelChecked: [8] }
  const dentureInfo = JSON.stringify({ orderProperty: '常规' })
  order.stages[0].images = { ...structuredClone(images), ...models, dentureInfo }
  await tap(page, '男')
  await step(page, '预览提交').click()
  await press(page, '继续创建病例')
  await expect(page).not.toHaveURL(/orderId/)
  await step(page, '基本信息').click()
  await expect(name).toHaveValue('')
  await name.fill('测试患者巳')
  await tap(page, '男', '暂 存')
  await expect(page).toHaveURL(/stagingbox/)
  expect(order.info.patientId).toBe(patients.find((one) => one.name === '测试患者辰')!.patientId)
})

test('a patient who was tapped by mistake keeps the name', async ({ page, backend }) => {
  const chosen = backend.state.patients.find(({ name }) => name === '测试患者丙')!
  const order = savedCase(backend)
  await page.goto(`${WIZARD}?orderId=${order.orderId}&stepNum=1`)
  await page.getByPlaceholder(PATIENT).fill('测试患者丙')
  await page.getByPlaceholder(PATIENT).press('Enter')
  await page.getByRole('button', { name: '测试患者丙' }).click()
  // The list lies over the field until the record has come.
  await expect(page.getByRole('dialog')).toBeHidden()
  await page.getByPlaceholder(PATIENT).fill('测试患者新')
  await tap(page, '下一步')
  await expect(page.getByText('牙齿不齐')).toBeVisible()
  expect(chosen.name).toBe('测试患者丙')
  expect(backend.state.patients.at(-1)).toMatchObject({ name: '测试患者新', patientId: order.info.patientId })
})

for (const [what, isOther] of [
  ['is taken back', false],
  ['gives way to another patient, after a reload too', true],
] as const) {
  test(`a correction whose answer was lost ${what}`, async ({ page, backend }) => {
    const chosen = backend.state.patients.find(({ name }) => name === '测试患者丙')!
    const order = savedCase(backend)
    await page.goto(`${WIZARD}?orderId=${order.orderId}&stepNum=1`)
    const name = page.getByPlaceholder(PATIENT)
    await name.fill('测试患者丙')
    await name.press('Enter')
    await page.getByRole('button', { name: '测试患者丙' }).click()
    await expect(page.getByRole('dialog')).toBeHidden()
    await tap(page, '女')
    await loseAnswerTo(page, /update-patient/, '下一步')
    expect(chosen.gender).toBe(1)
    if (isOther) {
      await name.fill('测试患者新')
      await page.reload()
      await expect(name).toHaveValue('测试患者新')
    }
    await tap(page, '男', '下一步')
    await expect(page.getByText('牙齿不齐')).toBeVisible()
    const { patientId } = order.info
    expect(backend.state.patients.find((one) => one.patientId === patientId)).toMatchObject({
      name: isOther ? '测试患者新' : '测试患者丙',
      gender: 0,
    })
    expect(chosen.name).toBe('测试患者丙')
  })
}

for (const isKnown of [false, true]) {
  test(`a patient who was chosen by mistake gives way to a ${isKnown ? 'known' : 'new'} one, and keeps his name`, async ({
    page,
    backend,
  }) => {
    const chosen = backend.state.patients.find(({ name }) => name === '测试患者丙')!
    const right = '测试患者辰'
    if (isKnown) addPatient(backend, 'c3', { name: right, gender: 0, birthday: '1990-01-01' })
    const order = savedCase(backend, chosen.patientId)
    await page.goto(`${WIZARD}?orderId=${order.orderId}&stepNum=1`)
    const name = page.getByPlaceholder(PATIENT)
    await expect(name).toHaveValue('测试患者丙')
    await name.fill(right)
    await tap(page, '下一步')
    if (isKnown) await tap(page, right, '下一步')
    await expect(page.getByText('牙齿不齐')).toBeVisible()
    expect(chosen.name).toBe('测试患者丙')
    const named = backend.state.patients.filter((one) => one.name === right)
    expect(named.map(({ patientId }) => patientId)).toEqual([order.info.patientId])
  })
}

test('a patient whom a colleague has named stays, though the former one is corrected here', async ({
  page,
  backend,
}) => {
  const former = backend.state.patients.find(({ name }) => name === '测试患者丙')!
  const { patientId } = addPatient(backend, 'c3', { name: '测试患者辰', gender: 0, birthday: '1990-01-01' })
  const order = savedCase(backend, former.patientId)
  await page.goto(`${WIZARD}?orderId=${order.orderId}&stepNum=1`)
  await expect(page.getByPlaceholder(PATIENT)).toHaveValue('测试患者丙')
  order.info.patientId = patientId
  await tap(page, '女', '下一步')
  await expect(page.getByText('牙齿不齐')).toBeVisible()
  expect([order.info.patientId, former.gender]).toEqual([patientId, 1])
})

test('a correction that was refused and taken back is asked about no more', async ({ page, backend }) => {
  const { patientId } = addPatient(backend, 'c3', { name: '测试患者辰', gender: 0, birthday: '1990-01-01' })
  backend.switches.refuse(/update-patient-info/)
  const order = savedCase(backend, patientId)
  await page.goto(`${WIZARD}?orderId=${order.orderId}&stepNum=1`)
  const name = page.getByPlaceholder(PATIENT)
  await expect(name).toHaveValue('测试患者辰')
  await name.fill('测试患者酉')
  await tap(page, '下一步')
  await tell(page, '操作失败')
  await name.fill('测试患者辰')
  await press(page, '返回')
  await expect(page).toHaveURL(/home/)
})

test('a stored name that ends in a blank is no other name', async ({ page, backend }) => {
  const { patients } = backend.state
  const chosen = patients.find(({ name }) => name === '测试患者丙')!
  chosen.name = '测试患者丙 '
  const before = patients.length
  await page.goto(`${WIZARD}?stepNum=1`)
  await page.getByPlaceholder(PATIENT).fill('测试患者丙')
  await page.getByPlaceholder(PATIENT).press('Enter')
  await page.getByRole('button', { name: '测试患者丙' }).click()
  await tap(page, '下一步')
  await expect(page.getByText('牙齿不齐')).toBeVisible()
  expect([patients.length, backend.state.orders.at(-1)!.info.patientId]).toEqual([before, chosen.patientId])
})

test('what is typed after a look at another app survives a reload too, for a week', async ({ page, backend }) => {
  const order = savedCase(backend)
  await page.clock.install()
  await page.goto(`${WIZARD}?orderId=${order.orderId}&stepNum=2`)
  await page.getByPlaceholder(NOTE).fill('请尽快')
  await lookAway(page)
  await page.getByPlaceholder(NOTE).fill('请尽快，谢谢')
  await page.reload()
  await expect(page.getByPlaceholder(NOTE)).toHaveValue('请尽快，谢谢')
  // The phone ends the app, which nobody needs for a while.
  await page.goto('about:blank')
  await page.clock.setSystemTime(Date.now() + 8 * 24 * 3600_000)
  await page.goto(`${WIZARD}?orderId=${order.orderId}&stepNum=2`)
  await expect(page.getByPlaceholder(NOTE)).toHaveValue('')
})

test('a draft keeps the remark of a product that has no tooth yet', async ({ page }) => {
  await page.goto('/#/create/dentureTeeth/create')
  const remark = page.getByRole('main').getByRole('textbox').last()
  await remark.fill('颜色浅一点')
  await step(page, '基本信息').click()
  await page.getByPlaceholder(PATIENT).fill('测试患者庚')
  await tap(page, '男', '暂 存')
  await press(page, '编辑')
  await step(page, '产品信息').click()
  await expect(remark).toHaveValue('颜色浅一点')
})

test('a case is saved also for who leaves while its new patient is on the way', async ({ page, backend }) => {
  const order = savedCase(backend)
  await page.clock.install()
  await page.goto('/#/components/stagingbox/stagingbox')
  await press(page, '编辑')
  await step(page, '基本信息').click()
  await page.getByPlaceholder(PATIENT).fill('测试患者新')
  await tap(page, '男')
  const arrive = backend.switches.hang(/central\/create/)
  const asked = page.waitForRequest(/central\/create/)
  await tap(page, '暂 存')
  await page.clock.runFor(1000)
  await asked
  await page.clock.runFor(11_000)
  await page.goBack()
  await expect(page).toHaveURL(/stagingbox/)
  arrive()
  const saved = () => backend.state.patients.find(({ patientId }) => patientId === order.info.patientId)
  await expect.poll(() => saved()?.name).toBe('测试患者新')
})

test('who leaves while a save is on its way finds what is stored since, not what he had typed', async ({
  page,
  backend,
}) => {
  const order = savedCase(backend)
  const info = order.stages[0].diagnosis!.diagnosisInfo as { remark?: string }
  await page.clock.install()
  await page.goto('/#/components/stagingbox/stagingbox')
  await press(page, '编辑')
  await step(page, '诊断设计').click()
  await page.getByPlaceholder(NOTE).fill('请尽快')
  const arrive = backend.switches.hang(/diagnosis\/save/)
  const asked = page.waitForRequest(/diagnosis\/save/)
  await tap(page, '暂 存')
  await asked
  await page.clock.runFor(11_000)
  await page.goBack()
  await expect(page).toHaveURL(/stagingbox/)
  const answered = page.waitForResponse(/diagnosis\/save/)
  arrive()
  await answered
  order.stages[0].diagnosis = { diagnosisInfo: { ...info, remark: '不急' } }
  await press(page, '编辑')
  await step(page, '诊断设计').click()
  await expect(page.getByPlaceholder(NOTE)).toHaveValue('不急')
})

test('what waits in another step outlives the save during which the case is left', async ({ page, backend }) => {
  await page.clock.install()
  await page.goto(WIZARD)
  await tap(page, '极光版')
  await step(page, '诊断设计').click()
  await page.getByPlaceholder(NOTE).fill('请尽快')
  await step(page, '基本信息').click()
  await page.getByPlaceholder(PATIENT).fill('测试患者未')
  await page.getByPlaceholder('请输入患者年龄').fill('30')
  const arrive = backend.switches.hang(/order\/save/)
  const asked = page.waitForRequest(/order\/save/)
  await tap(page, '男', '下一步')
  await asked
  await page.clock.runFor(11_000)
  await press(page, '返回')
  await expect(page).not.toHaveURL(/invisiblePages/)
  const answered = page.waitForResponse(/order\/save/)
  arrive()
  await answered
  await page.goto('/#/components/stagingbox/stagingbox')
  await press(page, '编辑')
  await step(page, '诊断设计').click()
  await expect(page.getByPlaceholder(NOTE)).toHaveValue('请尽快')
})

test('models that the upload page leads back with are saved on the way to another step', async ({ page, backend }) => {
  const { orderId, stages } = savedCase(backend)
  const { images } = stages[0]
  const model = { photoName: 'fileMaxilla', url: `tayuline/model/${orderId}/a.stl`, version: '1' }
  const data = { ...images, scanOrderInfo: '', imageInfoList: [...images!.imageInfoList!, model] }
  backend.state.parkedSteps.set('c1', { clinicId: 'c3', orderId, data })
  await page.goto(`${WIZARD}?orderId=${orderId}&stepNum=3&code=c1`)
  await expect(page.getByText('全景片', { exact: true })).toBeVisible()
  await step(page, '诊断设计').click()
  await expect(page.getByPlaceholder(NOTE)).toBeVisible()
  expect(stages[0].images!.imageInfoList).toContainEqual(expect.objectContaining(model))
})

test('a case waits with what was typed when the phone has thrown away the page above it', async ({ page }) => {
  await page.goto(WIZARD)
  await tap(page, '极光版', '下一步')
  await page.getByPlaceholder(PATIENT).fill('测试患者壬')
  await page.getByPlaceholder('请输入患者年龄').fill('30')
  await tap(page, '下一步')
  await page.getByPlaceholder(NOTE).fill('请尽快')
  await tap(page, '去完善')
  await expect(page).toHaveURL(/preferences/)
  await page.reload()
  await press(page, '返回')

  // Another patient comes in between.
  await tap(page, '创建病例')
  // The home tab has this button too.
  await page.getByText('正畸类').waitFor()
  await shown(page).getByRole('button', { name: '隐形正畸' }).first().click()
  await tap(page, '极光版', '下一步')
  await expect(page.getByPlaceholder(PATIENT)).toHaveValue('')
  await page.goto('/#/components/stagingbox/stagingbox')
  await press(page, '编辑')
  await expect(page.getByPlaceholder(NOTE)).toHaveValue('请尽快')
})

test('a new series takes away what it does not ask, and the review lists what it asks in addition', async ({
  page,
  backend,
}) => {
  const [brand] = backend.state.brands[1] as AlignerBrand[]
  brand.brandRights!.极光版!.guideMandible = { isGuideEnabled: true, firstGMFInfo: true }
  brand.brandRights!.TEEN版!.tayuBuckle = { isEnabled: true, isUpGrade: 1 }
  const order = savedCase(backend, backend.state.patients.find(({ name }) => name === '测试患者丙')!.patientId)
  Object.assign(order.stages[0].diagnosis!.diagnosisInfo as object, { hasGMF: 1 })
  Object.assign(order.stages[0].images!, {
    ...{ postModel: true, guideMandible: true, accessory: '{"颌位重建后咬合记录":1}', expressType: 1, addressId: 1 },
    ...{ expressStartTime: '2999-01-01 09:00:00', expressEndTime: '2999-01-01 10:00:00' },
  })
  await page.goto(`${WIZARD}?orderId=${order.orderId}`)
  await tap(page, 'TEEN版', '预览提交')
  await expect(page.getByRole('main').locator('section')).toHaveText([/^诊断信息\s*棠岳扣$/])
  expect(order.info.brandSerie).toBe('TEEN版')
  expect(order.stages[0].diagnosis!.diagnosisInfo).toMatchObject({ hasGMF: null, mebrane: null, mainDesc: [1] })
  expect(order.stages[0].images).toMatchObject({
    postModel: false,
    expressStartTime: '',
    scanOrderInfo: '{"scanType":6}',
  })
})

test('answers fit the series that is stored, though a save fails on the way', async ({ page, backend }) => {
  const order = savedCase(backend, backend.state.patients.find(({ name }) => name === '测试患者丙')!.patientId)
  const { diagnosisInfo } = order.stages[0].diagnosis!
  Object.assign(diagnosisInfo as object, { hasGMF: 1 })
  await page.goto(`${WIZARD}?orderId=${order.orderId}`)
  backend.switches.refuse(/order.save/, { times: 1 })
  await tap(page, 'TEEN版', '下一步')
  await tell(page, '操作失败')
  expect(order.stages[0].diagnosis!.diagnosisInfo).toMatchObject({ hasGMF: 1, mebrane: 2 })
  backend.switches.disconnect(/diagnosis.save/, { times: 1 })
  await tap(page, '下一步')
  await lost(page)
  expect(order.info.brandSerie).toBe('TEEN版')
  await page.reload()
  await expect
    .poll(() => order.stages[0].diagnosis!.diagnosisInfo)
    .toMatchObject({ hasGMF: null, mebrane: null, mainDesc: [1] })
})

for (const [former, before, answers] of [
  ['TEEN版', { mebrane: null }, { mebrane: 1 }],
  ['全周期版', { willTarget: 1, tayuBuckle: 1 }, { willTarget: 2, tayuBuckle: null }],
] as const) {
  test(`what a colleague answers to a new series stays, though it was chosen here in vain after ${former}`, async ({
    page,
    backend,
  }) => {
    const order = savedCase(backend, backend.state.patients.find(({ name }) => name === '测试患者丙')!.patientId)
    const diagnosisInfo = order.stages[0].diagnosis!.diagnosisInfo as object
    order.info.brandSerie = former
    Object.assign(diagnosisInfo, before)
    await page.goto(`${WIZARD}?orderId=${order.orderId}`)
    backend.switches.refuse(/order.save/, { times: 1 })
    await tap(page, '极光版', '下一步')
    await tell(page, '操作失败')
    await press(page, '返回')
    await press(page, '不保存')
    await expect(page).toHaveURL(/home/)

    order.info.brandSerie = '极光版'
    Object.assign(diagnosisInfo, answers)
    await page.goto(`${WIZARD}?orderId=${order.orderId}`)
    await step(page, '诊断设计').click()
    await expect(page.getByPlaceholder(NOTE)).toBeVisible()
    expect(order.stages[0].diagnosis!.diagnosisInfo).toMatchObject(answers)
  })
}

for (const [who, phone, value] of [
  ['the same account', '13800000002', '测试患者辛'],
  ['no other one', '13800000005', ''],
] as const) {
  test(`what was typed when the sign-in expired comes back for ${who}`, async ({ page, backend }) => {
    await page.goto(WIZARD)
    await tap(page, '极光版', '下一步')
    await page.getByPlaceholder(PATIENT).fill('测试患者辛')
    backend.state.signIns.clear()
    await tap(page, '下一步')
    await signIn(page, phone)
    if (!value) {
      await expect(page).toHaveURL(/home/)
      await page.goto(`${WIZARD}?stepNum=1`)
    }
    await expect(page.getByPlaceholder(PATIENT)).toHaveValue(value)
    expect(await page.evaluate(() => JSON.stringify({ ...sessionStorage }))).not.toContain(
      value ? '测试患者甲' : '测试患者辛',
    )
  })
}
