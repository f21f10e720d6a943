import type { ImageRecord, ModelFields, StoredFile } from '@/domain/records/image'
import type { Choice } from '@/utils/tableTypes'
import type { Id } from '@/utils/values'

export const correctSituationList: readonly Choice[] = [
  { type: 0, text: '实现矫治目标' },
  { type: 1, text: '隐形矫治目标达成，后期进行其他矫治' },
  { type: 2, text: '未完成矫治目标，患者要求提前结束矫治' },
  { type: 3, text: '其他' },
]
export const OTHER_SITUATION = 3

export const customRetainerList: readonly Choice[] = [
  { type: 0, text: '不需要' },
  { type: 1, text: '需要' },
]
export const WANTS_RETAINER = 1

export const retainerProdRequireList: readonly Choice[] = [
  { type: 0, text: '带附件制作保持器' },
  { type: 1, text: '附件磨除制作保持器' },
  { type: 2, text: '提交新的模型定制保持器' },
]
export const FROM_NEW_MODEL = 2

export interface JawSteps<Step = number> {
  upSteps: Step
  downSteps: Step
}

interface StepRange {
  minStep: number
  maxStep: number
}

/** In place of a number, for a jaw without aligners. */
export const NO_STEPS = '无'

/** The aligners that a case has had. */
export interface MadeSteps {
  /** Of the plan, such as "40步". */
  totalSteps: JawSteps<string>
  alreadySteps: JawSteps<number | string>
  alreadyStep: number
  /** Those that were made last. */
  upperAlreadySteps: StepRange
  lowerAlreadySteps: StepRange
}

/** What a dentist tells as an aligner treatment ends, with the models of a retainer that is made from new ones. */
export interface CompletionRecord extends Partial<MadeSteps>, ModelFields {
  orderId?: string | null
  completeDate?: string
  correctSituation?: number | null
  correctRemark?: string
  customRetainer?: number | null
  /** Where the retainer goes. */
  addressId?: Id
  /** Where a courier gets the models. */
  pickAddressId?: Id
  retainerProdRequire?: number | null
  /** From which the retainer is made; with new models the number of pieces. */
  produceSteps?: Partial<JawSteps<number | ''>>
  produceRemark?: string
  imageInfoList?: StoredFile[]
}

/** The models as every other case keeps them. */
export const modelsOf = ({ pickAddressId, ...record }: CompletionRecord): ImageRecord => ({
  ...record,
  addressId: pickAddressId,
})

/** None in a record that was saved without them. */
export function madeOf(record: Partial<MadeSteps>): Partial<MadeSteps> | undefined {
  const { totalSteps, alreadySteps, alreadyStep, upperAlreadySteps, lowerAlreadySteps } = record
  return totalSteps && { totalSteps, alreadySteps, alreadyStep, upperAlreadySteps, lowerAlreadySteps }
}

/** The aligners that a case has had, as labels and their values. */
export function madeRows({ totalSteps, upperAlreadySteps, lowerAlreadySteps }: Partial<MadeSteps>) {
  const { upSteps = '', downSteps = '' } = totalSteps ?? {}
  const last = (total: string, range?: StepRange) =>
    total === NO_STEPS ? NO_STEPS : range ? `${range.minStep}~${range.maxStep}步` : ''
  return [
    { label: '总步数：', text: `上颌：${upSteps}　下颌：${downSteps}` },
    {
      label: '最后生产：',
      text: `上颌：${last(upSteps, upperAlreadySteps)}　下颌：${last(downSteps, lowerAlreadySteps)}`,
    },
  ]
}
