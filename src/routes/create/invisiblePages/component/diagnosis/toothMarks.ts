import type { DiagnosisInfo } from '@/domain/diagnosis/record'
import { type ToothMark, type ToothRecord, PERMANENT_ROWS } from '@/domain/teeth/toothChart'
import { getLastIndex } from '@/domain/teeth/toothRow'

/** Marks a tooth, or takes the mark away. A tooth that goes leaves a gap to both sides. */
export function toggleTooth(info: DiagnosisInfo, row: number, place: number, mark: ToothMark): void {
  const { dental } = info
  const tooth = dental[row][place]
  tooth[mark] = !tooth[mark]
  if (mark !== 'exelcymosisInfo') return

  const gone = tooth.exelcymosisInfo
  if (gone) Object.assign(tooth, { noDesignTooth: false, noMoveTooth: false })
  if (!PERMANENT_ROWS.includes(row)) {
    tooth.clearance = gone
    return
  }
  const arch = row < 4 ? [...dental[2], ...dental[3]] : [...dental[4], ...dental[5]]
  const at = arch.indexOf(tooth)
  const [before, after] = [arch[at - 1], arch[at + 1]] as (ToothRecord | undefined)[]
  tooth.clearance = gone || Boolean(before?.exelcymosisInfo)
  if (after) after.clearance = gone || after.exelcymosisInfo
  if (dental.flat().some(({ clearance }) => clearance)) info.clearanceCheck = [1]
}

/** No tooth goes after all. */
export function keepAllTeeth(info: DiagnosisInfo): void {
  info.dental.forEach((teeth, row) =>
    teeth.forEach((tooth, place) => tooth.exelcymosisInfo && toggleTooth(info, row, place, 'exelcymosisInfo')),
  )
}

/** Ticks or unticks the gap before a tooth; `column` counts along the jaw. */
export function toggleGap(
  dental: ToothRecord[][],
  willTarget: number,
  { fdi }: ToothRecord,
  column: number,
  jaw: 'top' | 'bottom',
): void {
  if (willTarget === (jaw === 'top' ? 3 : 2)) return
  const tooth = dental[getLastIndex(column, jaw)].find((one) => one.fdi === fdi)
  if (tooth && !tooth.exelcymosisInfo) tooth.clearance = !tooth.clearance
}

/** Only one jaw is treated: 2 the upper, 3 the lower. */
export function clearOtherJaw(dental: ToothRecord[][], willTarget: number): void {
  const none = { toothInfo: false, noMoveTooth: false, noDesignTooth: false, clearance: false, exelcymosisInfo: false }
  for (const tooth of (willTarget === 2 ? dental.slice(4) : dental.slice(0, 4)).flat()) Object.assign(tooth, none)
}
