import type { BracketModel } from '@/api/bracket'
import { BY_DESIGNER, hasModel } from '@/domain/bracketGuide'
import { readGuide } from '@/domain/diagnosis/guideAnswers'
import type { GuideSeries, GuideStyle } from '@/domain/records/brand'
import type { DiagnosisRecord } from '@/domain/records/diagnosis'
import { type ToothRecord, newToothChart } from '@/domain/teeth/toothChart'
import { type Id, isEmpty } from '@/utils/values'

/** Brackets from stock, as a case keeps them. */
export interface StoredModel {
  groupId: Id
  groupName: string
  /** In yuan, without the guide. */
  price: number
}

export const toStored = ({ id, groupName, price }: BracketModel): StoredModel => ({ groupId: id, groupName, price })

/** What the dentist decides about a bracket guide. */
export interface GuideForm {
  style?: Omit<GuideStyle, 'enable'> & Pick<GuideSeries, 'formType'>
  /** 1 both, 2 the upper, 3 the lower. */
  jaws?: number
  model?: StoredModel
  teeth: ToothRecord[][]
  segments: { up: string; down: string }
  remark: string
}

export const UPPER = 2
export const LOWER = 3

/** The jaws whose treatment leaves this row of the chart out. */
export const leavesOut = (row: number) => (row < 4 ? LOWER : UPPER)

export function readForm(record: DiagnosisRecord): GuideForm {
  const { style, bracketInfo, fence, teeth } = readGuide(record)
  return {
    style: isEmpty(style.attrType) ? undefined : (style as GuideForm['style']),
    jaws: isEmpty(record.corrDental) ? undefined : Number(record.corrDental),
    model: isEmpty(bracketInfo.groupId) ? undefined : (bracketInfo as StoredModel),
    // Whoever has marked nothing yet begins with a grown-up's teeth.
    teeth: isEmpty(record.toothInfo) ? newToothChart() : teeth,
    segments: fence,
    remark: record.remark ?? '',
  }
}

const fdiOf = (teeth: ToothRecord[][], isMarked: (tooth: ToothRecord) => boolean) =>
  teeth
    .flat()
    .filter(isMarked)
    .map(({ fdi }) => fdi)

const toothLists = (teeth: ToothRecord[][]) => ({
  missing: fdiOf(teeth, ({ missingTooth }) => missingTooth),
  remove: fdiOf(teeth, ({ exelcymosisInfo }) => exelcymosisInfo),
  noStick: fdiOf(teeth, ({ noStickTooth }) => noStickTooth),
  noMove: fdiOf(teeth, ({ noMoveTooth }) => noMoveTooth),
})

const storedSegments = (text: string) => (text === BY_DESIGNER ? '' : text)

export const writeForm = ({ style, jaws, model, teeth, segments, remark }: GuideForm): DiagnosisRecord => ({
  orderProperty: style ? JSON.stringify(style) : '',
  corrDental: jaws,
  bracketInfo: JSON.stringify(model ?? {}),
  fenceInfo: JSON.stringify({ up: storedSegments(segments.up), down: storedSegments(segments.down) }),
  toothInfo: JSON.stringify(toothLists(teeth)),
  remark,
})

/** What keeps the form from being complete, and the part that asks for it. */
export function findGap({ style, jaws, model, teeth }: GuideForm): [text: string, at: string] | undefined {
  if (!style) return ['请选择导板样式', 'style']
  if (!jaws) return ['请选择计划矫治牙颌', 'jaws']
  if (hasModel(style.attrType) && !model) return ['请选择托槽型号', 'model']
  if (Object.values(toothLists(teeth)).every((list) => !list.length)) return ['请选择牙齿状态', 'teeth']
}

/** A tooth has one status at most; "reset" is none. */
export const withStatus = (tooth: ToothRecord, status: string): ToothRecord => ({
  ...tooth,
  missingTooth: status === 'missingTooth',
  exelcymosisInfo: status === 'exelcymosisInfo',
  noStickTooth: status === 'noStickTooth',
  noMoveTooth: status === 'noMoveTooth',
})

/** The form for these jaws; what was said of one that they leave out is gone. */
export function withJaws(form: GuideForm, jaws: number): GuideForm {
  const unmarked = newToothChart()
  return {
    ...form,
    jaws,
    teeth: form.teeth.map((teeth, row) => (leavesOut(row) === jaws ? unmarked[row] : teeth)),
    segments: {
      up: jaws === LOWER ? BY_DESIGNER : form.segments.up,
      down: jaws === UPPER ? BY_DESIGNER : form.segments.down,
    },
  }
}

/** Whether both say the same of teeth and segments. */
export function saysTheSame(one: GuideForm, other: GuideForm): boolean {
  const [first, second] = [one, other].map(writeForm)
  return first.toothInfo === second.toothInfo && first.fenceInfo === second.fenceInfo
}

/** Only some styles take brackets from stock. */
export const serves = ({ attrType }: BracketModel, style: GuideForm['style']) =>
  Boolean(style && hasModel(style.attrType) && attrType.includes(style.attrType))
