/** What a child's first diagnosis and a restart both ask. */
interface ChildFindings {
  AIReport?: number | null
  target: number[]
  targetRemark: string
  /** The list [0] means that there is none. */
  badHabit: number[]
  badHabitRemark: string
  TMJAbnormal: number[]
  TMJAbnormalRemark: string
  openDegree: number | null
  openType: number | null
  jointPain: number | null
  softTissueAbnormal: number[]
  softTissueAbnormalRemark: string
  masseterMuscle: number | null
  lingualFrenum: number | null
  tonsil: number | null
  lingualis: number | null
  remark: string
}

export interface ChildCorrect extends ChildFindings {
  mainDesc: number[]
  mainDescRemark?: string
  /** Always empty; the remark of `mainDesc` lies in `mainDescRemark`. */
  mainRemark: string
  comply: number | null
  pastHistory: number[]
  pastHistoryRemark: string
}

export interface ChildCorrectRestart extends ChildFindings {
  currentWearType: number | null
  currentDesignType: number | null
  /** The stage being worn. */
  wearStep: number | null
  designAdd: number[]
  designSub: number[]
}

const noFindings: ChildFindings = {
  target: [],
  targetRemark: '',
  badHabit: [],
  badHabitRemark: '',
  TMJAbnormal: [],
  TMJAbnormalRemark: '',
  openDegree: null,
  openType: null,
  jointPain: null,
  softTissueAbnormal: [],
  softTissueAbnormalRemark: '',
  masseterMuscle: null,
  lingualFrenum: null,
  tonsil: null,
  lingualis: null,
  remark: '',
}

/** The empty records: a page starts from a deep copy. */
export const childCorrectDefault: Readonly<ChildCorrect> = {
  ...noFindings,
  mainDesc: [],
  mainRemark: '',
  comply: null,
  pastHistory: [],
  pastHistoryRemark: '',
}

export const childCorrectRestartDefault: Readonly<ChildCorrectRestart> = {
  ...noFindings,
  currentWearType: null,
  currentDesignType: null,
  wearStep: null,
  designAdd: [],
  designSub: [],
}
