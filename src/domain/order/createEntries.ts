import { type CaseEntry, TEETH_LIST, denture2 } from './caseEntries'

const PARTNER = String(denture2.minType)
const DENTURE = '2'

/** The partner brand's denture stands behind the laboratory's own, unless it has a place already. */
export function withPartner(types: string[]): string[] {
  return types.includes(PARTNER) ? types : types.flatMap((type) => (type === DENTURE ? [type, PARTNER] : [type]))
}

/** The kinds of cases in the employee's order, under the names that the back-end gives them. */
export function createEntries(orderNum: string, names: Record<string, string>): CaseEntry[] {
  const types = orderNum.split(',').filter(Boolean)
  return withPartner(types.length ? types : TEETH_LIST.map(({ minType }) => String(minType))).flatMap((type) => {
    if (type === PARTNER) return [denture2]
    const entry = TEETH_LIST.find(({ minType }) => String(minType) === type)
    return entry ? [{ ...entry, titele: names[type] ?? entry.titele }] : []
  })
}
