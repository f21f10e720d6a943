import type { BracesProduct, SportsBrand, WhiteningBrand } from './records/brand'

export type BracesField = 'requirement' | 'thickness' | 'standard' | 'color'

/** What is asked of braces, one answer each, in this order. */
export interface BracesQuestion {
  title: string
  tip?: string
  field: BracesField
}

export type BracesChoice = Partial<Record<BracesField, string>>

/** What can be ordered of a series. */
export function seriesProducts(
  { settings }: Partial<SportsBrand | WhiteningBrand> = {},
  series: string,
): BracesProduct[] {
  const products = Array.isArray(settings) ? settings.filter((one) => one.series === series) : settings?.[series]
  return (products ?? []).filter(({ enable }) => enable)
}

/** Only what is made together can be chosen together. */
export function offeredValues(products: BracesProduct[], choice: BracesChoice, field: BracesField): string[] {
  const { [field]: _, ...others } = choice
  const fits = (product: BracesProduct) =>
    Object.entries(others).every(([other, value]) => !value || product[other as BracesField] === value)
  return [...new Set(products.filter(fits).flatMap((product) => product[field] ?? []))]
}
