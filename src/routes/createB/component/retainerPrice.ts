import type { OpenCase } from '@/common/wizard/useOpenCase'
import type { RetainerBrand } from '@/domain/records/brand'

/** Of one retainer of the chosen series, in yuan. */
export const retainerPrice = ({ brand, series }: OpenCase): number =>
  (brand as RetainerBrand | undefined)?.settings?.find((one) => one.series === series)?.price ?? 0
