import { ref } from 'vue'
import { showModal, showToast, usePage } from '@/host'
import { type CaseRow, deleteDraft, isDeleted, orderBaseInfo } from '@/api/order'
import PauseTreatPopup from '@/common/order/PauseTreatPopup.vue'
import { stagingBoxEditOrder } from '@/common/order/savedCase'
import { openOrder } from '@/domain/order/openOrder'
import { STATUS } from '@/domain/order/orderStatus'
import { pausedCase } from '@/domain/order/pauseState'
import { useSubmit } from '@/utils/submit'

interface Options {
  /** Asked before a draft is deleted. */
  question?: string
  removed: (orderId: string) => void
  /** The rows may no longer stand as they are shown. */
  unsure: () => unknown
}

/**
 * What every list offers for its cases. A draft of a paused treatment can go on only when the treatment does.
 * For `explain` the page shows an `<EquityImagePopup>`.
 */
export function useCaseActions({ question = '此操作将永久删除该条病例信息，是否继续?', removed, unsure }: Options) {
  const page = usePage()

  /** However the user comes back, by the page's arrow or by the phone's key: the list then asks for this row again. */
  const willChange = ({ orderId }: CaseRow) => page.setStorage('Refreshnot', orderId)

  const { submit: editDraft } = useSubmit(async (draft: CaseRow) => {
    if (draft.status === STATUS.paused) {
      // Not every list tells of the pause.
      const { data: order } = await orderBaseInfo(draft)
      const resuming = await page.dialog(PauseTreatPopup, { onRefreshDetailInfo: unsure })
      return resuming?.open(pausedCase(order))
    }
    if (await isDeleted(draft)) {
      showToast('该病例已被删除')
      return unsure()
    }
    willChange(draft)
    await stagingBoxEditOrder(page, draft)
  })

  const { submit: remove } = useSubmit(
    async (draft: CaseRow) => {
      if (!(await showModal({ content: question }))) return
      try {
        await deleteDraft(draft)
      } catch (error) {
        void unsure()
        throw error
      }
      removed(draft.orderId)
    },
    ({ orderId }) => orderId,
  )

  async function openCase(order: CaseRow): Promise<void> {
    if (order.stageType) return editDraft(order)
    willChange(order)
    await openOrder(page, order, 'home')
  }

  /** Pictures that explain the rights of a case with a package. */
  const equityUrl = ref('')
  const isExplained = ref(false)
  function explain(order: CaseRow): void {
    equityUrl.value = order.equityUrl ?? ''
    isExplained.value = Boolean(equityUrl.value)
  }

  return { openCase, editDraft, deleteDraft: remove, explain, equityUrl, isExplained }
}
