import { getStorage, removeStorage, setStorage, switchTab } from '@/host'
import { pexResetTayue } from '@/api/login'
import { useUserStore } from '@/store/user'
import { RequestFailed } from '@/utils/requst'
import { HOME } from './finishSignIn'

/** The partner account is not linked yet: the page that links it needs the partner token as `token`. */
const NOT_LINKED = 40013

/** Exchanges a token of the partner platform for one of our own, and opens the home tab. */
export async function exchangePartnerToken(partnerToken: string): Promise<void> {
  const former = getStorage('token')
  setStorage('token', partnerToken)
  const { data, extra } = await pexResetTayue().catch((error) => {
    if (!(error instanceof RequestFailed) || error.code !== NOT_LINKED) {
      if (former) setStorage('token', former)
      else removeStorage('token')
    }
    throw error
  })
  const { companyId, clinicId, token } = typeof data === 'string' ? { ...extra, token: data } : data
  setStorage('pexToken', partnerToken)
  setStorage('companyId', companyId)
  setStorage('clinicId', clinicId)
  setStorage('token', token)
  await switchTab(HOME)
  void useUserStore().getSwitchClinic()
}
