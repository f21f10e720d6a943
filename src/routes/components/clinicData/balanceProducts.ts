import type { BalanceConfig } from '@/api/funds'
import { PARTNER_BRAND } from '@/domain/order/partnerBrand'
import { PRODUCT, PRODUCTS, productOf } from '@/domain/products'

interface BalanceProduct {
  name: string
  icon: string
  /** Order type. */
  type: number
}

const SHOP: BalanceProduct = { name: '琢选坊商城', icon: 'icon-gouwuche', type: 20 }
/** Each company makes one series for children. */
const childProduct = (tayuvon: boolean): BalanceProduct => ({
  name: `${PRODUCTS[PRODUCT.child].name}（${tayuvon ? 'TEEN版' : '定制版'}）`,
  icon: PRODUCTS[PRODUCT.child].glyph,
  type: PRODUCT.child,
})
const FIRST_COMPANY_ALIGNER: BalanceProduct = {
  name: '隐形正畸(悦衡C3)',
  icon: PRODUCTS[PRODUCT.aligner].glyph,
  type: PRODUCT.aligner,
}

function paidFor(type: number, tayuvon: boolean): BalanceProduct[] {
  if (type === SHOP.type) return [SHOP]
  if (type === PRODUCT.child) return [childProduct(tayuvon)]
  const product = productOf(type)
  return product ? [{ name: product.name, icon: product.glyph, type }] : []
}

/** What the balance with a company pays for, in the order of the order types. */
export function balanceProducts(configs: BalanceConfig[], tayuvon: boolean): BalanceProduct[] {
  const config = configs.find((one) => one.tayuvon === tayuvon)
  if (!config) return []
  const types = (config.orderTypes ?? '').split(',').map(Number)
  const products = types.flatMap((type) => paidFor(type, tayuvon))
  if (types.includes(PRODUCT.denture)) products.push({ name: PARTNER_BRAND, icon: 'icon-yachi', type: PRODUCT.denture })
  if (!tayuvon) products.push(FIRST_COMPANY_ALIGNER)
  return products.sort((one, other) => one.type - other.type)
}
