import { type ToothRecord, newToothChart } from '@/domain/teeth/toothChart'
import { type Millimetres, archesOf, gapsOf } from '@/domain/teeth/toothGaps'
import { isEmpty } from '@/utils/values'

type Answer = number | null

/** The numbers are the `type`s of `feedbackQuestions.ts`. */
interface Answers {
  wearing?: Answer
  /** Steps that are worn now. */
  upStep?: Answer
  downStep?: Answer
  attach?: Answer
  /** Other readers of the record expect it; nothing fills it. */
  attachTeeth?: unknown[]
  clearance?: Answer
  except?: Answer
  exceptRemark?: string
  other?: string
  thisDesign?: Answer
  thisDesignRemark?: string
  deglaze?: Answer
  design?: Answer
  followUpSec?: string
  /** What the design before has ruled out: teeth joined by "、", or "无". */
  noMoveTooth?: string
  noDesignTooth?: string
  /** Steps of the plan, -1 for a jaw without aligners, and those that have been shipped. */
  upTotalStep?: Answer
  historyUpStep?: Answer
  dowTotalStep?: Answer
  historyDownStep?: Answer
  /** 1 upgraded, 0 not. */
  tayuBuckle?: Answer
  /** 2 upgraded, 1 not, 0 not chosen. */
  mebrane?: Answer
  hasGMF?: Answer
}

/** A tooth keeps what lies between it and the next one; in a diagnosis, whether the gap before it is kept free. */
type StoredTooth = Omit<ToothRecord, 'clearance' | 'sliceNum'> & {
  clearance?: boolean | number | string
  sliceNum?: number | string
}

export interface StoredFeedback extends Answers {
  dental?: StoredTooth[][]
}

/** What a dentist reports of the aligners worn so far as the treatment begins anew, and asks for. */
export interface StageFeedback extends Answers {
  /** `noDesignTooth` marks a tooth whose attachment stays. */
  dental: ToothRecord[][]
  spaces: Millimetres
  slices: Millimetres
}

export const newFeedback = (): StageFeedback => ({
  wearing: null,
  upStep: undefined,
  downStep: undefined,
  attach: null,
  attachTeeth: [],
  clearance: null,
  except: null,
  exceptRemark: '',
  other: '',
  thisDesign: 1,
  thisDesignRemark: '',
  deglaze: 2,
  design: null,
  followUpSec: '',
  noMoveTooth: '',
  noDesignTooth: '',
  upTotalStep: null,
  historyUpStep: null,
  dowTotalStep: null,
  historyDownStep: null,
  tayuBuckle: null,
  mebrane: 0,
  hasGMF: null,
  dental: newToothChart(),
  spaces: {},
  slices: {},
})

/** In millimetres; older records may hold more. */
const MOST_SLICED = 5

type Teeth = Pick<StageFeedback, 'dental' | 'spaces' | 'slices'>

/** The chart of a feedback, or of the diagnosis with which a treatment began. */
export function readTeeth(chart: StoredTooth[][] = []): Teeth {
  const stored = chart.length ? chart : newToothChart()
  const spaces: Millimetres = {}
  const slices: Millimetres = {}
  for (const arch of archesOf(stored)) {
    for (const { tooth, from, to } of gapsOf(arch)) {
      const { clearance, sliceNum } = arch[from]
      const isKeptFree = arch.slice(from + 1, to + 1).some((one) => one.clearance === true)
      spaces[tooth] = typeof clearance === 'boolean' || isEmpty(clearance) ? (isKeptFree ? 0 : undefined) : clearance
      slices[tooth] = isEmpty(sliceNum) ? undefined : Math.min(Number(sliceNum), MOST_SLICED)
    }
  }
  return {
    dental: stored.map((row) => row.map((tooth) => ({ ...tooth, clearance: false, sliceNum: undefined }))),
    spaces,
    slices,
  }
}

/** The aligners of each jaw: worn now, shipped, and in the whole plan. */
export const jawSteps = (info: Answers) =>
  (
    [
      { jaw: '上颌', field: 'upStep', worn: info.upStep, shipped: info.historyUpStep, total: info.upTotalStep },
      { jaw: '下颌', field: 'downStep', worn: info.downStep, shipped: info.historyDownStep, total: info.dowTotalStep },
    ] as const
  ).map((steps) => ({
    ...steps,
    // The laboratory may not have told it.
    note: isEmpty(steps.shipped) ? '' : `（已发货至${steps.shipped}步，总步数为${steps.total}步）`,
  }))

export const readFeedback = (stored: StoredFeedback = {}): StageFeedback => ({ ...stored, ...readTeeth(stored.dental) })

export const storeFeedback = ({ dental, spaces, slices, ...answers }: StageFeedback): StoredFeedback => ({
  ...answers,
  dental: dental.map((row) =>
    row.map((tooth) => ({ ...tooth, clearance: spaces[tooth.fdi], sliceNum: slices[tooth.fdi] })),
  ),
})
