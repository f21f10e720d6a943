import type { DesignGroup } from '@/domain/records/image'
import { type Id, isNoEmpty } from '@/utils/values'

/** Clasps of one kind. */
interface Clasps {
  type: Id
  count: number
}

/** Older records name one kind for a whole restoration, and its teeth. */
interface OneKind {
  type: Id
  snapring?: Record<string, string> | null
}

/** The clasps of a removable denture's restoration, by kind. */
export function claspsOf({ snapringDesign }: Pick<DesignGroup, 'snapringDesign'>): Clasps[] {
  const design = (snapringDesign ?? {}) as OneKind | Record<string, { type: number }>
  if (isOneKind(design)) {
    return [{ type: design.type, count: Object.values(design.snapring ?? {}).filter(isNoEmpty).length }]
  }
  const counts: Record<string, number> = {}
  for (const { type } of Object.values(design)) counts[type] = (counts[type] ?? 0) + 1
  return Object.entries(counts).map(([type, count]) => ({ type, count }))
}

const isOneKind = (design: object): design is OneKind => 'type' in design
