import { toRecord } from '@/utils/records'

interface Position {
  position: string
  /** The abutment is bought, not sent. */
  analog?: boolean
}

const isOfKind = {
  // A crown may come without its shade.
  color: (row: object) => 'color' in row || !('implantSystem' in row),
  implantSystem: (row: object) => 'implantSystem' in row,
  postCore: () => false,
}

const LISTS = { color: 'dentures', implantSystem: 'implants', postCore: 'postCore' } as const

/**
 * Which positions a fixed denture is produced for, of one kind. The requirement holds a list for each kind; in older
 * ones all positions stand in one list, without posts, and a key tells their kind.
 */
export function produceInfoFormat(requirement: unknown, kind: keyof typeof LISTS): string[] {
  const positions = Array.isArray(requirement)
    ? requirement.filter(isOfKind[kind])
    : toRecord(requirement)?.[LISTS[kind]]
  return ((positions ?? []) as Position[]).map(({ position, analog }) =>
    kind === 'implantSystem' ? `${position}/${analog ? '购买' : '自寄'}` : position,
  )
}
