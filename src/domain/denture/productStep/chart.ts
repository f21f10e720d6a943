/** What is ordered at a tooth. */
export interface ToothMarks {
  selected: boolean
  /** Its crown is one piece with that of the next tooth of the arch. */
  isConjoined: boolean
  isExplant: boolean
  isPostCore: boolean
}

/** The permanent teeth by number. A change makes a new chart. */
export type ToothChart = Readonly<Record<string, Readonly<ToothMarks>>>

/** Each jaw from the patient's right to the left. */
export const ARCHES = [
  '18 17 16 15 14 13 12 11 21 22 23 24 25 26 27 28'.split(' '),
  '48 47 46 45 44 43 42 41 31 32 33 34 35 36 37 38'.split(' '),
]

const TEETH = ARCHES.flat()

/** The last tooth of an arch has none. */
export function nextTooth(tooth: string): string | undefined {
  const arch = ARCHES.find((teeth) => teeth.includes(tooth))
  return arch?.[arch.indexOf(tooth) + 1]
}

const UNMARKED: ToothMarks = { selected: false, isConjoined: false, isExplant: false, isPostCore: false }

export const chartWith = (marksOf: (tooth: string) => Partial<ToothMarks>): ToothChart =>
  Object.fromEntries(TEETH.map((tooth) => [tooth, { ...UNMARKED, ...marksOf(tooth) }]))

export const emptyChart = (): ToothChart => chartWith(() => ({}))

export const teethWith = (chart: ToothChart, mark: keyof ToothMarks): string[] =>
  TEETH.filter((tooth) => chart[tooth][mark])

/** Whether the chart offers to join a tooth to the next one. */
export function canJoin(chart: ToothChart, tooth: string): boolean {
  const next = nextTooth(tooth)
  return next !== undefined && chart[tooth].selected && chart[next].selected
}

function withoutTooth(chart: ToothChart, tooth: string): ToothChart {
  const before = TEETH.find((other) => nextTooth(other) === tooth)
  return {
    ...chart,
    ...(before && { [before]: { ...chart[before], isConjoined: false } }),
    [tooth]: UNMARKED,
  }
}

/** A tap on the tooth or on one of its marks. An implant or a post-core makes the tooth a chosen one. */
export function toggleMark(chart: ToothChart, tooth: string, mark: keyof ToothMarks): ToothChart {
  const marks = chart[tooth]
  if (mark === 'selected' && marks.selected) return withoutTooth(chart, tooth)
  const changed = { ...marks, selected: true, [mark]: !marks[mark] }
  if (mark === 'isExplant') changed.isPostCore = false
  if (mark === 'isPostCore') changed.isExplant = false
  return { ...chart, [tooth]: changed }
}

/** Joins all neighbours, or parts them. */
export const joinAll = (chart: ToothChart, isConjoined: boolean): ToothChart =>
  chartWith((tooth) => ({ ...chart[tooth], isConjoined: isConjoined && canJoin(chart, tooth) }))

/** The crowns that a chart asks for, in the order of the arch: bridges first, then single teeth. */
export function crownGroups(chart: ToothChart): string[][] {
  const groups: string[][] = []
  for (const arch of ARCHES) {
    let isJoined = false
    for (const tooth of arch) {
      const { selected, isConjoined } = chart[tooth]
      if (selected && isJoined) groups.at(-1)!.push(tooth)
      else if (selected) groups.push([tooth])
      isJoined = selected && isConjoined
    }
  }
  const isSingle = ({ length }: string[]) => length === 1
  return [...groups.filter((group) => !isSingle(group)), ...groups.filter(isSingle)]
}

/** Upper bridges are written from the patient's right, lower ones from the left. */
export const positionText = (group: string[]): string =>
  (ARCHES[1].includes(group[0]) ? [...group].reverse() : group).join('-')
