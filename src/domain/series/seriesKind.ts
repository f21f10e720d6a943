import type { SeriesRights } from '@/domain/records/brand'

/** TEEN series are for adolescents; CYCLE series combine several treatments into a full-cycle case. */
type SeriesKind = 'TEEN' | 'CYCLE' | undefined

/** What makes a series an aligner's, also where it is offered for children. */
export function judgeInvisibleInChild(series: string, { combinateTreat }: SeriesRights): SeriesKind {
  if (series.includes('TEEN')) return 'TEEN'
  return combinateTreat?.combinateTreatList?.some(({ isEnabled }) => isEnabled) ? 'CYCLE' : undefined
}
