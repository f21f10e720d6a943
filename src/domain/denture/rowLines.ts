/*
 * Turns the rows of a fixed denture into labelled lines of text or money. Crowns, post-cores and
 * try-ins each have a builder, which starts with the same four product lines and adds its own
 * counts and costs. Prices come from the price helpers and become cents here. A line that doesn't
 * apply is still returned, just empty, so the caller must be ready to skip it.
 */
import type { Cents } from '@/domain/pay/bill'
import type { MarkUp } from '@/domain/records/brand'
import type { CrownRow, ImplantRow, PostCoreRow } from '@/domain/records/requirement'
import { toCents } from '@/utils/money'
import { isEmpty } from '@/utils/values'
import { materialPrice, postCorePrice, tablePrice, tryInPrice } from './denturePrice'
import { positionsOf } from './positions'
import { type Made, isOnePiece, productOfSeries } from './productName'
import { shadeLines } from './shadeLines'
import { labelledShades } from './shadeText'

/** What is told of a row of a fixed denture. A line without text and amount is not shown. */
export interface RowLine {
  label: string
  text?: string | number | string[] | null
  amount?: Cents
}

/** Each value after its name; what is not known is left out. */
export const knownLines = (values: Record<string, string | undefined>): string[] =>
  Object.entries(values).flatMap(([name, value]) => (isEmpty(value) ? [] : `${name}：${value}`))

type Product = Pick<CrownRow, 'position' | 'texture' | 'textureType' | 'color' | 'specification' | 'count'>

/**
 * The shades are worked out anew from `color`, and stand after the spread so that they win over a
 * `positionColor` already in the row. Without a colour they are null, which gives no shade lines.
 */
const productLines = (row: Product, made: Made = {}): RowLine[] => [
  { label: '牙位：', text: row.position },
  { label: '材料：', text: productOfSeries(row, made) },
  { label: '牙色：', text: shadeLines({ ...row, positionColor: labelledShades(row) }) },
  { label: '设计要求：', text: row.specification },
]

/** Those of the row's positions that are among the teeth. */
function positionsText(row: Product, teeth: (string | number)[]): string {
  // Teeth may be stored as numbers, while positions are compared as text. The order is the row's:
  // positions 11, 12, 13 with teeth [13, 12] give "12、13".
  const chosen = teeth.map(String)
  return positionsOf(row)
    .filter((position) => chosen.includes(position))
    .join('、')
}

export function crownLines(row: CrownRow, markUp: MarkUp, implants: ImplantRow[], made?: Made): RowLine[] {
  // The teeth count only while the flag is set, so a list kept beside a cleared flag brings
  // neither positions nor a cost.
  const porcelain = (row.hasPorcelain && row.porcelainTeeth) || []
  const opaque = (row.hasOpaque && row.opaqueTeeth) || []
  // Porcelain is charged by the tooth: 3 teeth at 5000 cents make 15000. Without teeth the amount
  // is undefined, not 0, so the line drops out.
  return [
    ...productLines(row, made),
    { label: '数量：', text: row.count },
    { label: '上瓷牙位：', text: positionsText(row, porcelain) },
    { label: '上瓷费用：', amount: porcelain.length ? toCents(row.porcelainCost) * porcelain.length : undefined },
    { label: '遮色牙位：', text: positionsText(row, opaque) },
    { label: '材料费用：', amount: toCents(materialPrice(row, markUp, implants)) },
    { label: '总价：', amount: toCents(tablePrice(row, markUp, implants)) },
  ]
}

export function postCoreLines(row: PostCoreRow): RowLine[] {
  const { hasPorcelain, porcelainTeeth, porcelainCost, isHandle } = row
  const isWhole = isOnePiece(row)
  // Unlike a crown's, this porcelain cost is taken once, however many teeth are listed.
  const isCovered = hasPorcelain && porcelainTeeth.length > 0
  // Porcelain is told only of a one-piece post-core, the handle only of the others. An unanswered
  // handle leaves its line empty instead of reading "不需要".
  return [
    ...productLines(row),
    { label: '是否上瓷：', text: isWhole && hasPorcelain ? (isCovered ? '上瓷' : '不上瓷') : undefined },
    { label: '手柄：', text: isWhole || isEmpty(isHandle) ? undefined : isHandle ? '需要' : '不需要' },
    { label: '数量：', text: row.count },
    { label: '上瓷费用：', amount: isCovered ? toCents(porcelainCost) : undefined },
    { label: '材料费用：', amount: toCents(row.price) },
    { label: '总价：', amount: toCents(postCorePrice(row)) },
  ]
}

export const tryInLines = (row: CrownRow, made?: Made): RowLine[] => [
  ...productLines(row, made),
  { label: '数量：', text: row.count },
  { label: '总价：', amount: toCents(tryInPrice(row)) },
]
