import { type Ref, computed, ref } from 'vue'
import {
  appOrigin,
  emitEvent,
  isTabPage,
  onBackPress,
  onHide,
  onLoad,
  openDocument,
  useFrameMessages,
  usePage,
} from '@/host'
import { type ReturnMessage, getH5Message, goDetail } from '@/common/webReturn/returnMessage'
import { PRODUCT } from '@/domain/products'
import { isOwnHost } from '@/utils/config'
import { toRecord } from '@/utils/records'
import { useSubmit } from '@/utils/submit'
import { WEB_VIEW_LEFT, takeReturnPage } from '@/utils/webPage'
import { getQrCodeUrl, readPlanCode, webAddress } from './webAddress'

export function useWebView(frame: Readonly<Ref<HTMLIFrameElement | null>>) {
  const { navigateBack, switchTab } = usePage()
  const src = ref('')
  const title = ref('')
  const loading = ref(true)
  /** The order that the page was opened for; a message may leave it out. */
  let order: Pick<ReturnMessage, 'orderId' | 'orderType'> = {}
  let backType = ''

  onLoad(async (query) => {
    title.value = query.title ?? ''
    backType = query.type ?? ''
    order = { orderId: query.orderId, orderType: query.orderType }
    const plan = query.pathPage ? undefined : readPlanCode(query.scene)
    try {
      if (plan) order = { orderId: plan.orderId, orderType: PRODUCT.aligner }
      src.value = plan ? await getQrCodeUrl(plan.programId) : webAddress(query)
    } finally {
      loading.value = Boolean(src.value)
    }
  })

  onHide(() => emitEvent(WEB_VIEW_LEFT))

  /** Some pages are left for another one than the page below; returns what opens it. */
  function otherWayOut(): (() => Promise<void>) | undefined {
    const opener = takeReturnPage()
    if (backType === 'mergePay') return () => goDetail(backType, undefined)
    if (opener && isTabPage(opener)) return () => switchTab(opener)
  }

  onBackPress(() => {
    const leave = otherWayOut()
    void leave?.()
    return Boolean(leave)
  })

  const { submit: goBack } = useSubmit(() => (otherWayOut() ?? navigateBack)())

  const { submit: close } = useSubmit(() => {
    src.value = ''
    takeReturnPage()
    return backType === 'mergePay' ? goDetail(backType, undefined) : navigateBack()
  })

  const { submit: follow } = useSubmit((message: ReturnMessage) =>
    getH5Message(message.backType === 'detail' ? { ...order, ...message } : message, 'webView'),
  )
  useFrameMessages(frame, (data, origin) => {
    const message = isOwnHost(origin) && toRecord(data)
    if (message) void follow(message)
  })

  return {
    src,
    title,
    loading,
    goBack,
    close,
    openOutside: () => openDocument(src.value),
    /** A browser keeps an insecure page out of a secure one. */
    insecure: computed(() => appOrigin().startsWith('https:') && src.value.startsWith('http:')),
    /** Pages of others may refuse to be shown inside another one. */
    foreign: computed(() => Boolean(src.value) && !isOwnHost(src.value)),
  }
}
