import { NavigationFailed, getStorage, partnerStart, reLaunch, removeStorage, switchTab } from '@/host'
import type { NewAccount } from '@/api/login'
import { saveClientid } from '@/api/pushBinding'
import { useUserStore } from '@/store/user'
import { type SignedIn, storeSignIn } from '@/utils/session'

export const HOME = '/pages/home/home'

/** Opens the page on which the last sign-in of this account has expired, or that the user came for, else the home tab. */
export async function openAfterSignIn(): Promise<void> {
  void useUserStore().getSwitchClinic()
  const page = getStorage('leftPage') ?? getStorage('redirect')
  try {
    // Whoever reloaded a sign-in page did not come for it.
    if (page?.path && !page.path.startsWith('login/')) await reLaunch(page.path, page.query)
    else await switchTab(HOME)
  } catch (error) {
    if (!(error instanceof NavigationFailed)) throw error
    return switchTab(HOME)
  }
  removeStorage('leftPage')
  removeStorage('redirect')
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
  removeStorage('leftPage')
  removeStorage('redirect')
  await openAfterSignIn()
}
