import type { ProducedGroup } from '@/api/removable'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import type { RemovableBrand } from '@/domain/records/brand'
import type { ImageRecord, TrayRequirement } from '@/domain/records/image'
import type { ReworkReason } from '@/domain/records/requirement'
import { designTotal, priceDesign } from '@/domain/removable/designPrice'
import { FULL_DENTURE_TEETH } from '@/domain/removable/fullDenture'
import type { DesignJaw } from '@/domain/removable/fullDentureGroup'
import type { Restoration } from '@/domain/removable/restorationLines'
import type { ProducedTray } from '@/domain/removable/trayText'
import { type Backend, type Kind, type Step, defineArea, refuse } from '../area'
import { afterSale, judge, openRework, orderedIn, recordOf } from '../core/acceptance'
import type { Batch } from '../core/batches'
import { brandOf } from '../core/brands'
import { type At, type Order, type Stage, latest, move, ownOrder } from '../core/orders'
import { quoteRework, reworkFormOf } from '../core/reworkForm'
import { checkData, produce, review, ship, to } from '../core/steps'
import { sampleTryIn } from '../samples/removable'

const trayAlone = 2
const tryIn = 4

function pricedDesign({ backend, order, stage }: At) {
  const brand = brandOf(backend.state, PRODUCT.removable, order.info.brandId) as RemovableBrand | undefined
  return priceDesign(stage.images ?? {}, brand?.brandRights?.other)
}

const jaws = ({ images }: Stage): ProducedGroup[][] => [
  images?.upRestoreDesignGroup ?? [],
  images?.downRestoreDesignGroup ?? [],
]

const restorationOf = (jaw: number, group: ProducedGroup): Restoration => ({
  missingToothPosition: group.missingWithRepair,
  baseToothPosition: group.abutmentTooth,
  material: group.material,
  teethColor: group.teethColor,
  jawType: jaw + 1,
})

const restorationsOf = (stage: Stage) =>
  jaws(stage).flatMap((groups, jaw) => groups.map((group) => restorationOf(jaw, group)))

const trayOf = ({ material, ...tray }: TrayRequirement): ProducedTray => ({ ...tray, matName: material })

/** A rework may name fewer restorations than were ordered. */
const lastDesigned = ({ stages }: Order) => stages.findLast((stage) => jaws(stage).flat().length) ?? stages[0]

const isMoreThanTray = ({ stage: { images } }: At) => Number(images?.orderProperty) !== trayAlone
const design: Step = { ...to('设计', STATUS.toDesign), when: isMoreThanTray }

const produceTryIn = produce('试戴排产', STATUS.tryInProducing, () => ({ type: tryIn }))

export const removableKind: Kind = {
  steps: {
    [STATUS.submitted]: [...checkData, quoteRework(({ stage }) => jaws(stage).flat())],
    [STATUS.dataPassed]: [
      design,
      {
        ...produce('托盘排产', STATUS.trayProducing, ({ stage }) => ({ content: trayOf(stage.images!.trayRequire!) })),
        when: ({ stage }) => Boolean(stage.images?.trayRequire),
      },
    ],
    [STATUS.trayProducing]: [ship],
    [STATUS.trayReceived]: [design],
    [STATUS.toDesign]: [review()],
    [STATUS.planPassed]: [
      { ...produceTryIn, when: ({ stage }) => Boolean(stage.images?.tryOnBracket) },
      { ...produce('排产', STATUS.producing), when: ({ stage }) => !stage.images?.tryOnBracket },
    ],
    [STATUS.planToChange]: [to('重新设计', STATUS.toDesign)],
    [STATUS.tryInProducing]: [ship],
    [STATUS.tryInRejected]: [produceTryIn],
    [STATUS.tryInAccepted]: [produce('排产', STATUS.producing)],
    [STATUS.producing]: [ship],
  },
  price: (at) => designTotal(pricedDesign(at)),
  payCard: pricedDesign,
  produce({ stage }, { id, type, content: tray }: Batch) {
    const restorations = restorationsOf(stage)
    const made = tray ? { trayDetail: tray } : { bracketDetails: restorations }
    return {
      remark: { produceRequirement: tray ?? restorations, ...(type === tryIn && { tryId: id }) },
      record: { produceInfo: JSON.stringify(made), orderAttr: stage.images?.orderProperty },
    }
  },
}

const SHADE = 'A2'
const CAST_CLASP = 3

/** Plays the page on which the dentist designs a jaw: the teeth beside the marked ones carry the denture. */
function designJaw({ state }: Backend, code: string, jaw: DesignJaw): boolean {
  const step = state.parkedSteps.get(code)
  const design: ImageRecord = step?.data ?? {}
  const group = (jaw === 'up' ? design.upRestoreDesignGroup : design.downRestoreDesignGroup)?.[0]
  const order = state.orders.find(({ orderId }) => orderId === step?.orderId)
  if (!group || !order) return false
  const brand = brandOf(state, PRODUCT.removable, order.info.brandId) as RemovableBrand | undefined
  const [support] = brand?.support?.filter(({ enable, productType }) => enable && !productType) ?? []
  const clasp = brand?.brandRights?.other?.find(({ id }) => id === CAST_CLASP)
  const missing = group.missingWithRepair
  const abutments = FULL_DENTURE_TEETH[jaw].filter(
    (tooth, index, row) =>
      !missing.includes(tooth) && [row[index - 1], row[index + 1]].some((one) => missing.includes(one)),
  )
  const forEach = <Value>(teeth: number[], value: Value) => Object.fromEntries(teeth.map((tooth) => [tooth, value]))
  Object.assign(group, {
    abutmentTooth: abutments,
    missingColor: forEach(missing, SHADE),
    abutmentLoose: forEach(abutments, '无松动'),
    snapringDesign: forEach(abutments, { type: CAST_CLASP, snapring: '三臂卡环', snapPrice: clasp?.price ?? 0 }),
    material: { support, artificialTooth: brand?.artificialTooth?.[0], precisionAccessory: [], otherAccessory: [] },
  })
  return true
}

/** With what each is estimated to cost, in yuan. */
const reworkReasons: ReworkReason[] = [
  { id: 1, reason: '就位困难', amount: 50 },
  { id: 2, reason: '卡环松动', amount: 30.5 },
  { id: 3, reason: '基托断裂', amount: 120 },
]

export const removable = defineArea({
  seed(backend) {
    sampleTryIn(backend)
    return {}
  },

  handlers: {
    'GET /tayuline-api/removable/productInfo/{orderId}': (ask) => {
      const order = ownOrder(ask, ask.params.orderId)
      return orderedIn(order, lastDesigned(order)).images ?? {}
    },

    'GET /tayuline-api/removable/bracketDetail/{orderId}': (ask) =>
      restorationsOf(lastDesigned(ownOrder(ask, ask.params.orderId))),

    'POST /tayuline-api/removable/reworkItem': () => reworkReasons,

    'POST /tayuline-api/removable/check/{orderId}': (ask) => {
      const { checkStatus, imageInfo } = ask.body
      const at = latest(ask.backend, ownOrder(ask, ask.params.orderId))
      const records = { images: recordOf(ask, imageInfo) }
      if (checkStatus !== true && afterSale(at).isAllowed) openRework(at, records)
      else judge(at, checkStatus === true, records)
      return null
    },

    // What was tried in goes back: the work goes on from it.
    'POST /tayuline-api/removable/tryCheck/{orderId}': (ask) => {
      const { checkStatus, result, reason, image } = ask.body
      const at = latest(ask.backend, ownOrder(ask, ask.params.orderId))
      const { events } = at.stage
      if (events.at(-1)?.status !== STATUS.tryInToAccept) refuse('当前状态不能反馈试戴结果')
      const { tryId } = events.findLast(({ remark }) => remark.tryId)?.remark ?? {}
      move(at, checkStatus === true ? STATUS.tryInAccepted : STATUS.tryInRejected, {
        tryId,
        tryResult: result,
        reason,
        image,
        hasPost: true,
      })
      return null
    },

    'GET /tayuline-api/removable/reworkOrder/{dataId}': (ask) => {
      const { form, stage } = reworkFormOf(ask, ask.params.dataId)
      const removableReworkResult = jaws(stage).flatMap((groups, jaw) =>
        groups.map((group) => ({
          ...restorationOf(jaw, group),
          reworkItem: JSON.stringify(group.reworkItem ?? []),
          reworkNewItem: JSON.stringify(group.reworkNewItem ?? []),
        })),
      )
      return { ...form, removableReworkResult, imageInfo: stage.images }
    },
  },

  routes(app, backend) {
    app.post('/web/snapDesign', (c) => {
      const { code = '', jaw } = c.req.query()
      return designJaw(backend, code, jaw === 'down' ? 'down' : 'up') ? c.body(null, 204) : c.notFound()
    })
  },
})
