import { seriesClash } from '../seriesClash'
import { BY_PHOTO } from '../toothShade'
import { type Gap, crownGap, implantGap, postCoreGap } from './gaps'
import type { ProductStep } from './step'

type RowList = 'explantData' | 'postCoreData' | 'tableData'

/** Why the step can't be left as complete. */
export interface Refusal {
  text: string
  /** The part of the page that it speaks of: a field of the step, or one of a row, "explantData-11-retention". */
  at: string
  /** The row to show. */
  row?: { list: RowList; position: string }
  /** Too much for a passing message; it is told in a dialog with this title. */
  dialog?: { title?: string }
}

/** Veneers are matched by photos, and so is a shade that the laboratory takes from one. */
export const needsShadePhotos = ({ tableData, postCoreData, orderPropertyWeb }: ProductStep): boolean =>
  orderPropertyWeb === '仅贴面' ||
  [...tableData, ...postCoreData].some(({ positionColor }) =>
    Object.values(positionColor ?? {}).some((shade) => shade.includes(BY_PHOTO)),
  )

function rowRefusal<Row extends { position: string }>(
  list: RowList,
  rows: Row[],
  gapOf: (row: Row) => Gap | undefined,
): Refusal | undefined {
  for (const row of rows) {
    const gap = gapOf(row)
    const { position } = row
    if (gap) return { text: gap.text, at: `${list}-${position}-${gap.field}`, row: { list, position } }
  }
}

function seriesRefusal({ tableData }: ProductStep): Refusal | undefined {
  const text = seriesClash(tableData)
  return text ? { text, at: 'tableData', dialog: { title: '提示' } } : undefined
}

/** The first thing to be mended before the step counts as complete. */
export function firstRefusal(step: ProductStep): Refusal | undefined {
  const { tableData, tryTableData, explantData, postCoreData, orderPropertyWeb, postSubs } = step
  const isVeneers = orderPropertyWeb === '仅贴面'
  if (!tableData.length && !explantData.length && !postCoreData.length) return { text: '请选择牙位', at: 'dental' }
  if (orderPropertyWeb === '种植' && !explantData.length) {
    return { text: '当前订单属性为种植，至少需要选择一个种植牙位', at: 'dental', dialog: {} }
  }
  if (explantData.length && postSubs === null) return { text: '请选择替代体提供方式', at: 'postSubs' }
  return (
    rowRefusal('explantData', explantData, implantGap) ??
    rowRefusal('postCoreData', postCoreData, postCoreGap) ??
    rowRefusal('tableData', tableData, crownGap) ??
    seriesRefusal(step) ??
    rowRefusal('tableData', tryTableData, crownGap) ??
    (isVeneers && !step.dentalIssues.length ? { text: '请选择牙齿问题', at: 'dentalIssues' } : undefined) ??
    (needsShadePhotos(step) && !step.colorimetric.length ? { text: '请上传比色图照片', at: 'colorimetric' } : undefined)
  )
}
