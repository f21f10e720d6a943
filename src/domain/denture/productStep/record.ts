/*
 * Turns the image record into a product step and back. Reading parses the stored texts, makes
 * draft rows of them, fills gaps from the offer and puts the crowns in last, because they depend
 * on the supports. Writing names the stored fields one by one and works out again what follows
 * from the rows, such as counts and implant teeth. Both directions have to agree on the format: a
 * field added to one needs its counterpart in the other.
 */
import type { ImageRecord } from '@/domain/records/image'
import type { CrownRow, ImplantRow, PostCoreRow, Shades } from '@/domain/records/requirement'
import { toRecord } from '@/utils/records'
import { isEmpty } from '@/utils/values'
import { DENTAL_PROBLEMS_OPT } from '../choices'
import { positionsOf } from '../positions'
import { isOnePiece } from '../productName'
import { readRemark, remarkFor } from '../produceRemark'
import { readRequirement } from '../requirement'
import { colorSubmitFormat, labelledShades } from '../shadeText'
import { withCrowns } from './chartRows'
import { designPlan } from './designPlan'
import { type DentureOffer, brandOf, preferredDelivery, prefersDirect } from './offer'
import { markUpOf } from './prices'
import {
  type CrownDraft,
  type ImplantDraft,
  type OrderProperty,
  type PostCoreDraft,
  type ProductStep,
  newProductStep,
} from './step'
import { readOrderProperty } from './storedProperty'

/**
 * `implantTeeth` is dropped here, as `storedCrown` derives it from the implants. Tooth numbers
 * become strings, the form in which positions are compared.
 */
function readCrown({ color, implantTeeth: _, ...row }: CrownRow, offer: DentureOffer): CrownDraft {
  const { position, texture, textureType, porcelainTeeth, opaqueTeeth = [] } = row
  const crown = {
    ...row,
    texture: texture ?? '',
    textureType: textureType ?? '',
    positionColor: labelledShades({ position, color }),
    porcelainTeeth: porcelainTeeth.map(String),
    opaqueTeeth: opaqueTeeth.map(String),
  }
  // Without a product the row gets no brand or series either, so it can't count as a partner's
  // crown.
  if (!textureType) return crown
  const { id, brandName } = offer.brand
  // Brand, series and limits are not saved with the row, so they come from the current offer. If
  // no setting has both names, `enableType` and `limits` stay undefined, but the brand is set all
  // the same.
  const product = offer.seriesSettings.find((one) => one.texture === texture && one.products === textureType)
  return {
    ...crown,
    _brandId: id,
    _brandName: brandName,
    series: offer.selSeries,
    enableType: product?.enableType,
    limits: product?.limits,
  }
}

/**
 * Only a missing cost is filled in; a saved 0 stays 0.
 */
const readImplant = (row: ImplantRow, offer: DentureOffer): ImplantDraft => ({
  ...row,
  grindCost: row.grindCost ?? brandOf(offer).grindCost ?? 0,
  adapterInfo: row.adapterInfo ?? {},
})

function readPostCore({ color, ...row }: PostCoreRow, offer: DentureOffer): PostCoreDraft {
  // The default covers a missing field only. A saved null stays null, so a question left open in a
  // draft is still open.
  const { position, isHandle = false } = row
  return {
    ...row,
    positionColor: labelledShades({ position, color }),
    hasPorcelain: Boolean(row.hasPorcelain),
    porcelainCost: row.porcelainCost ?? brandOf(offer).porcelainCost ?? null,
    isHandle: isOnePiece(row) ? null : isHandle,
  }
}

/** What was saved of the product step; of a new case, what the clinic prefers. `chosen` is the property chosen last. */
export function readProductStep(record: ImageRecord, offer: DentureOffer, chosen?: OrderProperty): ProductStep {
  const { implants, dentures, postCore, ...requirement } = readRequirement(record.produceRequirement)
  const { dentalIssues } = toRecord(record.dentureInfo) ?? {}
  // Orders of old lack it.
  const subsDeposit =
    implants.length && isEmpty(requirement.subsDeposit) ? brandOf(offer).subsDeposit : requirement.subsDeposit
  const rows = dentures.map((row) => readCrown(row, offer))
  // Later entries win: the defaults come first, then the remark, then the fields of the record.
  // `tableData` is still empty here.
  const step: ProductStep = {
    ...newProductStep(),
    ...readRemark(record.produceRemark),
    orderPropertyWeb: readOrderProperty(record, chosen),
    tryTableData: rows.filter(({ tryIn }) => tryIn),
    explantData: implants.map((row) => readImplant(row, offer)),
    postCoreData: postCore.map((row) => readPostCore(row, offer)),
    postSubs: record.postSubs ?? null,
    subsDeposit: subsDeposit ?? '',
    markUpDefault: requirement.markUp,
    dentureProgramDecision: record.dentureProgramDecision ?? prefersDirect(offer),
    // Whoever asked to see photos is asked, whatever else changes.
    isDeliveryChosen: record.confirmDelivery === 1,
    dentalIssues: DENTAL_PROBLEMS_OPT.map(({ label }) => label).filter((label) => String(dentalIssues).includes(label)),
    colorimetric: requirement.colorimetric,
  }
  // `withCrowns` gets a step that already holds the implants and post-cores, so it can see what
  // the crowns stand on.
  const opened = withCrowns(
    step,
    rows.filter(({ tryIn }) => !tryIn),
  )
  // The preference depends on the crowns and implants, so it is asked of the opened step. A saved
  // 0 is an answer and keeps the preference out.
  const confirmDelivery = record.confirmDelivery ?? preferredDelivery(opened, offer)
  return { ...opened, confirmDelivery: confirmDelivery ? 1 : 0 }
}

const storedShades = (shades: Shades | null) => shades && colorSubmitFormat(shades)

/**
 * Draft fields such as `_brandId`, `series` and `limits` are left out by not being named. A bridge
 * over 11, 12 and 13 with implants at 11 and 13 gets `count` 3 and `implantTeeth` [11, 13].
 */
function storedCrown(row: CrownDraft, { explantData }: ProductStep) {
  // Teeth lists count only along with their flag. `opaqueTeeth` is left out altogether when empty,
  // which `readCrown` makes up for with a default.
  const { hasPorcelain, porcelainTeeth, hasOpaque, opaqueTeeth } = row
  const teeth = positionsOf(row)
  return {
    color: storedShades(row.positionColor),
    count: teeth.length,
    cutting: row.cutting,
    porcelainCost: row.porcelainCost,
    position: row.position,
    price: row.price,
    implantAddPrice: row.implantAddPrice,
    specification: row.specification,
    texture: row.texture,
    textureType: row.textureType,
    hasPorcelain,
    porcelainTeeth: hasPorcelain ? porcelainTeeth.map(Number) : [],
    hasOpaque,
    tryIn: row.tryIn,
    ...(hasOpaque && opaqueTeeth.length && { opaqueTeeth: opaqueTeeth.map(Number) }),
    implantTeeth: teeth.filter((tooth) => explantData.some(({ position }) => position === tooth)).map(Number),
  }
}

function storedPostCore(row: PostCoreDraft) {
  // One piece with its crown is stored with `isHandle` false, which `readPostCore` turns back into
  // null. Only such a post-core keeps a design requirement.
  const isWhole = isOnePiece(row)
  return {
    count: 1,
    position: row.position,
    color: storedShades(row.positionColor),
    price: row.price,
    hasPorcelain: row.hasPorcelain,
    porcelainTeeth: row.porcelainTeeth,
    porcelainCost: row.porcelainCost,
    // Null is an open question, which a draft may keep.
    isHandle: isWhole ? false : row.isHandle,
    texture: row.texture,
    textureType: row.textureType,
    specification: isWhole ? row.specification : '',
  }
}

/**
 * `Required` makes the compiler insist on each of these fields, so a value that was cleared is
 * written as well.
 */
type Saved = Required<
  Pick<
    ImageRecord,
    'produceRequirement' | 'dentureInfo' | 'dentureProgramDecision' | 'confirmDelivery' | 'postSubs' | 'produceRemark'
  >
>

/** The share of the product step in the image record. */
export function writeProductStep(step: ProductStep, offer: DentureOffer): Saved {
  const { explantData, postCoreData, orderPropertyWeb, dentalIssues } = step
  const isVeneers = orderPropertyWeb === '仅贴面'
  // A 常规 order with a single post-core is stored as 种植, though the step itself still says 常规.
  const hasSupports = explantData.length + postCoreData.length > 0
  // Try-ins share the list of the crowns and are told apart by `tryIn` on reading. The mark-up is
  // written as it holds now, so that the order keeps it when opened again.
  return {
    produceRequirement: JSON.stringify({
      implants: explantData,
      dentures: [...step.tableData, ...step.tryTableData].map((row) => storedCrown(row, step)),
      postCore: postCoreData.map(storedPostCore),
      subsDeposit: step.subsDeposit,
      markUp: markUpOf(step, offer),
      colorimetric: step.colorimetric,
    }),
    dentureInfo: JSON.stringify({
      orderProperty: hasSupports && !isVeneers ? '种植' : orderPropertyWeb,
      dentalIssues: isVeneers ? dentalIssues.join(',') : '',
    }),
    dentureProgramDecision: designPlan(step),
    confirmDelivery: step.confirmDelivery,
    postSubs: explantData.length ? step.postSubs : null,
    produceRemark: remarkFor(explantData, step),
  }
}
