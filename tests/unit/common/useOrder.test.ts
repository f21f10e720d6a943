import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import * as host from '@/host'
import type { ProgressEvent } from '@/api/stage'
import { getAccessKey } from '@/common/order/programAccesKey'
import { useOrder } from '@/common/order/useOrder'

const page = { ...host, isShown: () => true }

const opened = vi.hoisted(() => {
  vi.stubEnv('VITE_WEB_ROOT', 'https://lab.example')
  vi.stubEnv('VITE_DENTURE_VIEWER', 'https://denture.example')
  return vi.fn()
})

vi.mock('@/host', async (original) => {
  const real = await original<typeof host>()
  const navigateTo = async (address: string, query?: host.QueryInput) => opened(real.buildAddress(address, query))
  return { ...real, navigateTo, usePage: () => ({ navigateTo }) }
})

type Send = (data: unknown) => void
/** Requests that wait for their answer, by path. */
let waiting: Record<string, Send>

const answer = async (path: string, data: unknown) => {
  await vi.waitFor(() => expect(Object.keys(waiting)).toContain(path))
  waiting[path](data)
  await new Promise((resolve) => setTimeout(resolve))
}

beforeEach(() => {
  vi.clearAllMocks()
  sessionStorage.clear()
  setActivePinia(createPinia())
  waiting = {}
  vi.stubGlobal('fetch', (url: string) => {
    const path = url.replace('/tayuline-api', '')
    return new Promise((resolve) => {
      waiting[path] = (data) => resolve(new Response(JSON.stringify({ code: 200, data })))
    })
  })
})

const stages = [
  { id: 1, name: '初始' },
  { id: 2, name: '返工' },
]

it('shows the newest stage first, its current state on top, and no late answer of another stage', async () => {
  const statuses = (events: ProgressEvent[]) => events.map(({ status }) => status)
  const order = useOrder({ orderId: () => 5, adaptation: statuses })
  void order.getOrderStages()
  await answer('/stealth-order/stages/5', stages)
  expect(order.stageSel.value).toEqual(stages[1])

  void order.changeStage(stages[0])
  await answer('/order/progress/5/1', { states: [{ status: 1 }, { status: 2 }], status: 21 })
  expect(order.detailList.value).toEqual([21, 2, 1])
  await answer('/order/progress/5/2', { states: [{ status: 4 }] })
  expect(order.detailList.value).toEqual([21, 2, 1])
})

it('opens payments and edits for the selected stage', async () => {
  const order = useOrder({ orderId: () => 5 })
  await order.goPay({ orderType: 2 })
  await order.goPay({ orderType: 8, programId: 3, orderPayId: 4 })
  order.stageSel.value = stages[1]
  await order.editOrder(2)
  await order.editOrder(8)
  order.stageSel.value = { id: 3, name: '重启1' }
  await order.editOrder(8)
  expect(opened.mock.calls.flat()).toEqual([
    '/components/confirmOrder/index?orderType=dentureTeeth&orderId=5',
    '/components/confirmOrder/index?orderType=childCorrect&orderId=5&programId=3&payInfoId=4',
    '/create/dentureTeeth/overAgain?orderId=5&stageId=2&isReworkStage=true',
    '/create/childCorrect/create?orderId=5&stageId=2&brandId=',
    '/create/childCorrect/restartCreate?orderId=5&stageId=3',
  ])
})

it.each([
  [1, { id: 7, doctorProgramName: '大致方案' }, { key: 'K', t: 'V', platform: 'APP-PLUS', schemeType: 'roughScheme' }],
  [2, { programId: 7, programType: 3 }, { key: 'K', t: 'V', platform: 'APP-PLUS', orderId: 5, programType: 3 }],
])('opens a plan of type %i once in its viewer', async (orderType, plan, params) => {
  void getAccessKey(page, plan, orderType, null, { orderId: 5 })
  void getAccessKey(page, plan, orderType, null, { orderId: 5 })
  await answer('/stealth-order/get-access-key/5/7', { accessKey: 'K', token: 'V' })
  expect(opened).toHaveBeenCalledOnce()
  expect(host.getStorage('modelViewParams')).toEqual(params)
})
