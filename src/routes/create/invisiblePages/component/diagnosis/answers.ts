import { type DiagnosisInfo, type DiagnosisKey, newDesign, newDiagnosis } from '@/domain/diagnosis/record'
import { SUB_QUESTIONS } from '@/domain/diagnosis/subQuestions'
import { clearOtherJaw, keepAllTeeth } from './toothMarks'

/** Sub-answers and lists that mean nothing without the answer before them. */
const DEPENDANTS: Partial<Record<DiagnosisKey, DiagnosisKey[]>> = {
  orthodonticImplant: ['orthodonticImplantChild'],
  sagittalLeft: ['sagittalLeftChild'],
  sagittalRight: ['sagittalRightChild'],
  coverTooth: ['coverToothChild1', 'coverToothChild2', 'coverToothChild3'],
  fistTooth: ['fistToothChild'],
  lastTooth: ['lastToothChild', 'lastToothChildCheckBox'],
  center: ['centerUpChild', 'centerDownChild'],
}

/** A second tap on the chosen option takes it back. */
const OPTIONAL: DiagnosisKey[] = [
  'cover',
  'coverTooth',
  'fistTooth',
  'lastTooth',
  'center',
  'clearanceUp',
  'clearanceDown',
]

const OF_JAW = {
  upper: ['crowdedUp', 'clearanceUp', 'crowdedUpChild', 'crowdedUpChild2', 'centerUpChild'],
  lower: ['crowdedDown', 'clearanceDown', 'crowdedDownChild', 'crowdedDownChild2', 'centerDownChild'],
} satisfies Record<string, DiagnosisKey[]>

/** These stand when another way to the plan is chosen. */
const OUTSIDE_PLAN: string[] = ['remark', 'orthodonticImplant', 'orthodonticImplantChild'] satisfies DiagnosisKey[]

export function reset(info: DiagnosisInfo, keys: readonly DiagnosisKey[]): void {
  const fresh = newDiagnosis()
  for (const key of keys) Object.assign(info, { [key]: fresh[key] })
}

/** The sub-question that an answer opens. */
export interface Opened {
  parent: DiagnosisKey
  answer: number
}

function answerCrowding(info: DiagnosisInfo, key: 'crowdedUp' | 'crowdedDown', value: number[]): Opened | undefined {
  const added = value.find((one) => !info[key].includes(one))
  info[key] = value
  if (!value.includes(3)) reset(info, [`${key}Child`])
  if (!value.includes(4)) reset(info, [`${key}Child2`])
  return added !== undefined && SUB_QUESTIONS[key]![added] ? { parent: key, answer: added } : undefined
}

/** Takes an answer with all that depends on it. */
export function giveAnswer(info: DiagnosisInfo, key: DiagnosisKey, value: unknown): Opened | undefined {
  if (key === 'crowdedUp' || key === 'crowdedDown') return answerCrowding(info, key, value as number[])

  if (key === 'willTarget' && value !== 1) {
    clearOtherJaw(info.dental, value as number)
    reset(info, value === 2 ? OF_JAW.lower : OF_JAW.upper)
  }
  // The other charts would go on showing teeth to be extracted, beside the answer that none are.
  if (key === 'extractTooth' && value !== 2) keepAllTeeth(info)
  if (key === 'design' && value !== info.design) {
    reset(info, Object.keys(newDesign()).filter((one) => !OUTSIDE_PLAN.includes(one)) as DiagnosisKey[])
  }
  if (key === 'childProductType' && value !== 2) info.childProduct = []
  if (key === 'applianceProductType' && value !== 2) info.applianceProduct = []

  if (OPTIONAL.includes(key) && value === info[key]) {
    reset(info, [key, ...(DEPENDANTS[key] ?? [])])
    return undefined
  }
  const opens = SUB_QUESTIONS[key]?.[value as number]
  // The midline and the screws are taken up again where they were left.
  const keeps = key === 'center' || key === 'orthodonticImplant' ? value !== 1 : false
  if (!keeps) reset(info, DEPENDANTS[key] ?? [])
  Object.assign(info, { [key]: value })
  return opens && { parent: key, answer: value as number }
}

/** The sub-question was dismissed, and with it the answer that had opened it. */
export function takeBack(info: DiagnosisInfo, { parent, answer }: Opened): void {
  if (parent === 'crowdedUp' || parent === 'crowdedDown') {
    info[parent] = info[parent].filter((one) => one !== answer)
  } else {
    reset(info, [parent, ...(DEPENDANTS[parent] ?? [])])
  }
}
