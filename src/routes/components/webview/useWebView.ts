import { type Ref, computed, ref } from 'vue'
import {
  appOrigin,
  emitEvent,
  isServerThere,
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

/** All that a page of others may do. It can't take the place of the app. */
const SANDBOX = [
  ...['allow-scripts', 'allow-same-origin', 'allow-forms', 'allow-modals', 'allow-downloads'],
  ...['allow-popups', 'allow-popups-to-escape-sandbox'],
].join(' ')

/** Only photo analysis takes photos by itself. */
const WITH_CAMERA = ['pictureAnalysis', 'homePictureAnalysis']

export function useWebView(frame: Readonly<Ref<HTMLIFrameElement | null>>) {
  const { query, navigateBack, switchTab } = usePage()
  const src = ref('')
  const linkTitle = ref('')
  const loading = ref(true)
  const failed = ref(false)
  /** The order that the page was opened for; a message may leave it out. */
  let order: Pick<ReturnMessage, 'orderId' | 'orderType'> = {}
  let backType = ''

  async function show(address: string): Promise<void> {
    src.value = address
    failed.value = false
    loading.value = Boolean(address)
    // The frame does not tell that its page has not come.
    failed.value = loading.value && !(await isServerThere())
  }

  onLoad(async (query) => {
    linkTitle.value = query.title ?? ''
    backType = query.type ?? ''
    order = { orderId: query.orderId, orderType: query.orderType }
    const plan = query.pathPage ? undefined : readPlanCode(query.scene)
    if (plan) order = { orderId: plan.orderId, orderType: PRODUCT.aligner }
    let address = ''
    try {
      address = plan ? await getQrCodeUrl(plan.programId) : webAddress(query)
    } finally {
      void show(address)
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

  /** Pages of others may refuse to be shown inside another one. */
  const foreign = computed(() => Boolean(src.value) && !isOwnHost(src.value))

  return {
    src,
    /** A link could pass a page of others off as one of the laboratory's. */
    title: computed(() => (foreign.value ? new URL(src.value).host : linkTitle.value)),
    /** Browsers show no PDF in a sandbox; the app itself has chosen that one. */
    sandbox: computed(() => (foreign.value && query.pathPage !== 'pdfFile' ? SANDBOX : undefined)),
    allow: computed(() => {
      if (foreign.value) return 'fullscreen'
      return `fullscreen; clipboard-write${WITH_CAMERA.includes(query.pathPage) ? '; camera' : ''}`
    }),
    loading,
    failed,
    retry: () => show(src.value),
    goBack,
    close,
    openOutside: () => openDocument(src.value),
    /** A browser keeps an insecure page out of a secure one. */
    insecure: computed(() => appOrigin().startsWith('https:') && src.value.startsWith('http:')),
    foreign,
  }
}
