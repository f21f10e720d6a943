import { useTimeoutFn } from '@vueuse/core'
import {
  type PaymentProvider,
  buildAddress,
  getStorage,
  hideToast,
  onLoad,
  onShow,
  removeStorage,
  requestPayment,
  showModal,
  usePage,
  openPayForm,
} from '@/host'
import type { Answer } from '@/api/requst'
import { changed } from '@/api/sendOnce'
import { getSweixin } from '@/utils/launchMiniProgram'

declare module '@/host/storage' {
  interface StorageKeys {
    /** The page that has given way to a provider's own page; the app may start anew on the way back. */
    payFormOf: string
  }
}

const NAME: Record<PaymentProvider, string> = { alipay: '支付宝', wxpay: '微信' }

/** A provider's app that has said nothing so long after the user is back from it will say nothing. */
const PATIENCE = 3000

async function tellFailure(content: string): Promise<false> {
  hideToast()
  await showModal({ content, cancelText: null })
  return false
}

/** Payment by Alipay and WeChat Pay. Whoever comes back from a provider's own page is led on by `leave`. */
export function useProvider(leave: () => void) {
  const page = usePage()
  const address = buildAddress(page.route, page.query)

  let giveUp = () => {}
  const patience = useTimeoutFn(() => giveUp(), PATIENCE, { immediate: false })

  onLoad(() => void getSweixin())
  onShow(() => {
    if (getStorage('payFormOf') !== address) return patience.start()
    removeStorage('payFormOf')
    leave()
  })

  async function payInApp(provider: PaymentProvider, order: string): Promise<boolean> {
    patience.stop()
    const answer = requestPayment(provider, order)
    const silence = new Promise<undefined>((resolve) => (giveUp = () => resolve(undefined)))
    const result = await Promise.race([answer, silence])
    if (!result) {
      void answer.then(({ paid }) => {
        if (!paid) return
        changed()
        leave()
      })
      return false
    }
    if (result.paid) return true
    return tellFailure(result.message.includes('客户端未安装') ? `${NAME[provider]}客户端未安装` : '支付失败')
  }

  async function payOnPage(form: string): Promise<boolean> {
    page.setStorage('payFormOf', address)
    // The app stays busy until it has gone.
    if (openPayForm(form)) return new Promise(() => {})
    removeStorage('payFormOf')
    return tellFailure('支付失败')
  }

  /**
   * `ask` gets the provider's order: type 3 for its app, 2 for its own page, where the second brand is paid.
   * Returns whether the app says that it has paid.
   */
  async function pay(
    provider: PaymentProvider,
    secondBrand: boolean,
    ask: (type: 2 | 3) => Promise<Answer<string>>,
  ): Promise<boolean> {
    const { data } = await ask(secondBrand ? 2 : 3)
    if (!page.isShown()) return false
    return secondBrand ? payOnPage(data) : payInApp(provider, data)
  }

  return { pay }
}
