import { dentureAnswers, getSpecificationFormat } from '@/domain/preferences/preferFormat'
import type { BrandProducts } from '@/domain/records/brand'
import { newCrown, newImplant, newPostCore } from './newRows'
import { type OrderedProduct, isSameOffer, namesOf } from './rows'

/*
 * What a processing order can take beside the product that it began with.
 */

type Preferences = Parameters<typeof dentureAnswers>[0]

/** The laboratory reads the design of a crown that is added later in this order. */
const TOLD = [2, 3, 4, 10, 5]

function preferredDesign(preferences: Preferences): string {
  const answers = dentureAnswers(preferences)
  return TOLD.map((key) => getSpecificationFormat({ content: { [key]: answers[key] } })).join('')
}

const isOffered = ({ enable }: { enable?: boolean }) => enable

/** New rows for all that the brand makes. */
export function offeredProducts(
  { standards = [], implant = [], postCore = [] }: BrandProducts,
  preferences: Preferences,
): OrderedProduct[] {
  const preferred = preferredDesign(preferences)
  return [
    ...standards.filter(isOffered).map((product) => newCrown(product, preferred)),
    ...implant.filter(isOffered).map((product) => newImplant(product)),
    ...postCore.filter(isOffered).map((product) => newPostCore(product)),
  ]
}

/** A post-core and a crown may be of one material. */
export const materialOf = (row: OrderedProduct): string => `${row.detailType} ${namesOf(row)[0]}`

/** The materials of post-cores, then those of crowns. */
export function materialsOf(products: OrderedProduct[]): { label: string; value: string }[] {
  const rows = [3, 1].flatMap((kind) => products.filter(({ detailType }) => detailType === kind))
  return [...new Map(rows.map((row) => [materialOf(row), namesOf(row)[0]]))].map(([value, label]) => ({ label, value }))
}

/** The rows of an order that stand for an offered product. */
export const orderedOf = (product: OrderedProduct, rows: OrderedProduct[]): OrderedProduct[] =>
  rows.filter((row) => isSameOffer(row, product))
