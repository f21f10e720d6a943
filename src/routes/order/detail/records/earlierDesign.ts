/*
 * Reads a partial denture's record in the older form into one block for each jaw: its teeth, and
 * its restorations with their design rows. `isEarlierDesign` tells whether a record has that form,
 * and `earlierDesign` does the reading. A restoration's place in its jaw's list sets its colour,
 * and a tooth takes the colour of the first group that holds it, so the groups must stay in their
 * saved order.
 */
import type { Charge } from '@/domain/records/brand'
import type { DesignGroup, ImageRecord } from '@/domain/records/image'
import { claspsByTooth } from '@/domain/removable/clasps'
import { isFullDentureGroup } from '@/domain/removable/fullDenturePrice'
import { supportText, toothText } from '@/domain/removable/groupTexts'
import { FULL_DENTURE_ORDER_PROPERTY, RESTORE_DESIGN_MAP } from '@/domain/removable/removeDentureOrder'
import { DESIGN_OPTIONS } from '@/domain/removable/restoration'

/*
 * Partial dentures used to be designed without a drawing: teeth first, then any number of restorations for each jaw,
 * told apart by colour.
 */

/** Of a jaw's first three restorations; further ones have none. */
const MARKS = ['blue', 'yellow', 'green'] as const
type Mark = (typeof MARKS)[number]

interface MarkedTooth {
  tooth: number
  mark?: Mark
}

export interface EarlierJaw {
  jaw: '上颌' | '下颌'
  design?: string
  missing: MarkedTooth[]
  abutments: MarkedTooth[]
  restorations: { title: string; mark?: Mark; rows: { name: string; lines: string[] }[] }[]
}

const NONE = '无'

function materialLines(group: DesignGroup): string[] {
  const material = group.material ?? {}
  // Lines follow the key order of the saved material. Support and artificial teeth have texts of
  // their own; any other part lists its products, so product `A` with `num` 2 reads `A*2`.
  return (Object.keys(material) as (keyof typeof material)[]).flatMap((part) => {
    if (part === 'support') return supportText(material)
    if (part === 'artificialTooth') return toothText(group, group.missingWithRepair.length)
    return (material[part] ?? []).map(({ product, num }) => `${product}*${num}`)
  })
}

/** The lines of a design row; a group without the field has none. */
function designLines(group: DesignGroup, field: string, charges: Charge[]): string[] {
  const { missingWithRepair = [], abutmentTooth = [] } = group
  const ofTeeth = (teeth: number[], texts: Record<string, string | undefined>) =>
    teeth.map((tooth) => `${tooth}：${texts[tooth] || NONE}`)

  // Also guards the non-null assertions below, which rely on the field being there.
  if (!group[field as keyof DesignGroup]) return []
  if (field === 'material') return materialLines(group).filter(Boolean)
  if (field === 'missingColor') return ofTeeth(missingWithRepair, group.missingColor!)
  if (field === 'snapringDesign') {
    // Ids are compared as texts, since one side may be a number and the other a string. Only the
    // first two characters of the charge are kept: charge `ABCD` with snapring 3 reads `AB-3`, and
    // an unknown kind leaves `-3`.
    const kindOf = (kind: unknown) => charges.find(({ id }) => String(id) === String(kind))?.charge.slice(0, 2) ?? ''
    const clasps = claspsByTooth(group).map(([tooth, { type, snapring }]) => [
      tooth,
      `${kindOf(type)}-${snapring ?? ''}`,
    ])
    // Goes through the abutment teeth and not the clasps, so a tooth without a clasp still gets a
    // line, with 无.
    return ofTeeth(abutmentTooth, Object.fromEntries(clasps))
  }
  return ofTeeth(abutmentTooth, group[field as 'abutmentLoose' | 'supportDesign']!)
}

/** `charges` name the kinds of clasps. */
export function earlierDesign(record: ImageRecord, charges: Charge[]): EarlierJaw[] {
  const { allMissingTooth = [], allAbutmentTooth = [] } = record
  // Keeps the ids of other projects from being taken for a kind of clasp.
  const clasps = charges.filter(({ project }) => project === '卡环设计')

  function readJaw(
    jaw: '上颌' | '下颌',
    isOfJaw: (tooth: number) => boolean,
    groups: DesignGroup[] = [],
    way?: number,
  ) {
    const marked = (teeth: number[], field: 'missingWithRepair' | 'abutmentTooth') =>
      teeth.filter(isOfJaw).map((tooth) => {
        // A tooth that no group holds gives -1, which is raised to 0 and so marked blue. In a
        // fourth group the index is 3, past the end of `MARKS`, and the tooth has no mark.
        const index = groups.findIndex((group) => group[field]?.includes(tooth))
        return { tooth, mark: MARKS[Math.max(index, 0)] }
      })
    // Titles count from 1, so the second upper group reads 上颌-修复体2; with `way` 0 the title is
    // 上颌-整体设计.
    return {
      jaw,
      design: RESTORE_DESIGN_MAP[way ?? ''],
      missing: marked(allMissingTooth, 'missingWithRepair'),
      abutments: marked(allAbutmentTooth, 'abutmentTooth'),
      restorations: groups.map((group, index) => ({
        title: `${jaw}-${way === 0 ? '整体设计' : `修复体${index + 1}`}`,
        mark: MARKS[index],
        rows: DESIGN_OPTIONS.map(({ name, type }) => ({
          name,
          lines: designLines(group, type, clasps),
        })),
      })),
    }
  }

  // Two-digit tooth numbers split at 30: 16 is upper, 46 lower. A jaw is left out unless it has
  // both missing teeth and abutments.
  return [
    readJaw('上颌', (tooth) => tooth < 30, record.upRestoreDesignGroup, record.upRestoreDesign),
    readJaw('下颌', (tooth) => tooth > 30, record.downRestoreDesignGroup, record.downRestoreDesign),
  ].filter(({ missing, abutments }) => missing.length && abutments.length)
}

/** Whether a record is told in the earlier way. */
export function isEarlierDesign(record: ImageRecord): boolean {
  // The first upper group, or the first lower one if the upper jaw has none, speaks for the whole
  // record.
  const [first] = [record.upRestoreDesignGroup ?? [], record.downRestoreDesignGroup ?? []].flat()
  if (FULL_DENTURE_ORDER_PROPERTY.includes(Number(record.orderProperty))) return false
  return !first?.image && !isFullDentureGroup(first) && Boolean(record.allMissingTooth?.length)
}
