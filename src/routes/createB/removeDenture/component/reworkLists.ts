import type { ProducedGroup, RemovableProduct } from '@/api/removable'

/** All restorations of an order; those that are made again are `checked`. */
export type ReworkLists = Required<Pick<RemovableProduct, 'upRestoreDesignGroup' | 'downRestoreDesignGroup'>>

const teethOf = ({ missingWithRepair, abutmentTooth }: ProducedGroup) => `${missingWithRepair} ${abutmentTooth}`

/** What was made, with the answers that the dentist has given before. Of a single restoration there is no choice. */
export function reworkLists(product: RemovableProduct, before?: ReworkLists): ReworkLists {
  const { upRestoreDesignGroup: up = [], downRestoreDesignGroup: down = [] } = product
  const isSingle = up.length + down.length === 1
  const answered = (groups: ProducedGroup[], earlier: ProducedGroup[] = []) =>
    groups.map((group) => {
      const same = earlier.find((one) => teethOf(one) === teethOf(group))
      return { ...group, checked: same?.checked ?? isSingle, reworkItem: same?.reworkItem ?? [] }
    })
  return {
    upRestoreDesignGroup: answered(up, before?.upRestoreDesignGroup),
    downRestoreDesignGroup: answered(down, before?.downRestoreDesignGroup),
  }
}

type Designs = Pick<RemovableProduct, 'upRestoreDesign' | 'downRestoreDesign'>

/** The restorations as their cards tell of them; jaws are 0 upper, 1 lower. */
export const reworkCards = (lists: ReworkLists, { upRestoreDesign, downRestoreDesign }: Designs) =>
  [lists.upRestoreDesignGroup, lists.downRestoreDesignGroup].flatMap((groups, jaw) =>
    groups.map((group, index) => ({ jaw, index, group, shown: { ...group, upRestoreDesign, downRestoreDesign } })),
  )
