import type { BracesProduct, SportsBrand, WhiteningBrand } from './records/brand'

/** What braces are like, one answer each. */
export const BRACES_TITLES = {
  requirement: '制作要求',
  thickness: '厚度',
  standard: '型号/颜色',
  color: '颜色',
} as const

export type BracesField = keyof typeof BRACES_TITLES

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
