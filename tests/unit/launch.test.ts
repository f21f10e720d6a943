import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import * as host from '@/host'
import { handlePushClick, launch } from '@/launch'
import { globalData } from '@/utils/appData'
import { awaitsPartner, storeSignIn } from '@/utils/session'

vi.mock('@/host', async (original) => ({
  ...(await original<typeof host>()),
  openBetween: vi.fn(),
  leaveForTab: vi.fn(),
  isTabPage: (address: string) => address.startsWith('/pages/'),
  getCurrentPages: () => [{ route: 'pages/home/home', query: {}, fullPath: '/pages/home/home' }],
}))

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

describe("the phone loads the page anew under the partner's app", () => {
  const start = (token: string, path = 'pages/home/home', openPath?: string) => {
    window.phoneShell = { getReferrerData: () => ({ token, path: openPath }) }
    return launch({ path, query: {} })
  }

  beforeEach(() => {
    localStorage.clear()
    start('P1')
    storeSignIn({ token: 'ours', currentUserId: 'u1', clinicId: 'c1', pexToken: 'P1' })
    // The phone has dropped the page.
    globalData.token = undefined
  })

  it.each([
    ['P1', undefined],
    ['P2', 'pages/home/reloadPage'],
  ])('and only another partner sign-in is exchanged first: %s', (partnerToken, opened) => {
    for (let reloads = 0; reloads < 2; reloads++) expect(start(partnerToken, 'pages/create/create')).toBe(opened)
  })

  it('whoever has signed in by himself stays, until the partner starts the app anew', () => {
    start('P1')
    storeSignIn({ token: 'other', currentUserId: 'u2', clinicId: 'c2' })
    for (let reloads = 0; reloads < 2; reloads++) start('P1')
    expect([host.getStorage('token'), awaitsPartner()]).toEqual(['other', false])
    // Another browser tab has nothing of this one.
    host.removeStorage('enteredWith')
    start('P1')
    expect([host.getStorage('token'), awaitsPartner()]).toEqual([undefined, true])
  })
})

it.each([
  ['click', 1, '/invisiblePages/detail/detail?orderId=5', ['/order/invisiblePages/detail/detail?orderId=5']],
  ['click', 1, '/order/baseEmployee/baseEmployee', ['/components/baseEmployee/baseEmployee']],
  ['click', 1, '/pages/home/home', ['/pages/home/home']],
  ['click', 2, '/pages/home/home', undefined],
  ['receive', 1, '/pages/home/home', undefined],
] as const)('a push message (%s, %i) to %s opens %o', async (type, kind, path, opened) => {
  const ways = [host.openBetween, host.leaveForTab].map((way) => vi.mocked(way).mockClear())
  host.setStorage('token', 'T')
  await handlePushClick({ type, data: { payload: { type: kind, path } } })
  expect(ways.flatMap(({ mock }) => mock.calls)).toEqual(opened ? [opened] : [])
})
