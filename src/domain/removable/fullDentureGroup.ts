import type { DesignGroup } from '@/domain/records/image'
import { fullDentureTeeth } from './fullDenture'
import { parseTeethColor } from './fullDentureColor'
import { fullDentureToothNum, isFullDentureGroup } from './fullDenturePrice'

export type DesignJaw = 'up' | 'down'

/** The shades of a full denture in the order of its teeth; the last one goes on for all others. */
export function fullDentureShades({ teethColor, missingColor, missingWithRepair = [] }: DesignGroup): string[] {
  const colors = parseTeethColor(teethColor)
  if (typeof colors !== 'string') {
    return Object.entries(colors).flatMap(([shade, count]) => Array<string>(Number(count) || 0).fill(shade))
  }
  if (colors) return [colors]
  const positions = missingWithRepair.length ? missingWithRepair : Object.keys(missingColor ?? {})
  return positions.flatMap((position) => missingColor?.[position] ?? [])
}

/** A full denture of `count` teeth as it is stored: each tooth is named, and has its shade. */
export function fullDentureGroup(
  jaw: DesignJaw,
  group: DesignGroup,
  count: number,
  shades = fullDentureShades(group),
): DesignGroup {
  const { support, artificialTooth, precisionAccessory, otherAccessory } = group.material ?? {}
  const missingWithRepair = fullDentureTeeth(jaw, count)
  const shaded = missingWithRepair.map((position, index) => [position, shades[index] ?? shades.at(-1)])
  return {
    ...group,
    missingWithRepair,
    missingColor: shades.length ? Object.fromEntries(shaded) : {},
    teethColor: undefined,
    material: {
      support: support ?? null,
      artificialTooth: artificialTooth ? { ...artificialTooth, teethNum: undefined } : null,
      precisionAccessory: precisionAccessory ?? [],
      otherAccessory: otherAccessory ?? [],
    },
    abutmentTooth: [],
    snapringDesign: {},
    abutmentLoose: {},
    supportDesign: {},
    connector: null,
  }
}

/** Full dentures from elsewhere may only count their teeth. */
export function withNamedTeeth(jaw: DesignJaw, group: DesignGroup): DesignGroup {
  if (!isFullDentureGroup(group) || group.missingWithRepair?.length) return group
  return fullDentureGroup(jaw, group, fullDentureToothNum(group))
}
