import { type PartnerEvent, type StorageKey, emitEvent, getStorage, onPartnerEvent, removeStorage } from '@/host'
import { useDesignStore } from '@/store/design'
import { toRecord } from '@/utils/records'
import { type ReturnMessage, getH5Message, goDetail, returnToOpener, stillSignedIn } from './returnMessage'

function take<Key extends StorageKey>(key: Key) {
  const value = getStorage(key)
  removeStorage(key)
  return value
}

/** The partner's app has closed a web page that it opened for us, with or without a message of that page. */
async function eventListener({ uniObj, code }: PartnerEvent): Promise<void> {
  const message = toRecord(uniObj)
  if (message) return getH5Message(message as ReturnMessage, 'partner')

  // Its other events mean nothing to us.
  const waiting = (['pexWebType', 'payInfoParams', 'webviewurl'] as const).some((key) => getStorage(key) !== undefined)
  if (!waiting || !stillSignedIn()) return
  const webType = take('pexWebType')
  const params = toRecord(take('payInfoParams'))
  switch (webType) {
    case 'modelView': {
      const order = toRecord(take('modelViewData'))
      return order && goDetail(order.orderType, order.orderId)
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
      return webType && params?.orderId ? goDetail(params.orderType, params.orderId) : returnToOpener()
  }
}

export function nativeEventMsg(): void {
  onPartnerEvent((event) => void eventListener(event))
}
