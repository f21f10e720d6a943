import {
  NavigationFailed,
  getStorage,
  partnerStart,
  reLaunch,
  removeStorage,
  setStorage,
  switchTab,
  takeLaunchArguments,
} from '@/host'
import type { NewAccount, SignInAnswer } from '@/api/login'
import { saveClientid } from '@/api/pushBinding'
import { useUserStore } from '@/store/user'

export const HOME = '/pages/home/home'
export const SIGN_IN = 'login/login/login'

export interface SignedIn {
  token: string
  companyId?: string
  clinicId?: string
  currentUserId?: string
}

/** An id that the answer lacks is removed: it would be that of another account. */
function store({ token, companyId, clinicId, currentUserId }: SignedIn): void {
  setStorage('token', token)
  setStorage('companyId', companyId)
  setStorage('clinicId', clinicId)
  setStorage('currentUserId', currentUserId)
  // A token that the partner's app handed over meanwhile must not sign in once more.
  takeLaunchArguments()
}

async function openHome(): Promise<void> {
  await switchTab(HOME)
  void useUserStore().getSwitchClinic()
}

/** Stores the sign-in, and opens the page that the user came for, else the home tab. */
export async function finishSignIn(info: SignInAnswer): Promise<void> {
  store(info)
  const user = useUserStore()
  user.STATE_CHANGE({ clinicObj: info })
  if (!partnerStart.value) void saveClientid()

  const redirect = getStorage('redirect')
  // Whoever reloaded a sign-in page did not come for it.
  if (!redirect?.path || redirect.path.startsWith('login/')) {
    await openHome()
  } else {
    void user.getSwitchClinic()
    try {
      await reLaunch(redirect.path, redirect.query)
    } catch (error) {
      if (!(error instanceof NavigationFailed)) throw error
      return switchTab(HOME)
    }
  }
  removeStorage('redirect')
}

/** Stores the sign-in and opens the home tab, whatever page the user came for. */
export async function enterHome(info: SignedIn): Promise<void> {
  store(info)
  await openHome()
}

/** An account that was just made or linked: its own id stands for company and clinic. */
export function enterAsNewAccount({ token, currentUserId }: NewAccount): Promise<void> {
  return enterHome({ token, companyId: currentUserId, clinicId: currentUserId, currentUserId })
}
