import {
  type PageNavigation,
  downloadFile,
  getSystemInfo,
  hideLoading,
  openDocument,
  previewPictures,
  showLoading,
} from '@/host'
import { config } from '../config'
import { withQuery } from '../query'
import { openWebPage } from '../webPage'

const viewerAddress = (file: string) => withQuery(config.pdfImg, { file })

/** Shows a PDF inside the app: an address, or a path below the uploaded files. */
export function openPdfPreview(page: PageNavigation, path: string, back: string): Promise<void> {
  const file = path.includes('http') ? path : config.imgUrl + path
  return openWebPage(page, viewerAddress(file), { pathPage: 'pdfFile', back })
}

async function openDownloaded(address: string): Promise<void> {
  showLoading('加载中...')
  const file = await downloadFile(address)
    .catch((error: unknown) => console.info(`No document: ${error}`))
    .finally(hideLoading)
  if (file) await openDocument(file)
}

/** Android has a viewer of its own; elsewhere the PDF takes the place of the visible page. */
export async function outPdfPreview(page: PageNavigation, address: string, back: string): Promise<void> {
  if (getSystemInfo().osName === 'android') await openDownloaded(address)
  else await openWebPage(page, viewerAddress(address), { pathPage: 'pdfFile', back, replace: true })
}

/** Shows an invoice; those that an invoice service has written are kept by the laboratory too. */
export async function pdfView(address: string): Promise<void> {
  await openDownloaded(
    config.invoiceServices.reduce((text, service) => text.replace(service, () => config.invoiceFiles), address),
  )
}

export const previewPdfOptimize = pdfView

export function imagePreview(_tapped: string, index: number, pictures: string[]): void {
  previewPictures(pictures, index)
}
