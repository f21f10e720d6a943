import type { CrownDraft, ProductStep } from './step'

type Crown = Pick<CrownDraft, 'textureType' | 'cutting'>

interface Rows {
  tableData: Crown[]
  tryTableData?: Crown[]
  explantData: unknown[]
  postCoreData: unknown[]
}

/** Whether a 3D plan can be shown before the production: only some crowns are made from one. */
export function hasDesignPlan({ tableData, tryTableData = [], explantData, postCoreData }: Rows): boolean {
  const crowns = [...tableData, ...tryTableData]
  if (!crowns.length) return !explantData.length && !postCoreData.length
  return crowns.some(({ textureType, cutting }) => !textureType || cutting)
}

/** Whether the denture is made without showing a plan, as is asked for or because there is none. */
export const designPlan = (step: ProductStep): boolean => step.dentureProgramDecision || !hasDesignPlan(step)
