import { sharedAnswer } from '@/utils/sharedAnswer'
import { tayuline } from './areas'

export const clinicQuota = sharedAnswer(() =>
  tayuline.post<Record<string, unknown>, { tayuvon?: boolean }>('/clinic/getClinicQuota'),
)
