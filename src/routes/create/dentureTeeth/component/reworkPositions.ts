import { positionsOf } from '@/domain/denture/positions'

/** What an order holds, or what of it is reworked, by position; a bridge is one: "13-12-11". */
export interface ReworkPositions {
  dentures: string[]
  implants: string[]
  postCore: string[]
}

export type Support = 'implants' | 'postCore'

const NOTHING: ReworkPositions = { dentures: [], implants: [], postCore: [] }

/** An order of one product can only mean that one. */
export function onlyPosition(order: ReworkPositions): ReworkPositions {
  return Object.values(order).flat().length === 1 ? order : NOTHING
}

export const crownsAt = ({ dentures }: ReworkPositions, tooth: string): string[] =>
  dentures.filter((position) => positionsOf({ position }).includes(tooth))

/** What stands on a chosen implant or post-core is made anew with it. */
export const isLocked = (order: ReworkPositions, { implants, postCore }: ReworkPositions, tooth: string): boolean =>
  crownsAt(order, tooth).some((position) =>
    [...implants, ...postCore].some((support) => positionsOf({ position }).includes(support)),
  )

const toggled = (list: string[], entry: string) =>
  list.includes(entry) ? list.filter((other) => other !== entry) : [...list, entry]

export function toggleCrown(order: ReworkPositions, chosen: ReworkPositions, tooth: string): ReworkPositions {
  const [crown] = crownsAt(order, tooth)
  return { ...chosen, dentures: toggled(chosen.dentures, crown) }
}

/** An implant or post-core takes its crown along, and leaves it chosen when it goes. */
export function toggleSupport(
  order: ReworkPositions,
  chosen: ReworkPositions,
  kind: Support,
  tooth: string,
): ReworkPositions {
  const carried = chosen[kind].includes(tooth) ? [] : crownsAt(order, tooth)
  return {
    ...chosen,
    [kind]: toggled(chosen[kind], tooth),
    dentures: [...new Set([...chosen.dentures, ...carried])],
  }
}
