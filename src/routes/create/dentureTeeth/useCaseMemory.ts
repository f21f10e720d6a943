import { reactive, shallowRef } from 'vue'
import type { OpenCase } from '@/common/wizard/useOpenCase'
import type { OrderProperty } from '@/domain/denture/productStep/step'
import { useKept } from '@/utils/kept'
import { isEmpty } from '@/utils/values'

interface Remembered {
  /** Beside a post-core the record tells "种植" and "常规" alike. */
  orderProperty?: OrderProperty
  /** Crowns of which the dentist has said that none of them was meant as a bridge. */
  checkedCrowns?: string
}

export type CaseMemory = ReturnType<typeof useCaseMemory>

/** What the records of an open case don't tell. */
export function useCaseMemory(openCase: OpenCase) {
  const left = useKept(
    'memory',
    (): Remembered => told.value,
    () => (isEmpty(openCase.orderId) ? undefined : { orderId: openCase.orderId }),
  )
  const told = shallowRef<Remembered>(left ?? {})

  return reactive({
    told,
    remember(more: Remembered): void {
      told.value = { ...told.value, ...more }
    },
  })
}
