import {
  type PageNavigation,
  downloadFile,
  hideLoading,
  openDocument,
  releaseFiles,
  showLoading,
  showToast,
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

/** A browser tab may still read it. */
let opened = ''

async function openDownloaded(address: string): Promise<void> {
  showLoading('加载中...')
  const file = await downloadFile(address)
    .catch((error: unknown) => console.info(`No document: ${error}`))
    .finally(hideLoading)
  if (!file) return showToast('文件加载失败，请重试')
  releaseFiles(opened)
  opened = file
  await openDocument(file)
}

/** Shows an invoice; those that an invoice service has written are kept by the laboratory too. */
export async function pdfView(address: string): Promise<void> {
  await openDownloaded(
    config.invoiceServices.reduce((text, service) => text.replace(service, () => config.invoiceFiles), address),
  )
}

export const previewPdfOptimize = pdfView
