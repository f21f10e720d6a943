import { getStorage } from '@/host'
import { switchClinic } from '@/routes/pages/account/switchClinic'
import { useUserStore } from '@/store/user'

/** The first clinic may have been approved since the account has signed in: it goes on in that clinic. */
export async function enterFirstClinic(): Promise<void> {
  const user = useUserStore()
  if (user.switchClinicList?.length !== 0) return
  await user.getSwitchClinic()
  const [first] = user.switchClinicList
  if (first && first.clinicId !== getStorage('clinicId')) await switchClinic(first.clinicId)
}
