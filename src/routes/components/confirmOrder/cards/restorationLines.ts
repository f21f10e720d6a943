import { claspsOf } from '@/domain/denture/design'
import type { PricedGroup } from '@/domain/removable/designPrice'
import { FULL_DENTURE_TOOTH_NUM } from '@/domain/removable/fullDenture'
import { chargeableColorNum, fullDentureColorText } from '@/domain/removable/fullDentureColor'
import { fullDentureToothNum, isFullDentureGroup } from '@/domain/removable/fullDenturePrice'
import { isNoEmpty } from '@/utils/values'

const joined = (...parts: (string | undefined)[]) => parts.filter(isNoEmpty).join('-')

/** Clasps of this kind are not counted. */
const UNCOUNTED = 0

/** What a restoration of a removable denture is made of, with numbers. `claspNames` goes by kind. */
export function restorationLines(group: PricedGroup, claspNames: Record<string, string>): string[] {
  const { support, artificialTooth, precisionAccessory, otherAccessory } = group.material ?? {}
  const isFull = isFullDentureGroup(group)
  const special = chargeableColorNum(group, artificialTooth?.teethNum ?? FULL_DENTURE_TOOTH_NUM)
  return [
    support ? `${joined(support.type, support.specification, isFull ? '' : support.model)}*1` : '',
    artificialTooth ? `${joined(artificialTooth.brand, artificialTooth.type)}*${fullDentureToothNum(group)}` : '',
    ...[precisionAccessory ?? [], otherAccessory ?? []].flat().map(({ product, num }) => `${product}*${num}`),
    special ? (isFull ? `牙色 ${fullDentureColorText(group)}` : `牙色*${special}`) : '',
    ...claspsOf(group).map(
      ({ type, count }) => (claspNames[type] ?? '') + (Number(type) === UNCOUNTED ? '' : `*${count}`),
    ),
  ].filter(Boolean)
}
