import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import * as host from '@/host'
import { openPdfPreview, pdfView } from '@/utils/phone/documents'
import { config } from '@/utils/config'

const page = { ...host, isShown: () => true }

vi.mock('@/host', async (original) => ({
  ...(await original<typeof host>()),
  navigateTo: vi.fn(),
  redirectTo: vi.fn(),
  downloadFile: vi.fn(async () => 'local'),
  openDocument: vi.fn(),
}))

const viewer = '/components/webview/index'

beforeEach(() => {
  vi.clearAllMocks()
})

afterEach(() => {
  delete window.phoneShell
})

it.each([
  ['a/b.pdf', `${config.imgUrl}a/b.pdf`],
  ['https://files.test/a.pdf', 'https://files.test/a.pdf'],
  ['https://files.test/a.pdf?e=1&sign=x%2By', 'https://files.test/a.pdf?e=1&sign=x%2By'],
])('shows the PDF %s inside the app', async (path, file) => {
  await openPdfPreview(page, path, '/order/detail/index?orderId=5')
  expect(host.navigateTo).toHaveBeenCalledWith(viewer, { pathPage: 'pdfFile' })
  expect(host.getStorage('webviewurl')).toBe('/order/detail/index?orderId=5')
  const address = new URL(host.getStorage('pdfUrl')!, 'https://app.test')
  expect(host.getStorage('pdfUrl')).toContain(`${config.pdfImg}?file=`)
  expect(Object.fromEntries(address.searchParams)).toEqual({ file })
})

it('opens invoices where the laboratory keeps them; a lost one opens nothing', async () => {
  Object.assign(config, { invoiceServices: ['https://a.test/', 'https://b.test/'], invoiceFiles: 'https://lab.test/' })
  await pdfView('https://b.test/1.pdf')
  expect(host.downloadFile).toHaveBeenCalledWith('https://lab.test/1.pdf')
  expect(host.openDocument).toHaveBeenCalledOnce()

  vi.mocked(host.downloadFile).mockRejectedValueOnce(new Error('404'))
  await pdfView('https://a.test/2.pdf')
  expect(host.openDocument).toHaveBeenCalledOnce()
})
