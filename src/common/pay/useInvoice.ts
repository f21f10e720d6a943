import { computed, reactive, ref } from 'vue'
import { onShow, showLoading, showModal, showToast, usePage } from '@/host'
import { invoiceAuthStatus } from '@/api/account'
import { type InvoiceAudit, INVOICE_AUDIT, invoiceAuditOf } from '@/domain/pay/invoiceAudit'
import type { PayBody, PayRecord } from '@/domain/pay/records'
import { useKept } from '@/utils/kept'
import { useLatest } from '@/utils/latest'
import { useSubmit } from '@/utils/submit'

export const ORDINARY = 0
export const SPECIAL = 1

type InvoiceType = typeof ORDINARY | typeof SPECIAL

/** Codes and names stand side by side. */
function savedType(type: unknown): InvoiceType | undefined {
  if (['0', 'ordinary'].includes(String(type))) return ORDINARY
  if (['1', 'special'].includes(String(type))) return SPECIAL
  return undefined
}

interface Invoiced {
  /** What was chosen with an earlier save. */
  record?: () => Pick<PayRecord, 'invoiceType' | 'paperInvoice'> | undefined
  /** Points and coupons leave nothing to write an invoice for. */
  isDue?: () => boolean
}

/** Which invoice goes with a payment. The special one needs a qualification that the laboratory has approved. */
export function useInvoice({ record, isDue = () => true }: Invoiced = {}) {
  const page = usePage()

  const audit = ref<InvoiceAudit>(INVOICE_AUDIT.none)
  const isQualified = computed(() => audit.value === INVOICE_AUDIT.approved)
  const { loading, ask: load } = useLatest(invoiceAuthStatus, ({ data }) => (audit.value = invoiceAuditOf(data)))

  const chosenType = ref<InvoiceType>()
  chosenType.value = useKept('invoiceType', () => chosenType.value)
  const type = computed(() =>
    isQualified.value ? (chosenType.value ?? savedType(record?.()?.invoiceType) ?? SPECIAL) : ORDINARY,
  )
  const chosenPaper = ref<boolean>()
  chosenPaper.value = useKept('paperInvoice', () => chosenPaper.value)
  const paper = computed(() => isDue() && (chosenPaper.value ?? Boolean(record?.()?.paperInvoice)))

  onShow(() => void load())

  async function offerQualification(): Promise<void> {
    if (audit.value === INVOICE_AUDIT.waiting) return showToast('当前门诊专票资质审核中')
    const confirmed = await showModal({
      title: '提示',
      content:
        audit.value === INVOICE_AUDIT.refused
          ? '当前门诊专票资质审核未通过，请前往完善信息后重新提交'
          : '请先完善专票资质信息',
      confirmText: '去完善',
    })
    if (confirmed) await page.navigateTo('/components/invoiceQualification')
  }

  const { submit: chooseType } = useSubmit(async (wanted: InvoiceType) => {
    if (wanted === SPECIAL && !isQualified.value) {
      showLoading('加载中')
      await load()
      if (!page.isShown()) return
      if (!isQualified.value) return offerQualification()
    }
    chosenType.value = wanted
  })

  return reactive({
    type,
    paper,
    isDue: computed(isDue),
    isQualified,
    /** The qualification is being asked for. */
    loading,
    chooseType,
    choosePaper: (wanted: boolean) => (chosenPaper.value = wanted),

    /** The part of the save body that tells of the invoice. */
    saved: (): Pick<PayBody, 'invoicing' | 'paperInvoice' | 'invoiceType'> => ({
      invoicing: isDue(),
      paperInvoice: paper.value,
      invoiceType: type.value,
    }),
  })
}

export type Invoice = ReturnType<typeof useInvoice>
