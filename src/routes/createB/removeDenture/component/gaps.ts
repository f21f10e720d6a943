import type { DesignGroup, TrayRequirement } from '@/domain/records/image'
import { claspsByTooth } from '@/domain/removable/clasps'
import { MATERIAL_OPTIONS } from '@/domain/removable/restoration'
import { isEmpty, objIsEmpty } from '@/utils/values'
import { type Design, FULL, TRAY_ALONE, restoredJaws } from './design'

/** Whoever has wishes for the tray must answer all of its questions. */
export const lacksTray = ({ designRequire, material, handleDesign, modulo, waxRim }: TrayRequirement): boolean =>
  Boolean(designRequire) && [material, handleDesign, modulo, waxRim].some(isEmpty)

/** This craft needs a clasp on each abutment tooth. */
const CLASPED = '3'

const noTeeth = (group?: DesignGroup) => !group?.missingWithRepair?.length

function fullGap(name: string, group?: DesignGroup): string | undefined {
  const { support, artificialTooth } = group?.material ?? {}
  const gap =
    (!support && '基托信息') ||
    (!artificialTooth && '人工牙信息') ||
    (noTeeth(group) && '人工牙数量') ||
    ((!group?.missingColor || objIsEmpty(group.missingColor)) && '牙色信息')
  return gap ? `请完善全口义齿${name}${gap}` : undefined
}

function partialGap(name: string, group: DesignGroup): string | undefined {
  const { material, missingColor } = group
  if (!material) return `请完善${name}修复体`
  const lacking = MATERIAL_OPTIONS.find(({ type, required }) => required && !material[type as keyof typeof material])
  const lacksClasps =
    material.support?.craft === CLASPED && claspsByTooth(group).length < (group.abutmentTooth?.length ?? 0)
  const gap = lacking?.name ?? ((!missingColor && '牙色') || (lacksClasps && '卡环设计'))
  return gap ? `请完善${name}修复体${gap}` : undefined
}

export const lacksPartial = (group: DesignGroup): boolean => noTeeth(group) || Boolean(partialGap('', group))

/** The first thing that keeps the dentist from going on, and where on the page it is put right. */
export function firstGap(design: Design): { text: string; at: string } | undefined {
  const { orderPropertyType, makeTray, trayRequire } = design
  const isTray = orderPropertyType === TRAY_ALONE
  if ((isTray || makeTray) && lacksTray(trayRequire)) return { text: '请完善个性化托盘设计要求', at: 'tray' }
  if (isTray) return undefined
  if (isEmpty(design.jawType)) return { text: '请选择修复牙颌', at: 'jaws' }

  const restored = restoredJaws(design).map(({ jaw, name, groups }) => ({ at: jaw, name, group: design[groups][0] }))
  const isFull = orderPropertyType === FULL
  const unmarked = !isFull && restored.find(({ group }) => noTeeth(group))
  if (unmarked) return { text: `请选择${unmarked.name}修复牙位`, at: unmarked.at }
  for (const { at, name, group } of restored) {
    const text = isFull ? fullGap(name, group) : partialGap(name, group)
    if (text) return { text, at }
  }
}
