import { beforeEach, expect, it, vi } from 'vitest'
import { parseAddress, setStorage } from '@/host'
import { webAddress } from '@/routes/components/webview/webAddress'
import { config } from '@/utils/config'

vi.hoisted(() => {
  vi.stubEnv('VITE_WEB_ROOT', 'https://lab.example')
  vi.stubEnv('VITE_WARRANTY', 'https://warranty.example/#/')
  vi.stubEnv('VITE_OBS_SERVER', 'https://files.example')
})

const own = config.payConfirmUrl
const app = 'isAli=APP-PLUS&isAppPay=appPay'

beforeEach(() => {
  sessionStorage.clear()
  setStorage('token', 'T')
  setStorage('payInfoParams', { orderId: 5, price: null, remark: 'a&b=1' })
  setStorage('pictureAnalysisParams', { orderId: 5 })
})

const shown = (query: string) => webAddress(parseAddress(`/components/webview/index?${query}`).query)

it.each([
  ['a plain page', `src=${own}`, `${own}?token=T`],
  ['a page with a query', `src=${encodeURIComponent(`${own}?a=1&b=2`)}`, `${own}?a=1&b=2&token=T`],
  ['an address that came unencoded', `src=${own}?a=1&b=2&title=x`, `${own}?a=1&b=2&token=T`],
  ['a payment', `src=${own}&pathPage=payInfo`, `${own}?${app}&orderId=5&remark=a%26b%3D1&token=T&uniApplet=false`],
  ['a viewer without parameters', `src=${own}&pathPage=modelView`, `${own}?token=T`],
  ['a pushed page', `src=${own}&pathPage=push&orderId=7`, `${own}?${app}&token=T&orderId=7&uniApplet=false`],
  [
    'a scanned page',
    `src=${own}&pathPage=qrCode&orderId=7`,
    `${own}?${app}&pathPage=qrCode&orderId=7&token=T&uniApplet=false`,
  ],
  ['a photo analysis', `src=${own}&pathPage=pictureAnalysis`, `${own}?${app}&orderId=5&token=T`],
  ['a warranty card', `src=${encodeURIComponent(config.Warranty)}&cId=A1`, `${config.Warranty}?cId=A1&isAli=APP-PLUS`],
  ['a design without data', `src=${own}&pathPage=snapDesign`, ''],
  ['no token for others', 'src=https%3A%2F%2Fother.example%2Fa%3Fb%3D1', 'https://other.example/a?b=1'],
  [
    'nor for a file that somebody has uploaded',
    'src=https%3A%2F%2Ffiles.example%2Fa.html',
    'https://files.example/a.html',
  ],
  ['no parameters for others', 'src=https%3A%2F%2Fother.example&pathPage=payInfo', 'https://other.example'],
  [
    'nor for hosts that only look like ours',
    'src=https%3A%2F%2Flab.example.other.example',
    'https://lab.example.other.example',
  ],
  ['no script', 'src=javascript%3Aalert(1)', ''],
  ['nothing that is no address', 'src=https%3A%2F%2F', ''],
])('%s', (_name, query, address) => {
  expect(shown(query)).toBe(address)
})

it('shows a PDF, also after a reload', () => {
  const viewer = 'https://lab.example/viewer?file=a'
  setStorage('pdfUrl', viewer)
  expect([shown('pathPage=pdfFile'), shown('pathPage=pdfFile')]).toEqual([viewer, viewer])
  setStorage('pdfUrl', 'javascript:alert(1)')
  expect(shown('pathPage=pdfFile')).toBe('')
})
