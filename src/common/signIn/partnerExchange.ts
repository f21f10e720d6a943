import { type PageNavigation, getStorage, removeStorage } from '@/host'
import { accountOf, changeclinicOf, pexResetTayue } from '@/api/login'
import { useUserStore } from '@/store/user'
import { globalData } from '@/utils/appData'
import { isSuccess } from '@/utils/resultCodes'
import { type SignedIn, SIGN_IN, awaitsPartner, forgetAccount, storeSignIn, whoIsSignedIn } from '@/utils/session'
import { openAfterSignIn } from './finishSignIn'

/** Exchanges a token of the partner platform for a sign-in of our own. */
export async function exchangePartnerToken(pexToken: string): Promise<SignedIn> {
  const { data, extra } = await pexResetTayue(pexToken)
  const info = typeof data === 'string' ? { ...extra, token: data } : data
  // The answer names only the clinic; what lies on this phone belongs to an account too.
  const currentUserId = info.currentUserId ?? (await accountOf(info.token)).data.userId
  return { ...info, clinicId: info.clinicId ?? '', currentUserId, pexToken }
}

/** The partner knows nothing of clinics: he goes on in the one that he has worked in last, if it still has him. */
async function inLastClinic(info: SignedIn): Promise<SignedIn> {
  const { currentUserId, clinicId } = info
  const last = getStorage('clinicId')
  // An account without a clinic has its own id there.
  if (!last || [clinicId, currentUserId].includes(last) || getStorage('currentUserId') !== currentUserId) return info
  const answer = await changeclinicOf(info.token, { clinicId: last })
  return isSuccess(answer) ? { ...info, ...answer.extra, token: answer.data } : info
}

let entering: Promise<unknown> | undefined

/** Under the partner's app: ends once the app holds a sign-in of its own. Without any token it leads to the sign-in page. */
export function enterFromPartner(page: PageNavigation): Promise<void> {
  const entered = enter(page)
  entering = entered.catch(() => undefined)
  return entered
}

/** For tabs that are opened meanwhile: waits for what is under way. A failed try is repeated on the home tab. */
export async function hasEntered(): Promise<boolean> {
  await entering
  return !awaitsPartner()
}

async function enter(page: PageNavigation): Promise<void> {
  if (!awaitsPartner()) return
  if (!globalData.token) {
    forgetAccount()
    return page.reLaunch(SIGN_IN)
  }
  const info = await inLastClinic(await exchangePartnerToken(globalData.token))
  // He may have signed in by himself meanwhile.
  if (!awaitsPartner()) return
  storeSignIn(info)
  // Where his last sign-in has expired he goes on. Without an owner it is only the page that the app began with.
  const { who } = getStorage('redirect') ?? {}
  if (who && who === whoIsSignedIn()) return openAfterSignIn()
  removeStorage('redirect')
  void useUserStore().getSwitchClinic()
}
