import type { BalanceConfig } from '@/api/funds'
import { TEETH_LIST, denture2 } from '@/domain/order/caseEntries'
import { picture } from '@/utils/picture'

export interface BalanceProduct {
  titele: string
  img: string
  /** Order type. */
  minType: number
}

const SHOP: BalanceProduct = { titele: '琢选坊商城', img: picture('shoppingCard.png'), minType: 20 }
const FIRST_COMPANY_ALIGNER: BalanceProduct = {
  titele: '隐形正畸(悦衡C3)',
  img: picture('order_8_C3.png'),
  minType: 1,
}

/** What the balance with a company pays for, in the order of the order types. */
export function balanceProducts(configs: BalanceConfig[], tayuvon: boolean): BalanceProduct[] {
  const config = configs.find((one) => one.tayuvon === tayuvon)
  if (!config) return []
  const types = (config.orderTypes ?? '').split(',').map(Number)
  const products = types.flatMap((type) => [...TEETH_LIST, SHOP].find(({ minType }) => minType === type) ?? [])
  if (types.includes(2)) products.push({ ...denture2, minType: 2 })
  if (!tayuvon) products.push(FIRST_COMPANY_ALIGNER)
  return products.sort((one, other) => one.minType - other.minType)
}
