import { beforeEach, expect, it, vi } from 'vitest'
import { PRODUCT } from '@/domain/products'
import { findEndpoint } from '../../backend/endpoints'

const sent: { request: string; body?: unknown }[] = []
let data: unknown = []

vi.stubEnv('VITE_API', '/')
vi.stubEnv('VITE_PEX_API', '/pex-api')
vi.stubGlobal('fetch', async (address: string, { method, body }: RequestInit) => {
  sent.push({
    request: `${method} ${address.replace(/^https?:\/\/[^/]+/, '')}`,
    body: body === undefined ? undefined : JSON.parse(String(body)),
  })
  return new Response(JSON.stringify({ code: 200, data, extra: {} }))
})

const { setStorage } = await import('@/host')
const { queryAreaExpressFee } = await import('@/api/address')
const cases = await import('@/api/caseCreation')
const { archive, orderList } = await import('@/api/order')
const { checkFinalPay, placeProdOrder } = await import('@/api/production')
const { dentureordercheck } = await import('@/api/denture')
const { generalSchemeApply, getStages, payRecord } = await import('@/api/stage')
const { getApplianceReworkProdInfo } = await import('@/api/appliance')
const { checkClinicPaySetting, isOnlyAdmin } = await import('@/api/employee')
const { articleopenquery } = await import('@/api/home')
const { getDetail } = await import('@/api/labProduct')
const { list4Produce, mailOnce, updatePatientInfo } = await import('@/api/patient')

const areas = import.meta.glob<Record<string, unknown>>([
  '/src/api/*.ts',
  '!/src/api/{areas,requst,pushBinding,sendOnce}.ts',
])
// On a busy machine the first import takes longer than a test may.
const modules = await Promise.all(Object.entries(areas).map(async ([file, load]) => [file, await load()] as const))

beforeEach(() => {
  sent.length = 0
  data = []
  sessionStorage.clear()
})

it('asks the back-end only for what it knows', async () => {
  // Serves as an id, as a text and as a record with whatever field is read.
  const anything: object = new Proxy({}, { get: (_, key) => (key === Symbol.toPrimitive ? () => '7' : anything) })
  const strays: string[] = []
  for (const [file, requests] of modules) {
    for (const [name, ask] of Object.entries(requests)) {
      if (typeof ask !== 'function') continue
      sent.length = 0
      await ask(anything, anything, anything)
      const known = sent.map(({ request }) => findEndpoint(...(request.split(/[ ?]/) as [string, string])))
      if (!known.length || known.includes(undefined)) strays.push(`${file} ${name}: ${sent[0]?.request}`)
    }
  }
  expect(strays).toEqual([])
})

const T = '/tayuline-api'

it.each<[string, () => Promise<unknown>, string]>([
  ['no stage', () => payRecord({ orderId: 5, stageId: '' }), 'GET /stealth-order/list-pay-info/5'],
  ['a stage', () => payRecord({ orderId: 5, stageId: 9 }), 'GET /stealth-order/list-pay-info/5/9'],
  ['stage 0', () => payRecord({ orderId: 5, stageId: 0 }), 'GET /stealth-order/list-pay-info/5/0'],
  ['an id that leads elsewhere', () => archive({ orderId: '../a?b' }), 'POST /order/archive/..%2Fa%3Fb'],
  [
    'a remark with signs of a query',
    () => generalSchemeApply({ dataId: 1, remark: 'a&b c' }),
    'POST /stealth-order/general-program/apply/1?remark=a%26b%20c',
  ],
  ['the last instalment', () => checkFinalPay(7), 'POST /stealth-place-order/checkFinalPay?orderId=7&type=2'],
  [
    'the last instalment before production',
    () => checkFinalPay(7, 1),
    'POST /stealth-place-order/checkFinalPay?orderId=7&type=1',
  ],
  [
    'a new case',
    () => cases.orderSubmit({ orderId: 12, stageId: '', urgent: false }),
    'POST /order/submit/12?urgent=false&source=1',
  ],
  [
    "a stage with a package, in the partner's app",
    () => {
      setStorage('isPexStart', true)
      return cases.orderSubmit({ orderId: 12, stageId: 3, urgent: false, equityPackageId: 8 })
    },
    'POST /order/submit/12/3?urgent=false&source=3&equityPackageId=8',
  ],
  ['a product, for a visitor', () => getDetail(4), 'GET /brand-product/open/detail/4'],
  [
    'a product, for a clinic',
    () => {
      setStorage('token', 'secret')
      return getDetail(4)
    },
    'GET /brand-product/detail/4',
  ],
  ['appliances just received', () => getApplianceReworkProdInfo(5), 'GET /appliance/productInfo/5'],
  ['appliances in use', () => getApplianceReworkProdInfo(5, 9, true), 'GET /appliance/productInfo/5/9?afterSale=true'],
  ['a payment of anything', () => checkClinicPaySetting({}), 'POST /clinic/checkPayInfo?'],
  [
    'a payment of an order',
    () => checkClinicPaySetting({ orderType: PRODUCT.aligner, payInfoId: '', orderId: 8 }),
    'POST /clinic/checkPayInfo?orderType=1&orderId=8',
  ],
])('addresses %s', async (_, ask, request) => {
  await ask()
  expect(sent).toEqual([{ request: request.replace(' ', ` ${T}`), body: undefined }])
})

it.each<[string, () => Promise<unknown>, string, object]>([
  [
    'a patient',
    () => updatePatientInfo({ name: '王', orderId: '' }),
    '/platform-patient-api/central/update-patient',
    { name: '王', orderId: '' },
  ],
  [
    'the patient of an order',
    () => updatePatientInfo({ name: '王', orderId: 12 }),
    `${T}/order/update-patient-info/12`,
    { name: '王', orderId: 12 },
  ],
  [
    'a question for articles that suit clinics',
    () => articleopenquery({ pageNum: 1, ...{ suit: 2 } }),
    `${T}/article/open/query`,
    { pageNum: 1, suit: '1' },
  ],
  [
    'an acceptance, under the id in its record',
    () => dentureordercheck({ checkStatus: true, imageInfo: { orderId: '6' } }),
    `${T}/denture-order/check/6`,
    { checkStatus: true, imageInfo: { orderId: '6' } },
  ],
  [
    'a production order without what else the page keeps in it',
    () => placeProdOrder({ orderId: 5, begin: 1, end: 9, ...{ diffNum: 3 } }),
    `${T}/stealth-place-order/placeOrder`,
    { orderId: 5, begin: 1, end: 9 },
  ],
])('sends %s', async (_, ask, path, body) => {
  await ask()
  expect(sent).toEqual([{ request: `POST ${path}`, body }])
})

it.each<[string, unknown, () => Promise<{ data: unknown }>, unknown]>([
  ['a list', null, () => getStages({ orderId: 5 }), []],
  ['a page', null, () => orderList({}), { list: [] }],
  ['the number of rows', { list: [1], total: null }, () => orderList({}), { list: [1] }],
  ['the rows of a page', { list: null, total: 0 }, () => orderList({}), { list: [], total: 0 }],
  ['what parcels to a region cost', null, () => queryAreaExpressFee(3), {}],
  ['rows that are called records', { records: [7] }, () => list4Produce({ status: 1 }), { list: [7] }],
])('reads %s, though an empty one comes as null', async (_, answered, ask, read) => {
  data = answered
  expect((await ask()).data).toEqual(read)
})

it('takes nobody for the only administrator where the staff list names none', async () => {
  data = { list: [{ userId: 'u1' }, { userId: 'u2' }] }
  expect(await isOnlyAdmin('u1')).toBe(false)
})

it('knows the parcel of a lost answer from others that no courier has fetched yet', async () => {
  const row = (orderId: string) => ({ orderId, orderType: 2, expressStartTime: '2027-05-07 09:00:00' })
  const answer = fetch
  vi.stubGlobal('fetch', async (address: string, options: RequestInit) => {
    if (!address.endsWith('/delivery')) return answer(address, options)
    data = { list: [row('1'), row('2')] }
    throw new TypeError('lost')
  })
  data = { list: [row('1')] }
  const window = { expressStartTime: '2027-05-07 09:00:00', expressEndTime: '2027-05-07 10:00:00' }
  const parcel = await mailOnce({ photo: '', accessory: null, addressId: 1, list: [{ orderId: '2' }], ...window })
  expect(parcel.cases).toContainEqual({ orderId: '2', orderType: 2 })
  vi.stubGlobal('fetch', answer)
})
