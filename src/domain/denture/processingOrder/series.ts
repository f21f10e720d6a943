import type { BrandProducts } from '@/domain/records/brand'
import type { OrderedProduct } from './rows'

/** Outside crown brands that the laboratory serves, each a series of its own; their models go to other addresses. */
export const OUTSIDE_SERIES: readonly string[] = ['3M LAVA', '德国威兰德']

/** Implants fit every series. */
export function seriesOf(row: OrderedProduct | undefined): string | undefined {
  if (row?.detailType === 1) return row.series
  if (row?.detailType === 3) return row.series[0]
}

/** The first crown decides, else the first post-core. */
export function orderSeries(rows: OrderedProduct[], { settings }: BrandProducts): string {
  const first = rows.find(({ detailType }) => detailType === 1) ?? rows.find(({ detailType }) => detailType === 3)
  return seriesOf(first) ?? settings?.series?.[0] ?? ''
}
