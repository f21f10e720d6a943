import { positionsOf, teethKey } from '../positions'
import { isOnePiece } from '../productName'
import { type ToothChart, chartWith, crownGroups, nextTooth, positionText, teethWith } from './chart'
import { usualImplant, usualPostCore, withUsualProduct } from './defaults'
import { baseOf, fitsBase } from './fits'
import { joinedCrown } from './joinedCrown'
import { type DentureOffer, defaultSpecification, preferredDelivery } from './offer'
import { newPostCore, withoutProduct } from './rows'
import { type KnownRows, asLeft, postCoreKey, seenCrown, seenRows, stoodAlone } from './seenRows'
import type { CrownDraft, PostCoreDraft, ProductStep } from './step'

type Rows = Pick<ProductStep, 'tableData' | 'explantData' | 'postCoreData'>

const at = (position: string) => (row: { position: string }) => row.position === position

/** Shows the rows on the chart. */
export function chartOf({ tableData, explantData, postCoreData }: Rows): ToothChart {
  const crownOf = new Map(tableData.flatMap((row) => positionsOf(row).map((tooth) => [tooth, row])))
  return chartWith((tooth) => {
    const crown = crownOf.get(tooth)
    const isExplant = explantData.some(at(tooth))
    const isPostCore = postCoreData.some(at(tooth))
    return {
      selected: Boolean(crown) || isExplant || isPostCore,
      isConjoined: Boolean(crown) && crown === crownOf.get(nextTooth(tooth) ?? ''),
      isExplant,
      isPostCore,
    }
  })
}

/** Changes the crowns. Those that are tried in first follow, and go and come back with theirs. */
export function withCrowns(step: ProductStep, tableData: CrownDraft[]): ProductStep {
  const crownOf = (tryIn: CrownDraft) => tableData.find((row) => teethKey(row) === teethKey(tryIn))
  const tryIns = [...step.tryTableData, ...step.seen.tryIns]
  const tryTableData = tryIns.flatMap((tryIn) => {
    const crown = crownOf(tryIn)
    if (!crown) return []
    const { position, count, positionColor, specification } = crown
    return { ...tryIn, position, count, positionColor, specification }
  })
  const seen = { ...step.seen, tryIns: tryIns.filter((tryIn) => !crownOf(tryIn)) }
  return { ...step, tableData, tryTableData, seen }
}

/** A new post-core stands alone until the dentist asks for its crown. What stood alone goes on to. */
function standsAlone(step: ProductStep, chart: ToothChart, tooth: string, seen: KnownRows): boolean {
  const { isExplant, isPostCore } = chart[tooth]
  const hadCrown = step.tableData.some((row) => positionsOf(row).includes(tooth))
  if (isExplant) return !hadCrown && step.explantData.some(at(tooth))
  if (!isPostCore) return false
  return !hadCrown || !step.postCoreData.some(at(tooth)) || stoodAlone(seen, tooth)
}

const withoutPostCoreProduct = ({ position, positionColor }: PostCoreDraft, offer: DentureOffer): PostCoreDraft => ({
  ...newPostCore(position, offer),
  positionColor,
  specification: defaultSpecification(offer) ?? '',
})

/** A crown keeps its product as long as that may stand on what is under it. */
function refitted(row: CrownDraft, step: ProductStep, offer: DentureOffer): CrownDraft {
  const base = baseOf(step, row)
  const suits = row.textureType ? fitsBase(row, base) : base === '常规'
  return suits ? row : withUsualProduct(withoutProduct(row, offer), step, offer)
}

function postCoreAt(tooth: string, isBridged: boolean, step: ProductStep, seen: KnownRows, offer: DentureOffer) {
  const before = seen.postCores.get(postCoreKey(tooth, isBridged))
  if (before) return before
  const row = step.postCoreData.find(at(tooth)) ?? usualPostCore(tooth, offer)
  // A bridge is a crown of its own.
  return isBridged && isOnePiece(row) ? withoutPostCoreProduct(row, offer) : row
}

/** The crowns of a changed chart, on what stands under them in `rows`. Those that keep their teeth keep their place. */
function crownsAt(
  groups: string[][],
  before: CrownDraft[],
  rows: ProductStep,
  seen: KnownRows,
  offer: DentureOffer,
): CrownDraft[] {
  const teeth = groups.flat()
  // Those that are joined or parted here still tell whose case it is.
  const known = before.filter((row) => positionsOf(row).some((tooth) => teeth.includes(tooth)))
  const places = groups.map((group) => ({ position: positionText(group) }))
  const wanted = places.map(teethKey)
  const kept = known.filter((row) => wanted.includes(teethKey(row)))
  const present = kept.map(teethKey)
  const crowns: CrownDraft[] = []
  for (const place of [...kept, ...places.filter((one) => !present.includes(teethKey(one)))]) {
    const step = { ...rows, tableData: [...known, ...crowns] }
    crowns.push(seenCrown(seen, step, place) ?? refitted(joinedCrown(place.position, before, step, offer), step, offer))
  }
  return crowns
}

/** Rows for what the chart shows. What was chosen for a tooth stays with it as far as it can. */
export function withChart(step: ProductStep, chart: ToothChart, offer: DentureOffer): ProductStep {
  const seen = seenRows(step)
  const groups = crownGroups(chart)
  const bridged = groups.filter(({ length }) => length > 1).flat()
  const explantData = teethWith(chart, 'isExplant').map(
    (tooth) => seen.implants.get(tooth) ?? usualImplant(tooth, offer),
  )
  const postCoreData = teethWith(chart, 'isPostCore').map((tooth) =>
    postCoreAt(tooth, bridged.includes(tooth), step, seen, offer),
  )
  const whole = postCoreData.filter(isOnePiece).map(({ position }) => position)
  const crowned = groups.filter(
    ([tooth, ...others]) => others.length || !(whole.includes(tooth) || standsAlone(step, chart, tooth, seen)),
  )
  const rows = { ...step, explantData, postCoreData }
  const tableData = crownsAt(crowned, step.tableData, rows, seen, offer)
  const confirmDelivery = step.isDeliveryChosen
    ? step.confirmDelivery
    : preferredDelivery({ tableData, explantData }, offer)
  return withCrowns(asLeft({ ...rows, confirmDelivery, tableData }, seen), tableData)
}
