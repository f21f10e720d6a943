import type { BrandProducts, ImplantSystem, Shown } from '@/domain/records/brand'
import type { ImplantAdapter } from '@/domain/records/requirement'
import { uuid } from '@/utils/values'
import { positionsOf } from '../positions'
import { newImplant, newImplantChild } from './newRows'
import { type OrderedCrown, type OrderedImplant, type OrderedProduct, mayStandOn } from './rows'

/** The adapted systems that there are for an implant. */
export const adaptersOf = ({ id }: OrderedImplant, { implant = [] }: BrandProducts): ImplantAdapter[] =>
  implant.find((system) => String(system.id) === String(id))?.adapterInfo ?? []

export function withSystem(row: OrderedImplant, system: ImplantSystem & Shown): OrderedImplant {
  const { uid, position, retention, edge } = row
  return { ...newImplant(system), uid, position, retention, edge }
}

/** Those under these teeth, in the order of the teeth. */
export const implantsUnder = (teeth: string[], implants: OrderedImplant[]): OrderedImplant[] =>
  teeth.flatMap((tooth) => implants.filter(({ position }) => position === tooth))

/** As it was last chosen under a crown at the tooth; `seen` are the products up to now, the latest first. */
export const implantFor = (tooth: string, seen: OrderedProduct[]): OrderedImplant =>
  seen.flatMap((row) => (row.detailType === 1 ? row.implantChild : [])).find(({ position }) => position === tooth) ??
  newImplantChild(tooth)

/** Puts a tooth of a crown on an implant, or takes it off again. Nothing if the crown would lose its only hold. */
export function toggleImplant(row: OrderedCrown, tooth: string, seen: OrderedProduct[]): OrderedCrown | undefined {
  const others = row.implantChild.filter(({ position }) => position !== tooth)
  if (others.length === row.implantChild.length) {
    return { ...row, implantChild: implantsUnder(positionsOf(row), [...others, implantFor(tooth, seen)]) }
  }
  return others.length || mayStandOn(row, 'tooth') ? { ...row, implantChild: others } : undefined
}

/** What an implant under a crown still lacks. */
export function implantRefusal({ implantSystem, retention, edge }: OrderedImplant): string | undefined {
  if (!implantSystem) return '请选择基台产品'
  if (!retention) return '请选择固位方式'
  if (!edge) return '请选择边缘要求'
}

/** The implants that get what was chosen for one: itself, those of its crown, or those of all crowns. */
export type ImplantScope = 'current' | 'conjoin' | 'all'

export const settleImplant = (
  rows: OrderedProduct[],
  crown: OrderedCrown,
  model: OrderedImplant,
  scope: ImplantScope,
): OrderedProduct[] =>
  rows.map((row) => {
    if (row.detailType !== 1 || (scope !== 'all' && row.uid !== crown.uid)) return row
    const implantChild = row.implantChild.map((child) =>
      scope !== 'current' || child.position === model.position
        ? { ...model, position: child.position, uid: uuid() }
        : child,
    )
    return { ...row, implantChild }
  })
