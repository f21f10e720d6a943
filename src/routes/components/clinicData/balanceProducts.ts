import type { BalanceConfig } from '@/api/funds'
import { partnerDenture } from '@/domain/order/caseEntries'
import { PRODUCT, productOf } from '@/domain/products'
import { picture } from '@/utils/picture'

export interface BalanceProduct {
  name: string
  drawing: string
  /** Order type. */
  type: number
}

const SHOP: BalanceProduct = { name: '琢选坊商城', drawing: picture('shoppingCard.png'), type: 20 }
const FIRST_COMPANY_ALIGNER: BalanceProduct = {
  name: '隐形正畸(悦衡C3)',
  drawing: picture('order_8_C3.png'),
  type: PRODUCT.aligner,
}

function paidFor(type: number): BalanceProduct[] {
  if (type === SHOP.type) return [SHOP]
  const product = productOf(type)
  return product ? [{ name: product.name, drawing: picture(product.drawing), type }] : []
}

/** What the balance with a company pays for, in the order of the order types. */
export function balanceProducts(configs: BalanceConfig[], tayuvon: boolean): BalanceProduct[] {
  const config = configs.find((one) => one.tayuvon === tayuvon)
  if (!config) return []
  const types = (config.orderTypes ?? '').split(',').map(Number)
  const products = types.flatMap(paidFor)
  if (types.includes(PRODUCT.denture)) products.push({ ...partnerDenture, type: PRODUCT.denture })
  if (!tayuvon) products.push(FIRST_COMPANY_ALIGNER)
  return products.sort((one, other) => one.type - other.type)
}
