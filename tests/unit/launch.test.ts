import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import * as host from '@/host'
import { handlePushClick, launch } from '@/launch'
import { globalData } from '@/utils/appData'
import { storeSignIn } from '@/utils/session'

vi.mock('@/host', async (original) => ({ ...(await original<typeof host>()), openPage: vi.fn() }))

beforeEach(() => {
  setActivePinia(createPinia())
  sessionStorage.clear()
  host.partnerStart.value = false
  globalData.token = undefined
  window.phoneShell = {}
  vi.stubGlobal('fetch', async () => new Response('{"code":200,"data":[]}'))
})

describe('a launch without a sign-in', () => {
  it.each([
    ['pages/mall/index', {}, 'login/login/login'],
    ['shoppingMall/productDetail', {}, undefined],
    ['pages/mall/index', { token: 'T' }, 'login/login/login'],
    ['components/makeCoupon', { id: '7' }, 'login/login/login'],
    ['components/makeCoupon', { id: '7', token: 'T' }, undefined],
  ])('on %s with %o opens %s', (path, query, opened) => {
    expect(launch({ path, query: query as host.Query })).toBe(opened)
    expect(globalData.token).toBeUndefined()
  })
})

it.each([
  ['u1', '5'],
  ['u2', undefined],
])('a browser tab that comes back while %s is signed in has kept the case %s', (currentUserId, kept) => {
  storeSignIn({ token: 't1', currentUserId: 'u1', clinicId: 'c1' })
  host.setStorage('orderId', '5')
  // Another tab writes what all of them share.
  host.setStorage('currentUserId', currentUserId)
  launch({ path: 'pages/home/home', query: {} })
  expect([host.getStorage('orderId'), host.getStorage('token')]).toEqual([kept, 't1'])
})

it.each([
  ['P1', 'ours'],
  ['P2', undefined],
])("keeps our token only for the partner's token that it was given for: %s", (partnerToken, kept) => {
  host.setStorage('token', 'ours')
  host.setStorage('pexToken', 'P1')
  window.phoneShell = { getReferrerData: () => ({ token: partnerToken, path: '/a' }) }
  expect(launch({ path: 'pages/home/home', query: {} })).toBeUndefined()
  expect(host.getStorage('token')).toBe(kept)
  expect(host.partnerStart.value).toBe(true)
  expect([globalData.token, host.getStorage('openPath')]).toEqual([partnerToken, '/a'])
})

it.each([
  ['click', 1, '/invisiblePages/detail/detail?orderId=5', ['/order/invisiblePages/detail/detail?orderId=5']],
  ['click', 1, '/order/baseEmployee/baseEmployee', ['/components/baseEmployee/baseEmployee']],
  ['click', 1, '/pages/home/home', ['/pages/home/home']],
  ['click', 2, '/pages/home/home', undefined],
  ['receive', 1, '/pages/home/home', undefined],
] as const)('a push message (%s, %i) to %s opens %o', (type, kind, path, opened) => {
  vi.mocked(host.openPage).mockClear()
  handlePushClick({ type, data: { payload: { type: kind, path } } })
  expect(vi.mocked(host.openPage).mock.calls[0]).toEqual(opened)
})
