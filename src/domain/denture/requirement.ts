import type { DentureRequirement } from '@/domain/records/requirement'
import { toRecord } from '@/utils/records'

/** What was ordered of a fixed denture, from its JSON text. Lists without rows may be missing there. */
export function readRequirement(stored: unknown): DentureRequirement {
  const { implants, dentures, postCore, subsDeposit, markUp, colorimetric } = (toRecord(stored) ??
    {}) as Partial<DentureRequirement>
  return {
    implants: implants ?? [],
    dentures: dentures ?? [],
    postCore: postCore ?? [],
    subsDeposit: subsDeposit ?? '',
    markUp: markUp ?? {},
    colorimetric: colorimetric ?? [],
  }
}
