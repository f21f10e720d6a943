import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { type Order, latest, move, newOrder } from '../../backend/core/orders'
import { addPatient } from '../../backend/core/patients'
import { expect, test } from './fixture'
import { stopClock, tell } from './page'

const CREATE = '/tayuline-api/order/save'
const NEW_PATIENT = '/platform-patient-api/central/create'
const SEARCH = '/platform-patient-api/central/likePatient'

const next = (page: Page) => page.getByRole('button', { name: '下一步' })
/** After a refusal the app looks whether the like is there. */
const settled = (page: Page) => expect(next(page)).toHaveAttribute('aria-busy', 'false')
const name = (page: Page) => page.getByPlaceholder('请输入诊断患者姓名')
const age = (page: Page) => page.getByPlaceholder('请输入患者年龄')

/** The basic information of a new case in the chosen series. */
async function openBasicInfo(page: Page, series = '极光版') {
  await page.goto('/#/create/invisiblePages/create/create')
  await page.getByRole('button', { name: series }).click()
  await next(page).click()
  await expect(name(page)).toBeVisible()
}

test.beforeEach(async ({ backend, page }) => {
  backend.clock.set('2027-05-06 10:00:00')
  await page.clock.install({ time: new Date('2027-05-06T10:00:00+08:00') })
  await backend.as('13800000002')
})

test('from the create tab to a saved draft, once however often the button is tapped', async ({ page, backend }) => {
  const posts = (path: string) => backend.requests.filter((one) => one.path === path).map(({ body }) => body)
  await page.goto('/#/pages/create/create')
  await page.getByRole('button', { name: '隐形正畸' }).click()
  await next(page).click()
  await tell(page, '请选择系列')
  await page.getByRole('button', { name: '极光版' }).click()
  await page.getByText('我已阅读并同意').click()
  await next(page).click()
  await tell(page, '请选择系列')
  await page.getByRole('button', { name: '极光版' }).click()
  await next(page).click()

  await next(page).click()
  await tell(page, '请选择患者')
  await page.getByPlaceholder('请输入诊断医生姓名').fill('管理员')
  await name(page).fill('测试患者甲')
  await next(page).click()
  await tell(page, '医生姓名不能包含管理员')
  await page.getByPlaceholder('请输入诊断医生姓名').fill('测试医生')
  await page.getByPlaceholder('请输入联系方式').fill('138 1234 5678')
  await next(page).click()
  await tell(page, '请输入患者年龄')
  await page.getByRole('radio', { name: '男' }).click()
  await age(page).fill('30')
  expect(posts(NEW_PATIENT)).toEqual([])

  backend.switches.refuse(NEW_PATIENT, { message: '已存在相同患者，请修改原病例或联系客服处理', times: 1 })
  await next(page).click()
  await tell(page, '已存在相同患者，请修改原病例或联系客服处理')
  await settled(page)
  expect(posts(CREATE)).toEqual([])

  backend.switches.refuse(CREATE, { message: '保存失败', times: 1 })
  await next(page).click()
  await tell(page, '保存失败')
  await settled(page)
  await next(page).dblclick()
  await expect(page.getByText('牙齿不齐')).toBeVisible()

  const patient = {
    name: '测试患者甲',
    gender: 0,
    age: 30,
    birthday: '1997-01-01',
    orderType: PRODUCT.aligner,
    series: '极光版',
  }
  expect(posts(NEW_PATIENT)).toEqual([expect.objectContaining(patient), expect.objectContaining(patient)])
  const saved = posts(CREATE)
  expect(saved).toHaveLength(2)
  expect(saved[1]).toMatchObject({
    ...{ doctorName: '测试医生', doctorMobile: '13812345678' },
    ...{ brandId: 2, brandSerie: '极光版', orderType: PRODUCT.aligner, type: 1, stageType: 1, lqgStatus: false },
    patientId: backend.state.patients.at(-1)!.patientId,
  })
  expect(backend.state.patients.filter((one) => one.name === patient.name)).toHaveLength(1)

  await page.goto('/#/pages/create/create')
  await expect(page.getByText('最近使用')).toBeVisible()
})

test('a late answer leaves alone what the user has begun since', async ({ page, backend }) => {
  const begin = async (patient: string) => {
    await page.getByRole('button', { name: '隐形正畸' }).click()
    await page.getByRole('button', { name: '极光版' }).click()
    await next(page).click()
    await name(page).fill(patient)
  }
  await page.goto('/#/pages/create/create')
  await begin('测试患者甲')
  const release = backend.switches.hang(CREATE, { times: 1 })
  await page.getByRole('button', { name: '暂 存' }).click()
  await expect.poll(() => backend.requests.some(({ path }) => path === CREATE)).toBe(true)
  // So long the phone's back key waits for the answer.
  await page.clock.runFor(10_000)
  await page.goBack()
  await begin('测试患者乙')

  const answer = page.waitForResponse((one) => one.url().endsWith(CREATE))
  release()
  await answer
  await page.clock.runFor(1000)
  await expect(page).toHaveURL(/invisiblePages\/create\/create/)
  await expect(name(page)).toHaveValue('测试患者乙')
})

test('who has been made a patient since his name was typed is offered', async ({ page, backend }) => {
  await openBasicInfo(page)
  const found = page.waitForResponse((one) => one.url().endsWith(SEARCH))
  await name(page).fill('测试患者新')
  await age(page).fill('30')
  await page.clock.runFor(500)
  await found
  await page.reload()
  const { patientId } = addPatient(backend, 'c3', { name: '测试患者新', birthday: '1997-01-01' })
  await next(page).click()
  await tell(page, '已存在相同患者')
  await page.clock.runFor(700)
  await page.getByRole('dialog', { name: '选择患者' }).getByText('测试患者新').click()
  await next(page).click()
  await expect.poll(() => backend.state.orders.at(-1)!.info.patientId).toBe(patientId)
})

test('a known patient is offered also where the page was thrown away as soon as he was named', async ({ page }) => {
  await openBasicInfo(page)
  await page.getByRole('radio', { name: '女' }).click()
  await age(page).fill('30')
  await name(page).fill('测试患者丙')
  await page.reload()
  await page.getByRole('dialog', { name: '选择患者' }).getByText('测试患者丙').click()
  await expect(age(page)).toHaveValue('29')
})

test('so is one whose name came with a scan, before he is made again', async ({ page, backend }) => {
  const { orderId, stages } = newOrder(backend, 'c3', PRODUCT.appliance)
  stages[0].images = {
    scanOrderInfo: JSON.stringify({ patientName: '测试患者丙', patientSex: 'male', patientAge: 30 }),
  }
  await page.goto(`/#/create/removeAppliance/create?orderId=${orderId}&step=basics`)
  await expect(name(page)).toHaveValue('测试患者丙')
  await next(page).click()
  await page.getByRole('button', { name: '测试患者丙' }).click()
  await expect(age(page)).toHaveValue('29')
})

test('a patient is found while the name is typed, and shown once nothing is being written', async ({
  page,
  backend,
}) => {
  await openBasicInfo(page)
  const searches = () =>
    backend.requests.filter(({ path }) => path === SEARCH).map(({ body }) => (body as { condition: string }).condition)
  const list = page.getByRole('heading', { name: '选择患者' })

  const release = backend.switches.hang(SEARCH, { times: 1 })
  await name(page).fill('测试')
  await page.clock.runFor(500)
  await expect.poll(searches).toEqual(['测试'])
  await name(page).fill('测试患者新')
  release()
  await page.clock.runFor(500)
  await expect.poll(searches).toEqual(['测试', '测试患者新'])
  await expect(name(page)).toHaveValue('测试患者新')
  await expect(list).toBeHidden()
  const find = async (patient: string) => {
    const answer = page.waitForResponse((one) => one.url().endsWith(SEARCH))
    await name(page).fill(patient)
    await page.clock.runFor(500)
    return answer
  }
  await find('测试患者')
  await expect(list).toBeHidden()
  await page.getByRole('radio', { name: '女' }).click()
  await page.clock.runFor(100)
  await expect(page.getByRole('radio', { name: '女' })).toBeChecked()
  await expect(list).toBeVisible()
  await page.goBack()
  await expect(list).toBeHidden()

  // Nor does it lie over the sheet of the next field.
  await find('测试患者')
  await page.getByRole('button', { name: '请选择患者出生日期' }).click()
  await page.clock.runFor(500)
  await expect(page.getByRole('dialog', { name: '出生日期' })).toBeVisible()
  await expect(list).toBeHidden()
  await page.goBack()
  await page.clock.runFor(500)
  await expect(list).toBeVisible()
  await page.goBack()
  await expect(list).toBeHidden()

  // What is found late doesn't come between the user and the next field.
  const releaseLate = backend.switches.hang(SEARCH, { times: 1 })
  const late = find('测试患者丙')
  await expect.poll(searches).toHaveLength(5)
  await age(page).click()
  await page.clock.runFor(100)
  releaseLate()
  await late
  await age(page).pressSequentially('35')
  await expect(age(page)).toHaveValue('35')
  await expect(list).toBeHidden()
  await next(page).click()
  await page.getByRole('button', { name: '测试患者丙' }).click()
  await expect(list).toBeHidden()
  await expect(age(page)).toHaveValue('29')
  expect(backend.requests.map(({ path }) => path)).not.toContain(NEW_PATIENT)

  // Another name is another patient, who must not get the phone of the first.
  await name(page).fill('测试患者新')
  await next(page).click()
  await expect(page.getByText('牙齿不齐')).toBeVisible()
  const made = backend.state.patients.at(-1)
  expect(made).toMatchObject({ name: '测试患者新', birthday: '1998-03-12', mobile: '' })

  // Nobody is offered himself whose name is only shortened.
  await page.getByRole('button', { name: '上一步' }).click()
  await name(page).fill('患者新')
  await next(page).click()
  await expect(page.getByText('牙齿不齐')).toBeVisible()
  expect([made?.name, backend.state.patients.at(-1)]).toEqual(['患者新', made])
})

test('who goes on with his last characters still open is offered the patient whom he has named', async ({
  page,
  backend,
}) => {
  await openBasicInfo(page)
  const keyboard = await page.context().newCDPSession(page)
  const compose = (text: string) =>
    keyboard.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length })
  const phone = page.getByPlaceholder('请输入联系方式')
  await phone.fill('')
  await compose('１３８ ')
  await expect(phone).toHaveValue('１３８ ')
  await age(page).click()
  await expect(phone).toHaveValue('138')
  await compose('３０')
  await expect(age(page)).toHaveValue('３０')
  await name(page).click()
  await expect(age(page)).toHaveValue('30')

  await compose('测试患者丙')
  await next(page).click()
  await page.getByRole('button', { name: '测试患者丙' }).click()
  await expect(age(page)).toHaveValue('29')
  await next(page).click()
  await expect(page.getByText('牙齿不齐')).toBeVisible()
  expect(backend.requests.map(({ path }) => path)).not.toContain(NEW_PATIENT)
})

test('what is known of a patient without a name waits for the name', async ({ page, backend }) => {
  await openBasicInfo(page)
  await page.getByRole('radio', { name: '女' }).click()
  await age(page).fill('30')
  await page.getByRole('button', { name: '系列选择' }).click()
  await tell(page, '已为您自动暂存')
  await page.getByRole('button', { name: '基本信息' }).click()
  await name(page).fill('测试患者己')
  await next(page).click()
  await expect(page.getByText('牙齿不齐')).toBeVisible()
  expect(backend.state.patients.at(-1)).toMatchObject({ name: '测试患者己', gender: 1, birthday: '1997-01-01' })
})

for (const isAtSeries of [true, false]) {
  test(`a new case whose choices are saved is left unasked, at its series: ${isAtSeries}`, async ({ page }) => {
    await openBasicInfo(page)
    await page.getByRole('button', { name: '系列选择' }).click()
    await tell(page, '已为您自动暂存')
    if (!isAtSeries) {
      await page.getByRole('button', { name: '基本信息' }).click()
      await expect(name(page)).toBeVisible()
    }
    await page.getByRole('button', { name: '返回' }).click()
    await expect(page).toHaveURL(/pages\//)
  })
}

test('an age that the series is not meant for is told', async ({ page }) => {
  await openBasicInfo(page)
  const reminder = page.getByText('产品提醒')
  const type = async (years: string) => {
    await age(page).fill(years)
    await page.clock.runFor(1000)
  }
  await type('12')
  await expect(reminder).toBeHidden()
  for (const [years, product] of [
    ['8', '适用产品：TEEN版'],
    ['60', ''],
  ]) {
    await type(years)
    await expect(page.getByText(`极光版适用于12岁（含）至60岁的患者。${product}`, { exact: true })).toBeVisible()
    await page.getByRole('button', { name: '我已知晓' }).click()
    await expect(reminder).toBeHidden()
  }
  // Straight from the field to the next step.
  await stopClock(page)
  await age(page).clear()
  await age(page).pressSequentially('5')
  await next(page).click()
  await expect(reminder).toBeVisible()
})

test('a saved case is taken up again as it was left, and its doctor stays its own', async ({ page, backend }) => {
  const { patientId } = backend.state.patients.find((one) => one.name === '测试患者丙')!
  const [order] = backend.state.orders.filter(({ info }) => info.patientId === patientId) as [Order]
  move(latest(backend, order), STATUS.incomplete)
  const detail = `/tayuline-api/order/detail/${order.orderId}`

  backend.switches.refuse(detail, { message: '网络繁忙', times: 1 })
  await page.goto(`/#/create/invisiblePages/create/create?orderId=${order.orderId}&stageId=null`)
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByRole('button', { name: '极光版' })).toHaveAttribute('aria-pressed', 'true')
  await page.getByRole('button', { name: 'TEEN版' }).click()
  await next(page).click()
  await expect(name(page)).toHaveValue('测试患者丙')
  await expect(page.getByPlaceholder('请输入诊断医生姓名')).toHaveValue('测试医生乙')
  expect(order.info.brandSerie).toBe('TEEN版')
  // He is too old for it.
  await page.clock.runFor(1000)
  await page.getByRole('button', { name: '我已知晓' }).click()

  await page.getByPlaceholder('请输入诊断医生姓名').fill('代诊医生')
  await name(page).fill('测试患者改')
  await next(page).click()
  await expect(page.getByText('牙齿不齐')).toBeVisible()
  expect(order.info).toMatchObject({ doctorName: '代诊医生', brandSerie: 'TEEN版', patientId })
  expect(backend.state.patients.find((one) => one.patientId === patientId)).toMatchObject({
    name: '测试患者改',
    mobile: '13900000003',
  })

  // Nothing was changed on this step, so nobody is asked.
  await page.getByRole('button', { name: '返回' }).click()
  await page.getByRole('button', { name: '创建病例' }).click()
  // The home tab has this button too.
  await page.getByText('最近使用').waitFor()
  await page.locator('.page-layer:not([inert])').getByRole('button', { name: '隐形正畸' }).last().click()
  await page.getByRole('button', { name: '极光版' }).click()
  await next(page).click()
  await expect(page.getByPlaceholder('请输入诊断医生姓名')).toHaveValue('测试医生乙')
  await expect(name(page)).toHaveValue('')
})

test('a patient that was entered is not lost by the back arrow', async ({ page, backend }) => {
  await page.goto('/#/create/invisiblePages/create/create?stepNum=1')
  await name(page).fill('测试患者新')
  await page.getByRole('button', { name: '返回' }).click()
  await page.getByRole('button', { name: '保存', exact: true }).click()
  await expect(page).toHaveURL(/#\/pages\/home\/home$/)
  expect(backend.state.patients.at(-1)).toMatchObject({ name: '测试患者新' })
})

test('the agreement comes before the wizard; the introduction leads into it with its series', async ({
  page,
  backend,
}) => {
  backend.state.orderTypes.remindTypes = [1]
  await page.goto('/#/pages/create/create')
  await expect.poll(() => backend.requests.some(({ path }) => path.endsWith('/order/name'))).toBe(true)
  await page.getByRole('button', { name: '隐形正畸' }).click()
  await page.getByText('我已阅读并同意授权变更').click()
  await page.getByRole('button', { name: '我已知晓并同意' }).click()
  await tell(page, '请阅读产品协议并勾选')
  await page.getByText('我已阅读并同意授权变更').click()
  await page.getByRole('button', { name: '我已知晓并同意' }).click()
  await expect(page).toHaveURL(/#\/create\/invisiblePages\/create\/create$/)
  expect(backend.requests.map(({ path }) => path)).toContain('/tenant-api/account/tayuProtocolConfirm')

  await page.goBack()
  await page.getByRole('button', { name: '产品介绍' }).first().click()
  await page.getByRole('dialog').getByRole('button', { name: '隐形正畸' }).click()
  await expect(page).toHaveURL(/#\/create\/quickCreate\/quickGuide\?orderType=1$/)
  await page.getByRole('button', { name: 'TEEN版' }).click()
  await page.getByRole('button', { name: '立即下单' }).click()
  await expect(page.getByRole('button', { name: 'TEEN版' }).last()).toHaveAttribute('aria-pressed', 'true')
})

test('the create tab: recent products, ordering by photo, banners', async ({ page, backend }) => {
  backend.state.createBanners = [{ picture: 'static/createBanner.png', url: '/order/retainer/create' }]
  await page.addInitScript(() => {
    localStorage.setItem('recentUsedList', JSON.stringify([{ orderType: 2, orderTypeName: 'vazu', brandId: 4 }]))
    sessionStorage.setItem('orderId', '"5"')
  })
  const leads = async (button: string, to: RegExp) => {
    await page.getByRole('button', { name: button }).first().click()
    await expect(page).toHaveURL(to)
    expect(await page.evaluate(() => sessionStorage.getItem('orderId'))).not.toBe('"5"')
    await page.goBack()
    await expect(page).toHaveURL(/pages\/create\/create$/)
  }
  await page.goto('/#/pages/create/create')
  await leads('活动1', /#\/createB\/retainer\/create$/)
  await leads('拍照下单', /#\/create\/dentureTeeth\/create\?createType=quick$/)
  await leads('vazu', /#\/create\/dentureTeeth\/create\?brandId=4$/)

  await page.getByRole('button', { name: '产品介绍' }).first().click()
  await page.getByRole('dialog').getByRole('button', { name: '固定义齿' }).click()
  await page.getByRole('button', { name: '快捷拍照下单' }).click()
  await expect(page).toHaveURL(/#\/create\/dentureTeeth\/create\?createType=quick$/)
  await page.goBack()
  await page.goBack()

  await page.getByRole('button', { name: '清除' }).click()
  await expect(page.getByText('确定要清除最近使用记录吗？')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('最近使用')).toBeHidden()
})

test('a chosen address asks for waiting parcels only where models are mailed with the case', async ({
  page,
  backend,
}) => {
  for (const [asker, reminders] of [
    ['dentureTeethOverAgain', 1],
    ['dentureTryOnFeedback', 1],
    ['removeApplianceOverAgain', 1],
    ['removeDenture', 2],
  ] as const) {
    await page.goto('/#/pages/create/create')
    await page.goto(`/#/components/selectaddress/selectaddress?type=${asker}`)
    await page.getByRole('button', { name: /丙门诊/ }).click()
    await expect(page).toHaveURL(/#\/pages\/create\/create$/)
    expect(backend.requests.filter(({ path }) => path.endsWith('/modelSend/sendRemind'))).toHaveLength(reminders)
  }
})

test('an account without a clinic is led to one', async ({ page, backend }) => {
  await backend.as('13800000003')
  await page.goto('/#/pages/create/create')
  await page.getByRole('button', { name: '申请关联' }).click()
  await expect(page).toHaveURL(/#\/components\/associated\/associated$/)
})

test("the phone's back key saves nobody a second time who is offered at that moment", async ({ page, backend }) => {
  await openBasicInfo(page)
  await page.getByRole('radio', { name: '男' }).click()
  await age(page).fill('30')
  const found = page.waitForResponse((one) => one.url().endsWith(SEARCH))
  await name(page).fill('测试患者丙')
  await page.goBack()
  await page.clock.runFor(500)
  await found
  await page.clock.runFor(200)
  await expect(page.getByText('选择患者', { exact: true })).toBeAttached()
  await page.getByRole('button', { name: '保存', exact: true }).click()
  await page.getByRole('button', { name: '测试患者丙' }).click()
  await expect(age(page)).toHaveValue('29')
  expect(backend.requests.map(({ path }) => path)).not.toContain(NEW_PATIENT)
})
