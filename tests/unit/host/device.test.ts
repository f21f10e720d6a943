import { afterEach, expect, test, vi } from 'vitest'
import {
  type CarrierSignInOptions,
  type PaymentResult,
  callPartnerHost,
  getPushClientId,
  getSystemInfo,
  isAppInstalled,
  openCarrierSignIn,
  openLiveRoom,
  openMiniProgram,
  requestPayment,
  setCashier,
} from '@/host/device'
import { toast } from '@/host/feedback'

afterEach(() => {
  delete window.phoneShell
  setCashier('')
  document.body.replaceChildren()
})

test('the native shell answers what it knows and the browser the rest', async () => {
  expect(await isAppInstalled({ package: 'com.example' })).toBe(false)
  const shell = {
    apps: ['com.example'],
    async isAppInstalled(app: { package: string }) {
      return this.apps.includes(app.package)
    },
    systemInfo: () => ({ osName: 'android', statusBarHeight: 30 }),
  }
  window.phoneShell = shell
  expect(await isAppInstalled({ package: 'com.example' })).toBe(true)
  expect(getSystemInfo()).toMatchObject({ osName: 'android', statusBarHeight: 30, windowWidth: window.innerWidth })
  expect(await requestPayment('alipay', 'order')).toEqual({ paid: false, message: '客户端未安装' })
})

test('nobody waits for a native shell that fails or says nothing', async () => {
  vi.useFakeTimers()
  const fails = () => Promise.reject(new Error())
  window.phoneShell = {
    isAppInstalled: () => new Promise(() => {}),
    ...{ getPushClientId: fails, openCarrierSignIn: fails, openLiveRoom: fails, openMiniProgram: fails },
    requestPayment: async () => ({ paid: false }) as PaymentResult,
  }
  const installed = isAppInstalled({ package: 'com.example' })
  await vi.advanceTimersByTimeAsync(3000)
  vi.useRealTimers()
  expect(await installed).toBe(false)
  expect(await getPushClientId()).toBe('')
  expect(await openCarrierSignIn({} as CarrierSignInOptions)).toMatchObject({ code: 30002 })
  expect(await requestPayment('alipay', 'order')).toEqual({ paid: false, message: '' })
  await openLiveRoom({ id: 1 })
  expect(toast.value?.text).toBe('直播打开失败，请稍后重试')
  await openMiniProgram({ id: '', path: '', type: 0 })
  expect(toast.value?.text).toBe('小程序打开失败，请稍后重试')
})

test('only the shown cashier page decides a payment', async () => {
  setCashier('https://cashier.test/pay?lab=1')
  const ended = vi.fn()
  const payment = requestPayment('wxpay', 'a=1&b=2').then(ended)
  const frame = document.querySelector('iframe')!
  expect(frame.src).toBe('https://cashier.test/pay?lab=1&provider=wxpay&order=a%3D1%26b%3D2')

  const post = (source: Window | null, origin: string, data: unknown) =>
    window.dispatchEvent(new MessageEvent('message', { source, origin, data }))
  post(window, 'https://cashier.test', { paid: true })
  post(frame.contentWindow, 'https://elsewhere.test', { paid: true })
  post(frame.contentWindow, 'https://cashier.test', 'ready')
  await Promise.resolve()
  expect(ended).not.toHaveBeenCalled()

  post(frame.contentWindow, 'https://cashier.test', { paid: false, message: '余额不足' })
  await payment
  expect(ended).toHaveBeenCalledWith({ paid: false, message: '余额不足' })
  expect(frame.isConnected).toBe(false)
})

test('a browser logs an event for the partner app without the token in it', async () => {
  const log = vi.spyOn(console, 'info').mockImplementation(() => {})
  await callPartnerHost({ type: 'webJump', webViewUrl: 'https://pay.test/?token=secret' })
  expect(log).toHaveBeenCalledOnce()
  expect(JSON.stringify(log.mock.calls)).not.toContain('secret')
})

test('a live room that is absent says so and counts as closed', async () => {
  await openLiveRoom({ id: 1 })
  expect(toast.value?.text).toContain('直播')
})
