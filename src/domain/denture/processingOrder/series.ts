import type { BrandProducts } from '@/domain/records/brand'
import type { OrderedProduct } from './rows'

/** Outside crown brands that the laboratory serves, each a series of its own; their models go to other addresses. */
export const OUTSIDE_SERIES: readonly string[] = ['3M LAVA', '德国威兰德']

/** Those that a product is made for: one for a crown, some for a post-core. Implants fit every series and name none. */
export function seriesOf(row: OrderedProduct | undefined): string[] {
  if (row?.detailType === 3) return row.series
  return row?.detailType === 1 && row.series ? [row.series] : []
}

/** The first crown decides, else the first post-core. */
const decisive = (rows: OrderedProduct[]) =>
  rows.find(({ detailType }) => detailType === 1) ?? rows.find(({ detailType }) => detailType === 3)

/** Those in which more can be ordered; none for all. */
export const openSeries = (rows: OrderedProduct[]): string[] =>
  rows[0]?.detailType === 2 ? [] : seriesOf(decisive(rows))

/** Products that name no series leave the order in the one that it has. */
export const orderSeries = (rows: OrderedProduct[], settled: string, { settings }: BrandProducts): string =>
  seriesOf(decisive(rows))[0] ?? (settled || settings?.series?.[0] || '')
