import type { ImplantAdapter } from '@/domain/records/requirement'
import { isSameSystem } from './adapters'
import type { ImplantDraft, ProductStep } from './step'

/*
 * What is chosen in the rows themselves, without a page of its own.
 */

const changeAt = <Row extends { position: string }>(
  rows: Row[],
  position: string,
  change: (row: Row) => Partial<Row>,
) => rows.map((row) => (row.position === position ? { ...row, ...change(row) } : row))

/** Gives one tooth of a crown porcelain, or a masked ground, or takes it away. */
export const toggleTooth = (
  step: ProductStep,
  position: string,
  list: 'porcelainTeeth' | 'opaqueTeeth',
  tooth: string,
): ProductStep => ({
  ...step,
  tableData: changeAt(step.tableData, position, ({ [list]: teeth }) => ({
    [list]: teeth.includes(tooth) ? teeth.filter((one) => one !== tooth) : [...teeth, tooth],
  })),
})

/** Porcelain on a post-core that is its own crown. */
export const coverPostCore = (step: ProductStep, position: string, isCovered: boolean): ProductStep => ({
  ...step,
  postCoreData: changeAt(step.postCoreData, position, () => ({ porcelainTeeth: isCovered ? [position] : [] })),
})

export const chooseHandle = (step: ProductStep, position: string, isHandle: boolean): ProductStep => ({
  ...step,
  postCoreData: changeAt(step.postCoreData, position, () => ({ isHandle })),
})

/** The adapted system of one implant, or of all that are of the same system. */
export const chooseAdapter = (
  step: ProductStep,
  implant: ImplantDraft,
  adapterInfo: ImplantAdapter,
  isForAll: boolean,
): ProductStep => ({
  ...step,
  explantData: step.explantData.map((row) =>
    row.position === implant.position || (isForAll && isSameSystem(row, implant)) ? { ...row, adapterInfo } : row,
  ),
})
