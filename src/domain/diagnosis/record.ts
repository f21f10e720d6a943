import type { ApplianceLine, ChildProduct } from '@/domain/records/diagnosis'
import { type ToothRecord, newToothChart } from '@/domain/teeth/toothChart'
import { isEmpty, isNoEmpty } from '@/utils/values'
import { designChild } from './options'

/** An appliance that goes with a full-cycle case. */
export interface CombinedAppliance extends ApplianceLine {
  num?: number
}

export interface JawPositionDevice {
  label: string
  type: number
  image?: string
}

/** A choice, and what is ticked beside it. */
type ChoiceWithTick = [choice: number | null, ticked: number[]]

/** Sides for enamel removal: first choice, possible, excluded. */
type ReductionSides = [number[], number[], number[]]

/**
 * The diagnosis and the design of an aligner case, as it is stored: the numbers are the `type`s of `options.ts`.
 * One choice that is not made is null, several are an empty list.
 */
export interface DiagnosisInfo {
  hasGMF: number | null
  mainDesc: number[]
  mainRemark: string
  target: number[]
  targetRemark: string
  /** Jaws to treat: 1 both, 2 upper, 3 lower. */
  willTarget: number | null
  except: number | null
  extractTooth: number | null
  /** 1 upgraded, 0 not. */
  tayuBuckle: number | null
  /** 2 upgraded, 1 not. */
  mebrane: number | null
  /** The list [0] means that there is none. */
  badHabit: number[]
  /** 1 the clinic makes the plan, 2 the laboratory does. */
  design: number | null

  childProductType: number | null
  childProduct: ChildProduct[]
  applianceProductType: number | null
  applianceProduct: CombinedAppliance[]
  isUsedJawPosition: boolean
  /** Some stored records hold the bare type. */
  jawPositionTypes: (JawPositionDevice | number)[]
  noMoveTooth: number | null
  noDesignTooth: number | null
  faceType: number | null
  sagittalLeft: number | null
  sagittalLeftChild: number[]
  sagittalRight: number | null
  sagittalRightChild: number[]
  cover: number | null
  coverTooth: number | null
  coverToothChild1: ChoiceWithTick
  coverToothChild2: ChoiceWithTick
  coverToothChild3: number | null
  fistTooth: number | null
  fistToothChild: number | null
  lastTooth: number | null
  lastToothChild: number | null
  lastToothChildCheckBox: number[]
  center: number | null
  centerUpChild: number | null
  centerDownChild: number | null
  clearanceUp: number | null
  clearanceDown: number | null
  clearanceCheck: number[]
  /** Other readers of the record expect it; nothing fills it. */
  clearanceCheckbox: [unknown[], unknown[]]
  crowdedUp: number[]
  crowdedUpChild: ReductionSides
  crowdedUpChild2: number[]
  crowdedDown: number[]
  crowdedDownChild: ReductionSides
  crowdedDownChild2: number[]
  orthodonticImplant: number | null
  orthodonticImplantChild: number[]
  supernumeraryTeeth: boolean
  remark: string
  crowdRemovalMethod: number[]
  repairSpaceForSmall: number | null
  repairSpaceForMissing: number | null
  prioritizeBeautyOrFunc: number | null

  dental: ToothRecord[][]
}

export type DiagnosisKey = keyof DiagnosisInfo

const noProducts = () => ({
  childProductType: null,
  childProduct: [],
  applianceProductType: null,
  applianceProduct: [],
  isUsedJawPosition: false,
  jawPositionTypes: [],
})

/** The answers that depend on who makes the plan. */
export const newDesign = () => ({
  ...noProducts(),
  noMoveTooth: null,
  noDesignTooth: null,
  faceType: null,
  sagittalLeft: null,
  sagittalLeftChild: [],
  sagittalRight: null,
  sagittalRightChild: [],
  cover: null,
  coverTooth: null,
  coverToothChild1: [null, []] as ChoiceWithTick,
  coverToothChild2: [null, []] as ChoiceWithTick,
  coverToothChild3: null,
  fistTooth: null,
  fistToothChild: null,
  lastTooth: null,
  lastToothChild: null,
  lastToothChildCheckBox: [],
  center: null,
  centerUpChild: null,
  centerDownChild: null,
  clearanceUp: null,
  clearanceDown: null,
  clearanceCheck: [],
  clearanceCheckbox: [[], []] as [unknown[], unknown[]],
  crowdedUp: [],
  crowdedUpChild: [[], [], []] as ReductionSides,
  crowdedUpChild2: [],
  crowdedDown: [],
  crowdedDownChild: [[], [], []] as ReductionSides,
  crowdedDownChild2: [],
  orthodonticImplant: null,
  orthodonticImplantChild: [],
  supernumeraryTeeth: false,
  remark: '',
  crowdRemovalMethod: [],
  repairSpaceForSmall: null,
  repairSpaceForMissing: null,
  prioritizeBeautyOrFunc: null,
})

export const newDiagnosis = (): DiagnosisInfo => ({
  hasGMF: null,
  mainDesc: [],
  mainRemark: '',
  target: [],
  targetRemark: '',
  willTarget: null,
  except: null,
  extractTooth: null,
  tayuBuckle: null,
  mebrane: null,
  badHabit: [],
  design: null,
  ...newDesign(),
  dental: newToothChart(),
})

/** Nothing was chosen or written. */
export const isBlank = (answer: unknown): boolean => isEmpty(answer) || (Array.isArray(answer) && !answer.length)

/** While they are picked, products that are not taken stay listed with the number 0. */
export const ordered = <Product extends { num?: number }>(products: Product[]): Product[] =>
  products.filter(({ num }) => Number(num) > 0)

/** A stored record; what it lacks is unanswered. */
export function readDiagnosis(saved: Partial<Record<DiagnosisKey, unknown>> | null | undefined): DiagnosisInfo {
  const given = Object.entries(saved ?? {}).filter(([, value]) => value !== undefined && value !== null && value !== '')
  const known = newDiagnosis()
  return Object.assign(known, Object.fromEntries(given.filter(([key]) => key in known)))
}

/** Whether each preference of a plan that the laboratory makes was answered; an empty list is an answer too. */
export const isDesignChildEmpty = (saved: Partial<DiagnosisInfo> | null | undefined): boolean =>
  designChild.every(({ type }) => isNoEmpty(saved?.[type]))

/** Full-cycle cases treat both jaws and alone ask for products and bad habits; the series may have changed since. */
export function fitToKind(info: DiagnosisInfo, isCycle: boolean): DiagnosisInfo {
  return isCycle ? { ...info, willTarget: 1 } : { ...info, badHabit: [], ...noProducts() }
}
