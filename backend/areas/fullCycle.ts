import type { CyclePlacement, CycleProduction, CycleProductionOrder, CycleReport } from '@/api/fullCycle'
import { isOfModels } from '@/domain/models/modelSets'
import { REPORT } from '@/domain/order/fullCycle'
import { DATA_DUE, STATUS } from '@/domain/order/orderStatus'
import type { AttachedProduction } from '@/domain/production/attachedProduction'
import { type OrderType, PRODUCT } from '@/domain/products'
import type { ApplianceBrand } from '@/domain/records/brand'
import type { StoredFile } from '@/domain/records/image'
import { isNoEmpty } from '@/utils/values'
import { type Kind, type State, type Step, defineArea, refuse } from '../area'
import { isRework, recordOf } from '../core/acceptance'
import { checkAddress } from '../core/addresses'
import { type Batch, extras, retainers } from '../core/batches'
import { storeFile } from '../core/files'
import { type At, type Order, type Stage, latest, move, openStage, ownOrder, stageOf } from '../core/orders'
import { recallModels } from '../core/parcels'
import { resume } from '../core/pause'
import { dropSheet } from '../core/payments'
import { decide, nameOf, ownPlan, planAt, sendPlan, stagePlans } from '../core/plans'
import { checkData, to } from '../core/steps'
import {
  areAppliancesShipped,
  countPieces,
  jawDevicesPrice,
  productsIn,
  rightsOf,
  treatmentContent,
  treatmentsOf,
} from '../core/treatments'
import { samplePdf } from '../samples/document'
import { sampleFullCycle } from '../samples/fullCycle'

// The plan of the whole treatment

const reportFile = (planId: number) => `report/${planId}.pdf`

function sendReport(at: At) {
  const name = `计划${String.fromCharCode(65 + stagePlans(at).length)}`
  const jawDevices = jawDevicesPrice(at)
  const { id } = sendPlan(at, { name, type: REPORT, price: 600_000 + jawDevices, jawDevices })
  storeFile(at.backend, `upload/${reportFile(id)}`, samplePdf('矫治计划', name))
}

const defects = [
  {
    name: '上颌模型有气泡',
    explanation: '26远中邻面有气泡，无法确定边缘',
    suggestion: '重新取模或口扫',
    images: 'samples/maxilla.png',
  },
]

const modelsRefused = 2

/** The plan comes all the same, so that the dentist can take the risk. */
const refuseModels: Step = {
  label: '模型质检',
  act(at) {
    sendReport(at)
    Object.assign(at.stage.events.at(-1)!.remark, { modelQcResult: modelsRefused, defectList: defects })
  },
}

export const fullCycleKind: Kind = {
  steps: {
    [STATUS.submitted]: checkData,
    [STATUS.dataPassed]: [to('待设计', STATUS.designToStart)],
    [STATUS.designToStart]: [to('设计中', STATUS.designUnderWay)],
    [STATUS.designUnderWay]: [{ label: '送审', act: sendReport }, refuseModels],
    [STATUS.planPassed]: [to('提供方案', STATUS.planToProduce)],
    [STATUS.planToChange]: [to('重新设计', STATUS.designUnderWay)],
  },
  produce: () => refuse('矫治计划确认单没有生产'),
  paid(at, { planId, paid, choice }) {
    const { plan } = planAt(at.backend, planId)
    const { brandSerie: series } = at.order.info
    move(at, STATUS.paid, { ...nameOf(plan), series, payType: paid!.payType, invoiceType: choice.invoiceType })
  },
}

// Its parts

type Ordered = Pick<CycleProductionOrder, 'orderType'> &
  Partial<Pick<CycleProductionOrder, 'applianceProduct' | 'childProduct' | 'programReview'>>

/** Aligners follow what was diagnosed for the whole treatment. */
function diagnosisOf({ stages }: Order, { orderType, applianceProduct, childProduct, programReview }: Ordered) {
  if (orderType === PRODUCT.aligner) return stages[0].diagnosis
  return orderType === PRODUCT.appliance ? { applianceProduct, programReview } : { childProduct }
}

/** The next production of a treatment: a stage whose data are complete. */
export function placeTreatment({ backend, order }: At, ordered: Ordered, images: Stage['images'] = {}) {
  const { orderType } = ordered
  const left = treatmentContent(backend.state, order).find((one) => one.orderType === orderType)
  if (!left) refuse('该病例不包含此治疗')
  if (orderType === PRODUCT.appliance && !areAppliancesShipped(order))
    refuse('存在治疗未发货的活动矫治器，暂时无法下单')
  const diagnosis = diagnosisOf(order, ordered)
  const pieces = orderType === PRODUCT.aligner ? 1 : countPieces(productsIn({ diagnosis }))
  if (!pieces || pieces > left.surplus) refuse('不可超出剩余可制作数量')
  resume(backend, order)
  openStage(latest(backend, order), '初诊阶段', STATUS.submitted, { orderType, diagnosis, images })
}

function offeredProducts({ brands, childProducts }: State): CyclePlacement['productInfo'] {
  const appliances = (brands[PRODUCT.appliance] as ApplianceBrand[])
    .flatMap(({ product = [] }) => product)
    .map((product) => ({ ...product, dentalJaw: product.dental?.[0] }))
  return [
    { orderType: String(PRODUCT.appliance), applianceProduct: appliances },
    { orderType: String(PRODUCT.child), childProduct: childProducts },
  ]
}

/** Pieces of a batch; aligners are told by their steps. */
function countMade(stage: Stage, { type, content }: Batch): number {
  const made = (content ?? {}) as AttachedProduction & { steps?: number[] }
  if (type === retainers) return [made.retainerUp, made.retainerDown].filter(isNoEmpty).length
  if (type !== extras) return countPieces(productsIn(stage))
  const { steps = [], activeANum = 0, activeNum = 0, retainerNum = 0, templateNum = 0 } = made
  return steps.length + activeANum + activeNum + retainerNum + templateNum
}

const batchStates = ['待付款', '排产中', '已发货', '已签收']

function shown(stage: Stage, batch: Batch): CycleProduction {
  const { type, begin, end, status, expressNo, createTime } = batch
  const products = productsIn(stage)
  return {
    orderType: stage.orderType as OrderType,
    type,
    stageId: stage.id,
    stageName: stage.name,
    beginStep: begin,
    endStep: end,
    ...{ num: countMade(stage, batch), remark: batchStates[status], expressNo, createTime },
    rework: isRework(stage),
    produceContent: JSON.stringify(products),
  }
}

/** The check of the models from which a plan was made. */
function modelCheckOf({ stage }: At, planId: number) {
  const event = stage.events.find(({ remark }) => remark.programId === planId && remark.modelQcResult === modelsRefused)
  return event?.remark ?? refuse('该方案没有模型质检')
}

/** The plan is made anew, from better models. */
function askForModels({ plan, ...at }: ReturnType<typeof planAt>) {
  const { sheets } = at.backend.state
  const sheet = sheets.find(({ planId }) => planId === plan.id)
  if (sheet?.paid) refuse('方案已付款，请联系客服')
  if (sheet) dropSheet(at.backend, sheet)
  plan.decision = -1
  recallModels(at)
  move(at, STATUS.dataRefused, { dataType: '模型', reason: '模型质检不合格，请提交新的模型' })
}

/** Models are always sent anew; photos stay unless others come. */
function withPhotos(sent: StoredFile[] = [], before: StoredFile[] = []): StoredFile[] {
  const isPhoto = (file: StoredFile) => !isOfModels(file)
  return sent.some(isPhoto) ? sent : [...before.filter(isPhoto), ...sent]
}

export const fullCycle = defineArea({
  seed(backend) {
    sampleFullCycle(backend)
    return {}
  },

  handlers: {
    'POST /tayuline-api/stealth-order/fullCycleStages/{orderId}': (ask) =>
      treatmentsOf(ownOrder(ask, ask.params.orderId)),

    'POST /tayuline-api/stealth-order/treatmentContent/{orderId}': (ask) =>
      treatmentContent(ask.state, ownOrder(ask, ask.params.orderId)),

    // Newest first.
    'POST /tayuline-api/stealth-order/productContent/{orderId}': (ask) => {
      const { stages } = ownOrder(ask, ask.params.orderId)
      return ask.state.batches
        .flatMap((batch) => {
          const stage = stages.find(({ id }) => id === batch.stageId)
          return stage ? shown(stage, batch) : []
        })
        .reverse()
    },

    'GET /tayuline-api/stealth-order/findInfo': (ask): CyclePlacement => {
      const order = ownOrder(ask, ask.query.orderId)
      const { guideMandible } = rightsOf(ask.state, order)
      return { productInfo: offeredProducts(ask.state), applianceFinish: areAppliancesShipped(order), guideMandible }
    },

    'POST /tayuline-api/stealth-order/placeOrder': (ask) => {
      const { orderType, applianceProduct, childProduct, programReview, produceAddressId, ...images } = ask.body
      // Model files come apart from the photos.
      const imageInfoList = [...(images.imageInfoList ?? []), ...(images.modelLists ?? [])]
      checkAddress(ask, produceAddressId)
      const at = latest(ask.backend, ownOrder(ask, ask.body.orderId))
      const record = recordOf(ask, { addressId: produceAddressId, ...images, imageInfoList })
      placeTreatment(at, { orderType, applianceProduct, childProduct, programReview }, record)
      return null
    },

    // What was refused of an appliance's data.
    'POST /tayuline-api/stealth-order/submitImageInfo': (ask) => {
      const order = ownOrder(ask, ask.body.orderId)
      const stage = stageOf(order, ask.body.stageId)
      if (!DATA_DUE.includes(stage.events.at(-1)!.status)) refuse('资料已提交，请勿重复提交')
      const sent = recordOf(ask, ask.body)
      const imageInfoList = withPhotos(sent.imageInfoList, stage.images?.imageInfoList)
      stage.images = { ...stage.images, ...sent, imageInfoList }
      move({ backend: ask.backend, order, stage }, STATUS.submitted)
      return null
    },

    'POST /tayuline-api/stealth-order/getReport/{orderId}/{programId}': (ask): CycleReport => {
      const { id, decision } = ownPlan(ask, ask.params.programId)
      const remark = '先以活动矫治器扩大上颌牙弓，再以隐形矫治器排齐牙列。'
      return { report: { remark, pdfUrl: reportFile(id) }, auditStatus: decision }
    },

    'POST /tayuline-api/stealth-order/doctor-audit': (ask) => {
      decide(ask.backend, ownPlan(ask, ask.body.programId).id, true)
      return null
    },

    'POST /tayuline-api/stealth-order/change-plan': (ask) => {
      const { programId, content, images } = ask.body
      decide(ask.backend, ownPlan(ask, programId).id, false, { content, images })
      return null
    },

    'POST /tayuline-api/stealth-order/handleReportQc/{decision}/{programId}': (ask) => {
      const found = planAt(ask.backend, ownPlan(ask, ask.params.programId).id)
      const check = modelCheckOf(found, found.plan.id)
      if (check.qcStatus) refuse('模型质检已处理，请勿重复操作')
      const qcResult = Number(ask.params.decision)
      if (qcResult) askForModels(found)
      Object.assign(check, { qcStatus: 1, qcResult })
      return null
    },
  },
})
