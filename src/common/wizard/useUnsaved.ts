import { type Ref, shallowReactive, watch } from 'vue'
import { getStorage, onUnload, removeStorage, setStorage } from '@/host'
import { OPEN_CASE } from './leaveWizard'

declare module '@/host/storage' {
  interface StorageKeys {
    openCase: OpenCase<object>
  }
}

interface OpenCase<Unsaved> {
  orderId: string | null
  stepNum?: number
  unsaved: Unsaved
}

/**
 * What the steps of a wizard hold unsaved, each under its own name. A reload, or a phone that runs out of memory,
 * throws the page away, so the browser tab remembers it with the step that was shown.
 */
export function useUnsaved<Unsaved extends object>(orderId: Ref<string | null>, stepNum: Ref<number | undefined>) {
  const left = getStorage(OPEN_CASE)
  const unsaved = shallowReactive({} as Unsaved)

  watch(
    [orderId, stepNum, unsaved],
    () => setStorage(OPEN_CASE, { orderId: orderId.value, stepNum: stepNum.value, unsaved }),
    // The page may be gone a moment later.
    { flush: 'sync' },
  )
  onUnload(() => removeStorage(OPEN_CASE))

  /** Takes up the case if it is the one that was thrown away; answers the step that it showed. */
  function resume(): number | undefined {
    if (!left || left.orderId !== orderId.value) return undefined
    Object.assign(unsaved, left.unsaved)
    return left.stepNum
  }

  return { unsaved, resume }
}
