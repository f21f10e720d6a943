import type { ToothRecord } from './toothChart'

/** What lies between a tooth and the next one of its jaw, in millimetres, by the number of the former. */
export type Millimetres = Record<string, number | string | undefined>

/** Free space, or enamel that was taken off. */
export type GapKind = 'space' | 'slice'

/** Two neighbours; the places count along the jaw. */
interface Gap {
  tooth: string
  next: string
  from: number
  to: number
}

/** The permanent teeth of each jaw, from the patient's right to the left. */
export const archesOf = <Tooth>(dental: Tooth[][]): Tooth[][] =>
  [
    [2, 3],
    [4, 5],
  ].map((rows) => rows.flatMap((row) => dental[row] ?? []))

/** Missing teeth have no neighbours: the gap reaches over them. */
export function gapsOf(arch: Pick<ToothRecord, 'fdi' | 'exelcymosisInfo'>[]): Gap[] {
  const present = [...arch.keys()].filter((place) => !arch[place].exelcymosisInfo)
  return present
    .slice(1)
    .map((to, index) => ({ from: present[index], to }))
    .map(({ from, to }) => ({ tooth: arch[from].fdi, next: arch[to].fdi, from, to }))
}

const LIMIT: Record<GapKind, number> = { space: 1, slice: 0.5 }

/** The value of a typed number: free space stays as it was typed, enamel counts in tenths. */
export function readMillimetres(kind: GapKind, text: string): number | string | undefined {
  const number = Number(text)
  const isNone = !text || number < 0
  const value = Math.min(number, LIMIT[kind])
  if (kind === 'slice') return isNone ? 0 : Math.round(value * 10) / 10
  if (isNone) return undefined
  return value < number ? value : text
}
