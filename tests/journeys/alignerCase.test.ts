import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import type { Backend } from '../../backend/area'
import { latest, move, newOrder, statusOf } from '../../backend/core/orders'
import { expect, stillPage, test } from './fixture'
import { button, tap, tell } from './page'
import { VIEWS, pickPhotos } from './pickPhotos'

const WIZARD = '/#/create/invisiblePages/create/create'
const API = '/tayuline-api'

/** What the app has sent to a path, in its order. */
const sent = ({ requests }: Backend, path: string) =>
  requests.filter((one) => one.method === 'POST' && one.path.split('?')[0] === path).map(({ body }) => body)

const diagnosisInfo = {
  ...{ mainDesc: [1], target: [1], willTarget: 1, except: 1, extractTooth: 1, mebrane: 2, design: 2 },
  ...{ crowdRemovalMethod: [1], repairSpaceForSmall: 1, repairSpaceForMissing: 2, prioritizeBeautyOrFunc: 2 },
}
const images = {
  imageInfoList: VIEWS.map((photoName) => ({ photoName, url: `tayuline/image/${photoName}.png`, version: '1' })),
  ...{ imagePathId: 'p1', postModel: false, scanOrderInfo: '{"scanType":6}', modelChecked: [8] },
}

/** A saved case with all its data. */
function completeCase(backend: Backend) {
  const order = newOrder(backend, 'c3', PRODUCT.aligner)
  move(latest(backend, order), STATUS.incomplete)
  const patient = backend.state.patients.find(({ name }) => name === '测试患者丙')!
  Object.assign(order.info, { patientId: patient.patientId, doctorName: '测试医生', brandId: 2, brandSerie: '极光版' })
  Object.assign(order.stages[0], { diagnosis: { diagnosisInfo: { ...diagnosisInfo } }, images: { ...images } })
  return order
}

test.beforeEach(({ backend }) => backend.as('13800000002'))
test.afterEach(({ backend }) => {
  expect(backend.requests.filter(({ path }) => /\/(null|undefined)\b/.test(path))).toEqual([])
})

test('from the create tab to the submitted case', async ({ page, backend }) => {
  await page.goto('/#/pages/create/create')
  await button(page, '隐形正畸').click()
  await tap(page, '极光版', '下一步')
  await page.getByPlaceholder('请输入诊断医生姓名').fill('测试医生')
  await page.getByPlaceholder('请输入诊断患者姓名').fill('测试患者甲')
  await tap(page, '男')
  await page.getByPlaceholder('请输入患者年龄').fill('30')
  await tap(page, '下一步')

  await tap(page, '牙齿不齐', '排齐牙齿', '全颌', '无异常', '不拔牙', '厂家3D方案设计后再确定')
  await tap(page, '邻面去釉', '功能')
  await page.getByRole('radio', { name: '是', exact: true }).first().click()
  await page.getByRole('radio', { name: '否', exact: true }).last().click()
  await tap(page, '下一步')

  await expect(page.getByText('正面微笑照')).toBeVisible()
  await tap(page, '下一步')
  await tell(page, '请上传正面微笑照图片')
  await pickPhotos(page, VIEWS)
  await expect(page.locator('[data-drop="imagePool"] [data-photo]')).toHaveCount(10)
  await tap(page, '一键分类', '下一步')
  await tell(page, '请至少选择一种模型类型')
  await tap(page, '频泰口扫')
  await expect(page.getByText('请在口扫软件中发送至棠岳云舟')).toBeVisible()
  await tap(page, '下一步')

  await expect(page.getByRole('heading', { name: '测试患者甲' })).toBeVisible()
  await expect(page.getByRole('main').getByRole('textbox')).toHaveCount(0)
  await tap(page, '提 交')

  const { orderId, info } = backend.state.orders.at(-1)!
  await expect(page).toHaveURL(new RegExp(`#/order/invisiblePages/detail/detail\\?orderId=${orderId}&type=home$`))
  await expect(page.locator('.status')).toHaveText('待审核')

  const birthday = `${Number(backend.clock.date().slice(0, 4)) - 30}-01-01`
  expect(sent(backend, '/platform-patient-api/central/create')).toMatchObject([
    { name: '测试患者甲', gender: 0, age: 30, birthday, orderType: PRODUCT.aligner },
  ])
  const order = {
    doctorName: '测试医生',
    brandId: 2,
    brandSerie: '极光版',
    orderType: PRODUCT.aligner,
    type: 1,
    stageType: 1,
    lqgStatus: false,
  }
  expect(sent(backend, `${API}/order/save`)).toMatchObject([{ ...order, patientId: info.patientId }])
  expect(sent(backend, `${API}/stealth-order/diagnosis/save`)).toMatchObject([{ batch: '', orderId }])
  expect(backend.state.orders.at(-1)!.stages[0].diagnosis!.diagnosisInfo).toMatchObject(diagnosisInfo)
  expect(sent(backend, `${API}/stealth-order/uploadFile`)).toHaveLength(10)
  const [saved, ...more] = sent(backend, `${API}/image/image/save`) as (typeof images)[]
  expect(more).toEqual([])
  expect(saved).toMatchObject({ orderId, postModel: false, scanOrderInfo: '{"scanType":6}', modelChecked: [8] })
  expect(saved.imageInfoList.map(({ photoName }) => photoName)).toEqual(VIEWS)
  expect(backend.requests.filter(({ path }) => path.includes('/order/submit/'))).toMatchObject([
    { path: `${API}/order/submit/${orderId}?urgent=false&source=1`, body: undefined },
  ])
})

test('a parked draft is taken up again; the review says what it lacks and leads there', async ({ page, backend }) => {
  const order = completeCase(backend)
  Object.assign(order.stages[0], { diagnosis: undefined, images: undefined })
  // The laboratory need not know its stages yet.
  backend.switches.refuse(/stealth-order\/stages/)
  await page.goto(`${WIZARD}?orderId=${order.orderId}&stepNum=2`)
  await tap(page, '牙齿不齐', '暂 存')
  await tell(page, '暂存成功')
  await expect(page).toHaveURL(/#\/components\/stagingbox\/stagingbox$/)

  await button(page, '编辑').click()
  await expect(page.getByRole('button', { name: '极光版' })).toHaveAttribute('aria-pressed', 'true')
  await tap(page, '预览提交')
  await expect(page.getByText('您尚未提交以下资料，请确认资料完善后再提交')).toBeVisible()
  // The series was only looked at.
  expect(sent(backend, `${API}/order/save`)).toEqual([])
  await expect(page.getByRole('main').locator('section')).toHaveText([
    /^影像资料\s*口内外照片\s*X光片\s*数字模型\s*邮寄模型$/,
    /^诊断信息\s*主要矫治目标\s*计划矫治牙颌\s*颞下颌关节是否存在异常\s*是否接受拔牙矫正\s*方案设计$/,
  ])
  await tap(page, '提 交')
  await tell(page, '请先完善资料后再提交')
  expect(statusOf(order)).toBe(STATUS.incomplete)

  const before = backend.requests.length
  await tap(page, '主要矫治目标')
  await expect(page.getByText('牙齿不齐')).toHaveAttribute('aria-checked', 'true')
  expect(backend.requests.slice(before).filter(({ method }) => method === 'POST')).toEqual([])
})

test('the doctor whom a draft lacks is the user, as its step has shown him', async ({ page, backend }) => {
  const order = completeCase(backend)
  order.info.doctorName = ''
  await page.goto(`${WIZARD}?orderId=${order.orderId}&stepNum=1`)
  await page.getByPlaceholder('请输入诊断医生姓名').waitFor()
  await expect(page.getByPlaceholder('请输入诊断医生姓名')).toHaveValue('测试医生乙')
  await tap(page, '预览提交')
  await expect(page.getByText('测试医生乙')).toBeVisible()
  expect(order.info.doctorName).toBe('测试医生乙')
})

test('model files come from the upload page into the step as it was left', async ({ page, backend }) => {
  const order = completeCase(backend)
  order.stages[0].images = undefined
  await page.goto(`${WIZARD}?orderId=${order.orderId}&stepNum=3`)
  await pickPhotos(page, [...VIEWS, 'other'])
  const pool = page.locator('[data-drop="imagePool"] [data-photo]')
  await expect(pool).toHaveCount(11)
  await tap(page, '一键分类', '本地上传')

  const frame = page.frameLocator('iframe')
  await frame.getByRole('button', { name: '上传上下颌模型' }).waitFor()
  await stillPage(page)
  const inner = new URL(page.frames()[1].url().replace('/#/', '/'))
  const [parked] = sent(backend, `${API}/order/temp-s/${order.orderId}`)
  expect(parked).toMatchObject({ imageInfoList: [...VIEWS.map((photoName) => ({ photoName })), {}] })
  expect(Object.fromEntries(inner.searchParams)).toMatchObject({
    orderId: order.orderId,
    orderType: 'create',
    stepNum: '3',
  })
  const code = inner.searchParams.get('code')
  // What is taken out while they load does not come back with them.
  backend.switches.delay(/temp-g/, 1000)
  await frame.getByRole('button', { name: '上传上下颌模型' }).click()
  await pool.getByLabel('删除').click()
  await button(page, '确定').click()

  await expect(page.getByText(/\.stl$/)).toHaveCount(2)
  await expect(page.locator('[data-photo]').getByLabel('删除')).toHaveCount(10)
  expect(backend.requests.map(({ path }) => path)).toContain(
    `${API}/order/temp-g?orderId=${order.orderId}&code=${code}`,
  )

  await button(page, '删除下颌.stl').click()
  await expect(page.getByText('确认删除当前文件？')).toBeVisible()
  await button(page, '确定').click()
  await tap(page, '下一步')
  await tell(page, '请上传下颌模型')
  expect(sent(backend, `${API}/image/image/save`)).toEqual([])
})

test('the next case after a submitted one begins empty', async ({ page, backend }) => {
  const order = completeCase(backend)
  await page.goto(`${WIZARD}?orderId=${order.orderId}&stepNum=4`)
  await page.getByRole('checkbox', { name: /方案设计加急/ }).click()
  await button(page, '继续创建病例').dblclick()
  await expect(page.getByRole('button', { name: '极光版' })).toHaveAttribute('aria-pressed', 'false')
  expect([statusOf(order), order.urgent]).toEqual([STATUS.submitted, true])

  await tap(page, '极光版', '下一步')
  await expect(page.getByPlaceholder('请输入诊断患者姓名')).toHaveValue('')
  await page.getByPlaceholder('请输入诊断患者姓名').fill('测试患者乙')
  await page.getByPlaceholder('请输入患者年龄').fill('30')
  await tap(page, '下一步')
  await expect(page.getByText('牙齿不齐')).toBeVisible()
  expect(sent(backend, `${API}/order/save`)).toMatchObject([{ orderId: null }])
  expect(backend.state.orders.at(-1)!.orderId).not.toBe(order.orderId)
})

test('leaving asks what becomes of a change', async ({ page, backend }) => {
  const order = completeCase(backend)
  const saves = () => sent(backend, `${API}/stealth-order/diagnosis/save`).length
  const open = async (stepNum: number) => {
    await page.goto('/#/pages/create/create')
    await expect(button(page, '保持器')).toBeVisible()
    await page.goto(`${WIZARD}?orderId=${order.orderId}&stepNum=${stepNum}`)
  }
  const question = page.getByText('未保存的更改将会丢失，是否确认保存？')
  const target = page.getByText('关闭牙列间隙')

  for (const [answer, kept] of [
    ['不保存', 'false'],
    ['保存', 'true'],
  ]) {
    await open(2)
    await target.click()
    await button(page, '返回').click()
    await expect(question).toBeVisible()
    await button(page, answer).click()
    await expect(page).toHaveURL(/#\/pages\/create\/create$/)
    await open(2)
    await expect(target).toHaveAttribute('aria-checked', kept)
  }
  expect(saves()).toBe(1)

  await open(4)
  await expect(page.getByText('棠岳澈-极光版')).toBeVisible()
  await button(page, '返回').click()
  await expect(page).toHaveURL(/#\/pages\/create\/create$/)
  await expect(question).toBeHidden()
})

test('a record that has not loaded is never saved over', async ({ page, backend }) => {
  const order = completeCase(backend)
  const record = `${API}/image/image/${order.orderId}`
  backend.switches.refuse(record, { message: '网络繁忙', times: 2 })
  await page.goto(`${WIZARD}?orderId=${order.orderId}&stepNum=3`)
  await button(page, '重新加载').waitFor()
  await tap(page, '诊断设计')
  await expect(page.getByText('牙齿不齐')).toBeVisible()
  expect(order.stages[0].images).toEqual(images)

  // Nor does the review take a lost answer for missing data.
  await tap(page, '预览提交')
  await button(page, '重新加载').waitFor()
  await tap(page, '提 交')
  await expect(page).toHaveURL(/detail\/detail/)
})

test('a reload in the middle of a step, or a lost connection, loses nothing', async ({ page, backend }) => {
  await page.goto(WIZARD)
  await tap(page, '极光版', '下一步')
  await page.getByPlaceholder('请输入诊断医生姓名').fill('代诊医生')
  await page.getByPlaceholder('请输入诊断患者姓名').fill('测试患者辛')
  await page.getByPlaceholder('请输入患者年龄').fill('30')
  await tap(page, '女')
  await page.reload()
  await expect(page.getByPlaceholder('请输入诊断医生姓名')).toHaveValue('代诊医生')
  backend.switches.disconnect(`${API}/order/save`, { times: 1 })
  await tap(page, '下一步')
  await tell(page, '网络请求失败，请先检测网络！')
  await tap(page, '下一步')

  await page.getByPlaceholder('请输入补充说明，限制在500字内').fill('请尽快')
  await page.reload()
  await expect(page.getByPlaceholder('请输入补充说明，限制在500字内')).toHaveValue('请尽快')
  await tap(page, '影像资料')
  await pickPhotos(page, ['maxilla'])
  await expect(page.locator('[data-drop="imagePool"] [data-photo]')).toHaveCount(1)
  await tap(page, '频泰口扫')
  await page.reload()
  await expect(page.getByText('频泰口扫')).toHaveAttribute('aria-checked', 'true')
  await tap(page, '暂 存')
  await tell(page, '暂存成功')

  const { info, stages } = backend.state.orders.at(-1)!
  expect(info.doctorName).toBe('代诊医生')
  expect(backend.state.patients.filter(({ name }) => name === '测试患者辛')).toMatchObject([{ gender: 1 }])
  expect(stages[0]).toMatchObject({
    diagnosis: { diagnosisInfo: { remark: '请尽快' } },
    images: { imageInfoList: [{ photoName: 'imagePool' }], modelChecked: [8] },
  })
})

test('a case that opens above another one leaves each its own series', async ({ page, backend }) => {
  const above = completeCase(backend)
  Object.assign(above.info, { brandSerie: '全周期版' })
  await page.goto(WIZARD)
  await tap(page, '极光版', '下一步')
  await page.getByPlaceholder('请输入诊断患者姓名').fill('测试患者辛')
  await page.getByPlaceholder('请输入患者年龄').fill('30')

  await page.goto(`${WIZARD}?orderId=${above.orderId}&stepNum=2`)
  await expect(page.getByText('3.不良习惯')).toBeVisible()
  await page.goBack()
  await tap(page, '下一步')
  await expect(page.getByText('3.计划矫治牙颌')).toBeVisible()
  expect(sent(backend, `${API}/order/save`)).toMatchObject([{ orderId: null, brandSerie: '极光版' }])
})
