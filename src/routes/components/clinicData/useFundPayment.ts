import { ref } from 'vue'
import { getCurrentPages, showModal, showToast, usePage } from '@/host'
import type { FundOrder } from '@/api/funds'
import type { Answer } from '@/api/requst'
import { changed } from '@/api/sendOnce'
import { useProvider } from '@/common/pay/useProvider'
import { PAY } from '@/domain/pay/payTypes'
import { launchMiniProgram } from '@/utils/launchMiniProgram'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/values'

interface Fund {
  /** Tells that it is paid. */
  done: string
  /** The page that shows what was paid in. */
  overview: string
  /** Why it cannot be paid yet. */
  missing: () => string | undefined
  /** The money is for the laboratory's second company. */
  isTayuvon: () => boolean
  /** Where the mini program takes the second company's payments by WeChat. */
  miniProgram: (payType: number) => string
  /** Whether an earlier try has paid it, although no answer has said so. */
  isPaid: () => Promise<boolean>
  /** Returns the id under which it is recorded. */
  save: (payType: number) => Promise<Id>
  alipay: (id: Id, order: FundOrder) => Promise<Answer<string>>
  wechat: (id: Id, order: FundOrder) => Promise<Answer<string>>
}

/** Records what a clinic pays in, and pays it by the chosen way. */
export function useFundPayment(fund: Fund) {
  const page = usePage()
  const payType = ref<number>()

  function leave(): Promise<void> {
    if (page.query.type !== 'detail')
      return page.switchTab(page.query.type ? '/pages/account/account' : '/pages/home/home')
    // A provider's own page, or a reload, has left nothing below.
    return getCurrentPages().length > 1 ? page.navigateBack() : page.redirectTo(fund.overview)
  }

  const provider = useProvider(() => void leave())

  async function succeed(content: string, title?: string): Promise<void> {
    changed()
    // Who has left learns it too.
    if (!page.isShown()) return showToast(content)
    await showModal({ title, content, cancelText: null })
    await leave()
  }

  const { busy, submit: pay } = useSubmit(async () => {
    const way = payType.value
    const missing = fund.missing() ?? (way === undefined ? '请选择支付方式' : undefined)
    if (missing || way === undefined) return showToast(missing!)

    const tayuvon = fund.isTayuvon()
    if (tayuvon && way === PAY.wechat) return launchMiniProgram(fund.miniProgram(way))
    if (await fund.isPaid()) return succeed(fund.done)

    const id = await fund.save(way)
    if (way === PAY.transfer) return succeed('温馨提示：我们在收到银行汇款后一个工作日内审核订单', '对公支付')
    if (!page.isShown()) return
    const ask = way === PAY.alipay ? fund.alipay : fund.wechat
    const paid = await provider.pay(way === PAY.alipay ? 'alipay' : 'wxpay', tayuvon, (type) =>
      ask(id, { openId: '', type, platform: 'APP-PLUS', tayuvon }),
    )
    if (paid || (await fund.isPaid())) await succeed(fund.done)
  })

  return { payType, busy, pay, leave }
}
