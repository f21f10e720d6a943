import type { CrownRow, DentureRequirement, ImplantRow, PostCoreRow } from '@/domain/records/requirement'
import { jsonList } from '@/utils/jsonList'
import { toRecord } from '@/utils/records'
import { positionsOf } from './positions'
import { formatRetention } from './retention'

/** What was ordered of a fixed denture, from its JSON text. Lists without rows may be missing there. */
export function readRequirement(stored: unknown): DentureRequirement {
  const { implants, dentures, postCore, subsDeposit, markUp, colorimetric } = (toRecord(stored) ??
    // Reworks were once stored as a plain list of crowns.
    { dentures: jsonList(stored as string) }) as Partial<DentureRequirement>
  return {
    implants: (implants ?? []).map(readImplant),
    dentures: (dentures ?? []).map(readCrown),
    postCore: (postCore ?? []).map(readPostCore),
    subsDeposit: subsDeposit ?? '',
    markUp: markUp ?? {},
    colorimetric: colorimetric ?? [],
  }
}

/* Older rows lack some things, and name others as they were called then. */

const specificationOf = <Text extends string | null>(text: Text) =>
  (text?.replace('内冠松紧要求', '内冠松紧') ?? text) as Text

const readImplant = (row: ImplantRow): ImplantRow => ({
  ...row,
  retention: formatRetention(row.retention),
  analogPrice: row.analogPrice || row.price,
})

const readCrown = ({ needPorcelain, ...row }: CrownRow & { needPorcelain?: boolean }): CrownRow => ({
  ...row,
  specification: specificationOf(row.specification),
  porcelainTeeth: needPorcelain && row.hasPorcelain ? positionsOf(row).map(Number) : (row.porcelainTeeth ?? []),
})

const readPostCore = (row: PostCoreRow): PostCoreRow => ({
  ...row,
  specification: specificationOf(row.specification),
  porcelainTeeth: row.porcelainTeeth ?? [],
})
