import { nothingKey, remarkResetKey } from '@/domain/child/childDiagnosis'
import type { ChildCorrect } from '@/domain/child/childRecords'
import { type WordedQuestion, subField } from './rules'

type Answers = Partial<ChildCorrect>

/** What changes as a question is answered, and the new answer that is asked about further. */
export function giveAnswers(record: Answers, question: WordedQuestion, chosen: number[]) {
  const before = record[question] ?? []
  const added = chosen.find((one) => !before.includes(one))
  const isNothing = (one: number) => one === nothingKey[question]
  const now = added === undefined ? chosen : chosen.filter((one) => isNothing(one) === isNothing(added))

  const changes: Answers = { [question]: now }
  if (!now.includes(remarkResetKey[question])) changes[`${question}Remark`] = ''
  for (const gone of before.filter((one) => !now.includes(one))) {
    const field = subField(question, gone)
    if (field) changes[field] = null
  }
  return { changes, asked: added !== undefined && subField(question, added) ? added : undefined }
}

/** Who leaves the further question open takes the answer back. */
export function leaveOpen(record: Answers, question: WordedQuestion, answer: number): Answers {
  const isOpen = record[subField(question, answer)!] == null
  return isOpen ? { [question]: record[question]?.filter((one) => one !== answer) } : {}
}
