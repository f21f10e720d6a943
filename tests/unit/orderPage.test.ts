import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import * as host from '@/host'
import { useOrderPage } from '@/common/order/useOrderPage'
import { STATUS } from '@/domain/order/orderStatus'
import { type OrderType, PRODUCT } from '@/domain/products'
import type { OrderRecord } from '@/domain/records/order'
import { actionsOf, recordsOf } from '@/routes/order/detail/menu'
import { afterSaleRework } from '@/routes/order/detail/rework'
import { scheduleView } from './scheduleTexts'

const phone = vi.hoisted(() => ({ query: {} as host.Query, below: [] as string[], went: vi.fn() }))

vi.mock('@/host', async (original) => {
  const { buildAddress, ...rest } = await original<typeof host>()
  const go = (how: string) => (address: string | number, query?: host.QueryInput) =>
    phone.went(how, typeof address === 'string' ? buildAddress(address, query) : address)
  const page = {
    ...{ navigateTo: go('open'), redirectTo: go('replace'), switchTab: go('tab') },
    navigateBack: (count = 1) => phone.went('back', count),
  }
  return {
    ...{ ...rest, ...page, buildAddress, showToast: vi.fn() },
    ...{ onLoad: vi.fn(), onShow: vi.fn(), onUnload: vi.fn(), onPullDownRefresh: vi.fn() },
    usePage: () => ({ ...page, route: 'order/detail/index', query: phone.query }),
    getCurrentPages: () => [...phone.below, 'order/detail/index'].map((route) => ({ route })),
  }
})

beforeEach(() => {
  vi.clearAllMocks()
  sessionStorage.clear()
})

const all = '资料详情 生产信息 3D方案 付款信息'
const always = '忽略病例 备忘录'

it.each<[OrderType, string, string]>([
  [2, all, `${always} 质保卡 售后返工 生产沟通`],
  [4, '资料详情 生产信息 付款信息', `${always} 生产沟通`],
  [6, '资料详情 3D方案 付款信息', `${always} 生产沟通`],
  [8, all, `${always} 质保卡 生产沟通 阶段重启 附加生产`],
  [9, all, `${always} 质保卡 售后返工 生产沟通`],
])('an order of type %i offers "%s" and "%s"', (orderType, records, actions) => {
  const texts = (items: { text: string }[]) => items.map(({ text }) => text).join(' ')
  expect([texts(recordsOf(orderType)), texts(actionsOf(orderType, vi.fn()))]).toEqual([records, actions])
})

it.each<[string | undefined, string[], unknown[]]>([
  [undefined, [], ['tab', '/pages/orderList/orderList']],
  ['homepage', [], ['tab', '/pages/home/home']],
  ['frozenAmount', ['components/clinicData/frozenAmount', 'components/search/search'], ['back', 2]],
  ['quickOrder', ['pages/home/home'], ['replace', '/create/quickCreate/quickOrder']],
  ['coupon', ['components/myCoupon/myCoupon'], ['back', 1]],
  ['mergePay', ['components/mergePay/index'], ['back', 1]],
])('an order that was opened from %s, above %o, leads back', async (type, below, way) => {
  phone.query = { orderId: 'D1', ...(type && { type }) }
  phone.below = below
  await effectScope()
    .run(() => useOrderPage(vi.fn()))!
    .goBack()
  expect(phone.went.mock.calls).toEqual([way])
  expect(host.getStorage('Refreshnot')).toBe(type ? undefined : 'D1')
})

const refusal = '产品已超过质保期'
const appliance = { id: 3, name: '螺旋扩弓' }

/** The back-end allows a rework, or says why not. */
function laboratory(isAllowed: boolean) {
  const right = { data: isAllowed, extra: { tips: isAllowed ? '' : refusal } }
  const answers: Record<string, object> = {
    '/denture-order/showRework/5': { data: right },
    '/appliance/showRework/5': right,
    '/appliance/productInfo/5': { data: { applianceProduct: [appliance] } },
    '/removable/productInfo/5': { data: {} },
  }
  vi.stubGlobal('fetch', async (url: string) => {
    const answer = answers[url.replace('/tayuline-api', '')]
    return new Response(JSON.stringify({ code: 200, ...answer }))
  })
}

const first = { stageName: '初诊阶段', status: STATUS.rejected }

it.each<[OrderType, boolean, Partial<OrderRecord>, string | undefined]>([
  [
    2,
    true,
    { stageName: '返工阶段', status: STATUS.accepted },
    '/create/dentureTeeth/overAgain?orderId=5&isRework=true',
  ],
  [2, false, first, '/create/dentureTeeth/overAgain?orderId=5&stageId=1'],
  [2, false, { ...first, status: STATUS.accepted }, undefined],
  [7, true, {}, '/create/removeAppliance/overAgain?orderId=5&stageId=2&reworkType=afterSale'],
  [7, false, { ...first, stageName: '返工阶段' }, undefined],
])('type %i, allowed %s, %o: the after-sale rework opens %s', async (orderType, isAllowed, order, address) => {
  laboratory(isAllowed)
  const view = scheduleView([], { orderType, order: { orderId: '5', ...order } })
  // The first stage is shown, though the product was made anew since.
  view.schedule.stages.unshift({ id: 2, name: '返工阶段' })
  await afterSaleRework(view)
  expect(phone.went.mock.calls).toEqual(address ? [['open', address]] : [])
  if (!address) expect(host.showToast).toHaveBeenCalledWith(refusal)
  if (orderType === PRODUCT.appliance && address)
    expect(host.getStorage('applianceReworkProduct')).toMatchObject([{ ...appliance, checked: true, reworkItem: [] }])
})

it('opens no rework of a removable denture that the laboratory has no record of', async () => {
  laboratory(true)
  await afterSaleRework(scheduleView([], { orderType: PRODUCT.removable }))
  expect(phone.went).not.toHaveBeenCalled()
})

it.each<[Partial<OrderRecord>, string]>([
  [{ status: STATUS.designUnderWay }, '当前阶段暂未签收，无法重启'],
  [{ status: STATUS.ignored }, '请解档后再操作'],
  [{ status: STATUS.dataRefused, stageName: '阶段重启1' }, '/create/childCorrect/restartCreate?orderId=5&stageId=1'],
])("a child's treatment that stands at %o doesn't begin anew: %s", async (order, outcome) => {
  const restart = actionsOf(PRODUCT.child, vi.fn()).find(({ text }) => text === '阶段重启')!
  await restart.run(scheduleView([], { orderType: PRODUCT.child, order: { orderId: '5', ...order } }))
  const told = vi.mocked(host.showToast).mock.calls.map(([text]) => text)
  expect([...told, ...phone.went.mock.calls.map(([, address]) => address)]).toEqual([outcome])
})
