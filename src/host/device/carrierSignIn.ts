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

const ANOTHER_WAY: CarrierAnswer = { message: 'not available', code: 30002 }
const openByShell = facility('openCarrierSignIn', async () => ANOTHER_WAY)

/** The carrier's page that signs in with the phone's own number; where none opens, the user goes another way. */
export async function openCarrierSignIn(options: CarrierSignInOptions): Promise<CarrierAnswer> {
  try {
    return await openByShell(options)
  } catch {
    return ANOTHER_WAY
  }
}

export const closeCarrierSignIn = facility('closeCarrierSignIn', () => {})
