import { positionsOf } from '../positions'
import { seriesClash } from '../seriesClash'
import { implantRefusal } from './implants'
import { type OrderedProduct, mayStandOn, teethOnSupport, titleOf } from './rows'

/** What a product of the order still lacks. */
function missingOf(row: OrderedProduct, rows: OrderedProduct[]): string[] {
  const open: Record<string, boolean> = { 牙位: !row.position }
  if (row.detailType === 2) {
    Object.assign(open, { 固位方式: !row.retention, 基台边缘要求: !row.edge })
  } else {
    open.牙色 = !row.positionColor
  }
  if (row.detailType === 1 && mayStandOn(row, 'implant')) {
    open.种植牙位 =
      (!mayStandOn(row, 'tooth') && !row.implantChild.length && !teethOnSupport(row, rows).length) ||
      row.implantChild.some(implantRefusal)
  }
  if (row.detailType === 3) open.手柄 = row.isHandle === null
  return Object.keys(open).filter((item) => open[item])
}

interface ProductGap {
  uid: string
  /** With its teeth: there may be more of the same product. */
  title: string
  missing: string[]
}

/** The products that are not complete, in their order. */
export const productGaps = (rows: OrderedProduct[]): ProductGap[] =>
  rows
    .map((row) => ({ uid: row.uid, title: titleOf(row) + row.position, missing: missingOf(row, rows) }))
    .filter(({ missing }) => missing.length)

/** An abutment that the clinic sends is sent for a crown that is made on it. */
function abutmentRefusal(rows: OrderedProduct[]): string | undefined {
  const crowned = rows.flatMap((row) => (row.detailType === 1 ? positionsOf(row) : []))
  const index = rows.findIndex((row) => row.detailType === 2 && !row.analog && !crowned.includes(row.position))
  if (index < 0) return undefined
  return `第${index + 1}个产品${titleOf(rows[index])}为基台自寄，需有同牙位冠产品才能下单`
}

/** Why the products can't be ordered together. */
export const orderRefusal = (rows: OrderedProduct[]): string | undefined =>
  seriesClash(rows.filter((row) => row.detailType === 1)) ?? abutmentRefusal(rows)

/** What keeps the products from being ordered, as the review lists it. */
export function missingProducts(rows: OrderedProduct[]): string[] {
  if (!rows.length) return ['请选择产品下单']
  const gaps = productGaps(rows).map(({ title, missing }) => `${title}：${missing.join('、')}`)
  return [...gaps, orderRefusal(rows) ?? []].flat()
}
