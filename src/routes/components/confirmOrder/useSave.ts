import { promiseTimeout, until } from '@vueuse/core'
import { type Ref, nextTick } from 'vue'
import { showToast, usePage } from '@/host'
import { PAY_REQUESTS, type PaidKind, type PayQuery, getPayAmount } from '@/api/payInfo'
import { changed } from '@/api/sendOnce'
import type { DeliveryAddress } from '@/common/address/useDeliveryAddress'
import { confirmPayRedirectTo, enterNewStage, forgetExtras } from '@/common/pay/afterPayment'
import { tellNewSum } from '@/common/pay/tellNewSum'
import type { Invoice } from '@/common/pay/useInvoice'
import { REPORT } from '@/domain/order/fullCycle'
import { ORDER_KINDS, type OrderKind } from '@/domain/order/orderKinds'
import type { Cents } from '@/domain/pay/bill'
import type { Production } from '@/domain/pay/planTerms'
import type { PayBody } from '@/domain/pay/records'
import { toCents, yuanText } from '@/utils/money'
import { REQUEST_CODE3001, REQUEST_CODE3002, REQUEST_CODE39700 } from '@/utils/resultCodes'
import { Refused, useSubmit } from '@/utils/submit'
import { type Id, isEmpty } from '@/utils/values'
import type { useEquity } from './useEquity'
import type { usePayRecord } from './usePayRecord'
import type { Price } from './usePrice'

const POINTS_CHANGED = 39701
const PRICE_CHANGED = 39702

/** A message can be read before the price changes under it. */
const TIME_TO_READ = 1000

/** What the user has decided beside price, address and invoice. */
interface Decisions {
  equityPackageId?: Id
  produceUrgent: boolean
  /** The aligners that are ordered with a plan. */
  production?: Production
}

interface Save {
  query: PayQuery
  payment: ReturnType<typeof usePayRecord>
  /** Something that is saved, or changes the price, is still on its way. */
  asking: Ref<boolean>
  price: Price
  equity: ReturnType<typeof useEquity>
  address: DeliveryAddress
  invoice: Invoice
  /** Refuses where something is missing. */
  decide: () => Decisions
}

/** Saves what the user has decided, and leads on to the payment, or back to the order when nothing is due. */
export function useSave({ query, payment, asking, price, equity, address, invoice, decide }: Save) {
  const page = usePage()
  const kind = query.orderType as PaidKind
  const { record, terms, orderId, payInfoId, load } = payment

  function body({ equityPackageId, production, produceUrgent }: Decisions): PayBody {
    const { orderInfo, remark, produceRemark, payType, activity, programType, ...saved } = record.value ?? {}
    const common: PayBody = {
      ...price.saved(),
      ...invoice.saved(),
      orderId: orderId.value,
      payInfoId: payInfoId.value,
      programId: query.programId,
      remark: (kind === 'priceDifference' && remark) || produceRemark || '',
      payType: payType ?? null,
      produceUrgent,
      activity,
      period: terms.value.pays !== 'whole',
    }
    const id = payInfoId.value
    const addressId = address.id
    switch (kind) {
      case 'invisibleOrder':
        if (programType === REPORT) return { ...common, id, addressId, produceInfo: '' }
        return { ...common, id, addressId: '', produceInfo: production && produceInfo(production) }
      case 'invisibleRestart':
        return { ...common, id, stageId: query.stageId ?? orderInfo?.stageId }
      case 'additionalProduction':
        return { ...common, produceId: query.produceId }
      case 'childCorrect':
        return { ...common, id, addressId }
      case 'dentureTeeth': {
        const warrantyType = saved.warrantyType ?? saved.defaultWarrantyType ?? 0
        return { ...common, addressId, warrantyType, equityPackageId: equityPackageId ?? null }
      }
      default:
        return (ORDER_KINDS[kind] as OrderKind).address ? { ...common, addressId } : common
    }
  }

  function produceInfo({ begin, end, remark, remindDate, produceUrgent }: Production): string {
    const to = { addressId: address.id, orderId: orderId.value }
    return JSON.stringify({ begin, end, remark, remindDate, produceUrgent, ...to })
  }

  /** As long as no answer to a save has come, only the record tells whether there is a pay sheet. */
  let isUnsure = false

  /** Whether the sum is still the one that was shown, once all that decides it has come. */
  async function sumHolds(shown: Cents): Promise<boolean> {
    if (address.failed) await address.load()
    // Everything about the price is asked for anew with the record.
    if (isUnsure || price.failed || equity.failed) await load()
    await nextTick()
    // One answer may lead to the next question, which is asked before the page is drawn.
    await until(() => asking.value && page.isShown()).toBe(false, { flush: 'post' })
    return price.settlement.payable === shown
  }

  /** What the user has decided, once it is known that sum and address are still those that he saw at his tap. */
  async function confirmedDecisions(payable: Cents): Promise<Decisions> {
    const { id: shown } = address
    // Where nothing is due, the tap orders: also for who leaves right after it.
    const decided = payable || asking.value || address.failed ? undefined : decide()
    /** Who leaves before anything is sent finds again what he has chosen. */
    function stopIfLeft(): void {
      if (page.isShown() || decided) return
      // Who had nothing to pay may believe that it is ordered.
      if (!payable) showToast('订单未提交')
      throw new Refused()
    }
    const isSame = await sumHolds(payable)
    // Who has left hears nothing of a new sum.
    stopIfLeft()
    if (!isSame) tellNewSum()
    await address.settle(shown)
    stopIfLeft()
    return decided && !page.isShown() ? decided : decide()
  }

  const { busy, submit } = useSubmit(async () => {
    const { payable } = price.settlement
    const decisions = await confirmedDecisions(payable)

    isUnsure = true
    // Where nothing is due, this pays.
    const answer = await PAY_REQUESTS[kind].save(body(decisions), query).finally(changed)
    isUnsure = false

    switch (answer.code) {
      case REQUEST_CODE39700:
        showToast(answer.msg ?? '')
        await promiseTimeout(TIME_TO_READ)
        return price.discount.refused()
      case POINTS_CHANGED:
        return price.points.refused()
      case PRICE_CHANGED:
        await promiseTimeout(TIME_TO_READ)
        await load()
        return price.discount.refused()
      case REQUEST_CODE3001:
      case REQUEST_CODE3002:
        return price.goods.refused(answer)
    }
    await leadOn(answer.data, payable)
  })

  /** To the payment of the saved pay sheet; there is none where nothing is left to pay. */
  async function leadOn(sheet: Id | object, payable: Cents): Promise<void> {
    if (isEmpty(sheet) || typeof sheet === 'object') return leave()
    payInfoId.value = sheet
    // The back-end's word holds: something may be due all the same. Whoever owes nothing hears of no refusal.
    if (!payable && !toCents((await getPayAmount(sheet, 'silence').catch(() => undefined))?.data)) return leave()
    await page.navigateTo('/components/confirmOrder/paymentMode', {
      orderType: record.value?.orderInfo?.orderType,
      orderPayId: sheet,
      price: yuanText(payable),
      orderTypeKey: kind,
      orderId: orderId.value,
    })
  }

  /** Nothing is left to pay. Who has left the page learns it too. */
  function leave(): Promise<void> {
    showToast('提交成功')
    forgetExtras(kind, orderId.value)
    if (kind === 'invisibleRestart') return enterNewStage(page, orderId.value)
    return confirmPayRedirectTo(page, orderId.value, kind)
  }

  return { busy, submit }
}
