import { beforeEach, expect, it, vi } from 'vitest'
import * as host from '@/host'
import { stagingBoxEditOrder } from '@/common/order/savedCase'
import { refundRows } from '@/common/pay/refundText'
import { goMallProductDetail } from '@/common/shop/mallProduct'
import { headerStatus, statusMark } from '@/domain/order/headerStatus'
import { STATUS } from '@/domain/order/orderStatus'
import { productSeriesFormat } from '@/domain/order/quickSeries'
import { PRODUCT } from '@/domain/products'

const page = { ...host, isShown: () => true }

const opened = vi.hoisted(() => vi.fn())

vi.mock('@/host', async (original) => {
  const { buildAddress, ...rest } = await original<typeof host>()
  const open = (how: string) => (address: string, query?: host.QueryInput) => opened(how, buildAddress(address, query))
  return { ...rest, buildAddress, navigateTo: open('push'), redirectTo: open('replace'), showToast: vi.fn() }
})

/** The back-end answers paths by what they contain. */
function backend(answers: Record<string, unknown>) {
  vi.stubGlobal('fetch', async (url: string) => {
    const path = Object.keys(answers).find((part) => url.includes(part))
    if (!path) throw new Error(`Nobody answers ${url}`)
    return new Response(JSON.stringify({ code: 200, data: answers[path] }))
  })
}

beforeEach(() => {
  vi.clearAllMocks()
})

const restart = '/create/invisiblePages/stageRestart/restartCreate'
const aligner = { orderId: 'A1', orderType: PRODUCT.aligner, stageId: 7 }

it.each([
  [
    { orderId: 'D1', orderType: PRODUCT.denture, stageId: 3, brandId: 9 },
    {},
    '/create/dentureTeeth/create?orderId=D1&stageId=3&brandId=9',
  ],
  [
    { ...aligner, orderType: PRODUCT.child, stageType: 2 },
    {},
    '/create/childCorrect/restartCreate?orderId=A1&stageId=7',
  ],
  [{ ...aligner, stageId: null }, {}, '/create/invisiblePages/create/create?orderId=A1&stageId='],
  [
    { ...aligner, stageType: 4, fullCycle: true },
    {},
    '/create/invisiblePages/overTreat/overTreatCreate?orderId=A1&stageId=7&isCycle=1',
  ],
  [{ ...aligner, stageType: 2 }, { getEndFirstStageId: 6 }, `${restart}?orderId=A1&stageId=7`],
  [{ ...aligner, stageType: 2 }, { getEndFirstStageId: '' }, `${restart}?orderId=A1&stageId=7`],
  [
    { ...aligner, stageType: 2 },
    { getEndFirstStageId: '7', '/diagnosis/A1/7': { diagnosisInfo: { a: 1 } } },
    '/create/invisiblePages/create/create?orderId=A1&stageId=7',
  ],
  [
    { ...aligner, stageType: 2, fullCycle: 1 },
    { getEndFirstStageId: 7, '/diagnosis/A1/7': { diagnosisInfo: { attach: null } } },
    `${restart}?endFirstStageId=7&orderId=A1&stageId=7&isCycle=1`,
  ],
  [
    { ...aligner, stageType: 2 },
    { getEndFirstStageId: 7, '/diagnosis/A1/7': {} },
    `${restart}?endFirstStageId=7&orderId=A1&stageId=7`,
  ],
])('the saved case %o goes on, with %o stored', async (saved, answers, address) => {
  backend({ 'list-pay-info': [], ...answers })
  await stagingBoxEditOrder(page, saved)
  expect(opened.mock.calls).toEqual([['push', address]])
})

it('opens a product of the shop only while it is on sale', async () => {
  backend({ 'find-shelf-status/5': true, 'find-shelf-status/6': null })
  await goMallProductDetail(page, 5)
  await goMallProductDetail(page, 5, false)
  await goMallProductDetail(page, 6)
  expect(opened.mock.calls).toEqual([
    ['push', '/shoppingMall/productDetail?productId=5'],
    ['replace', '/shoppingMall/productDetail?productId=5'],
  ])
  expect(host.showToast).toHaveBeenCalledExactlyOnceWith('商品已下架，目前暂无详情可查看，敬请谅解~')
})

it('starts quick creation with a series', async () => {
  await productSeriesFormat(page, { orderType: PRODUCT.denture, brandId: 4, brandSeries: '甲' })
  await productSeriesFormat(page, { orderType: PRODUCT.aligner, brandId: 4, brandSeries: '乙' })
  expect(opened.mock.calls.map(([, address]) => address)).toEqual([
    '/create/quickCreate/quickGuide?orderType=2&brandId=4',
    '/create/quickCreate/quickGuide?orderType=1',
  ])
  expect(host.getStorage('quickSeries')).toEqual({ brandId: 4, series: '乙' })
})

it.each([
  [{ orderType: PRODUCT.denture, status: STATUS.toAccept, stageType: 5 }, '待反馈'],
  [{ orderType: PRODUCT.denture, status: STATUS.toAccept }, '待验收'],
  [{ orderType: PRODUCT.denture, status: STATUS.postToReview }, '方案待审核'],
  [{ orderType: PRODUCT.child, status: STATUS.postToReview }, '方案设计中'],
  [{ orderType: PRODUCT.child, status: STATUS.unpaid, stageType: 2 }, '待下单'],
  [{ orderType: PRODUCT.removable, status: 66 }, '方案设计中'],
  [{ orderType: PRODUCT.sportsBraces, status: STATUS.incomplete }, '资料待完善'],
  [{ orderType: PRODUCT.sportsBraces, status: STATUS.producing }, '排产中'],
  [{ orderType: PRODUCT.sportsBraces, status: STATUS.shipped }, '已发货'],
  [{ orderType: PRODUCT.aligner, status: STATUS.plansOffered }, '-'],
])('%o is called %s at the head of its page', (order, text) => expect(headerStatus(order)).toBe(text))

it.each([
  [{ orderType: PRODUCT.aligner, status: STATUS.paid }, 'act'],
  [{ orderType: PRODUCT.denture, status: STATUS.paid }, undefined],
  [{ orderType: PRODUCT.aligner, status: STATUS.planPassed }, 'act'],
  [{ orderType: PRODUCT.aligner, status: STATUS.planPassed, fullCycle: true }, undefined],
  [{ orderType: PRODUCT.child, status: STATUS.shipped }, 'act'],
  [{ orderType: PRODUCT.denture, status: STATUS.cancelled }, 'over'],
])('%o is marked: %s', (order, mark) => expect(statusMark(order)).toBe(mark))

it.each([
  [
    { payType: 5, amount: 30, thirdPay: 20, balancePay: 10, refundWay: 2 },
    ['支付宝：￥20.00（已退还至门诊余额）', '门诊余额：￥10.00'],
  ],
  [{ payType: 3, amount: 30, refundWay: 3, balanceAmount: 0, quotaAmount: 30 }, ['账期：￥30.00']],
  [{ payType: 3, amount: 30, refundWay: 1 }, ['账期：￥30.00（已退还至账期）']],
  [{ payType: 4, amount: 30 }, ['门诊余额：￥30.00']],
  [{ payType: 7, amount: 30 }, ['找人代付：￥30.00']],
])('the refund %o went %o', (refund, rows) =>
  expect(refundRows({ orderType: PRODUCT.retainer, ...refund }).map(({ label, text }) => label + text)).toEqual(rows),
)
