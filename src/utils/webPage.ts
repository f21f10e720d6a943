import { type PageNavigation, getStorage, removeStorage, setStorage } from '@/host'
import { toRecord } from './records'

declare module '@/host/storage' {
  interface StorageKeys {
    /** The page that the open web page leads back to. */
    webviewurl: string
    pdfUrl: string
    modelViewParams: Record<string, unknown>
    payInfoParams: Record<string, unknown>
    pictureAnalysisParams: Record<string, unknown>
  }
}

const WEB_VIEW = '/components/webview/index'

/** Sent when the page that shows web pages is covered or closed. */
export const WEB_VIEW_LEFT = 'webViewLeft'

/** Where the query of each kind of web page waits for the page that shows it. */
const paramsKeys = {
  modelView: 'modelViewParams',
  snapDesign: 'modelViewParams',
  modelUpload: 'modelViewParams',
  payInfo: 'payInfoParams',
  mergePay: 'payInfoParams',
  confirmOrder: 'payInfoParams',
  pictureAnalysis: 'pictureAnalysisParams',
  homePictureAnalysis: 'pictureAnalysisParams',
} as const

type WebPageKind = keyof typeof paramsKeys

interface WebPageOptions {
  /** Which kind of page it is; without one its address is loaded as it stands. */
  pathPage?: WebPageKind | 'pdfFile'
  /** Query of the web page. The sign-in token joins it by itself, and only on the laboratory's own hosts. */
  params?: Record<string, unknown>
  /** The page of the app that the web page leads back to; without one it is the page below. */
  back?: string
  title?: string
  /** "mergePay": leaving the web page leads to the merged payment. */
  type?: string
  /** Security code of a warranty card. */
  cId?: string
  /** Opens in place of the visible page. */
  replace?: boolean
}

/** Opens a web page inside the app. */
export function openWebPage(
  page: PageNavigation,
  src: string,
  { params, back, replace, ...query }: WebPageOptions = {},
): Promise<void> {
  if (!page.isShown()) return Promise.resolve()
  const { pathPage } = query
  setStorage('webviewurl', back)
  const open = replace ? page.redirectTo : page.navigateTo
  if (pathPage === 'pdfFile') {
    setStorage('pdfUrl', src)
    return open(WEB_VIEW, query)
  }
  if (pathPage) setStorage(paramsKeys[pathPage], params ?? {})
  return open(WEB_VIEW, { src, ...query })
}

export function webPageParams(kind: string | undefined): Record<string, unknown> | undefined {
  return Object.hasOwn(paramsKeys, kind ?? '') ? toRecord(getStorage(paramsKeys[kind as WebPageKind])) : undefined
}

/** The page that the web page leads back to; it is asked for once. */
export function takeReturnPage(): string | undefined {
  const page = getStorage('webviewurl')
  removeStorage('webviewurl')
  return page
}
