import type { AlignerBrand } from '@/domain/records/brand'
import { isEmpty } from '@/utils/values'

/** TEEN series are for adolescents; CYCLE series combine several treatments into a full-cycle case. */
type SeriesKind = 'TEEN' | 'CYCLE' | undefined

export function judgeInvisibleInChild(
  brands: AlignerBrand[],
  brandId: number | string | undefined,
  series: string,
): SeriesKind {
  if (isEmpty(brandId) || isEmpty(series)) return undefined
  if (series.includes('TEEN')) return 'TEEN'
  const rights = brands.find(({ id }) => Number(id) === Number(brandId))?.brandRights?.[series]
  return rights?.combinateTreat?.combinateTreatList?.some(({ isEnabled }) => isEnabled) ? 'CYCLE' : undefined
}
