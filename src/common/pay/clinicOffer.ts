import type { ClinicDiscount } from '@/api/payInfo'
import { type Id, isEmpty } from '@/utils/values'

/** The clinic's own discount on an order. */
export interface ClinicOffer {
  /** In tenths: 9.5 takes off 5 %. */
  discount: number
  discountConfigId: Id
  name?: string
  startTime?: string
  endTime?: string
  suitType?: string
  suitSeries?: string
}

/** A pay sheet that has the discount tells its terms itself; else they stand beside the discount's name. */
export function clinicOffer({ discountInfo, isChoose, ...sheet }: ClinicDiscount): ClinicOffer | undefined {
  const info: Partial<ClinicOffer> = discountInfo ?? {}
  const { discount, discountConfigId } = isChoose ? sheet : { ...sheet, ...info }
  return isEmpty(discount) ? undefined : { ...info, discount, discountConfigId: discountConfigId ?? 0 }
}
