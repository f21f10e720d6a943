import type { BrandProducts } from '@/domain/records/brand'
import type { OrderedProduct } from './rows'

/** Outside crown brands that the laboratory serves, each a series of its own; their models go to other addresses. */
export const OUTSIDE_SERIES: readonly string[] = ['3M LAVA', '德国威兰德']

/** Those that a product is made for: one for a crown, some for a post-core. Implants fit every series and name none. */
export function seriesOf(row: OrderedProduct | undefined): string[] {
  if (row?.detailType === 3) return row.series
  return row?.detailType === 1 && row.series ? [row.series] : []
}

/** Those in which more can be ordered, none for all: that of the first crown, else what all post-cores are made for. */
export function openSeries(rows: OrderedProduct[]): string[] {
  const crown = rows.find(({ detailType }) => detailType === 1)
  if (crown) return seriesOf(crown)
  const [first = [], ...others] = rows.map(seriesOf).filter(({ length }) => length)
  return first.filter((one) => others.every((series) => series.includes(one)))
}

/** Whether a product can join an order that is open for these series. */
export const isMadeFor = (row: OrderedProduct, series: string[]): boolean =>
  !series.length || row.detailType === 2 || seriesOf(row).some((one) => series.includes(one))

/** Products that name no series leave the order in the one that it has. */
export const orderSeries = (rows: OrderedProduct[], settled: string, { settings }: BrandProducts): string =>
  openSeries(rows)[0] ?? (settled || settings?.series?.[0] || '')
