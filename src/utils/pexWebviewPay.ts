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

/** The partner's app opens this address; nobody waits for its answer. `back` is the page that it leads back to. */
export function webJump(webViewUrl: string, webType: WebType, back?: string): void {
  setStorage('pexWebType', webType)
  // Where an earlier page has not come back, its opener still stands there.
  setStorage('webviewurl', back)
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
  setStorage('payInfoParams', params)
  webJump(withQuery(address, { ...params, token: getStorage('token'), isAli: 'APP-PLUS', isPex: 1 }), webType, back)
}
