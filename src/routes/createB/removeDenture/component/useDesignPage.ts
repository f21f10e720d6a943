import { onScopeDispose } from 'vue'
import { getStorage, onEvent, onShow, removeStorage, usePage } from '@/host'
import { queryRemoveDentureTemp, saveRemoveDentureTemp } from '@/api/caseCreation'
import { isRefusal } from '@/api/requst'
import type { OpenCase } from '@/common/wizard/useOpenCase'
import type { ImageRecord } from '@/domain/records/image'
import type { DesignJaw } from '@/domain/removable/fullDentureGroup'
import { isEmpty } from '@/utils/values'
import { openWebTool } from '@/utils/webTool'

/** The way to the laboratory's page on which a jaw is designed, and back. The case is parked meanwhile. */
export function useDesignPage(openCase: OpenCase) {
  const page = usePage()
  const hasReturned = () => !isEmpty(getStorage('snapTempCode'))
  const taken = () => removeStorage('snapTempCode')

  async function open(jaw: DesignJaw, step: ImageRecord): Promise<void> {
    await openCase.brandKnown()
    const { orderId, stageId } = openCase
    const { data: orderInfo } = await saveRemoveDentureTemp({ ...step, orderId, stageId })
    page.setStorage('snapTempCode', orderInfo)
    await openWebTool(page, 'snapDesign', { orderId, stageId, prefix: jaw, orderInfo })
  }

  /** The parked case as it was designed; it waits until it is `taken`. */
  async function returned(): Promise<ImageRecord | undefined> {
    if (!hasReturned()) return undefined
    try {
      return (await queryRemoveDentureTemp({ orderId: openCase.orderId!, code: getStorage('snapTempCode')! })).data
    } catch (error) {
      // A lost connection comes back; what the back-end refuses is gone.
      if (!isRefusal(error)) throw error
      taken()
    }
  }

  function follow(reload: () => Promise<void>): void {
    const takeUp = () => void (page.isShown() && hasReturned() && reload())
    onShow(takeUp)
    // In a partner's app this page is never hidden.
    onScopeDispose(onEvent('snapDesign', takeUp))
  }

  return { open, returned, taken, follow }
}
