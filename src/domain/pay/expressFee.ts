import { toCents } from '@/utils/money'
import type { Cents } from './bill'
import type { AreaFees } from './records'

type Fields = [fee: keyof AreaFees, flag: keyof AreaFees, freeFrom: keyof AreaFees]

const brace: Fields = ['braceFee', 'isBrace', 'bracePostFree']

const fields: Record<number, Fields | undefined> = {
  1: ['stealthFee', 'isStealth', 'stealthPostFree'],
  2: ['dentureFee', 'isDenture', 'denturePostFree'],
  3: brace,
  4: brace,
  5: brace,
  6: ['bracketFee', 'isBracket', 'bracketPostFree'],
  7: ['applianceFee', 'isAppliance', 'appliancePostFree'],
  8: ['childFee', 'isChild', 'childPostFree'],
  9: ['removableFee', 'isRemovable', 'removablePostFree'],
}

/** What a parcel to the region costs. With the flag set it is free from a total on, which `freeFrom` tells (0: never). */
export function areaFee(area: AreaFees | undefined, orderType: number, basis: Cents): { fee: Cents; freeFrom: Cents } {
  const names = fields[orderType]
  if (!area || !names) return { fee: 0, freeFrom: 0 }
  const [fee, flag, threshold] = names.map((name) => area[name])
  if (typeof flag !== 'boolean') return { fee: 0, freeFrom: 0 }
  const freeFrom = flag ? toCents(threshold) : 0
  return { fee: freeFrom && basis >= freeFrom ? 0 : toCents(fee), freeFrom }
}
