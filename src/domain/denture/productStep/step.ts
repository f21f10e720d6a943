import type { MarkUp, ProductSetting } from '@/domain/records/brand'
import type { CrownRow, ImplantRow, PostCoreRow, Shades } from '@/domain/records/requirement'

export type OrderProperty = '常规' | '种植' | '仅贴面'

/** The shade of each position, its layers with their names: "V29-颈:A1/切:A2". */
interface Shaded {
  positionColor: Shades | null
}

/** A crown or bridge that is being filled in; without a product its `texture` and `textureType` are empty. */
export interface CrownDraft
  extends
    Omit<CrownRow, 'color' | 'porcelainTeeth' | 'opaqueTeeth' | 'implantTeeth'>,
    Partial<Pick<ProductSetting, 'series' | 'enableType' | 'limits' | '_brandName' | '_brandId'>>,
    Shaded {
  porcelainTeeth: string[]
  opaqueTeeth: string[]
}

/** Without a system its `implantSystem` is empty. */
export type ImplantDraft = ImplantRow

export interface PostCoreDraft extends Omit<PostCoreRow, 'color' | 'isHandle'>, Shaded {
  /** Null until it is answered. */
  isHandle: boolean | null
}

/**
 * All rows that one list has held since the step was opened: a tooth that is dropped on the chart and chosen again gets
 * its row back from here.
 */
export interface Seen<Row> {
  /** By their teeth and what stands under or on them. */
  rows: ReadonlyMap<string, Row>
  /** The list after the last change of the chart. Rows that were changed since replace those above. */
  left: readonly Row[]
}

interface SeenRows {
  crowns: Seen<CrownDraft>
  implants: Seen<ImplantDraft>
  postCores: Seen<PostCoreDraft>
  /** Try-ins whose crown is gone. */
  tryIns: readonly CrownDraft[]
}

/**
 * What a dentist has chosen on the product step. The rules in this folder take one and give the next. The rows alone
 * tell which teeth are ordered; `chartOf` shows them on the chart.
 */
export interface ProductStep {
  orderPropertyWeb: OrderProperty
  /** The quick setting that the chart shows: 1 all joined, 0 all single. */
  oneClickType: 0 | 1 | null
  tableData: CrownDraft[]
  /** Crowns that are tried in first; each follows the one of `tableData` at its position. */
  tryTableData: CrownDraft[]
  explantData: ImplantDraft[]
  postCoreData: PostCoreDraft[]
  /** Whether the clinic sends the implant analog itself. */
  postSubs: boolean | null
  subsDeposit: number | ''
  /** As the order was saved with it; empty for a new one. */
  markUpDefault: MarkUp
  /** Asked for by the dentist or the preferences; what holds is `designPlan`. */
  dentureProgramDecision: boolean
  confirmDelivery: 0 | 1
  /** The dentist has chosen, so that the preferences no longer count. */
  isDeliveryChosen: boolean
  dentalIssues: string[]
  /** Shade photos. */
  colorimetric: string[]
  produceRemark: string
  /** The maker of the scan rod, which the model step asks for. */
  scanRodBrand: string
  seen: SeenRows
}

const nothingSeen = { rows: new Map<string, never>(), left: [] }

export const newProductStep = (): ProductStep => ({
  orderPropertyWeb: '常规',
  oneClickType: null,
  tableData: [],
  tryTableData: [],
  explantData: [],
  postCoreData: [],
  postSubs: null,
  subsDeposit: '',
  markUpDefault: {},
  dentureProgramDecision: true,
  confirmDelivery: 0,
  isDeliveryChosen: false,
  dentalIssues: [],
  colorimetric: [],
  produceRemark: '',
  scanRodBrand: '',
  seen: { crowns: nothingSeen, implants: nothingSeen, postCores: nothingSeen, tryIns: [] },
})
