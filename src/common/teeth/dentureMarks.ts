import { type DentureMarks, type ToothRecord, getIndex } from './toothChart'

interface Positioned {
  /** A tooth number, or those of a bridge joined by "-". */
  position: string
}

/** The tooth of a bridge that is not joined to a further one; `fdis` from the lowest number up. */
function freeEnd(fdis: number[]): number {
  const lowest = fdis[0]
  const highest = fdis[fdis.length - 1]
  const [row] = getIndex(highest)
  if (row === 3 || row === 5) return highest
  const acrossLowerMidline = lowest > 30 && highest > 40 && fdis.includes(31)
  return acrossLowerMidline ? Math.max(...fdis.filter((fdi) => fdi < 39)) : lowest
}

/** Marks the chart with what a denture order makes. It only adds marks. */
export function dentalChange(
  dental: ToothRecord[][],
  restorations: Positioned[],
  implants: Positioned[],
  postCores: Positioned[],
): void {
  function mark(fdi: number, marks: Partial<DentureMarks>): void {
    const at = getIndex(fdi)
    if (at.length) Object.assign(dental[at[0]][at[1]].dentureInfo!, marks)
  }

  for (const { position } of restorations) {
    const fdis = position
      .split('-')
      .map(Number)
      .sort((a, b) => a - b)
    const end = freeEnd(fdis)
    for (const fdi of fdis) mark(fdi, fdi === end ? { selected: true } : { selected: true, isConjoined: true })
  }
  for (const { position } of implants) mark(Number(position), { selected: true, isExplant: true })
  for (const { position } of postCores) mark(Number(position), { selected: true, isPostCore: true })
}
