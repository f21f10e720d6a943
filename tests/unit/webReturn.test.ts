import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import * as host from '@/host'
import { getStages } from '@/api/stage'
import { payOrder } from '@/common/pay/payOrder'
import { getH5Message } from '@/common/webReturn/returnMessage'
import { toPayment } from '@/common/wizard/submitted'
import type { OpenCase } from '@/common/wizard/useOpenCase'
import { launch } from '@/launch'
import { useDesignStore } from '@/store/design'
import { config } from '@/utils/config'
import { launchMiniProgram } from '@/utils/launchMiniProgram'
import { pexWebviewPay } from '@/utils/pexWebviewPay'

const ways = vi.hoisted(() => [] as string[])

vi.mock('@/host', async (original) => {
  const real = await original<typeof host>()
  const walk = (how: string) => async (address: string, query?: object, replace?: string) => {
    ways.push(`${replace ?? how} ${real.buildAddress(address, query as Record<string, unknown>)}`)
  }
  return {
    ...real,
    openPage: walk('open'),
    navigateTo: walk('navigate'),
    reLaunch: walk('relaunch'),
    navigateBack: async () => void ways.push('back'),
  }
})

const detail = 'redirect /order/detail/index?orderId=5&type=home'
const aligner = 'redirect /order/invisiblePages/detail/detail?orderId=5&type=home'
const miniProgram = (page: string) => `mini program pages/home/reloadPage?path=${page}&token=T`

let send: (event: host.PartnerEvent) => void
let jumps: string[]

beforeEach(() => {
  ways.length = 0
  jumps = []
  sessionStorage.clear()
  localStorage.clear()
  setActivePinia(createPinia())
  host.setStorage('token', 'T')
  host.partnerStart.value = false
  window.phoneShell = {
    getReferrerData: () => ({ token: 'P1', path: '/order/detail/index?orderId=5&type=home' }),
    onPartnerEvent: (handler) => (send = handler),
    async callPartnerHost(payload) {
      if (payload.type === 'webJump') jumps.push(payload.webViewUrl)
      if (payload.type === 'wechatAppJump') ways.push(`mini program ${payload.path}`)
    },
  }
})

type Message = Parameters<typeof getH5Message>[0]

describe('where the message of a web page leads', () => {
  it.each<[Message, string, string?]>([
    [
      { isBack: true, backType: 'detail' },
      'redirect /components/clinicData/quotaData?a=1',
      'components/clinicData/quotaData?a=1',
    ],
    [{ isBack: true }, 'redirect /pages/mall/index', '/pages/mall/index'],
    [{ isBack: true }, 'back'],
    [{ backType: 'detail', orderType: 1, orderId: 5 }, aligner],
    [{ backType: 'detail', orderType: '9', orderId: 5 }, detail],
    [{ backType: 'detail', orderType: 21, orderId: 5 }, detail],
    [{ backType: 'detail', orderType: 2, orderTypeKey: 'mergePay', orderId: 5 }, 'redirect /components/mergePay/index'],
    [{ backType: 'detail', orderType: 'mergePay' }, 'redirect /components/mergePay/index'],
    [{ backType: 'mergePay' }, 'redirect /components/mergePay/index'],
    [{ backType: 'shoppingMall', orderId: 5 }, 'redirect /shoppingMall/orderList'],
    [
      { backType: 'orderSchedule', orderId: 5, stageOrderType: 7 },
      'redirect /order/invisiblePages/detail/orderSchedule?orderId=5&stageOrderType=7',
    ],
    [
      { orderType: 'dentureTeeth', orderId: 5, payInfoId: 8, platform: 'APP-PLUS' },
      'navigate /components/confirmOrder/index?orderType=dentureTeeth&orderId=5&payInfoId=8&platform=APP-PLUS',
    ],
  ])('%j → %s', async (message, way, opener) => {
    host.setStorage('webviewurl', opener)
    await getH5Message(message, 'webView')
    expect(ways).toEqual([way])
    // None of our pages lies above the opener.
    await getH5Message(message, 'partner')
    expect(ways.slice(1)).toEqual(message.isBack ? [] : [way])
  })

  it('takes no other record for a payment', async () => {
    await getH5Message({ type: 'resize' }, 'webView')
    expect(ways).toEqual([])
  })

  it('leaves a code for the wizard, and closes only our own web view', async () => {
    await getH5Message({ backType: 'modelUpload', code: 'D7' }, 'partner')
    await getH5Message({ backType: 'snapDesign', code: 'S1' }, 'partner')
    expect([useDesignStore().tempCode, host.getStorage('snapTempCode'), ways]).toEqual(['D7', 'S1', []])
    await getH5Message({ backType: 'modelUpload', code: 'D8' }, 'webView')
    expect([useDesignStore().tempCode, ways]).toEqual(['D8', ['back']])
  })

  it('goes to the sign-in page when nobody is signed in', async () => {
    host.removeStorage('token')
    await getH5Message({ backType: 'detail', orderType: 2, orderId: 5 }, 'webView')
    expect(ways).toEqual(['relaunch /login/login/login'])
  })

  it.each<[Message, string, string]>([
    [
      { payMode: 1, backType: 'detail', orderId: 5 },
      '',
      miniProgram('/components/confirmOrder/paymentMode&payMode=1&backType=detail&orderId=5'),
    ],
    [
      { tayuvon: '1', id: 3, amount: 100, payType: 1 },
      '/components/clinicData/balanceData',
      miniProgram('/components/clinicData/recharge&type=detail&id=3&amount=100&payType=1'),
    ],
    [
      { tayuvon: 1, id: 3, payType: 1 },
      'components/clinicData/quotaData',
      miniProgram('/components/clinicData/quota&type=detail&payType=1&id=3&tayuvon=1'),
    ],
    [{ tayuvon: 1, isBack: true }, 'pages/account/account', 'redirect /pages/account/account'],
  ])('%j from the partner, opened at "%s"', async (message, opener, way) => {
    host.setStorage('webviewurl', opener)
    await getH5Message(message, 'partner')
    expect(ways).toEqual([way])
  })
})

describe('started by the partner', () => {
  beforeEach(() => {
    host.setStorage('pexToken', 'P1')
    launch({ path: 'pages/home/home', query: {} })
  })

  const settle = () => new Promise((resolve) => setTimeout(resolve))

  it('hands a payment over and comes back to the order', async () => {
    const fetched = vi.fn(async (_url: string, _options: RequestInit) => new Response('{"code":200,"data":[]}'))
    vi.stubGlobal('fetch', fetched)
    await getStages({ orderId: 5 })
    expect(fetched.mock.calls[0][1].headers).toMatchObject({ Authorization: 'T', platform: '3' })

    await payOrder({ ...host, isShown: () => true }, { orderId: 5, orderType: 'dentureTeeth', payInfoId: '' })
    const query = 'orderId=5&orderType=dentureTeeth&payInfoId=&token=T&isAli=APP-PLUS&isPex=1'
    expect(jumps).toEqual([`${config.payConfirmUrl}?${query}`])
    send({})
    await settle()
    expect(ways).toEqual([detail])
    expect([host.getStorage('payInfoParams'), host.getStorage('pexWebType')]).toEqual([undefined, undefined])

    const message = { backType: 'detail', orderTypeKey: 'mergePay', orderType: 2 }
    send({ uniObj: JSON.stringify(JSON.stringify(message)) })
    await settle()
    expect(ways.slice(1)).toEqual(['redirect /components/mergePay/index'])
  })

  it('stays where a payment was opened, whatever else has not come back', async () => {
    pexWebviewPay(config.balancePay, '', {}, 'components/clinicData/balanceData')
    await payOrder({ ...host, isShown: () => true }, { orderId: 5, orderType: 'dentureTeeth' })
    send({ uniObj: { isBack: true } })
    await settle()
    expect(ways).toEqual([])
  })

  it('has the order ready below the payment of a case that was just sent', async () => {
    const page = { ...host, isShown: () => true, redirectTo: host.navigateTo }
    const sent = { orderId: '5', orderType: 2 } as OpenCase
    await toPayment(page, sent, 'dentureTeeth', { code: 200, data: null, extra: {} })
    expect([jumps.length, ways]).toEqual([1, ['navigate /order/detail/index?orderId=5&type=home']])
  })

  it.each([
    ['Record', { orderType: 'invisibleExceedLimitStep', orderId: 5 }, aligner],
    ['details', { orderType: 'childAttachPlace', orderId: 5 }, detail],
    ['mergePay', {}, 'redirect /components/mergePay/index'],
    ['shoppingMall', { orderType: 20, orderId: 5 }, 'redirect /shoppingMall/orderList'],
    ['homeBalancePay', {}, 'redirect /pages/home/home'],
    ['', {}, 'redirect /pages/home/home'],
  ] as const)('a return without a message after "%s"', async (webType, params, way) => {
    pexWebviewPay('https://lab.example/pay', webType, params, 'pages/home/home')
    send({})
    await settle()
    expect(ways).toEqual([way])
  })

  it('leaves a payment by WeChat to the partner, who opens the mini program', () => {
    launchMiniProgram('/components/confirmOrder/paymentMode?payMode=1')
    expect(ways).toEqual([miniProgram('/components/confirmOrder/paymentMode&payMode=1')])
  })

  it('finds the models of an upload that ended without a message', async () => {
    pexWebviewPay(config.modelUploadUrl, 'modelUpload', { orderId: 12, code: 'D7' })
    send({ name: 'closed' })
    expect([useDesignStore().tempCode, ways]).toEqual(['D7', []])
  })

  it.each([
    [{ uniObj: { backType: 'detail', orderType: 2, orderId: 5 } }, 1],
    [{}, 1],
    [{ uniObj: { payMode: 1 } }, 2],
  ])('the first event %j of a return is the last that leads anywhere, or not', async (event, count) => {
    pexWebviewPay('https://lab.example/pay', 'Record', { orderType: 'dentureTeeth', orderId: 5 }, 'pages/home/home')
    for (const next of [event, {}, {}]) send(next)
    await settle()
    expect(ways).toHaveLength(count)
  })

  it('ignores events that end nothing', async () => {
    send({ name: 'resume' })
    await settle()
    expect(ways).toEqual([])
  })
})
