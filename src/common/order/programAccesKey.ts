import { type PageNavigation, getStorage, partnerStart, setStorage, showModal } from '@/host'
import { changed } from '@/api/sendOnce'
import { accessKey } from '@/api/stage'
import { isReport } from '@/domain/order/fullCycle'
import { mustKnow } from '@/domain/order/openOrder'
import { type OrderType, PRODUCT } from '@/domain/products'
import { config } from '@/utils/config'
import { webJump } from '@/utils/pexWebviewPay'
import { withQuery } from '@/utils/query'
import { useSubmit } from '@/utils/submit'
import { type Id, isEmpty } from '@/utils/values'
import { openWebPage } from '@/utils/webPage'

declare module '@/host/storage' {
  interface StorageKeys {
    modelViewData: { orderId: Id; orderType: OrderType }
  }
}

/** Lists of plans name the same things differently. */
export interface ViewedPlan {
  programId?: Id
  id?: Id
  programName?: string
  doctorProgramName?: string
  programType?: Id
}

interface ViewedOrder {
  orderId: Id
  orderAttr?: string
}

/** Setting with the address of the 3D viewer, where there are designs. */
const VIEWERS = {
  [PRODUCT.retainer]: undefined,
  [PRODUCT.sportsBraces]: undefined,
  [PRODUCT.whiteBraces]: undefined,
  [PRODUCT.aligner]: 'modelViewUrl',
  [PRODUCT.denture]: 'dentureWebGlUrl',
  [PRODUCT.bracketGuide]: 'bracketGuideWebGlUrl',
  [PRODUCT.appliance]: 'removeApplianceWebGlUrl',
  [PRODUCT.child]: 'childCorrectWebGlUrl',
  [PRODUCT.removable]: 'removeDentureWebGlUrl',
} as const satisfies Record<OrderType, string | undefined>

function viewerAddress(orderType: OrderType): string | undefined {
  const setting = VIEWERS[orderType]
  const stored = getStorage('remindTypes') ?? []
  const secondBrand: number[] = typeof stored === 'string' ? JSON.parse(stored) : stored
  return setting && config[secondBrand.includes(orderType) ? (`${setting}_tayuvon` as const) : setting]
}

function handOver(address: string, orderId: Id, orderType: OrderType): void {
  setStorage('modelViewData', { orderId, orderType })
  webJump(address, 'modelView')
}

async function openReport(page: PageNavigation, programId: Id, orderId: Id): Promise<void> {
  if (partnerStart.value) {
    const query = { programId, orderId, token: getStorage('token'), platform: 'uniApp' }
    return handOver(withQuery(config.fullCycleUrl, query), orderId, PRODUCT.aligner)
  }
  const params = { orderId, platform: 'APP-PLUS', programId }
  await openWebPage(page, config.fullCycleUrl, { pathPage: 'modelView', type: 'Record', params })
}

async function openPlan(
  page: PageNavigation,
  plan: ViewedPlan,
  type: Id,
  programType: Id | undefined,
  order: ViewedOrder,
): Promise<void> {
  const orderType = Number(type)
  const programId = isEmpty(plan.programId) ? plan.id : plan.programId
  if (isReport(type, plan.programType) && !isEmpty(programId)) return openReport(page, programId, order.orderId)
  mustKnow(orderType)
  if (orderType === PRODUCT.bracketGuide && order.orderAttr === 'a-1') {
    const content = '托槽导板方案请前往电脑端查看！'
    await showModal({ title: '提示', content, cancelText: null })
    return
  }
  const viewer = viewerAddress(orderType)
  if (!viewer || isEmpty(programId)) return

  const { orderId } = order
  const { accessKey: key, token: t } = (await accessKey({ orderId, programId })).data
  const name = isEmpty(plan.programName) ? plan.doctorProgramName : plan.programName
  const shown =
    orderType === PRODUCT.denture
      ? { programType: (isEmpty(programType) ? plan.programType : programType) || undefined }
      : { schemeType: name?.includes('大致') ? 'roughScheme' : 'treatScheme' }
  if (partnerStart.value) {
    const query = { isAli: 'H5', isAppPay: 'appPay', key, t, token: getStorage('token'), platform: 'uniApp', ...shown }
    return handOver(withQuery(viewer, query), orderId, orderType)
  }
  await openWebPage(page, viewer, {
    pathPage: 'modelView',
    type: 'Record',
    params: { key, t, platform: 'APP-PLUS', ...(orderType === PRODUCT.denture && { orderId }), ...shown },
  })
}

/** What is decided in a viewer is loaded when the user comes back. */
const opening =
  <Args extends unknown[]>(open: (...args: Args) => Promise<void>) =>
  async (...args: Args) => {
    await open(...args)
    changed()
  }

/** Opens a plan in the 3D viewer of its order type, or a report: page, plan, order type, a plan type in place of the plan's own, order. */
export const { submit: getAccessKey } = useSubmit(opening(openPlan))

/** Opens the report of a full-cycle case. */
export const correctiveReport = opening(openReport)
