/*
 * Puts the follow-up answer of a diagnosis question into words, going from the answer to the field
 * that keeps the follow-up, then to its text.
 */
import { TMJAbnormalOptions, popupKey, popupTitle, softTissueAbnormalOptions } from '@/domain/child/childDiagnosis'
import type { ChildCorrect } from '@/domain/child/childRecords'

/** Questions whose answers ask on. */
export type ParentQuestion = keyof typeof popupKey

/**
 * Keyed like `popupKey`, so a question added there needs its options here.
 */
const OPTIONS = { TMJAbnormal: TMJAbnormalOptions, softTissueAbnormal: softTissueAbnormalOptions }

/** "关节疼痛：左边"; empty as long as nothing further was answered. */
export function childText(question: ParentQuestion, answer: number, record: Partial<ChildCorrect>): string {
  // An answer that asks nothing further has no field here, and the lookups then fall through to an
  // empty text.
  const fields: Readonly<Record<number, unknown>> = popupKey[question]
  const further = record[fields[answer] as keyof ChildCorrect]
  const options = OPTIONS[question].find(({ type }) => type === answer)?.children
  const text = options?.find(({ type }) => type === further)?.text
  return text ? `${popupTitle[question][answer]}：${text}` : ''
}
