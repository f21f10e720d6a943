import { callPartnerHost, getStorage, setStorage } from '@/host'
import { withQuery } from './query'

declare module '@/host/storage' {
  interface StorageKeys {
    pexWebType: WebType
  }
}

/** What a web page was handed over for; its return is read by this when it brings no message. */
export type WebType =
  | ''
  | 'details'
  | 'Record'
  | 'mergePay'
  | 'shoppingMall'
  | 'snapDesign'
  | 'modelUpload'
  | 'modelView'
  | 'homeBalancePay'
  | 'homePictureAnalysis'

/** The partner's app opens this address; nobody waits for its answer. */
export function webJump(webViewUrl: string, webType: WebType): void {
  setStorage('pexWebType', webType)
  void callPartnerHost({ type: 'webJump', webViewUrl })
}

/**
 * Hands a web page of the laboratory to the partner's app that carries this one.
 * `params` are its query, which the token joins; `back` is the page that a return without a web type leads to.
 */
export function pexWebviewPay(
  address: string,
  webType: WebType,
  params: Record<string, unknown> = {},
  back?: string,
): void {
  if (back) setStorage('webviewurl', back)
  setStorage('payInfoParams', params)
  webJump(withQuery(address, { ...params, token: getStorage('token'), isAli: 'APP-PLUS', isPex: 1 }), webType)
}
