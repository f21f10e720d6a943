import { emitEvent, getStorage, navigateBack, navigateTo, openPage, parseAddress, setStorage } from '@/host'
import { changed } from '@/api/sendOnce'
import { payTreatmentFirst } from '@/common/order/payTreatmentFirst'
import { WHOLE_TREATMENT } from '@/domain/order/fullCycle'
import { orderKind, orderKindKey } from '@/domain/order/orderKinds'
import { PRODUCT, PRODUCTS } from '@/domain/products'
import { useDesignStore } from '@/store/design'
import { pexLaunchMiniProgram } from '@/utils/launchMiniProgram'
import { objectToQueryString } from '@/utils/query'
import { currentToken, endSignIn } from '@/utils/session'
import { isNoEmpty } from '@/utils/values'
import { takeReturnPage } from '@/utils/webPage'

declare module '@/host/storage' {
  interface StorageKeys {
    snapTempCode: string
  }
}

type Value = string | number | null

/** What a web page of the laboratory answers when it is done. */
export interface ReturnMessage {
  /** Back to the page that opened the web page. */
  isBack?: boolean
  backType?: 'detail' | 'mergePay' | 'shoppingMall' | 'snapDesign' | 'modelUpload' | 'orderSchedule'
  orderId?: Value
  /** With "detail" the number of the type, else the key of the order's kind. */
  orderType?: Value
  orderTypeKey?: string
  stageOrderType?: Value
  /** What is to be paid on the confirm-order page. */
  programId?: Value
  payInfoId?: Value
  platform?: string
  type?: Value
  /** Under which the page has left a design or uploaded models. */
  code?: string
  /** The payment goes on in the mini program. */
  payMode?: Value
  /** 1: the money goes to the laboratory's second company. */
  tayuvon?: Value
  payType?: Value
  amount?: Value
  id?: Value
}

const MERGED_PAYMENT = '/components/mergePay/index'
const SHOP_ORDERS = '/shoppingMall/orderList'
const TREATMENTS = '/order/invisiblePages/detail/orderSchedule'

const replacePage = (address: string, query?: Record<string, unknown>) => openPage(address, query, 'redirect')

/** Whether somebody is signed in; if not, the way leads to the sign-in page. */
export function stillSignedIn(): boolean {
  if (getStorage('token')) return true
  void endSignIn(currentToken())
  return false
}

/** Who has shown the web page: ours lies above its opener, the partner's app has left that where it was. */
type Shown = 'webView' | 'partner'

export async function returnToOpener(from: Shown): Promise<void> {
  const opener = takeReturnPage()
  if (isNoEmpty(opener)) return replacePage(opener!)
  if (from === 'webView') return navigateBack()
  changed()
}

/** Opens the page that follows on a payment or a look at an order; `type` is an order type or the key of a kind. */
export async function goDetail(type: unknown, orderId: unknown, from: Shown = 'webView'): Promise<void> {
  const kind = orderKind(type) ?? orderKind(orderKindKey(Number(type)))
  // The generic page reads the type from the order.
  const page = kind?.backRoute ?? PRODUCTS[PRODUCT.denture].page
  if (!page.startsWith('/order/')) return replacePage(page)
  await (isNoEmpty(orderId) ? replacePage(page, { orderId, type: 'home' }) : returnToOpener(from))
}

/** The mini program's page on which a payment that began in the partner's app goes on. */
export function miniProgramPage(message: ReturnMessage): string | undefined {
  const { payMode, tayuvon, id, amount, payType } = message
  if (isNoEmpty(payMode)) return `/components/confirmOrder/paymentMode?${objectToQueryString({ ...message })}`
  if (Number(tayuvon) !== 1) return
  const opener = parseAddress(getStorage('webviewurl') ?? '').route
  const recharge = `/components/clinicData/recharge?type=detail&id=${id}&amount=${amount}&payType=${payType}`
  const quota = `/components/clinicData/quota?type=detail&payType=${payType}&id=${id}&tayuvon=1`
  if (opener === 'components/clinicData/balanceData') return recharge
  if (opener === 'components/clinicData/quotaData') return quota
  // Both begin on the home tab too; only a recharge names its amount.
  if (opener === 'pages/home/home') return isNoEmpty(amount) ? recharge : quota
}

/** Goes where a web page's message leads. The page has spoken either in our own web view or through the partner's app. */
export async function getH5Message(message: ReturnMessage, from: Shown): Promise<void> {
  if (!stillSignedIn()) return
  const elsewhere = from === 'partner' ? miniProgramPage(message) : undefined
  if (elsewhere) return pexLaunchMiniProgram(elsewhere)
  if (message.isBack) return returnToOpener(from)

  const { orderId, orderType, orderTypeKey, stageOrderType, code } = message
  switch (message.backType) {
    case 'detail':
      return goDetail(orderTypeKey === 'mergePay' ? orderTypeKey : orderType, orderId, from)
    case 'mergePay':
      return replacePage(MERGED_PAYMENT)
    case 'shoppingMall':
      return replacePage(SHOP_ORDERS)
    case 'orderSchedule':
      return replacePage(TREATMENTS, {
        orderId,
        stageOrderType: stageOrderType || undefined,
      })
    case 'snapDesign':
      setStorage('snapTempCode', code)
      emitEvent('snapDesign')
      break
    case 'modelUpload':
      useDesignStore().STATE_CHANGES({ tempCode: code })
      break
    default:
      return isNoEmpty(orderId) ? confirmOrder(message) : undefined
  }
  // The wizard below takes the code up as soon as it shows.
  if (from === 'webView') await navigateBack()
}

async function confirmOrder(message: ReturnMessage): Promise<void> {
  const { orderId, payInfoId, platform, programId, type } = message
  const orderType = orderKind(message.orderType) ? message.orderType : (message.orderTypeKey ?? message.orderType)
  if (orderType === 'invisibleOrder' && isNoEmpty(programId)) {
    const showReport = () => replacePage(TREATMENTS, { orderId, stageOrderType: WHOLE_TREATMENT })
    if (await payTreatmentFirst(programId!, showReport)) return
  }
  await navigateTo('/components/confirmOrder/index', { orderType, orderId, payInfoId, platform, programId, type })
}
