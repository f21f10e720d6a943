import type { DesignGroup } from '@/domain/records/image'
import { claspsByTooth } from '@/domain/removable/clasps'
import { isNoEmpty } from '@/utils/values'

type Accessories = NonNullable<NonNullable<DesignGroup['material']>['otherAccessory']>

function mergeAccessories(lists: (Accessories | null | undefined)[]): Accessories {
  const merged = new Map<unknown, Accessories[number]>()
  for (const one of lists.flatMap((list) => list ?? [])) {
    merged.set(one.id, { ...one, num: one.num + (merged.get(one.id)?.num ?? 0) })
  }
  return [...merged.values()]
}

/** The restorations of a jaw as one; pictures and connectors belong to each of them alone. */
export function mergeGroups(groups: DesignGroup[]): DesignGroup[] {
  if (groups.length < 2) return groups
  const materials = groups.map(({ material }) => material ?? {})
  const byTooth = (kind: 'missingColor' | 'abutmentLoose' | 'supportDesign') =>
    Object.assign({}, ...groups.map((group) => group[kind]))
  return [
    {
      missingWithRepair: groups.flatMap(({ missingWithRepair }) => missingWithRepair ?? []),
      abutmentTooth: groups.flatMap(({ abutmentTooth }) => abutmentTooth ?? []),
      missingColor: byTooth('missingColor'),
      abutmentLoose: byTooth('abutmentLoose'),
      supportDesign: byTooth('supportDesign'),
      snapringDesign: Object.fromEntries(groups.flatMap(claspsByTooth)) as DesignGroup['snapringDesign'],
      teethColor: groups.map(({ teethColor }) => teethColor).find(isNoEmpty),
      material: {
        support: materials.map(({ support }) => support).find(Boolean) ?? null,
        artificialTooth: materials.map(({ artificialTooth }) => artificialTooth).find(Boolean) ?? null,
        precisionAccessory: mergeAccessories(materials.map(({ precisionAccessory }) => precisionAccessory)),
        otherAccessory: mergeAccessories(materials.map(({ otherAccessory }) => otherAccessory)),
      },
    },
  ]
}
