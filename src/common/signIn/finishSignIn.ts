import { getStorage, partnerStart, reLaunch, removeStorage, setStorage, switchTab } from '@/host'
import type { LaunchOptions } from '@/host'
import type { SignInAnswer } from '@/api/login'
import { useUserStore } from '@/store/user'
import { saveClientid } from '@/utils/pushBinding'

export const HOME = '/pages/home/home'
export const SIGN_IN = 'login/login/login'

/** Stores the sign-in, and opens the page that the user came for, else the home tab. */
export async function finishSignIn(info: SignInAnswer): Promise<void> {
  setStorage('token', info.token)
  setStorage('companyId', info.companyId)
  setStorage('clinicId', info.clinicId)
  const user = useUserStore()
  user.STATE_CHANGE({ clinicObj: info })
  if (!partnerStart.value) void saveClientid()

  const redirect = getStorage<LaunchOptions>('redirect')
  if (!redirect?.path || redirect.path === SIGN_IN) {
    await switchTab(HOME)
    void user.getSwitchClinic()
  } else {
    void user.getSwitchClinic()
    await reLaunch(redirect.path, redirect.query)
  }
  removeStorage('redirect')
}
