import { WHOLE_TREATMENT } from '@/domain/order/fullCycle'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import type { AlignerBrand, SeriesRights } from '@/domain/records/brand'
import type { CycleOrder } from '@/domain/schedule'
import { toCents } from '@/utils/money'
import { toRecord } from '@/utils/records'
import { type State, refuse } from '../area'
import { isRework } from './acceptance'
import { brandOf } from './brands'
import { type At, type Order, type Stage, stageTypeOf } from './orders'

/*
 * The treatments that a full-cycle case combines: their stages, and how much of each is left.
 */

declare module './plans' {
  interface Plan {
    /** The part of the price for devices that shift the jaw. */
    jawDevices?: number
  }
}

const stagesOf = ({ stages }: Order, type: number) => stages.filter(({ orderType }) => orderType === type)

export function rightsOf(state: State, { info }: Order): SeriesRights {
  const brand = brandOf(state, PRODUCT.aligner, info.brandId) as AlignerBrand | undefined
  return brand?.brandRights?.[info.brandSerie ?? ''] ?? {}
}

/** What the series combines; nothing where it consists of aligners alone. */
function combined(state: State, order: Order): { orderType: number; num: number }[] {
  const others = rightsOf(state, order).combinateTreat?.combinateTreatList?.filter(({ isEnabled }) => isEnabled) ?? []
  const treatments = others.map(({ orderType, num = 1 }) => ({ orderType, num }))
  return treatments.length ? [{ orderType: PRODUCT.aligner, num: 1 }, ...treatments] : []
}

/** What the devices that shift the jaw cost beside the series, however many are chosen. */
export function jawDevicesPrice({ backend, order, stage }: At): number {
  const isChosen = toRecord(stage.diagnosis?.diagnosisInfo)?.isUsedJawPosition
  return isChosen ? toCents(rightsOf(backend.state, order).jawPosition?.payment) : 0
}

/** A case whose series combines treatments begins with the plan for all of them. */
export function beginFullCycle({ backend, order, stage }: At) {
  if (stage !== order.stages[0] || !combined(backend.state, order).length) return
  order.info.fullCycle = true
  Object.assign(stage, { name: '矫治计划确认单', orderType: WHOLE_TREATMENT })
}

// Stages

const named = ({ id, name }: Stage) => ({ stageId: id, name })

/** Appliances have a `name`, children's products a `productName`. */
interface Product {
  name?: string
  productName?: string
  num?: number
}

/** What was ordered for a stage beside aligners. */
export const productsIn = ({ diagnosis }: Pick<Stage, 'diagnosis'>) =>
  (diagnosis?.applianceProduct ?? diagnosis?.childProduct ?? []) as Product[]

/** Every order begins a product of its own; what is made anew belongs to the one before. */
function productStages(stages: Stage[]): CycleOrder['applianceProduct'] {
  const products: { productName: string; applianceStage: ReturnType<typeof named>[] }[] = []
  for (const stage of stages) {
    if (isRework(stage) && products.length) products.at(-1)!.applianceStage.push(named(stage))
    else
      products.push({
        productName: productsIn(stage)
          .map(({ name, productName }) => name ?? productName)
          .join('、'),
        applianceStage: [named(stage)],
      })
  }
  return products
}

function groupOf(order: Order, orderType: number): CycleOrder {
  const stages = stagesOf(order, orderType)
  const { id: stageId, name, images } = stages[0]
  const group = { orderType, stageId, imagePathId: images?.imagePathId }
  if (orderType === WHOLE_TREATMENT) return { ...group, name }
  return orderType === PRODUCT.aligner
    ? { ...group, stealthStage: stages.map(named) }
    : { ...group, applianceProduct: productStages(stages) }
}

/** In the order in which they began. */
export const treatmentsOf = (order: Order): CycleOrder[] =>
  [...new Set(order.stages.map(({ orderType }) => orderType))].map((type) => groupOf(order, type))

// What is left

export const countPieces = (products: Product[]) => products.reduce((sum, { num = 1 }) => sum + num, 0)

/** What is made anew takes nothing from what is left. */
function piecesIn(stage: Stage): number {
  if (isRework(stage) || stageTypeOf(stage) !== 1) return 0
  return stage.orderType === PRODUCT.aligner ? 1 : countPieces(productsIn(stage))
}

/** Statuses in which a treatment has come to its end. */
const ends: Record<number, number[]> = {
  [PRODUCT.aligner]: [STATUS.done, STATUS.stopped],
  [PRODUCT.appliance]: [STATUS.accepted],
  [PRODUCT.child]: [STATUS.received],
}

function isUnderWay(order: Order, type: number): boolean {
  const status = stagesOf(order, type).at(-1)?.events.at(-1)?.status
  return status !== undefined && !ends[type].includes(status)
}

const orderedOf = (order: Order, type: number) => stagesOf(order, type).reduce((sum, stage) => sum + piecesIn(stage), 0)

export const treatmentContent = (state: State, order: Order) =>
  combined(state, order).map(({ orderType, num }) => ({
    ...{ orderType, num, surplus: Math.max(0, num - orderedOf(order, orderType)) },
    isTreatment: isUnderWay(order, orderType),
  }))

/** Ends the request where a stage is for products and has none, or more than the case includes. */
export function checkProducts({ backend, order, stage }: At) {
  if (stage.orderType === order.orderType) return
  const included = combined(backend.state, order).find(({ orderType }) => orderType === stage.orderType)
  if (!included) return
  if (!countPieces(productsIn(stage))) refuse('请选择需要生产的产品')
  if (orderedOf(order, stage.orderType) > included.num) refuse('不可超出剩余可制作数量')
}

/** The next appliance is made once those before are on their way. */
export const areAppliancesShipped = (order: Order) =>
  stagesOf(order, PRODUCT.appliance).every(({ events }) => events.some(({ status }) => status === STATUS.shipped))
