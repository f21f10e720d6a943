import { beforeEach, expect, it, vi } from 'vitest'
import * as host from '@/host'
import type { Answer } from '@/api/requst'
import { settleRefusal } from '@/refusals'

vi.mock('@/host', async (original) => ({
  ...(await original<typeof host>()),
  getCurrentPages: vi.fn(),
  isSending: vi.fn(() => false),
  isTabPage: (route: string) => route.startsWith('pages/'),
  showModal: vi.fn(async () => true),
  navigateTo: vi.fn(),
  redirectTo: vi.fn(),
  reLaunch: vi.fn(),
}))

const went = () => [...vi.mocked(host.navigateTo).mock.calls, ...vi.mocked(host.redirectTo).mock.calls]
const lookAt = (route: string) =>
  vi.mocked(host.getCurrentPages).mockReturnValue([{ route, query: {}, fullPath: `/${route}` }])

beforeEach(() => {
  vi.clearAllMocks()
  lookAt('pages/home/home')
})

const uncertified = { code: 1, message: '您的账号未认证，请认证后重试！' }

it.each([
  [
    { code: 60012, message: '已有订单', extra: { orderType: 2, orderId: 9 } },
    true,
    ['/order/detail/index', { orderId: 9, type: 'home' }],
  ],
  [uncertified, true, ['/components/myclinic/myclinic']],
  [{ code: 40013, message: '请授权', data: { pexId: 'x9' } }, false, ['/login/pexLogin/pexLogin']],
  [{ code: 500, message: '保存失败' }, false, undefined],
])('%o says all: %s, and leads to %o', async (refusal, saysAll, way) => {
  expect(settleRefusal(refusal as Answer, { token: 't', page: '/pages/home/home' })).toBe(saysAll)
  await vi.waitFor(() => expect(went()).toEqual(way ? [way] : []))
  if ('data' in refusal) expect(host.getStorage('pexLoginData')).toEqual({ ...refusal.data, token: 't' })
})

it.each([
  ['gives way when it is refused while it loads', '/components/lotteryCode', false, host.redirectTo],
  ['stays below when something was sent from it', '/components/lotteryCode', true, host.navigateTo],
  ['stays below when the page before it is refused late', '/components/points/accountPoint', false, host.navigateTo],
])('a page %s', async (_, page, sends, how) => {
  lookAt('components/lotteryCode')
  vi.mocked(host.isSending).mockReturnValue(sends)
  settleRefusal(uncertified as Answer, { token: 't', page })
  await vi.waitFor(() => expect(how).toHaveBeenCalledExactlyOnceWith('/components/myclinic/myclinic'))
})

it.each([
  ['components/preferences/preferences', true],
  ['shoppingMall/productDetail', false],
  ['pages/mall/index', false],
])('without a sign-in, %s leads to one: %s', (route, leads) => {
  lookAt(route)
  expect(settleRefusal({ code: 500, message: 'token 不能为空' } as Answer, { token: '' })).toBe(true)
  expect(vi.mocked(host.reLaunch).mock.calls).toEqual(leads ? [['login/login/login']] : [])
})
