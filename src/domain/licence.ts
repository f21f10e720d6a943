import { getStorage } from '@/host'
import { labTime } from '@/utils/time/labTime'
import { isEmpty } from '@/utils/values'

interface LicensedClinic {
  clinicId?: string | number
  /** The last valid day as YYYYMMDD. */
  licenceExpDate?: string | number
}

/** Whether the practice licence of the chosen clinic has run out or is unknown. */
export function isLicenseExpired(clinics: LicensedClinic[] | undefined): boolean {
  const chosen = getStorage('clinicId')
  if (!clinics?.length || isEmpty(chosen)) return false
  const lastDay = clinics.find(({ clinicId }) => String(clinicId) === String(chosen))?.licenceExpDate
  return isEmpty(lastDay) || Number(labTime().format('YYYYMMDD')) > Number(lastDay)
}
