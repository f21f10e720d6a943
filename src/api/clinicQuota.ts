import { tayuline } from './areas'

export const clinicQuota = () => tayuline.post<Record<string, unknown>, { tayuvon?: boolean }>('/clinic/getClinicQuota')
