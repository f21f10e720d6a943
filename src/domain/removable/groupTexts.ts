import type { DesignGroup } from '@/domain/records/image'
import { isNoEmpty } from '@/utils/values'
import { fullDentureToothNum } from './fullDenturePrice'

/*
 * How the parts of a removable denture's restoration are called. What a restoration lacks has no text.
 */

const joined = (...parts: (string | undefined)[]) => parts.filter(isNoEmpty).join('-')

type Material = NonNullable<DesignGroup['material']>

/** The framework. */
export const supportText = ({ support }: Material = {}): string =>
  joined(support?.type, support?.specification, support?.model)

/** The base of a full denture. */
export const baseText = ({ support }: Material = {}): string => joined(support?.type, support?.specification)

export function toothText(group: DesignGroup, count = fullDentureToothNum(group)): string {
  const { brand, type } = group.material?.artificialTooth ?? {}
  const name = joined(brand, type)
  return name && `${name}*${count}`
}

export const accessoryText = (list: Material['otherAccessory'] = []): string =>
  list.map(({ product, num }) => `${product}*${num}`).join('、')
