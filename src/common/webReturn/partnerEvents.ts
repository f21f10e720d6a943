import { type PartnerEvent, emitEvent, getStorage, onPartnerEvent, removeStorage } from '@/host'
import { useDesignStore } from '@/store/design'
import { toRecord } from '@/utils/records'
import {
  type ReturnMessage,
  getH5Message,
  goDetail,
  miniProgramPage,
  returnToOpener,
  stillSignedIn,
} from './returnMessage'

/** What waits for the return of a web page. */
const HANDED_OVER = ['pexWebType', 'payInfoParams', 'webviewurl'] as const

/** The partner's app has closed a web page that it opened for us, with or without a message of that page. */
async function eventListener({ uniObj, code }: PartnerEvent): Promise<void> {
  const message = toRecord(uniObj) as ReturnMessage | undefined
  // Its other events mean nothing to us.
  if (!message && HANDED_OVER.every((key) => getStorage(key) === undefined)) return
  const goesOn = message && miniProgramPage(message)
  const way = message ? getH5Message(message, 'partner') : followSilence(code)
  // It has been read by now. A later event must not lead away from what the user does next.
  if (!goesOn) HANDED_OVER.forEach(removeStorage)
  await way
}

async function followSilence(code: unknown): Promise<void> {
  if (!stillSignedIn()) return
  const webType = getStorage('pexWebType')
  const params = toRecord(getStorage('payInfoParams'))
  switch (webType) {
    case 'modelView': {
      const order = toRecord(getStorage('modelViewData'))
      removeStorage('modelViewData')
      return order && goDetail(order.orderType, order.orderId, 'partner')
    }
    case 'mergePay':
    case 'shoppingMall':
      return goDetail(webType, undefined)
    case 'modelUpload':
      // The models lie with the data that was parked when the page was opened.
      return useDesignStore().STATE_CHANGES({ tempCode: (code ?? params?.code) as string | undefined })
    case 'snapDesign':
      // The wizard still has the code of the data that it parked.
      return emitEvent('snapDesign')
    default:
      return webType && params?.orderId ? goDetail(params.orderType, params.orderId) : returnToOpener('partner')
  }
}

export function nativeEventMsg(): void {
  onPartnerEvent((event) => void eventListener(event))
}
