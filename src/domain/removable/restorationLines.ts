import { teethJawText } from '@/domain/order/caseText'
import { jsonList } from '@/utils/jsonList'
import { type Id, isEmpty } from '@/utils/values'
import { type DentureGroup, isFullDentureGroup } from './fullDenturePrice'
import { FULL_DENTURE_ORDER_PROPERTY } from './removeDentureOrder'

/** A restoration of a removable denture, as it is produced, tried in or made anew. */
export interface Restoration extends Pick<DentureGroup, 'material' | 'teethColor'> {
  missingToothPosition?: Id[] | null
  baseToothPosition?: Id[] | null
  /** 1 upper. */
  jawType?: number | null
}

type Jaw = '上颌' | '下颌'

export type NamedRestoration<One = Restoration> = One & { name: string; jaw: Jaw; isFull: boolean }

const partialJaw = ({ baseToothPosition, missingToothPosition }: Restoration): Jaw =>
  teethJawText([baseToothPosition ?? [], missingToothPosition ?? []].flat()) || '上颌'

const fullJaw = ({ missingToothPosition, jawType }: Restoration): Jaw =>
  teethJawText(missingToothPosition) || (jawType === 1 ? '上颌' : '下颌')

/** Full dentures first, then what restores the upper jaw and the lower one, each counted from 1. */
function named<One extends Restoration>(restorations: One[], isFull: (one: One) => boolean): NamedRestoration<One>[] {
  const partial = (jaw: Jaw) =>
    restorations
      .filter((one) => !isFull(one) && partialJaw(one) === jaw)
      .map((one, index) => ({ ...one, name: `${jaw}-修复体${index + 1}`, jaw, isFull: false }))
  const full = restorations.filter(isFull).map((one) => {
    const jaw = fullJaw(one)
    return { ...one, name: `全口义齿-${jaw}`, jaw, isFull: true }
  })
  return [...full, ...partial('上颌'), ...partial('下颌')]
}

const isFullOrder = (orderAttr?: Id) => FULL_DENTURE_ORDER_PROPERTY.includes(Number(orderAttr))

/** `orderAttr` is the order's. */
export const namedRestorations = <One extends Restoration>(restorations: One[], orderAttr?: Id) =>
  named(restorations, (one) => isFullOrder(orderAttr) || isFullDentureGroup(one))

/** What is produced, a line for each restoration. */
export function restorationLines(restorations: Restoration[], orderAttr?: Id): string[] {
  return namedRestorations(restorations, orderAttr).map(({ name, isFull, missingToothPosition, baseToothPosition }) => {
    if (isFull) return name
    const base = baseToothPosition?.length ? ` / 基牙:${baseToothPosition.join('、')}` : ''
    return `${name}：修复牙位:${missingToothPosition?.join('、') ?? ''}${base}`
  })
}

/** How a try-in went, from its JSON text. Only full dentures tell their jaw there. */
export function tryResultLines(result?: string, orderAttr?: Id): string[] {
  const tried = jsonList<Restoration & { isQualified?: boolean }>(result)
  const isFull = (one: Restoration) => isFullOrder(orderAttr) || isFullDentureGroup(one) || !isEmpty(one.jawType)
  return named(tried, isFull).map(({ name, isQualified }) => `${name}：${isQualified ? '合格' : '不合格'}`)
}
