import { missing } from '@/common/wizard/missing'
import type { OpenCase } from '@/common/wizard/useOpenCase'
import type { MissingGroup } from '@/common/wizard/useStep'
import { lacksModels } from '@/domain/models/modelSets'
import type { DesignGroup, ImageRecord } from '@/domain/records/image'
import type { OrderRecord } from '@/domain/records/order'
import { fullDentureShades } from '@/domain/removable/fullDentureGroup'
import { FULL_DENTURE_ORDER_PROPERTY, WITH_TRAY } from '@/domain/removable/removeDentureOrder'
import { isEmpty, objIsEmpty } from '@/utils/values'
import { JAWS, TRAY_ALONE } from './design'
import { lacksPartial, lacksTray } from './gaps'
import { mergeGroups } from './mergeGroups'

type Items = MissingGroup['items']

function lacksFull(group: DesignGroup): boolean {
  const { support, artificialTooth } = group.material ?? {}
  const hasTeeth = group.missingWithRepair?.length || artificialTooth?.teethNum
  return !support || !artificialTooth || !hasTeeth || !fullDentureShades(group).length
}

/** The names of the jaws whose restoration is not designed to the end. */
function undesigned(record: ImageRecord): string[] {
  const { orderProperty, allMissingTooth, allAbutmentTooth } = record
  const jaws = JAWS.map(({ jaw, name, groups }) => ({ jaw, name, group: mergeGroups(record[groups] ?? [])[0] }))
  if (jaws.every(({ group }) => !group)) return jaws.map(({ name }) => name)
  const isFull = FULL_DENTURE_ORDER_PROPERTY.includes(Number(orderProperty))
  const isIn = (jaw: string, teeth?: number[] | null) =>
    teeth?.some((tooth) => (Number(tooth) < 30 ? 'up' : 'down') === jaw)
  const isToDesign = (jaw: string) => !isFull && isIn(jaw, allMissingTooth) && isIn(jaw, allAbutmentTooth)
  return jaws
    .filter(({ jaw, group }) => (group ? (isFull ? lacksFull(group) : lacksPartial(group)) : isToDesign(jaw)))
    .map(({ name }) => name)
}

export function missingDesign(record: ImageRecord): Items {
  const { orderProperty, trayRequire, tryOnBracket, dentureProgramDecision } = record
  if (isEmpty(orderProperty)) return missing({ 订单属性: true })
  const property = Number(orderProperty)
  const isTray = property === TRAY_ALONE
  const hasTray = trayRequire && !objIsEmpty(trayRequire) && !lacksTray(trayRequire)
  const jaws = isTray ? [] : undesigned(record)
  return missing({
    个性化托盘设计要求: WITH_TRAY.includes(property) && !hasTray,
    是否试戴: !isTray && isEmpty(tryOnBracket),
    设计方案: !isTray && isEmpty(dentureProgramDecision),
    上颌修复体设计: jaws.includes('上颌'),
    下颌修复体设计: jaws.includes('下颌'),
  })
}

export const missingModels = (record: ImageRecord): Items => missing({ 模型信息: lacksModels(record, 'removeDenture') })

export const missingBasics = ({ patientId, doctorName }: Partial<OrderRecord>): Items =>
  missing({ 选择患者: isEmpty(patientId), 诊断医生: isEmpty(doctorName) })

/** What keeps a case from being submitted, as the review lists it. A paid design can't be changed any more. */
export const missingData = ({ order, paid }: Pick<OpenCase, 'order' | 'paid'>, record: ImageRecord): MissingGroup[] => [
  { title: '产品信息', step: 'product', items: paid ? [] : missingDesign(record) },
  { title: '基本信息', step: 'basics', items: missingBasics(order) },
  { title: '模型信息', step: 'models', items: missingModels(record) },
]
