import type { CycleProduction } from '@/api/fullCycle'
import { PRODUCT } from '@/domain/products'
import { jsonList } from '@/utils/jsonList'
import { isNoEmpty } from '@/utils/values'

/*
 * How the productions of a full-cycle case are named.
 */

const STEPS = 1
/** Kinds of aligner productions that are told by their pieces. */
const PIECES = [2, 5, 9]

const pieces = (num?: number) => (isNoEmpty(num) ? `${num}个` : '')

function contentOf({ orderType, type, stageName = '', beginStep, endStep, num }: CycleProduction): string {
  if (orderType !== PRODUCT.aligner) return pieces(num)
  if (type === STEPS) return `${stageName}：${beginStep}-${endStep}`
  return PIECES.includes(type!) ? `${stageName}：${pieces(num)}` : stageName
}

export function productionTitle(production: CycleProduction, typeName = ''): string {
  const content = contentOf(production)
  return content ? `${typeName}（${content}）` : typeName
}

interface Product {
  /** Of appliances. */
  name?: string
  productName?: string
  specCode?: string
  num?: number
}

/** A line for each product of a production. */
export const productLines = ({ produceContent }: CycleProduction, typeName = ''): string[] =>
  jsonList<Product>(produceContent).map(({ name, productName, specCode, num }) => {
    const amount = [specCode, pieces(num)].filter(isNoEmpty).join('/')
    return `${typeName}（${productName ?? name}）${amount}`
  })
