import type { LabelRow } from '@/common/pay/LabelRows.vue'
import { positionsOf } from '@/domain/denture/positions'
import {
  type OrderedCrown,
  type OrderedImplant,
  type OrderedPostCore,
  type OrderedProduct,
  titleOf,
} from '@/domain/denture/processingOrder/rows'
import { knownLines } from '@/domain/denture/rowLines'
import { shadeLines } from '@/domain/denture/shadeLines'

/** Those of a crown's teeth that are among the chosen ones. */
const teethText = (row: OrderedCrown, chosen: string[]): string =>
  positionsOf(row)
    .filter((tooth) => chosen.includes(tooth))
    .join('，')

const crownLines = (row: OrderedCrown): LabelRow[] => [
  { label: '牙色：', text: shadeLines(row) },
  { label: '设计要求：', text: row.specification },
  { label: '上瓷牙位：', text: row.hasPorcelain ? teethText(row, row.porcelainTeeth) : '' },
  { label: '遮色牙位：', text: row.hasOpaque ? teethText(row, row.opaqueTeeth) : '' },
]

function implantLines({ retention, edge, adapterInfo, analog }: OrderedImplant): LabelRow[] {
  const { adapterSeries, adapterModel } = adapterInfo
  return [
    { label: '固位方式：', text: retention },
    { label: '基台边缘要求：', text: edge },
    { label: '种植系统：', text: knownLines({ 系统: adapterSeries, 型号: adapterModel }) },
    { label: '是否需要基台：', text: analog ? '购买' : '自寄' },
  ]
}

const postCoreLines = (row: OrderedPostCore): LabelRow[] => [
  { label: '牙色：', text: shadeLines(row) },
  { label: '手柄：', text: row.isHandle ? '需要' : '不需要' },
  { label: '是否上瓷：', text: row.hasPorcelain ? (row.porcelainTeeth.length ? '上瓷' : '不上瓷') : '' },
]

/** A product of the order as the review tells it; the implants under a crown stand in lists of their own. */
export function orderedLines(row: OrderedProduct): LabelRow[][] {
  const teeth = { label: '牙位：', text: row.position }
  if (row.detailType === 2) return [[teeth, ...implantLines(row)]]
  if (row.detailType === 3) return [[teeth, ...postCoreLines(row)]]
  const implants = row.implantChild.map((implant) => [
    { label: '种植牙位：', text: implant.position },
    { label: '植体品牌：', text: titleOf(implant) },
    ...implantLines(implant),
  ])
  return [[teeth, ...crownLines(row)], ...implants]
}
