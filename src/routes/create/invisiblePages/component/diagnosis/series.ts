import { type CaseKind, askedQuestions } from '@/domain/diagnosis/questions'
import { type DiagnosisInfo, fitToKind } from '@/domain/diagnosis/record'
import type { SeriesRights } from '@/domain/records/brand'

export interface CaseSeries extends CaseKind {
  /** The order was sold with the traction upgrade. */
  buckleOrdered: boolean
}

/** -1 stands for no choice, in presets and in what was stored from them. */
const choice = (value: number | null | undefined) => (value === -1 ? null : (value ?? null))

const mebrane = (given: number | null, { mebrane }: SeriesRights) => choice(given) ?? choice(mebrane?.isUpGrade)

/** Whether the order or its series has settled the traction upgrade. */
export const isBuckleFixed = ({ buckleOrdered, rights: { tayuBuckle } }: CaseSeries): boolean =>
  buckleOrdered || Boolean(tayuBuckle?.disabled && choice(tayuBuckle.isUpGrade) !== null)

function tayuBuckle(given: number | null, series: CaseSeries): number | null {
  if (series.isCycle || series.buckleOrdered) return 1
  if (!askedQuestions(series).tayuBuckle) return null
  const preset = choice(series.rights.tayuBuckle?.isUpGrade)
  return isBuckleFixed(series) ? preset : (choice(given) ?? preset)
}

/**
 * The answers as the chosen series has them: presets where nothing is chosen, fixed answers, and none to a question
 * that it does not ask. `answers` itself stays as it was given, for the series may only become known later.
 */
export function fitToSeries(answers: DiagnosisInfo, series: CaseSeries): DiagnosisInfo {
  const { isCycle, rights } = series
  const asked = askedQuestions(series)
  return {
    ...fitToKind(answers, isCycle),
    hasGMF: asked.hasGMF ? answers.hasGMF : null,
    mebrane: asked.mebrane ? mebrane(answers.mebrane, rights) : null,
    tayuBuckle: tayuBuckle(answers.tayuBuckle, series),
  }
}
