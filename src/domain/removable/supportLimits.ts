import type { DentureSupport } from '@/domain/records/brand'

/** The first digit of a tooth's number is its quarter of the mouth. */
const isAcrossMidline = (teeth: number[]) => new Set(teeth.map((tooth) => Math.floor(tooth / 10))).size > 1

interface Limit {
  isAllowed?: boolean
  least?: number
  most?: number
}

const limitOf = ({ applyLimit = {} }: DentureSupport, isAcross: boolean): Limit =>
  isAcross
    ? { isAllowed: applyLimit.isMissMidline, least: applyLimit.missToothMinNum, most: applyLimit.missToothMaxNum }
    : { isAllowed: applyLimit.noMissMidline, least: applyLimit.nomissToothMinNum, most: applyLimit.nomissToothMaxNum }

/** Says so when no framework can replace these teeth of a jaw. */
export function noSupportFits(supports: DentureSupport[], teeth: number[], abutments: number[]): string | undefined {
  const isAcross = isAcrossMidline([...teeth, ...abutments])
  const limits = supports.map((support) => limitOf(support, isAcross))
  const fits = ({ isAllowed, least = 0, most = 0 }: Limit) => isAllowed && least <= teeth.length && teeth.length <= most
  if (limits.some(fits)) return undefined
  const known = limits.flatMap(({ most }) => most ?? [])
  return known.length ? `修复牙最大数量支持${Math.max(...known)}颗` : '暂无适用的支架材料'
}
