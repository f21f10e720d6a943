import { picture } from '@/utils/picture'

interface ToothMarks {
  toothInfo: boolean
  missingTooth: boolean
  abutmentTooth: boolean
  noStickTooth: boolean
  noMoveTooth: boolean
  noDesignTooth: boolean
  /** A gap is kept free between this tooth and the one before it. */
  clearance: boolean
  /** To be extracted. */
  exelcymosisInfo: boolean
}

/** What a dentist marks on the chart. */
export type ToothMark = 'exelcymosisInfo' | 'noMoveTooth' | 'noDesignTooth'

interface DentureMarks {
  selected: boolean
  /** The tooth itself and the one that it is joined to when `isConjoined` is set. */
  conjoinedFdi: [string, string]
  isConjoined: boolean
  isExplant: boolean
  isPostCore: boolean
}

interface StageChoice {
  value?: unknown
  option: unknown[]
}

export interface ToothRecord extends ToothMarks {
  fdi: string
  ADA: string
  PALMER: string
  /** Interproximal reduction. */
  sliceNum?: number

  /** Permanent teeth: the digit within the quadrant. */
  fdiSin?: string
  missingWithRepair?: boolean
  missingWithoutRepair?: boolean
  icon?: string
  iconSel?: string
  missIcon?: string
  baseIcon?: string
  missNoIcon?: string
  class?: string
  dentureInfo?: DentureMarks

  /** Permanent teeth but for the wisdom teeth. */
  bandHook?: boolean
  thickness?: StageChoice
  torqueAngle?: StageChoice
  willTargetInfo?: boolean
}

const quadrant = (from: number, to: number) =>
  Array.from({ length: Math.abs(to - from) + 1 }, (_, index) => from + index * Math.sign(to - from))

/** As one faces the patient. Rows 0 to 3 are the upper jaw; 0, 1, 6 and 7 hold the primary teeth. */
const ROWS = [
  quadrant(55, 51),
  quadrant(61, 65),
  quadrant(18, 11),
  quadrant(21, 28),
  quadrant(48, 41),
  quadrant(31, 38),
  quadrant(85, 81),
  quadrant(71, 75),
]

export const PERMANENT_ROWS = [2, 3, 4, 5]

/** The permanent teeth of each jaw, from the patient's right to the left. */
const ARCHES = [
  [...ROWS[2], ...ROWS[3]],
  [...ROWS[4], ...ROWS[5]],
]

/** The universal numbering goes round: along the upper jaw, and back along the lower one. */
const UNIVERSAL = [...ARCHES[0], ...quadrant(38, 31), ...quadrant(41, 48)]
const UNIVERSAL_PRIMARY = [...ROWS[0], ...ROWS[1], ...quadrant(75, 71), ...quadrant(81, 85)]

const letter = (index: number) => String.fromCharCode(65 + index)

/** Row to the name and the direction of its place in the drawings of the arch. */
const PLACES: Record<number, (digit: number) => string> = {
  2: (digit) => `teeth-left-top-${digit}`,
  3: (digit) => `teeth-right-top-${digit}`,
  4: (digit) => `teeth-left-bottom-${9 - digit}`,
  5: (digit) => `teeth-right-bottom-${9 - digit}`,
}

const marks = (permanent: boolean, missing: boolean): ToothMarks => ({
  toothInfo: permanent,
  missingTooth: missing,
  abutmentTooth: false,
  noStickTooth: false,
  noMoveTooth: false,
  noDesignTooth: false,
  clearance: false,
  exelcymosisInfo: false,
})

function primaryTooth(fdi: number): ToothRecord {
  return {
    fdi: String(fdi),
    ADA: letter(UNIVERSAL_PRIMARY.indexOf(fdi)),
    PALMER: letter((fdi % 10) - 1),
    ...marks(false, true),
  }
}

function permanentTooth(fdi: number, row: number): ToothRecord {
  const digit = fdi % 10
  const wisdom = digit === 8
  const arch = ARCHES[row < 4 ? 0 : 1]
  const at = arch.indexOf(fdi)
  const image = (kind: string) => picture(`teeth_icon/${fdi}${kind}.png`)
  return {
    fdi: String(fdi),
    ADA: String(UNIVERSAL.indexOf(fdi) + 1),
    PALMER: String(fdi),
    fdiSin: String(digit),
    ...marks(true, wisdom),
    missingWithRepair: false,
    missingWithoutRepair: wisdom,
    icon: image(''),
    iconSel: image('-sel'),
    missIcon: image('-red'),
    baseIcon: image('-yellow'),
    missNoIcon: image('-grey'),
    class: PLACES[row](digit),
    dentureInfo: {
      selected: false,
      conjoinedFdi: [String(fdi), String(arch[at + 1] ?? arch[at - 1])],
      isConjoined: false,
      isExplant: false,
      isPostCore: false,
    },
    ...(!wisdom && {
      bandHook: digit >= 6,
      thickness: { value: undefined, option: [] },
      torqueAngle: { value: undefined, option: [] },
      willTargetInfo: false,
    }),
  }
}

/** A chart on which nothing is marked yet. Cases store it whole, so its fields are a format. */
export const newToothChart = (): ToothRecord[][] =>
  ROWS.map((row, index) =>
    row.map((fdi) => (PERMANENT_ROWS.includes(index) ? permanentTooth(fdi, index) : primaryTooth(fdi))),
  )
