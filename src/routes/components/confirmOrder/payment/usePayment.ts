import { until } from '@vueuse/core'
import { ref, watch } from 'vue'
import { hideToast, onLoad, showModal, showToast, usePage } from '@/host'
import { balancePay, checkPwd, quotaPay } from '@/api/clinicPay'
import { alipay, savePayType, wxpayNew } from '@/api/payInfo'
import { RequestFailed } from '@/api/requst'
import { changed } from '@/api/sendOnce'
import { isPaid, leavePayment } from '@/common/pay/afterPayment'
import { tellNewSum } from '@/common/pay/tellNewSum'
import { useProvider } from '@/common/pay/useProvider'
import { ORDER_KINDS } from '@/domain/order/orderKinds'
import { PAY } from '@/domain/pay/payTypes'
import { useKept } from '@/utils/kept'
import { launchMiniProgram } from '@/utils/launchMiniProgram'
import { toYuan } from '@/utils/money'
import { objectToQueryString } from '@/utils/query'
import { useSubmit } from '@/utils/submit'
import type { PaymentQuery, Ways } from './useWays'

const BY_ALIPAY: number[] = [PAY.alipay, PAY.balanceAndAlipay]
const BY_WECHAT: number[] = [PAY.wechat, PAY.balanceAndWechat]
/** These ask for the clinic's pay password. */
const GUARDED: (number | undefined)[] = [PAY.quota, PAY.balance, PAY.balanceAndAlipay, PAY.balanceAndWechat]

/** Pays by the chosen way, once, and leads on to what was paid for. */
export function usePayment(query: PaymentQuery, ways: Ways) {
  const page = usePage()
  const { orderPayId, orderId = '', orderTypeKey, payMode } = query
  const { due, setting, chosen, rest, payNum, loading, load } = ways

  const sharePayShow = ref(false)
  const clinicPassword = ref('')
  const pwdShow = ref(false)
  // Balance and credit may be locked, or fall short, while their password is asked for.
  watch(payNum, (payType) => {
    if (!GUARDED.includes(payType)) pwdShow.value = false
  })
  // The user may have set a new password there. Behind the word that it is paid nothing is asked anew.
  watch(pwdShow, (open) => open || busy.value || void load(), { flush: 'sync' })

  /** The way by which it may have been paid although no answer has said so. */
  let tried: number | undefined
  tried = useKept(
    'tried',
    () => tried,
    () => ({ orderId, orderPayId }),
  )

  const leave = (payType: number) => leavePayment(page, orderTypeKey, { orderId, orderPayId, payType })
  const goBack = () =>
    ways.place === 'shop' ? page.redirectTo(ORDER_KINDS.shoppingMall.backRoute) : page.navigateBack()

  const provider = useProvider(() => void leave(PAY.alipay))

  async function succeed(payType: number, content: string, title?: string): Promise<void> {
    changed()
    // Who has left learns it too.
    if (!page.isShown()) return showToast(content)
    pwdShow.value = false
    hideToast()
    await showModal({ title, content, cancelText: null })
    await leave(payType)
  }

  async function checkPassword(payType: number): Promise<void> {
    const amount = rest.value > 0 ? (setting.value?.amount ?? 0) : toYuan(due.value ?? 0)
    const type = payType === PAY.quota ? 2 : 1
    await checkPwd({ orderPayId, password: clinicPassword.value, type, payType, amount })
  }

  /** The user looks at a new sum before it is paid. */
  async function sumHasChanged(): Promise<boolean> {
    const shown = due.value
    if (shown === undefined) return false
    await load()
    return due.value !== shown
  }

  function refused({ message }: RequestFailed): void {
    clinicPassword.value = ''
    if (message.includes('账户余额不足')) chosen.value = chosen.value.filter((type) => type !== PAY.balance)
    void load()
  }

  async function pay(payType: number): Promise<void> {
    tried = payType
    showToast('支付中...')
    const tayuvon = setting.value?.tayuvon ?? false
    const guarded = { orderPayId, password: clinicPassword.value, tayuvon }
    if (GUARDED.includes(payType)) await checkPassword(payType)
    else if (await sumHasChanged()) return tellNewSum()
    await savePayType({ orderPayId, payType })

    // With the password this was confirmed: nothing calls it off any more.
    if (payType === PAY.quota) {
      await quotaPay(guarded)
      return succeed(payType, '账期支付成功')
    }
    if (payType === PAY.balance) {
      await balancePay({ ...guarded, platform: 'APP-PLUS' })
      return succeed(payType, '余额支付成功')
    }
    // From now on the order waits for it.
    if (payType === PAY.transfer) {
      return succeed(payType, '温馨提示：我们在收到银行汇款后一个工作日内审核订单', '对公支付')
    }
    // Whoever has left meanwhile does not go on to a provider.
    if (!page.isShown()) return
    const paid = await provider.pay(BY_ALIPAY.includes(payType) ? 'alipay' : 'wxpay', tayuvon, async (type) => {
      const order = { orderPayId, type, platform: 'APP-PLUS', tayuvon } as const
      if (!GUARDED.includes(payType)) return payType === PAY.alipay ? alipay(order) : wxpayNew(order)
      const answer = await balancePay({ ...guarded, ...order })
      pwdShow.value = false
      return answer
    })
    if (paid || (await isPaid(orderPayId))) return succeed(payType, '支付成功')
    // A part of the balance may be held for it now.
    void load()
  }

  /** By an earlier attempt, or by a colleague, whose way nobody knows here. */
  const leaveAsPaid = () => succeed(tried ?? PAY.alipay, '支付成功')

  /** One attempt at a time, and none for what has been paid. */
  const { busy, submit } = useSubmit(async (step: () => unknown) => {
    if (await isPaid(orderPayId)) return leaveAsPaid()
    try {
      await step()
    } catch (error) {
      if (!(error instanceof RequestFailed)) throw error
      if (await isPaid(orderPayId).catch(() => false)) return leaveAsPaid()
      if (error.code !== undefined) refused(error)
      changed()
      throw error
    }
  })

  function onPay(): Promise<void> {
    const shown = due.value
    return submit(async () => {
      // The ways are asked for anew: there may be less to pay with, or a password by now.
      await until(loading).toBe(false)
      if (!page.isShown()) return
      if (shown !== undefined && due.value !== shown) return tellNewSum()
      const payType = payNum.value
      if (payType === undefined) return showToast('请选择支付方式')
      if (payType === PAY.friend) {
        tried = payType
        return (sharePayShow.value = true)
      }
      if (setting.value?.tayuvon && !payMode && BY_WECHAT.includes(payType)) {
        tried = payType
        const address = objectToQueryString({ ...page.query, payMode: payType })
        return launchMiniProgram(`/components/confirmOrder/paymentMode?${address}`)
      }
      if (payType === PAY.balance && rest.value > 0) {
        return showToast('当前账户余额不足，请选择另一种方式进行组合支付')
      }
      if (!GUARDED.includes(payType)) return pay(payType)
      clinicPassword.value = ''
      pwdShow.value = true
    })
  }

  const pwdConfirm = () =>
    submit(() => {
      if (!/^\d{6}$/.test(clinicPassword.value)) return showToast('密码为6位数字')
      return pay(payNum.value!)
    })

  // Only the address can have chosen something by now.
  onLoad(() => {
    if (chosen.value.length) void onPay()
  })

  return { busy, onPay, pwdConfirm, clinicPassword, pwdShow, sharePayShow, goBack }
}
