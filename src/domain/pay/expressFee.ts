import { type OrderType, PRODUCT } from '@/domain/products'
import { toCents } from '@/utils/money'
import { isEmpty } from '@/utils/values'
import type { Cents } from './bill'
import type { AreaFees } from './records'

type Fields = [fee: keyof AreaFees, flag: keyof AreaFees, freeFrom: keyof AreaFees]

const brace: Fields = ['braceFee', 'isBrace', 'bracePostFree']

const fields: Readonly<Record<OrderType, Fields>> = {
  [PRODUCT.aligner]: ['stealthFee', 'isStealth', 'stealthPostFree'],
  [PRODUCT.denture]: ['dentureFee', 'isDenture', 'denturePostFree'],
  [PRODUCT.retainer]: brace,
  [PRODUCT.sportsBraces]: brace,
  [PRODUCT.whiteBraces]: brace,
  [PRODUCT.bracketGuide]: ['bracketFee', 'isBracket', 'bracketPostFree'],
  [PRODUCT.appliance]: ['applianceFee', 'isAppliance', 'appliancePostFree'],
  [PRODUCT.child]: ['childFee', 'isChild', 'childPostFree'],
  [PRODUCT.removable]: ['removableFee', 'isRemovable', 'removablePostFree'],
}

/** What a parcel to the region costs. With the flag set it is free from the total `freeFrom` on, where one is told. */
export function areaFee(area: AreaFees | undefined, orderType: number, basis: Cents): { fee: Cents; freeFrom: Cents } {
  const names: Fields | undefined = fields[orderType as OrderType]
  if (!area || !names) return { fee: 0, freeFrom: 0 }
  const [fee, flag, threshold] = names.map((name) => area[name])
  if (isEmpty(flag)) return { fee: 0, freeFrom: 0 }
  const freeFrom = flag ? toCents(threshold) : 0
  const isFree = flag && !isEmpty(threshold) && basis >= freeFrom
  return { fee: isFree ? 0 : toCents(fee), freeFrom }
}
