import type { Choice } from '@/utils/tableTypes'
import type { DiagnosisKey } from './record'

/** One line of choices, and where its answer is kept. */
export interface ChoiceRow {
  /** Tells apart what several rows offer alike. */
  label?: string
  list: Choice[]
  field: DiagnosisKey
  /** The place in `field`, when that keeps the answers of several rows. */
  at?: number
  multiple?: boolean
  /** The only jaw that it is about: 2 upper, 3 lower. */
  jaw?: 2 | 3
}

/** Leaves out what is about a jaw that is not treated. */
export const treatedRows = (rows: ChoiceRow[], willTarget: number | null): ChoiceRow[] =>
  rows.filter(({ jaw }) => !jaw || !willTarget || willTarget === 1 || willTarget === jaw)
