// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import { type Backend, createBackend } from '../../../backend/app'
import { ask } from './ask'

let backend: Backend
let orderId: string
let post: (path: string, body?: unknown) => ReturnType<typeof ask>

beforeEach(async () => {
  backend = createBackend()
  await ask(backend, 'POST /tenant-api/v1/phone-login', { body: { account: '13800000004', password: 'Abc12345' } })
  const choose = 'POST /tenant-api/v1/get-token?clinicId=c4&currentUserId=u4'
  const token: string = (await ask(backend, choose, { body: {} })).data
  post = (path, body = {}) => ask(backend, `POST /tayuline-api/${path}`, { token, body })
  const { data } = await post('order/list4phone', { keyWords: '示例患者庚', pageNum: 1, pageSize: 10 })
  orderId = data.list[0].orderId
})

const left = async () =>
  (await post(`stealth-order/treatmentContent/${orderId}`)).data.map(({ orderType, surplus }: never) => [
    orderType,
    surplus,
  ])

test('every order of a treatment leaves less of it, until nothing is left', async () => {
  const place = async (orderType: number, products: object) =>
    (await post('stealth-order/placeOrder', { orderId, orderType, ...products })).message
  const childProduct = [{ id: 1, productName: '硅胶产品A', num: 1 }]

  expect(await left()).toEqual([
    [1, 0],
    [8, 2],
    [7, 0],
  ])
  expect(await place(7, { applianceProduct: [{ name: '扩弓器' }] })).toBe('不可超出剩余可制作数量')
  expect(await place(8, { childProduct: [{ ...childProduct[0], num: 3 }] })).toBe('不可超出剩余可制作数量')
  expect(await place(8, { childProduct })).toBe('')
  expect(await left()).toContainEqual([8, 1])

  const { data: treatments } = await post(`stealth-order/fullCycleStages/${orderId}`)
  expect(treatments.map(({ orderType }: { orderType: number }) => orderType)).toEqual([-1, 7, 1, 8])
  expect(treatments[3].applianceProduct).toMatchObject([{ productName: '硅胶产品A' }])
})
