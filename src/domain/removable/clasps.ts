import type { DesignGroup } from '@/domain/records/image'
import type { Id } from '@/utils/values'

interface Clasp {
  type: Id
  snapring?: string
}

/** Older records name one kind of clasp for all teeth. */
type OneKind = { type: Id; snapring?: Record<string, string> | null }

const isOneKind = (design: object): design is OneKind => 'type' in design

/** The clasps of a restoration by tooth, from the lowest number up. */
export function claspsByTooth({ snapringDesign }: Pick<DesignGroup, 'snapringDesign'>): [tooth: string, Clasp][] {
  const design = (snapringDesign ?? {}) as OneKind | Record<string, Clasp>
  if (!isOneKind(design)) return Object.entries(design)
  return Object.entries(design.snapring ?? {}).map(([tooth, snapring]) => [tooth, { type: design.type, snapring }])
}
