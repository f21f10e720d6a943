/*
 * Gathers what was ordered for a stage of a fixed denture into titled sections. `dentureSections`
 * takes the record apart and sends each part either to `productSections` or to a reader of its own
 * here; the order of the spreads is the order of the result. `made` is handed on to the product
 * and rework lines alone.
 */
import { analogText } from '@/domain/denture/analog'
import { denturelist } from '@/domain/denture/choices'
import { type ProductSection, productSections } from '@/domain/denture/productSections'
import type { Made } from '@/domain/denture/productName'
import { readRequirement } from '@/domain/denture/requirement'
import { type RowLine, postCoreLines, tryInLines } from '@/domain/denture/rowLines'
import type { ImageRecord } from '@/domain/records/image'
import type { ImplantRow } from '@/domain/records/requirement'
import { config } from '@/utils/config'
import { jsonList } from '@/utils/jsonList'
import { toRecord } from '@/utils/records'

/** What is made anew is paid for elsewhere. */
const unpriced = (lines: RowLine[]) => lines.filter(({ amount }) => amount === undefined)

/**
 * The type follows the brand in brackets only if there is one: system `X` with type `Y` reads
 * `X(Y)`, without a type just `X`.
 */
const implantLines = (row: ImplantRow): RowLine[] => [
  { label: '牙位：', text: row.position },
  { label: '植体品牌：', text: row.implantSystem + (row.implantType ? `(${row.implantType})` : '') },
  { label: '固位方式：', text: row.retention },
  { label: '是否需要基台：', text: analogText(row) },
]

/**
 * Compared with the labels that `postCoreLines` writes, colon included. A label changed there but
 * not here makes its line vanish from the rework.
 */
const POST_CORE_LINES = ['牙位：', '材料：', '数量：']

/** The positions that are made anew. Older orders list nothing but crowns. */
function reworkSections(stored?: string, made?: Made): ProductSection[] {
  // A text that does not yield a record is read as a bare list of crowns, so both forms pass
  // through the same reader.
  const { dentures, implants, postCore } = readRequirement(toRecord(stored) ?? { dentures: jsonList(stored) })
  return [
    { title: '返工牙冠', rows: dentures.map((row) => unpriced(tryInLines(row, made))) },
    { title: '种植系统', rows: implants.map(implantLines) },
    {
      title: '桩核详情',
      rows: postCore.map((row) => postCoreLines(row).filter(({ label }) => POST_CORE_LINES.includes(label))),
    },
  ].filter(({ rows }) => rows.length)
}

function designSection({ dentureProgramDecision }: ImageRecord, firstStage: boolean): ProductSection {
  // A decision that matches no choice leaves `chosen` empty, and `hasContent` then drops the
  // section. A choice with an empty `select` shows its own name only in the first stage.
  const chosen = denturelist.filter(({ select }) => select === dentureProgramDecision)
  return {
    title: '义齿设计方案',
    chosen: chosen.map(({ name, select }) => (select || firstStage ? name : '如需重新设计，我确认后再生产')),
  }
}

/** Until the laboratory has typed it in, the photo of the paper form is the order. */
const paperSheet = ({ paperProduct }: ImageRecord): ProductSection => ({
  title: '纸质设计单',
  photos: paperProduct ? [config.imgUrl + paperProduct] : [],
})

/**
 * Looks at `chosen` and `photos` alone, so a section that has just `rows` would be dropped; use it
 * for the paper sheet and the design only.
 */
const hasContent = ({ chosen, photos }: ProductSection) => [chosen, photos].some((list) => list?.length)

/** What a stage of a fixed denture was ordered with, in the order in which it is read. */
export function dentureSections(record: ImageRecord, firstStage: boolean, made?: Made): ProductSection[] {
  const { produceRequirement, postSubs, reworkReason, reworkImages, dentureInfo, confirmDelivery } = record
  return [
    ...[paperSheet(record)].filter(hasContent),
    ...productSections({ produceRequirement, postSubs, reworkReason, reworkImages: reworkImages ?? [] }, made),
    ...reworkSections(record.reworkPosition, made),
    ...productSections({ dentureInfo }),
    ...[designSection(record, firstStage)].filter(hasContent),
    ...productSections({ confirmDelivery }),
  ]
}
