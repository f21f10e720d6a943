import { applianceTotal } from '@/domain/appliance'
import { STATUS } from '@/domain/order/orderStatus'
import type { ApplianceLine } from '@/domain/records/diagnosis'
import type { ReworkReason } from '@/domain/records/requirement'
import { type Kind, defineArea, reply } from '../area'
import { afterSale, judge, mayRework, openRework, orderedIn, recordOf } from '../core/acceptance'
import { type At, joined, latest, ownOrder, stageOf } from '../core/orders'
import { quoteRework, reworkFormOf } from '../core/reworkForm'
import { checkData, produce, review, ship, to } from '../core/steps'
import { warrantyOf } from '../core/warranty'
import { sampleAppliance } from '../samples/appliance'

const linesOf = ({ stage }: Pick<At, 'stage'>) => (stage.diagnosis?.applianceProduct ?? []) as ApplianceLine[]

export const applianceKind: Kind = {
  steps: {
    [STATUS.submitted]: [...checkData, quoteRework(linesOf)],
    [STATUS.dataPassed]: [to('设计', STATUS.toDesign)],
    [STATUS.toDesign]: [review()],
    [STATUS.planPassed]: [produce('排产', STATUS.producing)],
    [STATUS.planToChange]: [to('重新设计', STATUS.toDesign)],
    [STATUS.producing]: [ship],
  },
  price: (at) => linesOf(at).reduce((sum, line) => sum + applianceTotal(line), 0),
  payCard: (at) => ({ removeAppliance: JSON.stringify({ product: linesOf(at) }) }),
  produce(at) {
    const text = JSON.stringify(linesOf(at))
    return { remark: { produceRequirement: text }, record: { produceInfo: text } }
  },
}

/** With what each is estimated to cost, in yuan. */
const reworkReasons: ReworkReason[] = [
  { id: 1, reason: '固位不良', amount: 50 },
  { id: 2, reason: '就位困难', amount: 30.5 },
  { id: 3, reason: '基托断裂', amount: 120 },
]

export const appliance = defineArea({
  seed(backend) {
    sampleAppliance(backend)
    return {}
  },

  handlers: {
    'GET /tayuline-api/appliance/productInfo/{orderId}[/{stageId}]': (ask) => {
      const { orderId, stageId } = ask.params
      const order = ownOrder(ask, orderId)
      const stage = stageOf(order, stageId)
      if (ask.query.afterSale && !mayRework({ backend: ask.backend, order, stage })) return { applianceProduct: [] }
      return { applianceProduct: linesOf({ stage: orderedIn(order, stage) }) }
    },

    'POST /tayuline-api/appliance/rework/{orderId}': (ask) => {
      const { checkStatus, stageId, diagnosisInfo, imageInfo } = ask.body
      const order = ownOrder(ask, ask.params.orderId)
      const at = stageId ? { backend: ask.backend, order, stage: stageOf(order, stageId) } : latest(ask.backend, order)
      const records = { diagnosis: diagnosisInfo, images: recordOf(ask, imageInfo) }
      if (checkStatus !== true && afterSale(at).isAllowed) openRework(at, records)
      else judge(at, checkStatus === true, records)
      return null
    },

    'GET /tayuline-api/appliance/open/reworkItem/{orderId}/{productId}[/{stageId}]': () => reworkReasons,

    'GET /tayuline-api/appliance/open/verify/{dataId}': (ask) => {
      const { form, stage } = reworkFormOf(ask, ask.params.dataId)
      return { ...form, applianceReworkResult: linesOf({ stage }) }
    },

    // Asked for removable dentures too.
    'POST /tayuline-api/appliance/showRework/{orderId}': (ask) => {
      const { isAllowed, tips } = afterSale(latest(ask.backend, ownOrder(ask, ask.params.orderId)))
      return reply(isAllowed, { tips })
    },

    'POST /tayuline-api/appliance/showWarrantyInfo/{orderId}': (ask) => {
      const order = ownOrder(ask, ask.params.orderId)
      return { ...joined(ask.backend, order), ...warrantyOf(ask.backend, order) }
    },
  },
})
