import { facility } from './shell'

export type PaymentProvider = 'alipay' | 'wxpay'

export interface PaymentResult {
  paid: boolean
  /** Why it failed; contains "客户端未安装" when the provider's app is missing. */
  message: string
}

let cashier = ''

/** A page that plays the provider's app in development: it gets `provider` and `order` and posts a PaymentResult. */
export function setCashier(address: string): void {
  cashier = address
}

function askCashier(provider: PaymentProvider, order: string): Promise<PaymentResult> {
  const page = new URL(cashier, window.location.href)
  page.searchParams.set('provider', provider)
  page.searchParams.set('order', order)

  const layer = document.createElement('div')
  layer.style.cssText = 'position:absolute;inset:0;z-index:99998;display:flex;flex-direction:column;background:#fff'
  const cancel = document.createElement('button')
  cancel.type = 'button'
  cancel.textContent = '取消支付'
  cancel.style.cssText = 'align-self:start;height:44px;padding:0 16px;border:0;background:none'
  const frame = document.createElement('iframe')
  frame.src = page.href
  frame.title = '收银台'
  frame.style.cssText = 'flex:1;border:0'
  layer.append(cancel, frame)

  return new Promise((resolve) => {
    const end = (result: PaymentResult) => {
      window.removeEventListener('message', listen)
      layer.remove()
      resolve(result)
    }
    const listen = ({ source, origin, data }: MessageEvent) => {
      if (source !== frame.contentWindow || origin !== page.origin || typeof data?.paid !== 'boolean') return
      end({ paid: data.paid, message: String(data.message ?? '') })
    }
    window.addEventListener('message', listen)
    cancel.onclick = () => end({ paid: false, message: '用户取消' })
    ;(document.querySelector('.phone') ?? document.body).append(layer)
  })
}

const payByShell = facility('requestPayment', async (provider, order) =>
  cashier ? askCashier(provider, order) : { paid: false, message: '客户端未安装' },
)

/** Hands the order text of the back-end to the provider's app, which may refuse without a word. */
export async function requestPayment(provider: PaymentProvider, order: string): Promise<PaymentResult> {
  try {
    const { paid, message } = await payByShell(provider, order)
    return { paid, message: message ?? '' }
  } catch {
    return { paid: false, message: '' }
  }
}
