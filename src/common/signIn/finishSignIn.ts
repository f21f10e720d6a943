import { NavigationFailed, type QueryInput, getStorage, partnerStart, reLaunch, removeStorage, switchTab } from '@/host'
import type { NewAccount } from '@/api/login'
import { saveClientid } from '@/api/pushBinding'
import { useUserStore } from '@/store/user'
import { openNotice, presentAddress } from '@/utils/fromOutside'
import { type SignedIn, storeSignIn, whoIsSignedIn } from '@/utils/session'

export const HOME = '/pages/home/home'

/** Opens a page in place of everything, and returns whether it is there; else the home tab opens. */
export async function openWanted(address: string, query?: QueryInput): Promise<boolean> {
  try {
    await reLaunch(presentAddress(address), query)
    return true
  } catch (error) {
    if (!(error instanceof NavigationFailed)) throw error
    await switchTab(HOME)
    return false
  }
}

/** Opens the page that the user came for, or on which the account's last sign-in has expired; else the home tab. */
export async function openAfterSignIn(): Promise<void> {
  void useUserStore().getSwitchClinic()
  const { path = '', query, who = whoIsSignedIn(), notice } = getStorage('redirect') ?? {}
  const isHis = who === whoIsSignedIn()
  // Nobody comes for a sign-in page.
  if (!path || path.startsWith('login/') || !isHis) await switchTab(HOME)
  else if (!(await openWanted(path, query))) return
  removeStorage('redirect')
  if (notice && isHis) await openNotice(notice)
}

export async function finishSignIn(info: SignedIn): Promise<void> {
  storeSignIn(info)
  useUserStore().STATE_CHANGE({ clinicObj: info })
  if (!partnerStart.value) void saveClientid()
  await openAfterSignIn()
}

/** An account that was just made or linked: its own id stands for company and clinic, and it begins at the home tab. */
export async function enterAsNewAccount({ token, currentUserId }: NewAccount): Promise<void> {
  storeSignIn({ token, companyId: currentUserId, clinicId: currentUserId, currentUserId })
  removeStorage('redirect')
  await openAfterSignIn()
}
