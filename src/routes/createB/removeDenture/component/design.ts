import type { DesignGroup, ImageRecord, TrayRequirement } from '@/domain/records/image'
import { type DesignJaw, withNamedTeeth } from '@/domain/removable/fullDentureGroup'
import { FULL_DENTURE_ORDER_PROPERTY } from '@/domain/removable/removeDentureOrder'
import { mergeGroups } from './mergeGroups'

export const PARTIAL = 0
export const TRAY_ALONE = 2
export const FULL = 3

export const BOTH_JAWS = 0
export const UPPER = 1
export const LOWER = 2

/** What the dentist chooses of a removable denture. Each jaw has one restoration. */
export interface Design {
  /** PARTIAL, FULL or TRAY_ALONE. */
  orderPropertyType: number
  makeTray: boolean
  trayRequire: TrayRequirement
  tryOnBracket: boolean
  dentureProgramDecision: boolean
  jawType?: number
  upRestoreDesignGroup: DesignGroup[]
  downRestoreDesignGroup: DesignGroup[]
  missingWithoutRepair: number[]
  otherImages: string[]
  produceRemark: string
}

export const JAWS = [
  { jaw: 'up', name: '上颌', groups: 'upRestoreDesignGroup', alone: UPPER },
  { jaw: 'down', name: '下颌', groups: 'downRestoreDesignGroup', alone: LOWER },
] as const satisfies readonly { jaw: DesignJaw; name: string; groups: keyof Design; alone: number }[]

/** The jaws that are restored. */
export const restoredJaws = ({ orderPropertyType, jawType }: Pick<Design, 'orderPropertyType' | 'jawType'>) =>
  JAWS.filter(({ alone }) => orderPropertyType !== TRAY_ALONE && (jawType === BOTH_JAWS || jawType === alone))

export const newTray = (): TrayRequirement => ({
  designRequire: 0,
  material: null,
  handleDesign: null,
  modulo: null,
  waxRim: null,
})

const choices = { tryOnBracket: false, dentureProgramDecision: true }
const noRestoration = () => ({ upRestoreDesignGroup: [], downRestoreDesignGroup: [], missingWithoutRepair: [] })

/** As the order names it: with a custom tray it counts one more. */
const orderPropertyOf = ({ orderPropertyType, makeTray }: Design): number =>
  orderPropertyType !== TRAY_ALONE && makeTray ? orderPropertyType + 1 : orderPropertyType

/** A record doesn't tell which jaws are restored: an empty group stands for a design that is still to come. */
const toDesign = (): DesignGroup => ({ missingWithRepair: [], abutmentTooth: [] })
const designed = (groups?: DesignGroup[]) =>
  (groups ?? []).filter(({ missingWithRepair, material }) => missingWithRepair?.length || material)

function jawsOf({ upRestoreDesignGroup: up, downRestoreDesignGroup: down }: ImageRecord) {
  if (up?.length && down?.length) return BOTH_JAWS
  return up?.length ? UPPER : down?.length ? LOWER : undefined
}

export function readDesign(record: ImageRecord): Design {
  const property = Number(record.orderProperty ?? PARTIAL)
  const isFull = FULL_DENTURE_ORDER_PROPERTY.includes(property)
  return {
    orderPropertyType: property === TRAY_ALONE ? TRAY_ALONE : isFull ? FULL : PARTIAL,
    makeTray: property === PARTIAL + 1 || property === FULL + 1,
    // The laboratory takes a question for answered unless it stands as null.
    trayRequire: { ...newTray(), ...record.trayRequire },
    tryOnBracket: record.tryOnBracket ?? choices.tryOnBracket,
    dentureProgramDecision: record.dentureProgramDecision ?? choices.dentureProgramDecision,
    jawType: jawsOf(record),
    upRestoreDesignGroup: designed(record.upRestoreDesignGroup),
    downRestoreDesignGroup: designed(record.downRestoreDesignGroup),
    missingWithoutRepair: (record.missingWithoutRepair ?? []).map(Number),
    otherImages: record.otherImages ?? [],
    produceRemark: record.produceRemark ?? '',
  }
}

export const withRestoration = (design: Design, jaw: DesignJaw, group: DesignGroup): Design => ({
  ...design,
  [JAWS.find((one) => one.jaw === jaw)!.groups]: [group],
})

/** Stored designs may have several restorations in a jaw. */
export const readStored = (record: ImageRecord): Design =>
  readDesign({
    ...record,
    upRestoreDesignGroup: mergeGroups(record.upRestoreDesignGroup ?? []),
    downRestoreDesignGroup: mergeGroups(record.downRestoreDesignGroup ?? []),
  })

/** Takes the restorations from the page that designs them; that page was told of the restored jaws alone. */
export function takeReturned(before: Design, record: ImageRecord): Design {
  const returned = readDesign(record)
  const jawType = before.jawType ?? returned.jawType
  const designed = restoredJaws({ ...before, jawType }).map(({ groups }) => [groups, returned[groups]])
  const { missingWithoutRepair } = returned
  return { ...before, ...Object.fromEntries(designed), jawType, missingWithoutRepair }
}

/** Lays the design over the record that holds the case's photos and models too. */
export function writeDesign(record: ImageRecord, design: Design): ImageRecord {
  const { trayRequire, tryOnBracket, dentureProgramDecision, missingWithoutRepair } = design
  const orderProperty = orderPropertyOf(design)
  const isTray = orderProperty === TRAY_ALONE
  const restored = restoredJaws(design)
  const groupsOf = (jaw: DesignJaw) =>
    restored
      .filter((one) => one.jaw === jaw)
      .flatMap(({ groups }) => design[groups].map((one) => withNamedTeeth(jaw, one)))
  const [up, down] = [groupsOf('up'), groupsOf('down')]
  const teeth = (kind: 'missingWithRepair' | 'abutmentTooth') => [...up, ...down].flatMap((group) => group[kind] ?? [])
  return {
    ...record,
    orderProperty,
    tryOnBracket: isTray ? null : tryOnBracket,
    dentureProgramDecision: isTray ? null : dentureProgramDecision,
    trayRequire: isTray || design.makeTray ? trayRequire : null,
    missingWithoutRepair,
    upRestoreDesign: record.upRestoreDesign ?? 0,
    downRestoreDesign: record.downRestoreDesign ?? 0,
    upRestoreDesignGroup: up,
    downRestoreDesignGroup: down,
    allMissingTooth: teeth('missingWithRepair'),
    allAbutmentTooth: teeth('abutmentTooth'),
    otherImages: design.otherImages,
    produceRemark: design.produceRemark,
  }
}

/** As the case keeps it, designed to the end or not. */
export function storeDesign(record: ImageRecord, design: Design): ImageRecord {
  const written = writeDesign(record, design)
  const open = restoredJaws(design).filter(({ groups }) => !written[groups]?.length)
  return { ...written, ...Object.fromEntries(open.map(({ groups }) => [groups, [toDesign()]])) }
}

/** A partial denture, a full one and a tray have no design in common. */
export function changeProperty(design: Design, orderPropertyType: number): Design {
  const isTray = orderPropertyType === TRAY_ALONE
  const isOther = (orderPropertyType === FULL) !== (design.orderPropertyType === FULL)
  return {
    ...design,
    orderPropertyType,
    ...((isOther || isTray) && noRestoration()),
    ...(isTray && choices),
  }
}
