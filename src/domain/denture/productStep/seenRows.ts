import { PARTNER_BRAND } from '@/domain/order/partnerBrand'
import { isBridge, positionsOf, teethKey } from '../positions'
import { isVeneer } from '../productName'
import { type CrownBase, baseOf, takesPartners } from './fits'
import type { CrownDraft, ImplantDraft, PostCoreDraft, ProductStep, Seen } from './step'

interface Placed {
  position: string
}

const crownKey = (row: Placed, base: CrownBase) => `${teethKey(row)} ${base}`
export const postCoreKey = (tooth: string, isBridged: boolean) => `${tooth} ${isBridged}`

function allSeen<Row extends Placed>({ rows, left }: Seen<Row>, now: Row[], keyOf: (row: Row) => string) {
  const chosenSince = new Set(now.filter((row) => !left.includes(row)).flatMap(positionsOf))
  const earlier = [...rows].filter(([, row]) => !positionsOf(row).some((tooth) => chosenSince.has(tooth)))
  return new Map([...earlier, ...now.map((row) => [keyOf(row), row] as const)])
}

export interface KnownRows {
  crowns: Map<string, CrownDraft>
  implants: Map<string, ImplantDraft>
  postCores: Map<string, PostCoreDraft>
}

/** All rows that there have been up to now. */
export function seenRows(step: ProductStep): KnownRows {
  const { tableData, explantData, postCoreData, seen } = step
  const bridged = tableData.filter(isBridge).flatMap(positionsOf)
  return {
    crowns: allSeen(seen.crowns, tableData, (row) => crownKey(row, baseOf(step, row))),
    implants: allSeen(seen.implants, explantData, ({ position }) => position),
    postCores: allSeen(seen.postCores, postCoreData, ({ position }) =>
      postCoreKey(position, bridged.includes(position)),
    ),
  }
}

/** The step as a change of the chart leaves it. */
export const asLeft = (step: ProductStep, { crowns, implants, postCores }: KnownRows): ProductStep => ({
  ...step,
  seen: {
    ...step.seen,
    crowns: { rows: crowns, left: step.tableData },
    implants: { rows: implants, left: step.explantData },
    postCores: { rows: postCores, left: step.postCoreData },
  },
})

/** Whether a crown may stand beside what has been ordered since it went. */
function suits(row: CrownDraft, step: ProductStep): boolean {
  const teeth = positionsOf(row)
  const others = step.tableData.filter((other) => !positionsOf(other).some((tooth) => teeth.includes(tooth)))
  return (
    others.every(({ series }) => !series || !row.series || series === row.series) &&
    (row._brandName !== PARTNER_BRAND || takesPartners(step)) &&
    (step.orderPropertyWeb !== '仅贴面' || isVeneer(row))
  )
}

/** The crown that stood at these teeth before, on what is under them now. */
export function seenCrown({ crowns }: KnownRows, step: ProductStep, place: Placed): CrownDraft | undefined {
  const row = crowns.get(crownKey(place, baseOf(step, place)))
  return row && (step.tableData.includes(row) || suits(row, step)) ? row : undefined
}

/** Whether a post-core had no crown before it came under a bridge. */
export const stoodAlone = ({ crowns, postCores }: KnownRows, tooth: string): boolean =>
  postCores.has(postCoreKey(tooth, false)) && !crowns.has(crownKey({ position: tooth }, '桩核'))
