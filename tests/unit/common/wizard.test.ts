import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { type VNode, defineComponent, h, nextTick, ref } from 'vue'
import type { CasePage, Submission } from '@/common/wizard/casePage'
import type { OpenCase } from '@/common/wizard/useOpenCase'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { createBackend } from '../../../backend/app'
import { newToken } from '../../../backend/core/accounts'
import { latest, move, newOrder } from '../../../backend/core/orders'
import { type Sheet, newSheet } from '../../../backend/core/sheets'

vi.stubEnv('VITE_API', '/')
const backend = createBackend()
/** The back-end does its work, and the line breaks before the answer: once for each of these, in their order. */
let lost: string[] = []
vi.stubGlobal('fetch', async (address: string, init: RequestInit) => {
  const answer = await backend.fetch(new Request(new URL(address, 'http://localhost'), init))
  if (!lost.length || !address.includes(lost[0])) return answer
  lost.shift()
  throw new TypeError('fetch failed')
})

const host = await import('@/host')
const { getOrderId } = await import('@/api/denture')
const { default: PatientStep } = await import('@/common/patient/PatientStep.vue')
const { goBackConfirmFun } = await import('@/common/wizard/leaveWizard')
const { toPayment } = await import('@/common/wizard/submitted')
const { useCasePage } = await import('@/common/wizard/useCasePage')
const { useOpenCase } = await import('@/common/wizard/useOpenCase')
const { useStep } = await import('@/common/wizard/useStep')
const { Refused } = await import('@/utils/submit')

const PAYMENT = 'components/confirmOrder/index'
const ORDER = 'order/detail/index'
const clinicId = 'c3'

/** What the steps answer, as a test has it; false: they refuse. */
const given = {
  product: {} as object | null | false,
  submission: undefined as Submission | false | undefined,
  withImplants: ref(false),
  /** The step "基本信息" is the real one. */
  asksPatient: false,
}
function orRefuse<Given>(answer: Given | false): Given {
  if (answer === false) throw new Refused()
  return answer
}
const load = vi.fn(async (_typed?: unknown) => {})
let openCase: OpenCase
let page: CasePage
let typed = ''

const step = (form: Parameters<typeof useStep>[0]) =>
  defineComponent(() => {
    useStep(form)
    return (): VNode | undefined => undefined
  })
const steps: Record<string, ReturnType<typeof step>> = {
  product: step({ load, typed: () => typed, answers: () => orRefuse(given.product) }),
  implants: step({ load: async () => {}, answers: () => ({}) }),
  basics: step({ load: async () => {}, answers: () => ({ patientId: given.withImplants.value ? '' : patient() }) }),
  review: step({
    load: async () => {},
    missing: () => [
      { title: '产品信息', step: 'product', items: [] },
      { title: '基本信息', step: 'basics', items: [{ text: '患者' }] },
    ],
    submission: () => orRefuse(given.submission),
  }),
}

const dentures = { orderType: PRODUCT.denture, recent: () => ({ orderTypeName: '固定义齿' }), newNumber: getOrderId }
let kind: Parameters<typeof useOpenCase>[0]

/** A small denture wizard: the products come first, and one answer brings a step of its own. */
const wizard = defineComponent(() => {
  const here = host.usePage()
  openCase = useOpenCase(kind)
  page = useCasePage(openCase, {
    steps: () => [
      { name: 'product', text: '产品信息', save: openCase.saveImages },
      ...(given.withImplants.value ? [{ name: 'implants', text: '种植体', save: openCase.saveImages }] : []),
      { name: 'basics', text: '基本信息', save: openCase.saveBase, quiet: true },
      { name: 'review', text: '预览提交' },
    ],
    submitted: (answer) => toPayment(here, openCase, 'dentureTeeth', answer),
  })
  return () => {
    if (page.step.value === 'basics' && given.asksPatient) return h(PatientStep, { openCase })
    return page.step.value && h(steps[page.step.value])
  }
})

const patient = () => backend.state.patients.find((one) => one.clinicId === clinicId)!.patientId
const orders = () => backend.state.orders.filter((order) => order.clinicId === clinicId)
const shownPage = () => host.getCurrentPages().at(-1)!
const told = () => document.querySelector('.toast')?.textContent
const posts = () =>
  backend.requests
    .filter(({ method, path }) => method === 'POST' && !path.includes('hold-box'))
    .map(
      ({ path, body }) => [path.split('?')[0].replace('/tayuline-api/', ''), body as Record<string, unknown>] as const,
    )

async function open(query = {}) {
  await host.reLaunch('case', query)
  await vi.waitFor(() => expect(page.step.value).toBeDefined())
}

// The DOM of the tests has no layout.
Element.prototype.scrollTo = Element.prototype.scrollIntoView = () => {}
document.body.innerHTML = '<div id="app"></div>'
await host.startPhone(
  {
    pages: {
      'pages/home/home': { tab: true },
      'pages/create/create': { tab: true },
      case: {},
      'components/stagingbox/stagingbox': {},
      [PAYMENT]: {},
      [ORDER]: {},
    },
    home: 'pages/home/home',
    tabs: [],
    component: async (route) => (route === 'case' ? wizard : defineComponent(() => () => h('p', route))),
    launch: () => undefined,
  },
  (app) => {
    app.use(createPinia())
    app.config.errorHandler = () => undefined
  },
)

beforeEach(async () => {
  setActivePinia(createPinia())
  backend.reset()
  sessionStorage.clear()
  const account = backend.state.accounts.find(({ phone }) => phone === '13800000002')!
  host.setStorage('token', newToken(backend, account.userId, clinicId))
  Object.assign(given, { product: { produceRemark: '牙' }, submission: {}, asksPatient: false })
  given.withImplants.value = false
  kind = dentures
  typed = ''
  lost = []
  vi.resetAllMocks()
  await open()
  backend.requests.length = 0
})

it('gives an order its brand before the first product is saved to it, and then no more', async () => {
  const { orderId } = openCase
  expect(orderId).toBe(orders().at(-1)!.orderId)
  await page.nextStep()
  const [[first, base], [second, images], ...more] = posts()
  expect([first, second, more]).toEqual(['order/save', 'image/image/save', []])
  const { id, series } = backend.state.brands[PRODUCT.denture][0] as { id: number; series?: string[] }
  expect(base).toMatchObject({ orderId, orderType: PRODUCT.denture, brandId: id, patientId: '', doctorName: '' })
  expect(series).toContain(base.brandSerie)
  expect(images).toMatchObject({ orderId, stageId: null, produceRemark: '牙' })

  await page.move('product')
  await vi.waitFor(() => expect(load).toHaveBeenCalledTimes(2))
  await nextTick()
  // What was only looked at is not saved.
  await page.move('basics')
  expect(posts().map(([path]) => path)).toEqual(['order/save', 'image/image/save', 'order/save'])
  expect(host.getStorage('recentUsedList')).toEqual([{ orderType: PRODUCT.denture, orderTypeName: '固定义齿' }])
})

it('keeps the patient of a case that was made as its models were mailed', async () => {
  const order = newOrder(backend, clinicId, PRODUCT.denture)
  move(latest(backend, order), STATUS.incomplete)
  Object.assign(order.info, { patientId: patient(), doctorName: '测试医生' })
  await open({ orderId: order.orderId })
  await page.nextStep()
  expect(order.info).toMatchObject({ patientId: patient(), doctorName: '测试医生', brandId: expect.any(Number) })
})

it('lets the products decide the brand of an order that has none', async () => {
  for (const brandId of [4, 3]) await openCase.brandKnown({ brandId, brandSerie: '晶透' })
  await openCase.saveImages({})
  expect(posts()).toMatchObject([
    ['order/save', { brandId: 4, brandSerie: '晶透', patientId: '' }],
    ['image/image/save', { orderId: openCase.orderId }],
  ])
  expect([openCase.brand?.id, openCase.series]).toEqual([4, '晶透'])
})

it('goes on with a case of whose payments the laboratory tells nothing yet', async () => {
  backend.switches.refuse(/list-pay-info/)
  await page.nextStep()
  expect([page.step.value, openCase.order.orderId, openCase.paid]).toEqual(['basics', openCase.orderId, false])
})

it('asks again for a number that has not come, and goes on without one where nothing is lost', async () => {
  backend.switches.refuse(/getOrderId/, { times: 2 })
  await open()
  await page.move('basics')
  expect([page.step.value, openCase.orderId, posts().map(([path]) => path)]).toEqual([
    'basics',
    null,
    ['denture-order/getOrderId', 'denture-order/getOrderId'],
  ])
  page.show('product')
  await vi.waitFor(() => expect(load).toHaveBeenCalledTimes(3))
  await page.nextStep()
  expect([page.step.value, openCase.orderId]).toEqual(['basics', orders().at(-1)!.orderId])
})

it('follows the answers with its steps', async () => {
  page.show('review')
  await vi.waitFor(() => expect(page.marks.value.map(({ status }) => status)).toEqual([1, 2, 0]))
  page.show('product')
  await vi.waitFor(() => expect(load).toHaveBeenCalledTimes(2))
  given.withImplants.value = true
  await page.nextStep()
  expect([page.step.value, page.marks.value.map(({ status }) => status)]).toEqual(['implants', [0, 0, 0, 0]])
})

it.each([
  ['saved', 'nextStep', {}, 'basics', undefined],
  ['nothing to save', 'nextStep', null, 'basics', undefined],
  ['refused', 'nextStep', false, 'product', undefined],
  ['parked', 'temporaryStorage', {}, 'product', '暂存成功'],
] as const)('leaves a step: %s', async (_name, action, answers, shown, message) => {
  given.product = answers
  await page[action]()
  expect([page.step.value, told()]).toEqual([shown, message])
  expect(posts().some(([path]) => path === 'image/image/save')).toBe(Boolean(answers))
  expect(shownPage().route).toBe(action === 'nextStep' ? 'case' : 'components/stagingbox/stagingbox')
})

it('tells of a save on the way to another step, unless the step is quiet', async () => {
  await page.move('basics')
  expect(told()).toBe('已为您自动暂存')
  host.hideToast()
  await vi.waitFor(() => page.move('product').then(() => expect(page.step.value).toBe('product')))
  expect(told()).toBeUndefined()
})

it('saves once, however often it is tapped', async () => {
  await Promise.all([page.nextStep(), page.nextStep(), page.move('review')])
  expect(posts().filter(([path]) => path === 'image/image/save')).toHaveLength(1)
  expect(page.step.value).toBe('basics')
})

it('never saves a form over stored data that has not been loaded', async () => {
  let arrive = () => {}
  load.mockReturnValue(new Promise((resolve) => (arrive = resolve)))
  await open()
  backend.requests.length = 0
  await page.move('basics')
  expect([page.step.value, posts()]).toEqual(['basics', []])

  page.show('product')
  await nextTick()
  const next = page.nextStep()
  await Promise.resolve()
  expect(posts()).toEqual([])
  arrive()
  await next
  expect([page.step.value, posts().at(-1)?.[0]]).toEqual(['basics', 'image/image/save'])
})

it('begins with the step that was chosen before the case had come', async () => {
  const arrive = backend.switches.hang(/brand\/list/)
  await host.reLaunch('case')
  await page.move('basics')
  expect([page.step.value, page.index.value]).toEqual([undefined, 1])
  arrive()
  await vi.waitFor(() => expect(page.step.value).toBe('basics'))
})

it('takes the user for the doctor, though his account comes late', async () => {
  given.asksPatient = true
  await page.nextStep()
  const arrive = backend.switches.hang(/account\/info/)
  page.show('basics')
  const next = page.nextStep()
  arrive()
  await next
  expect(told()).toBe('请选择患者')
  const doctor = document.querySelector<HTMLInputElement>('[placeholder="请输入诊断医生姓名"]')!
  expect(doctor.value).toBe('测试医生乙')
})

it('gives back what was typed and not saved, after a reload too', async () => {
  typed = '14 缺失'
  given.product = null
  await page.nextStep()
  page.show('product')
  await vi.waitFor(() => expect(load).toHaveBeenLastCalledWith('14 缺失'))
  typed = '15 缺失'
  // The page is thrown away without a word to it.
  document.dispatchEvent(new Event('visibilitychange'))
  Object.defineProperty(document, 'hidden', { value: true, configurable: true })
  document.dispatchEvent(new Event('visibilitychange'))
  const kept = sessionStorage.getItem('kept')!
  Object.defineProperty(document, 'hidden', { value: false, configurable: true })
  await host.switchTab('pages/home/home')
  sessionStorage.setItem('kept', kept)
  await open()
  await vi.waitFor(() => expect(load).toHaveBeenLastCalledWith('15 缺失'))
  expect(openCase.orderId).toBe(JSON.parse(kept)['/case case'].value.orderId)
})

it.each<[string, Submission | false | undefined, boolean, string | undefined]>([
  ['incomplete', undefined, false, '请先完善资料后再提交'],
  ['refused by the step itself', false, false, undefined],
  ['complete', {}, true, '提交成功'],
])('submits a case that is %s', async (_name, submission, isSent, message) => {
  await page.nextStep()
  host.hideToast()
  page.show('review')
  await vi.waitFor(() => expect(page.index.value).toBe(2))
  given.submission = submission
  await page.submitOrderInfo()
  expect([shownPage().route === PAYMENT, told()]).toEqual([isSent, message])
  if (isSent) expect(shownPage().query).toEqual({ orderType: 'dentureTeeth', orderId: openCase.orderId })
})

/** The laboratory has it already, and refuses it now. */
function sendElsewhere() {
  const order = backend.state.orders.find(({ orderId }) => orderId === openCase.orderId)!
  move(latest(backend, order), STATUS.submitted)
  backend.switches.refuse(/order.submit/, { message: '当前状态不能提交' })
}

it.each([
  ['the answer is lost', () => (lost = ['/order/submit/']), '提交成功', PAYMENT],
  ['another phone has sent it', sendElsewhere, '当前状态不能提交', PAYMENT],
  [
    'another phone has sent and paid it',
    () => {
      sendElsewhere()
      newSheet(backend, { clinicId, orderId: openCase.orderId!, paid: {} as Sheet['paid'] })
    },
    '当前状态不能提交',
    ORDER,
  ],
])('leads on from a submission that has arrived when %s', async (_name, fail, message, route) => {
  await page.nextStep()
  page.show('review')
  await nextTick()
  fail()
  await page.submitOrderInfo()
  expect([shownPage().route, told()]).toEqual([route, message])
})

it('stays where a submission has come to nothing', async () => {
  await page.nextStep()
  page.show('review')
  await nextTick()
  backend.switches.disconnect(/order.submit/)
  await expect(page.submitOrderInfo()).rejects.toThrow()
  expect([shownPage().route, told()]).toEqual(['case', '网络请求失败，请先检测网络！'])
})

const record = () => ({ patientId: patient(), brandId: 2, brandSerie: '极光版' })

it('goes on with the order of a lost try when the case is begun anew, and leaves older drafts alone', async () => {
  const older = newOrder(backend, clinicId, PRODUCT.aligner)
  Object.assign(older, { createTime: '2020-01-01 09:00:00', info: record() })
  move(latest(backend, older), STATUS.incomplete)
  kind = { orderType: PRODUCT.aligner }
  await open()
  const before = orders().length
  // Nor is there an answer to the question what has become of it.
  lost = ['/order/save', '/order/hold-box']
  await expect(openCase.saveBase(record())).rejects.toThrow()
  await open()
  await openCase.saveBase({ ...record(), doctorName: '测试医生' })
  expect(orders()).toHaveLength(before + 1)
  expect(orders().at(-1)).toMatchObject({ orderId: openCase.orderId, info: { doctorName: '测试医生' } })
  expect(older.info.doctorName).toBeUndefined()
})

it('knows the order from the bare id too', async () => {
  kind = { orderType: PRODUCT.aligner }
  const { orderId } = newOrder(backend, clinicId, PRODUCT.aligner)
  await open()
  backend.switches.refuse(/order.save/, { code: 200, data: orderId, times: 1 })
  await openCase.saveBase(record())
  expect([openCase.orderId, host.getStorage('orderId')]).toEqual([orderId, orderId])
})

it.each([
  ['不保存', false],
  ['保存', true],
])('asks before it leaves unsaved work behind: %s', async (answer, isSaved) => {
  typed = '14 缺失'
  const leaving = page.goBack()
  const buttons = await vi.waitFor(() => {
    const found = [...document.querySelectorAll('button')].filter(({ textContent }) => textContent?.trim() === answer)
    expect(found).toHaveLength(1)
    return found
  })
  buttons[0].click()
  await leaving
  expect(posts().some(([path]) => path === 'image/image/save')).toBe(isSaved)
  await vi.waitFor(() => expect(shownPage().route).toBe('pages/home/home'))
})

it.each([
  [false, '', 'pages/home/home'],
  [false, 'stagingbox', 'components/stagingbox/stagingbox'],
  [true, 'stagingbox', 'pages/create/create'],
])('leaves the first page, to the create tab: %s, with the origin "%s"', async (toCreateTab, origin, route) => {
  host.setStorage('tabbar', origin)
  void goBackConfirmFun({ ...host, isShown: () => true }, toCreateTab)
  await vi.waitFor(() => expect(shownPage().route).toBe(route))
  expect(host.getStorage('orderId')).toBeUndefined()
})

it('leaves without a question where nothing was changed', async () => {
  await page.nextStep()
  typed = 'stored'
  await open({ orderId: openCase.orderId })
  load.mockClear()
  page.show('review')
  await nextTick()
  page.show('product')
  await vi.waitFor(() => expect(load).toHaveBeenCalled())
  await nextTick()
  await page.goBack()
  await vi.waitFor(() => expect(shownPage().route).toBe('pages/home/home'))
})

it('makes no patient for who only looks at another step, and asks for the gender of one who is entered', async () => {
  const made = () => posts().filter(([path]) => path === '/platform-patient-api/central/create').length
  const toBasics = async () => {
    page.show('basics')
    return vi.waitFor(() => {
      const field = document.querySelector<HTMLInputElement>('[placeholder="请输入诊断患者姓名"]')!
      expect(field.closest('[style*="none"]')).toBeNull()
      return field
    })
  }
  given.asksPatient = true
  await page.nextStep()
  await toBasics()
  await page.move('product')
  expect([page.step.value, made()]).toEqual(['product', 0])

  const name = await toBasics()
  name.value = '测试患者壬'
  name.dispatchEvent(new Event('input'))
  const doctor = document.querySelector<HTMLInputElement>('[placeholder="请输入诊断医生姓名"]')!
  doctor.value = '测试医生'
  doctor.dispatchEvent(new Event('input'))
  await page.move('product')
  expect([page.step.value, told()]).toEqual(['basics', '请选择患者性别'])

  document.querySelector<HTMLElement>('[aria-label="性别"] button')!.click()
  await page.move('product')
  expect([page.step.value, made()]).toEqual(['product', 1])
  const { patientId } = backend.state.patients.at(-1)!
  expect(orders().at(-1)!.info).toMatchObject({ patientId, doctorName: '测试医生' })
})
