import { tenant } from './areas'

export interface Clinic {
  clinicId: string
  companyId?: string
  clinicName?: string
  /** The practice licence's last day, YYYYMMDD. */
  licenceExpDate?: string | number
}

/** The clinics that the account can switch to; refusals reach the caller. */
export const switchClinic = () => tenant.post<Clinic[]>('/v1/switch-clinic')
