import { getStorage, setStorage } from '@/host'
import { pexResetTayue } from '@/api/login'
import { RequestFailed } from '@/api/requst'
import { enterHome } from './finishSignIn'

/** The partner account is not linked yet: the page that links it needs the partner token as `token`. */
const NOT_LINKED = 40013

/** Exchanges a token of the partner platform for one of our own, and opens the home tab. */
export async function exchangePartnerToken(partnerToken: string): Promise<void> {
  const former = getStorage('token')
  setStorage('token', partnerToken)
  const { data, extra } = await pexResetTayue().catch((error) => {
    if (!(error instanceof RequestFailed) || error.code !== NOT_LINKED) setStorage('token', former)
    throw error
  })
  setStorage('pexToken', partnerToken)
  await enterHome(typeof data === 'string' ? { ...extra, token: data } : data)
}
