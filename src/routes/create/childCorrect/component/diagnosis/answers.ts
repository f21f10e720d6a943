import { remarkResetKey } from '@/domain/child/childDiagnosis'
import type { ChildCorrect } from '@/domain/child/childRecords'
import { type WordedQuestion, subField } from './rules'

type Answers = Partial<ChildCorrect>

/** What changes with new answers to a question, and the answer that is asked about further. */
export function giveAnswers(record: Answers, question: WordedQuestion, now: number[]) {
  const before = record[question] ?? []
  const changes: Answers = { [question]: now }
  if (!now.includes(remarkResetKey[question])) changes[`${question}Remark`] = ''
  const changed = [...before, ...now].find((one) => before.includes(one) !== now.includes(one))
  const field = changed && subField(question, changed)
  if (field && !now.includes(changed)) changes[field] = null
  return { changes, asked: field ? changed : undefined }
}

/** Who leaves the further question open takes the answer back. */
export function leaveOpen(record: Answers, question: WordedQuestion, answer: number): Answers {
  const isOpen = record[subField(question, answer)!] == null
  return isOpen ? { [question]: record[question]?.filter((one) => one !== answer) } : {}
}
