import { expect, test, vi } from 'vitest'
import type * as host from '@/host'
import { type PageNavigation, pagesBetween } from '@/host'
import { newCheckIsPay } from '@/api/payInfo'
import { leavePayment } from '@/common/pay/afterPayment'

vi.mock('@/host', async (original) => ({ ...(await original<typeof host>()), pagesBetween: vi.fn(() => 0) }))
vi.mock('@/api/payInfo', () => ({ newCheckIsPay: vi.fn() }))
vi.mock('@/api/stage', () => {
  const names = { 7: '初诊阶段', 8: '阶段重启1', 9: '初诊阶段' }
  return { getStages: async () => ({ data: Object.entries(names).map(([id, name]) => ({ id: Number(id), name })) }) }
})

const order = { orderId: 5, type: 'home' }
const alignerPage = ['reLaunch', '/order/invisiblePages/detail/detail', order]
const newStage = ['reLaunch', '/create/invisiblePages/stageRestart/restartCreate', { orderId: 5, stageId: 8 }]
const [alipay, wechat, transfer, balance] = [0, 1, 2, 4]

test.each([
  ['a denture', 'dentureTeeth', alipay, true, ['reLaunch', '/order/detail/index', order]],
  ['several orders', 'mergePay', alipay, true, ['reLaunch', '/components/mergePay/index']],
  ['goods', 'shoppingMall', alipay, true, ['reLaunch', '/shoppingMall/orderList']],
  ['a restart from the balance', 'invisibleRestart', balance, undefined, newStage],
  ['a restart that has been paid', 'invisibleRestart', wechat, true, newStage],
  ['a restart that may have been', 'invisibleRestart', wechat, 'true', alignerPage],
  ['a restart by transfer', 'invisibleRestart', transfer, true, alignerPage],
])('the payment of %s leads on', async (_, kind, payType, paid, expected) => {
  vi.mocked(newCheckIsPay).mockResolvedValue({ code: 200, data: paid as boolean, extra: {} })
  const went: unknown[] = []
  const go = (how: string) => async (to: string, query?: object) => void went.push(how, to, ...(query ? [query] : []))
  const page = { reLaunch: go('reLaunch') } as unknown as PageNavigation
  await leavePayment(page, kind, { orderId: 5, orderPayId: 9, payType })
  expect(went).toEqual(expected)
})

test('what was open when a notice came stays below', async () => {
  vi.mocked(pagesBetween).mockReturnValueOnce(2)
  const redirectTo = vi.fn()
  await leavePayment({ redirectTo } as unknown as PageNavigation, 'mergePay', { orderId: 5, orderPayId: 9 })
  expect(redirectTo).toHaveBeenCalledWith('/components/mergePay/index', undefined, 2)
})
