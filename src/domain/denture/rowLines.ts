import type { Cents } from '@/domain/pay/bill'
import type { MarkUp } from '@/domain/records/brand'
import type { CrownRow, ImplantRow, PostCoreRow, Shades } from '@/domain/records/requirement'
import { toCents } from '@/utils/money'
import { isEmpty } from '@/utils/values'
import { getImplantAddPrice, getMarkPrice, postCorePrice, tablePrice, tryInPrice } from './denturePrice'
import { getColorText, getColorType, oldColor } from './shadeText'

/** What is told of a row of a fixed denture. A line without text and amount is not shown. */
export interface RowLine {
  label: string
  text?: string | number | string[] | null
  amount?: Cents
}

type Product = Pick<CrownRow, 'position' | 'texture' | 'textureType' | 'color' | 'specification' | 'count'>

/** A post that is its own crown may have porcelain, and never has a handle. */
const ONE_PIECE = '桩核一体冠'

const positionsOf = ({ position }: Product) => String(position).split('-')

const materialText = ({ texture, textureType }: Product) => texture + (textureType ? `(${textureType})` : '')

/** The guide, then the shade of each position. Older shades come without a guide. */
function shadeTexts(row: Product): string[] {
  const { position, color } = row
  const [{ positionColor }] = oldColor([{ position, color, positionColor: null as Shades | null }])
  if (!positionColor) return []
  const guide = getColorType(positionColor)
  const textOf = (shade = '') => (guide ? getColorText(shade) : shade)
  return [guide, ...positionsOf(row).map((one) => `${one}：${textOf(positionColor[one])}`)]
}

const productLines = (row: Product): RowLine[] => [
  { label: '牙位：', text: row.position },
  { label: '材料：', text: materialText(row) },
  { label: '牙色：', text: shadeTexts(row) },
  { label: '设计要求：', text: row.specification },
]

/** Those of the row's positions that are among the teeth. */
function positionsText(row: Product, teeth: (string | number)[]): string {
  const chosen = teeth.map(String)
  return positionsOf(row)
    .filter((position) => chosen.includes(position))
    .join('、')
}

export function crownLines(row: CrownRow, markUp: MarkUp, implants: ImplantRow[]): RowLine[] {
  const porcelain = (row.hasPorcelain && row.porcelainTeeth) || []
  const opaque = (row.hasOpaque && row.opaqueTeeth) || []
  const material = toCents(getMarkPrice(row, markUp, true)) + toCents(getImplantAddPrice(row, markUp, implants))
  return [
    ...productLines(row),
    { label: '数量：', text: row.count },
    { label: '上瓷牙位：', text: positionsText(row, porcelain) },
    { label: '上瓷费用：', amount: porcelain.length ? toCents(row.porcelainCost) * porcelain.length : undefined },
    { label: '遮色牙位：', text: positionsText(row, opaque) },
    { label: '材料费用：', amount: material },
    { label: '总价：', amount: toCents(tablePrice(row, markUp, implants)) },
  ]
}

export function postCoreLines(row: PostCoreRow): RowLine[] {
  const { textureType, hasPorcelain, porcelainTeeth, porcelainCost, isHandle } = row
  const isOnePiece = textureType.includes(ONE_PIECE)
  const isCovered = hasPorcelain && porcelainTeeth.length > 0
  return [
    ...productLines(row),
    { label: '是否上瓷：', text: isOnePiece && hasPorcelain ? (isCovered ? '上瓷' : '不上瓷') : undefined },
    { label: '手柄：', text: isOnePiece || isEmpty(isHandle) ? undefined : isHandle ? '需要' : '不需要' },
    { label: '数量：', text: row.count },
    { label: '上瓷费用：', amount: isCovered ? toCents(porcelainCost) : undefined },
    { label: '材料费用：', amount: toCents(row.price) },
    { label: '总价：', amount: toCents(postCorePrice(row)) },
  ]
}

export const tryInLines = (row: CrownRow): RowLine[] => [
  ...productLines(row),
  { label: '数量：', text: row.count },
  { label: '总价：', amount: toCents(tryInPrice(row)) },
]
