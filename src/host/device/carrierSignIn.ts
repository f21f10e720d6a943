import { facility } from './shell'

export interface CarrierSignInOptions {
  icon: string
  buttonText: string
  agreements: { title: string; address: string }[]
  agreementTicked: boolean
}

export type CarrierAnswer =
  | { message: 'login:ok'; openid: string; access_token: string }
  /** 30002: the user chose another way; 30003: the user closed the page. */
  | { message: string; code: number }

/** The carrier's page that signs in with the phone's own number; a browser sends the user another way. */
export const openCarrierSignIn = facility('openCarrierSignIn', async () => ({ message: 'not available', code: 30002 }))

export const closeCarrierSignIn = facility('closeCarrierSignIn', () => {})
