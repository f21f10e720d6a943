import { readRequirement } from '@/domain/denture/requirement'
import { type ColorConfig, defaultColorCardList } from '@/domain/denture/shades'
import { DATA_DUE, STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { type Kind, type Step, defineArea, refuse } from '../area'
import { afterSale, isRework, judge, openRework, recordOf } from '../core/acceptance'
import { type Batch, makeBatch } from '../core/batches'
import { dentureTotal, depositOf, requirementOf } from '../core/dentureRequirement'
import { shapeAndColour, waits } from '../core/messages'
import { type At, addStage, latest, move, numbered, openStage, ownData, ownOrder, statusOf } from '../core/orders'
import { addPatient } from '../core/patients'
import { planAt } from '../core/plans'
import { quoteOf } from '../core/reworkForm'
import { newSheet } from '../core/sheets'
import { addressOf, checkData, mayShip, produce, review, ship, to } from '../core/steps'
import { warrantyOf } from '../core/warranty'
import { sampleBridge } from '../samples/denture'
import { sampleDentures } from '../samples/dentures'
import { writeMessage } from './messages'

const tryInStage = '试戴阶段'

const hasImplants = ({ stage }: At) => requirementOf(stage).implants.length > 0
const hasPostCores = ({ stage }: At) => requirementOf(stage).postCore.length > 0
const hasTryIn = ({ order, stage }: At) =>
  requirementOf(stage).dentures.some(({ tryIn }) => tryIn) && !order.stages.some(({ name }) => name === tryInStage)

/** A design for posts or abutments, which are made before the crowns are designed. */
const isForPosts = ({ backend, stage }: At) => planAt(backend, stage.events.at(-1)!.remark.programId).plan.type === 3

/** Somebody types in what stands on the paper form, which only then has a price. */
const pass: Step = {
  label: '通过',
  act(at) {
    const { backend, order, stage } = at
    const { orderId, clinicId } = order
    if (order.quick && !isRework(stage)) {
      order.info = { brandId: 3, brandSerie: '经典版', ...order.info }
      order.info.patientId ||= addPatient(backend, clinicId, { name: `患者${orderId.slice(-4)}` }).patientId
      stage.images = { produceRequirement: JSON.stringify(sampleBridge()), ...stage.images }
    }
    const isPriced = !order.quick || backend.state.sheets.some((one) => one.orderId === orderId)
    if (!isPriced) newSheet(backend, { orderId, clinicId, stageId: stage.id })
    move(at, isPriced ? STATUS.dataPassed : STATUS.unpaid)
  },
}

const quoteRework: Step = {
  label: '返工报价',
  when: (at) => isRework(at.stage) && !quoteOf(at),
  act({ backend, order: { orderId, clinicId }, stage }) {
    newSheet(backend, { kind: 9, orderId, clinicId, stageId: stage.id, price: 8050, remark: '返工费用' })
  },
}

const posts = ({ stage }: At): Partial<Batch> => ({ content: { ...rowsOf(stage), dentures: [] } })

const product = ({ stage }: At): Partial<Batch> => {
  const rows = rowsOf(stage)
  return { content: { ...rows, dentures: rows.dentures.filter(({ tryIn }) => !tryIn) } }
}

function rowsOf(stage: At['stage']) {
  const { dentures, implants, postCore } = requirementOf(stage)
  return { dentures, implants, postCore }
}

const produceTryIn: Step = {
  label: '试戴排产',
  when: (at) => !isForPosts(at) && hasTryIn(at),
  act(at) {
    const dentures = requirementOf(at.stage).dentures.filter(({ tryIn }) => tryIn)
    const stage = addStage(at, tryInStage, { images: at.stage.images })
    const content = { dentures, implants: [], postCore: [] }
    makeBatch({ ...at, stage }, { type: 4, content, addressId: addressOf(at) }, STATUS.producing)
  },
}

const isAsked = ({ backend, order: { orderId } }: At) =>
  backend.state.messages.some((one) => one.orderId === orderId && one.type === shapeAndColour && waits(one))

/** Where the clinic wants to see the denture before it is shipped, and again after each of its wishes. */
const askToShip: Step = {
  label: '发货确认',
  when: (at) => !mayShip(at) && !isAsked(at),
  act: ({ backend, order: { orderId } }) => writeMessage(backend, { orderId, type: shapeAndColour }),
}

export const dentureKind: Kind = {
  steps: {
    [STATUS.submitted]: [pass, checkData[1], quoteRework],
    [STATUS.dataPassed]: [
      to('设计', STATUS.toDesign),
      { ...to('基台选型', STATUS.abutmentChoosing), when: hasImplants },
      { ...to('基桩设计', STATUS.designToStart), when: hasPostCores },
    ],
    [STATUS.abutmentChoosing]: [to('送选型', STATUS.abutmentToConfirm)],
    [STATUS.abutmentFeedback]: [to('送选型', STATUS.abutmentToConfirm)],
    [STATUS.abutmentConfirmed]: [to('设计', STATUS.toDesign)],
    [STATUS.designToStart]: [review('基桩送审', { type: 3, name: '桩核方案' })],
    [STATUS.toDesign]: [review()],
    [STATUS.planPassed]: [
      { ...produce('基桩排产', STATUS.postProducing, posts), when: isForPosts },
      { ...produce('排产', STATUS.producing, product), when: (at) => !isForPosts(at) },
      produceTryIn,
    ],
    [STATUS.planToChange]: [to('重新设计', STATUS.toDesign)],
    [STATUS.planChanging]: [to('重新设计', STATUS.designToStart)],
    [STATUS.postProducing]: [to('设计', STATUS.toDesign)],
    [STATUS.producing]: [ship, askToShip],
  },
  price: ({ stage }) => dentureTotal(stage),
  deposit: ({ stage }) => depositOf(stage),
  produce(_, { content }) {
    const text = JSON.stringify(content)
    return { remark: { produceRequirement: text }, record: { produceInfo: text, produceInfoNew: text } }
  },
}

const fromLightToDark = [
  ...['B1', 'A1', 'B2', 'D2', 'A2', 'C1', 'C2', 'D4'],
  ...['A3', 'D3', 'B3', 'A3.5', 'B4', 'C3', 'A4', 'C4'],
]

/** The shade to which the levels of lightness of the 29-shade guide answer. */
const levels: Record<string, string> = { 1: 'A1', 2: 'A2', 3: 'A3', 4: 'A4', 5: 'C4' }

const colorConfig: ColorConfig = {
  sort: Object.fromEntries(fromLightToDark.map((shade, index) => [shade, index + 1])),
  convert: Object.fromEntries(
    defaultColorCardList.V29.flat().flatMap(({ value }) => (levels[value[0]] ? [[value, levels[value[0]]]] : [])),
  ),
}

const reworkReasons = {
  颜色: ['偏黄', '偏白', '透度不足'],
  形态: ['过大', '过小', '与邻牙不协调'],
  就位: ['无法就位', '边缘不密合', '翘动'],
  咬合: ['咬合过高', '咬合过低'],
}

export const denture = defineArea({
  seed(backend) {
    sampleDentures(backend)
    return {}
  },

  handlers: {
    // The case is a photo of the paper form; nothing else was saved under its number.
    'POST /tayuline-api/denture-order/quickOrder': (ask) => {
      const { backend, account, body } = ask
      const order = ownOrder(ask, body.orderId)
      if (![numbered, ...DATA_DUE].includes(statusOf(order))) refuse('病例已提交，请勿重复提交')
      const at = latest(backend, order)
      order.quick = true
      order.info = { orderType: PRODUCT.denture, doctorName: account.employeeName, ...order.info }
      at.stage.images = recordOf(ask, body)
      move(at, STATUS.submitted)
      return null
    },

    'POST /tayuline-api/denture-order/color-config': () => colorConfig,

    // A rework names only what is made again.
    'POST /tayuline-api/denture-order/listPosition/{orderId}': (ask) => {
      const ordered = ownOrder(ask, ask.params.orderId).stages.findLast(({ images }) => images?.produceRequirement)
      const { dentures, implants, postCore } = readRequirement(ordered?.images?.produceRequirement)
      return { dentures, implants, postCore }
    },

    'GET /tayuline-api/denture-order/analog/{dataId}': (ask) => {
      const { implants } = requirementOf(ownData(ask, ask.params.dataId).stage)
      const content = implants.map(({ position, implantSystem, adapterInfo }) => ({
        toothPosition: position,
        brand: implantSystem,
        abutmentModel: adapterInfo.adapterModel || '标准基台',
        diameter: 4.5,
        gingivalHeight: 2,
        angle: '0°',
      }))
      return { content: JSON.stringify(content), images: '' }
    },

    'POST /tayuline-api/denture-order/analog-audit': (ask) => {
      const { dataId, auditStatus, feedbackReason, feedbackImages } = ask.body
      const at = ownData(ask, dataId)
      if (at.stage.events.at(-1)!.status !== STATUS.abutmentToConfirm) refuse('基台已审核，请勿重复操作')
      if (auditStatus === true) move(at, STATUS.abutmentConfirmed)
      else move(at, STATUS.abutmentFeedback, { feedbackReason, feedbackImages })
      return null
    },

    'POST /tayuline-api/denture-order/check/{orderId}': (ask) => {
      const { checkStatus, imageInfo } = ask.body
      judge(latest(ask.backend, ownOrder(ask, ask.params.orderId)), checkStatus === true, {
        images: recordOf(ask, imageInfo),
      })
      return null
    },

    'POST /tayuline-api/denture-order/showRework/{orderId}': (ask) => {
      const { isAllowed, tips } = afterSale(latest(ask.backend, ownOrder(ask, ask.params.orderId)))
      return { data: isAllowed, extra: { tips } }
    },

    'GET /tayuline-api/denture-order/rework-reason': () => reworkReasons,

    'POST /tayuline-api/denture-order/afterSaleRework': (ask) => {
      const at = latest(ask.backend, ownOrder(ask, ask.body.orderId))
      const { isAllowed, tips } = afterSale(at)
      if (!isAllowed) refuse(tips)
      openRework(at, { images: recordOf(ask, ask.body.imageInfo) })
      return null
    },

    // The final work begins with the earlier model, unless a new one comes along.
    'POST /tayuline-api/denture-order/tryOn/feedback/{orderId}': (ask) => {
      const { feedbackType, produceRemark, imageInfo } = ask.body
      const at = latest(ask.backend, ownOrder(ask, ask.params.orderId))
      if (at.stage.name !== tryInStage || at.stage.events.at(-1)!.status !== STATUS.toAccept) refuse('当前状态不能反馈')
      move(at, STATUS.accepted, { feedbackType })
      openStage(at, '生产阶段', STATUS.submitted, {
        images: { ...at.stage.images, ...recordOf(ask, imageInfo), produceRemark },
      })
      return null
    },

    'POST /tayuline-api/denture-order/warranty/{orderId}': (ask) =>
      warrantyOf(ask.backend, ownOrder(ask, ask.params.orderId)) ?? {},
  },
})
