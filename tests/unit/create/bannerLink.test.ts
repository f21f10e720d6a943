import { beforeEach, expect, it, vi } from 'vitest'
import * as host from '@/host'
import { openBanner } from '@/common/caseEntry/bannerLink'
import { PRODUCT } from '@/domain/products'

const page = { ...host, isShown: () => true }

vi.mock('@/host', async (original) => ({
  ...(await original<typeof host>()),
  navigateTo: vi.fn(),
  openPage: vi.fn(),
  callPartnerHost: vi.fn(),
}))

const startCase = vi.fn(async () => {})

beforeEach(() => {
  vi.clearAllMocks()
  host.partnerStart.value = false
})

const RECHARGE = '/components/clinicData/recharge?type=account'

it.each([
  ['', []],
  ['/order/sportsBraces/create', [startCase, { orderType: PRODUCT.sportsBraces }, {}]],
  ['create/dentureTeeth/create?createType=quick', [startCase, { orderType: PRODUCT.denture }, { createType: 'quick' }]],
  ['/order/videoArticle/articledetails?id=1', [host.openPage, '/components/videoArticle/articledetails?id=1']],
  ['/pages/mall/index', [host.openPage, '/pages/mall/index']],
  [RECHARGE, [host.openPage, RECHARGE]],
  [
    'https://a.example/x?b=1&c=2',
    [host.navigateTo, '/components/webview/index', { src: 'https://a.example/x?b=1&c=2' }],
  ],
])('the banner link "%s"', async (link, [opener, ...args]) => {
  await openBanner(page, link, startCase)
  const calls = [startCase, host.openPage, host.navigateTo].flatMap((one) => vi.mocked(one).mock.calls)
  expect(calls).toEqual(opener ? [args] : [])
  if (opener) expect(opener).toHaveBeenCalledOnce()
})

it.each([RECHARGE, '/components/clinicData/recharge'])('leaves %s to the app that carries this one', async (link) => {
  host.partnerStart.value = true
  await openBanner(page, link, startCase)
  expect(host.openPage).not.toHaveBeenCalled()
  expect(host.callPartnerHost).toHaveBeenCalledWith(expect.objectContaining({ type: 'webJump' }))
})
