import type { Shades } from '@/domain/records/requirement'
import { isBridge, positionsOf, teethKey } from '../positions'
import { isOnePiece } from '../productName'
import { type ToothChart, chartWith, crownGroups, nextTooth, positionText, teethWith } from './chart'
import { usualCrown, usualImplant, usualPostCore, withUsualProduct } from './defaults'
import { baseOf, fitsBase } from './fits'
import { type DentureOffer, defaultSpecification, preferredDelivery } from './offer'
import { newPostCore, withoutProduct } from './rows'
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

/** Changes the crowns. Those that are tried in first follow, and go with theirs. */
export function withCrowns(step: ProductStep, tableData: CrownDraft[]): ProductStep {
  const tryTableData = step.tryTableData.flatMap((tryIn) => {
    const crown = tableData.find((row) => teethKey(row) === teethKey(tryIn))
    if (!crown) return []
    const { position, count, positionColor, specification } = crown
    return { ...tryIn, position, count, positionColor, specification }
  })
  return { ...step, tableData, tryTableData }
}

/** A new post-core stands alone until the dentist asks for its crown. What stood alone goes on to. */
function standsAlone(step: ProductStep, chart: ToothChart, tooth: string): boolean {
  const { isExplant, isPostCore } = chart[tooth]
  const hadCrown = step.tableData.some((row) => positionsOf(row).includes(tooth))
  if (isExplant) return !hadCrown && step.explantData.some(at(tooth))
  return isPostCore && !(hadCrown && step.postCoreData.some(at(tooth)))
}

/** A tooth's shade stays with it when its crown is joined or parted. */
function withShades(row: CrownDraft, before: CrownDraft[]): CrownDraft {
  const shades: Shades = Object.assign({}, ...before.map(({ positionColor }) => positionColor))
  const teeth = positionsOf(row)
  if (!teeth.every((tooth) => shades[tooth])) return row
  return { ...row, positionColor: Object.fromEntries(teeth.map((tooth) => [tooth, shades[tooth]])) }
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

/** Rows for what the chart shows. Those whose teeth stay together keep what was chosen for them. */
export function withChart(step: ProductStep, chart: ToothChart, offer: DentureOffer): ProductStep {
  const crowns = crownGroups(chart)
    .filter((group) => group.length > 1 || !standsAlone(step, chart, group[0]))
    .map((group) => ({ position: positionText(group) }))
  const wanted = new Set(crowns.map(teethKey))
  const kept = step.tableData.filter((row) => wanted.has(teethKey(row)))
  const present = new Set(kept.map(teethKey))
  const bridged = new Set(crowns.filter(isBridge).flatMap(positionsOf))

  const explantData = teethWith(chart, 'isExplant').map(
    (tooth) => step.explantData.find(at(tooth)) ?? usualImplant(tooth, offer),
  )
  const postCoreData = teethWith(chart, 'isPostCore').map((tooth) => {
    const row = step.postCoreData.find(at(tooth)) ?? usualPostCore(tooth, offer)
    // A bridge is a crown of its own.
    return isOnePiece(row) && bridged.has(tooth) ? withoutPostCoreProduct(row, offer) : row
  })
  const rows = { ...step, tableData: kept, explantData, postCoreData }
  const added = crowns.filter((row) => !present.has(teethKey(row)))
  const tableData = [
    ...kept.map((row) => refitted(row, rows, offer)),
    ...added.map(({ position }) => withShades(usualCrown(position, rows, offer), step.tableData)),
  ]
  const confirmDelivery = step.isDeliveryChosen
    ? step.confirmDelivery
    : preferredDelivery({ tableData, explantData }, offer)
  return withCrowns({ ...rows, confirmDelivery }, tableData)
}
