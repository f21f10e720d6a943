import type { ImageRecord } from '@/domain/records/image'
import type { ImplantRow } from '@/domain/records/requirement'
import { config } from '@/utils/config'
import { toCents } from '@/utils/money'
import { objectAddress } from '@/utils/phone/objectStore'
import { toRecord } from '@/utils/records'
import { isEmpty } from '@/utils/values'
import { analogText } from './analog'
import { confirmDeliveryOptions, denturelist, substiTuent } from './choices'
import { grindCostPrice } from './denturePrice'
import type { Made } from './productName'
import { readRequirement } from './requirement'
import { type RowLine, crownLines, knownLines, postCoreLines, tryInLines } from './rowLines'

/** One card of what was ordered of a fixed denture. */
export interface ProductSection {
  title: string
  /** The answers that were chosen. */
  chosen?: string[]
  note?: string
  text?: string
  /** One list for each position or bridge. */
  rows?: RowLine[][]
  /** Full addresses. */
  photos?: string[]
}

function implantLines(row: ImplantRow, sendsSubstitute: boolean | null | undefined, deposit: number): RowLine[] {
  const { adapterSeries, adapterModel } = row.adapterInfo ?? {}
  const isBought = row.analog && row.hasAnalog
  return [
    { label: '牙位：', text: row.position },
    { label: '植体品牌：', text: row.implantSystem },
    { label: '种植系统：', text: knownLines({ 系统: adapterSeries, 型号: adapterModel }) },
    { label: '固位方式：', text: row.retention },
    { label: '基台边缘要求：', text: row.edge },
    { label: '是否需要基台：', text: analogText(row) },
    { label: '替代体/押金：', amount: deposit ? toCents(deposit) : undefined },
    { label: '研磨费用：', amount: isBought ? undefined : toCents(row.grindCost) },
    { label: '基台价格：', amount: row.analog && !isEmpty(row.price) ? toCents(row.price) : undefined },
    { label: '总价：', amount: toCents(grindCostPrice(row, sendsSubstitute, deposit)) },
  ]
}

const unpriced = (lines: RowLine[]) => lines.filter(({ amount }) => amount === undefined)

const single = (text?: string) => (text ? [text] : [])

/** What the record of a fixed denture tells of its products and choices, in the order in which it is read. */
export function productSections(record: ImageRecord, made?: Made): ProductSection[] {
  const { postSubs, dentureProgramDecision, confirmDelivery, reworkReason, reworkImages = [] } = record
  const { implants, postCore, dentures, markUp, subsDeposit, colorimetric } = readRequirement(record.produceRequirement)
  const deposit = postSubs === false ? Number(subsDeposit) : 0
  const [reason, redesign] = (reworkReason ?? '').split('●返工设计要求：')
  const issues = String(toRecord(record.dentureInfo)?.dentalIssues ?? '')

  const sections: ProductSection[] = [
    {
      title: '种植系统',
      chosen: implants.length ? single(substiTuent.find(({ text }) => text === postSubs)?.type) : [],
      note: implants.length && deposit > 0 ? '寄回替代体后联系客服退还押金' : '',
      rows: implants.map((row) => implantLines(row, postSubs, deposit)),
    },
    { title: '桩核详情', rows: postCore.map(postCoreLines) },
    {
      title: '设计单详情',
      rows: dentures.filter(({ tryIn }) => !tryIn).map((row) => crownLines(row, markUp, implants, made)),
    },
    { title: '试戴牙位详情', rows: dentures.filter(({ tryIn }) => tryIn).map((row) => tryInLines(row, made)) },
    { title: '比色图上传', photos: colorimetric.map((path) => config.imgUrl + path) },
    { title: '返工原因', text: reason },
    { title: '返工设计要求', text: redesign },
    { title: '返工描述', photos: reworkImages.map(objectAddress) },
    {
      title: '返工牙冠',
      rows: readRequirement(record.reworkPosition).dentures.map((row) => unpriced(tryInLines(row, made))),
    },
    { title: '牙齿问题', chosen: issues.split(',').filter(Boolean) },
    {
      title: '义齿设计方案',
      chosen: single(denturelist.find(({ select }) => select === dentureProgramDecision)?.name),
    },
    {
      title: '发货前形态颜色拍照确认',
      chosen: single(confirmDeliveryOptions.find(({ type }) => type === confirmDelivery)?.text),
    },
  ]
  return sections.filter(
    ({ chosen, text, rows, photos }) => text || [chosen, rows, photos].some((list) => list?.length),
  )
}
