import { promiseTimeout } from '@vueuse/core'
import { getStorage, removeStorage, setStorage } from '@/host'
import { changeclinic } from '@/api/login'
import { saveClientid, unBindCLient } from '@/api/pushBinding'
import { useAddressStore } from '@/store/address'
import { useRootStore } from '@/store/root'
import { useUserStore } from '@/store/user'
import { claimTab } from '@/utils/session'

/** Messages for the last clinic may reach this phone a little longer, but nobody waits for that. */
const PATIENCE = 3000

/** From here on the account works in another of its clinics. */
export async function switchClinic(clinicId: string): Promise<void> {
  const { data: token, extra } = await changeclinic({ clinicId })
  const user = useUserStore()
  if (getStorage('clinicId') !== extra.clinicId) {
    const address = useAddressStore()
    address.selectAddress({})
    address.mailinGmodel([])
  }
  // The binding ends with the token that has made it.
  await Promise.race([unBindCLient().catch(() => undefined), promiseTimeout(PATIENCE)])

  removeStorage('homeData')
  setStorage('companyId', extra.companyId)
  setStorage('clinicId', extra.clinicId)
  setStorage('isDisplayedLicenseUpdate', false)
  setStorage('token', token)
  // What was begun in the last clinic must not go out in the name of this one.
  claimTab()
  user.STATE_CHANGE({ clinicObj: { ...user.clinicObj, ...extra } })
  if (!useRootStore().isPexStart) void saveClientid()
}
