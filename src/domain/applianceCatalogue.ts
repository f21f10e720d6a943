import type { ApplianceAccessory, ApplianceCatalogue, ApplianceProduct, TrayColor } from '@/domain/records/brand'
import type { ApplianceLine } from '@/domain/records/diagnosis'

/** One entry for each key: the first one's place, the last one's data. */
export function onePerKey<Entry, Key>(list: Entry[], key: (entry: Entry) => Key): Entry[] {
  return [...new Map(list.map((entry) => [key(entry), entry])).values()]
}

export type Category = NonNullable<NonNullable<ApplianceCatalogue['settings']>['appliTypeList']>[number]

type Categorised = Pick<ApplianceProduct, 'appliType'>

export const isOfCategory = ({ appliType }: Categorised, category: Category['value']): boolean =>
  [appliType].flat(Infinity).includes(category)

/** The categories that at least one of the products is in. */
export const usedCategories = (categories: Category[] = [], products: Categorised[]): Category[] =>
  categories.filter(({ value }) => products.some((product) => isOfCategory(product, value)))

/** What can be added to an appliance that is made for a chosen jaw. */
export function fittingAccessories(
  brands: ApplianceCatalogue[],
  { dentalJaw, applicableAcce }: Pick<ApplianceLine, 'dentalJaw' | 'applicableAcce'>,
): ApplianceAccessory[] {
  const fitting = brands
    .flatMap(({ accessory }) => accessory ?? [])
    .filter(
      ({ enable, dental, name }) => enable && dental?.includes(dentalJaw ?? NaN) && applicableAcce?.includes(name),
    )
  return onePerKey(fitting, ({ name }) => name)
}

export type ChosenColor = NonNullable<ApplianceLine['rubberTrayColor']>

/** Where colours have no ids, their names tell them apart. */
export function trayColors(brands: { trayColor?: (ChosenColor & Pick<TrayColor, 'enable'>)[] }[]): ChosenColor[] {
  const colors = brands.flatMap(({ trayColor }) => trayColor ?? []).filter(({ enable }) => enable)
  return onePerKey(colors, ({ id, name }) => id ?? name).map(({ id, name, colorImg }) => ({ id, name, colorImg }))
}
