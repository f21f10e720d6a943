import { popupKey, popupTitle, remarkResetKey } from '@/domain/child/childDiagnosis'
import type { ChildCorrect } from '@/domain/child/childRecords'
import { isBlank } from '@/domain/diagnosis/record'
import { isEmpty } from '@/utils/values'

type Answers = Partial<ChildCorrect>

/** The questions in their order, by the names that messages give them. */
const NAMES = {
  mainDesc: '主诉',
  target: '矫治目标',
  badHabit: '不良习惯',
  comply: '依从性',
  pastHistory: '既往史',
  TMJAbnormal: '颞下颌关节是否存在异常',
  softTissueAbnormal: '软组织是否存在异常',
}
export type Question = keyof typeof NAMES
/** Questions with an answer "其他", which asks for words. */
export type WordedQuestion = keyof typeof remarkResetKey
/** Questions whose answers ask on. */
export type ParentQuestion = keyof typeof popupKey

export const isParent = (question: Question): question is ParentQuestion => question in popupKey
const isWorded = (question: Question): question is WordedQuestion => question in remarkResetKey

/** The field in which an answer is narrowed down. */
export const subField = (question: Question, answer: number) =>
  isParent(question) ? (popupKey[question] as Record<number, SubField | undefined>)[answer] : undefined
type SubField = 'openDegree' | 'openType' | 'jointPain' | 'masseterMuscle' | 'lingualFrenum' | 'tonsil' | 'lingualis'

function faultOf(record: Answers, question: Question): string | undefined {
  const answer = record[question]
  if (isBlank(answer)) return `请选择${NAMES[question]}`
  const given = Array.isArray(answer) ? answer : []
  if (isParent(question)) {
    const open = popupKey[question].editValue.find(
      (one) => given.includes(one) && isEmpty(record[subField(question, one)!]),
    )
    if (open) return `${popupTitle[question][open]}二级不能为空`
  }
  const lacksWords = isWorded(question) && given.includes(remarkResetKey[question]) && !record[`${question}Remark`]
  return lacksWords ? `请填写${NAMES[question]}备注` : undefined
}

/** What keeps a diagnosis from being complete. */
export interface Fault {
  /** Names the question's place on the form. */
  question: string
  name: string
  text: string
}

/** In the order in which it is asked for. */
export function diagnosisFaults(record: Answers, asked = Object.keys(NAMES) as Question[]): Fault[] {
  return asked.flatMap((question) => {
    const text = faultOf(record, question)
    return text ? { question, name: NAMES[question], text } : []
  })
}
