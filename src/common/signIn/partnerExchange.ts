import { type PageNavigation, getStorage } from '@/host'
import { accountOf, pexResetTayue } from '@/api/login'
import { globalData } from '@/utils/appData'
import { type SignedIn, SIGN_IN, forgetAccount, storeSignIn } from '@/utils/session'

/** Exchanges a token of the partner platform for a sign-in of our own. */
export async function exchangePartnerToken(pexToken: string): Promise<SignedIn> {
  const { data, extra } = await pexResetTayue(pexToken)
  const info = typeof data === 'string' ? { ...extra, token: data } : data
  // The answer names only the clinic; what lies on this phone belongs to an account too.
  const currentUserId = info.currentUserId ?? (await accountOf(info.token)).data.userId
  return { ...info, currentUserId, pexToken }
}

/** Under the partner's app: ends once the app holds a sign-in of its own. Without any token it leads to the sign-in page. */
export async function enterFromPartner(page: PageNavigation): Promise<void> {
  const partnerToken = globalData.token
  const token = getStorage('token')
  if (partnerToken && (!token || partnerToken !== getStorage('pexToken'))) {
    storeSignIn(await exchangePartnerToken(partnerToken))
  } else if (!token) {
    forgetAccount()
    await page.reLaunch(SIGN_IN)
  }
}
