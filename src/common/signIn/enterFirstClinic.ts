import { getStorage } from '@/host'
import { useUserStore } from '@/store/user'
import { switchClinic } from './switchClinic'

/** The first clinic may have been approved since the account has signed in: it goes on in that clinic. */
export async function enterFirstClinic(): Promise<void> {
  const user = useUserStore()
  if (user.switchClinicList?.length !== 0) return
  await user.getSwitchClinic()
  const [first] = user.switchClinicList
  if (first && first.clinicId !== getStorage('clinicId')) await switchClinic(first.clinicId)
}
