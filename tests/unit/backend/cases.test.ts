// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { createBackend } from '../../../backend/app'
import type { Backend } from '../../../backend/area'
import { makeBatch, shipBatch } from '../../../backend/core/batches'
import { latest, move } from '../../../backend/core/orders'
import { sendPlan } from '../../../backend/core/plans'
import { ask } from './ask'

let backend: Backend
let token: string
const tokenOf = async (account: string) => {
  const { data } = await ask(backend, 'POST /tenant-api/v1/phone-login', { body: { account, password: 'Abc12345' } })
  return data.token as string
}
beforeEach(async () => {
  backend = createBackend()
  backend.reset('2026-05-06 09:30:00')
  token = await tokenOf('13800000002')
})

const get = async (path: string, as = token) => ask(backend, `GET ${path}`, { token: as })
const post = async (path: string, body: unknown = {}, as = token) => ask(backend, `POST ${path}`, { token: as, body })

const create = (name: string, mobile = '') =>
  post('/platform-patient-api/central/create', { name, mobile, gender: 1, birthday: '1996-12-01' })

async function newCase(name = '测试患者甲') {
  const patientId = (await create(name)).data.id
  const info = {
    patientId,
    doctorName: '测试医生',
    brandId: 2,
    brandSerie: '极光版',
    orderType: PRODUCT.aligner,
    type: 1,
    stageType: 1,
  }
  return (await post('/tayuline-api/order/save', info)).data.orderId as string
}

test('a later save keeps what it does not name, and the detail knows patient and brand', async () => {
  const orderId = await newCase()
  await post('/tayuline-api/order/save', {
    orderId,
    brandSpec: '{"series":"极光版"}',
    brandSerie: 'TEEN版',
    orderType: PRODUCT.aligner,
  })
  const { data } = await get(`/tayuline-api/order/detail/${orderId}`)
  expect(data).toMatchObject({
    status: STATUS.incomplete,
    doctorName: '测试医生',
    brandName: '棠岳澈',
    brandSerie: 'TEEN版',
    patientName: '测试患者甲',
    patientGender: 1,
    patientAge: 29,
    brandSpec: { series: 'TEEN版' },
  })

  await post(`/tayuline-api/order/update-patient-info/${orderId}`, {
    patientId: data.patientId,
    name: '改名',
    gender: 0,
  })
  expect((await get(`/tayuline-api/order/detail/${orderId}`)).data).toMatchObject({
    patientName: '改名',
    patientGender: 0,
  })
})

test('a case is submitted once and spends one urgent design', async () => {
  const orderId = await newCase()
  const drafts = async () =>
    (await post('/tayuline-api/order/hold-box', { stageType: 1, pageNum: 1, pageSize: 10 })).data.list
  const rights = async () => (await get('/tayuline-api/clinic/vip/rights')).data.urgentProgram
  expect(await drafts()).toMatchObject([{ orderId, stageType: 1 }])
  const submit = () => post(`/tayuline-api/order/submit/${orderId}?urgent=true&source=1`)
  expect(await rights()).toBe(2)
  expect((await submit()).code).toBe(200)
  expect((await submit()).code).toBe(500)
  expect(await rights()).toBe(1)
  expect(await drafts()).toBeNull()
  expect((await post(`/tayuline-api/order/cancel/${orderId}`)).code).toBe(500)

  backend.lab.step(orderId, '不通过')
  expect((await submit()).code).toBe(200)
  expect(await rights()).toBe(1)
})

test('a clinic reaches no case and no patient of another', async () => {
  const orderId = await newCase()
  const { patientId } = (await get(`/tayuline-api/order/detail/${orderId}`)).data
  await post('/tayuline-api/stealth-order/diagnosis/save', { orderId, diagnosisInfo: '{"design":2}' })
  const at = latest(
    backend,
    backend.state.orders.find((one) => one.orderId === orderId)!,
  )
  const [plan, batch] = [sendPlan(at), makeBatch(at, {}, STATUS.producing)]
  shipBatch(backend, batch.id)
  move(at, STATUS.submitted)
  const { dataId } = at.stage.events.at(-1)!.remark
  await tokenOf('13800000001')
  const other = (await post('/tenant-api/v1/get-token?clinicId=c1&currentUserId=u1', {}, '')).data
  const before = structuredClone(backend.state.orders)
  const reads = [
    'order/detail',
    'stealth-order/stages',
    'stealth-order/diagnosis',
    'image/image',
    'order-pay-info/equity-packages',
    'stealth-order/program-record',
    'stealth-place-order/record',
  ]
  for (const path of reads) {
    expect(await get(`/tayuline-api/${path}/${orderId}`, other), path).toMatchObject({ code: 500, data: null })
  }
  for (const [path, body] of [
    ['order/save', { orderId, orderType: PRODUCT.aligner, doctorName: 'x' }],
    ['order/save', { patientId, orderType: PRODUCT.aligner }],
    ['stealth-order/diagnosis/save', { orderId, diagnosisInfo: '{}' }],
    ['image/image/save', { orderId, clinicId: 'c3' }],
    [`order/update-patient-info/${orderId}`, { patientId, name: 'x' }],
    [`order/submit/${orderId}`, {}],
    [`order/cancel/${orderId}`, {}],
    [`order/archive/${orderId}`, {}],
    ['order/cancelOrder', { dataId, reason: 'x' }],
    [`stealth-order/get-access-key/${orderId}/${plan.id}`, {}],
    [`stealth-place-order/confirmGoods/${batch.id}`, {}],
  ] as const) {
    expect((await post(`/tayuline-api/${path}`, body, other)).code, path).toBe(500)
  }
  expect(backend.state.orders).toEqual(before)
  expect((await get(`/platform-patient-api/central/patientInformation/${patientId}`, other)).code).toBe(500)
  expect(
    (await post('/platform-patient-api/central/likePatient', { condition: '测试患者甲' }, other)).data.list,
  ).toBeNull()
})

test("a record takes no address of another clinic, and a case's folder no file", async () => {
  const orderId = await newCase()
  const foreign = backend.state.addresses.find(({ clinicId }) => clinicId === 'c1')!
  const message = '地址不存在'
  expect(await post('/tayuline-api/image/image/save', { orderId, addressId: foreign.id })).toMatchObject({ message })

  const order = backend.state.orders.find(({ clinicId }) => clinicId === 'c1')!
  const body = new FormData()
  body.append('file', new File(['x'], 'a.png'))
  const upload = (id: string) =>
    ask(backend, `POST /tayuline-api/stealth-order/uploadFile?objectKey=tayuline/image/${id}/a.png`, { token, body })
  expect(await upload(order.orderId)).toMatchObject({ message: '病例不存在' })
  expect((await upload(orderId)).code).toBe(200)
  expect(backend.requests.at(-1)!.body).toEqual({ file: 'a.png' })
})

test('texts come back as objects, for the case as for its named stage', async () => {
  const orderId = await newCase()
  const diagnosis = `/tayuline-api/stealth-order/diagnosis/${orderId}`
  const images = `/tayuline-api/image/image/${orderId}`
  expect([(await get(diagnosis)).data, (await get(images)).data]).toEqual([{}, {}])
  const stageId = (await get(`/tayuline-api/stealth-order/stages/${orderId}`)).data[0].id

  const save = (diagnosisInfo: string) =>
    post('/tayuline-api/stealth-order/diagnosis/save', { batch: '', orderId, stageId: null, diagnosisInfo })
  await save('{"design":2,"childProduct":[]}')
  expect((await save('{"design":')).code).toBe(500)
  await post('/tayuline-api/image/image/save', {
    orderId,
    stageId: null,
    scanOrderInfo: '{"scanType":6}',
    modelChecked: [8],
  })
  for (const stage of ['', `/${stageId}`]) {
    expect((await get(diagnosis + stage)).data).toMatchObject({
      orderId,
      stageId,
      diagnosisInfo: { design: 2, childProduct: [] },
    })
    expect((await get(images + stage)).data).toEqual({
      orderId,
      stageId,
      scanOrderInfo: '{"scanType":6}',
      modelChecked: [8],
    })
  }
  expect((await get(`${images}/null`)).code).toBe(500)

  const preferences = [{ orderType: PRODUCT.aligner, content: '{"scanRod":"安特"}' }]
  await post('/tayuline-api/preference/edit', { preferences })
  await post('/tayuline-api/preference/edit', { preferences })
  expect((await get('/tayuline-api/preference')).data).toMatchObject([
    { orderType: PRODUCT.aligner, content: { scanRod: '安特' } },
  ])
})

test('a patient is the same by name, sex, birthday and phone', async () => {
  expect((await create('张三', '13911111111')).code).toBe(200)
  const father = { name: '张三', mobile: '13911111111', gender: 1, birthday: '1966-01-01' }
  expect((await post('/platform-patient-api/central/create', father)).code).toBe(200)
  const second = (await create('张三', '13922222222')).data.id
  const message = '已存在相同患者，请修改原病例或联系客服处理'
  expect(await create('张三', '13911111111')).toMatchObject({ data: null, message })
  const update = (body: object) => post('/platform-patient-api/central/update-patient', { patientId: second, ...body })
  expect((await update({ mobile: '13911111111' })).message).toBe(message)
  expect((await update({ ...father, birthday: '1967-01-01' })).code).toBe(200)
  expect((await update({ birthday: father.birthday })).message).toBe(message)
  expect((await update({ mobile: '13922222222', age: 40, birthday: '' })).code).toBe(200)
  const { data } = await post('/platform-patient-api/central/likePatient', {
    condition: '9222',
    pageNum: 1,
    pageSize: 10,
  })
  expect(data.list).toMatchObject([{ patientId: second, age: 40, mobile: '13922222222' }])
})

test('a booked courier can take the models of other cases along until it has come', async () => {
  const orderId = await newCase()
  const addressId = (await post('/tenant-api/deliveryAddress/listAddress')).data[0].id
  const remind = async (except: string) =>
    (await post('/tayuline-api/modelSend/sendRemind', { addressId, orderId: except, orderType: PRODUCT.aligner })).data
  expect(await remind(orderId)).toEqual({
    list: [{ patientName: '测试患者丙', orderId: expect.any(String) }],
    expressNo: 'SF1001',
    expressStartTime: '2026-05-07 09:00:00',
    expressEndTime: '2026-05-07 10:00:00',
  })
  expect((await post('/tayuline-api/modelSend/check-merge')).data.id).toBe(addressId)

  const window = { expressStartTime: '2026-05-06 14:00:00', expressEndTime: '2026-05-06 15:00:00' }
  await post('/tayuline-api/image/image/save', {
    orderId,
    postModel: true,
    expressType: 1,
    expressStatus: '',
    addressId,
    ...window,
  })
  expect((await remind('')).expressNo).toBe('SF1001')
  // The courier is called with the payment; nobody has to see to it.
  expect((await get(`/tayuline-api/order/detail/${orderId}`)).data.isShowPost).toBe(false)
  await post(`/tayuline-api/order/submit/${orderId}`)
  expect(await remind('')).toMatchObject({
    list: [{ orderId }],
    expressNo: expect.stringMatching(/^SF\d+$/),
    ...window,
  })

  // Refused models are sent anew, in another parcel.
  const { expressNo } = await remind('')
  backend.lab.step(orderId, '不通过')
  const { data } = await get(`/tayuline-api/image/image/${orderId}`)
  expect(data).toMatchObject({ postModel: false, expressStatus: '', expressNo: '' })
  const { list } = (await post('/tayuline-api/modelSend/list', { expressStatus: 1, pageNum: 1, pageSize: 10 })).data
  expect(list).toContainEqual(expect.objectContaining({ orderId, expressNo, received: true }))

  backend.clock.set('2026-05-07 10:00:00')
  expect(await remind('')).toEqual({})
  expect((await post('/tayuline-api/modelSend/check-merge')).data).toEqual({})
  expect((await get('/tayuline-api/modelSend/detail/SF1001')).data).toHaveLength(2)
})

test('a photo is sorted by the name that it had on the phone', async () => {
  const send = async (name: string) => {
    const body = new FormData()
    body.append('file', new File(['x'], name))
    const objectKey = `tayuline/image/5/${name.length}.jpeg`
    const { data } = await ask(backend, `POST /tayuline-api/stealth-order/uploadFile?objectKey=${objectKey}`, {
      token,
      body,
    })
    return { url: `http://localhost/files/obs/${objectKey}?version=${data.versionId}`, version: data.versionId }
  }
  const smile = await send('faceSmile.jpg')
  const lost = { url: 'http://localhost/files/obs/none.jpg', version: 'x' }
  expect((await post('/tayuline-api/image/smart-sorting', [smile, lost])).data).toEqual([
    { type: 'faceSmile', score: 0.9, version: smile.version },
  ])
})
