import { computed, ref, shallowRef } from 'vue'
import { isLostLine, onLineBack } from '@/host'

/**
 * Loads by `load`, and hands the result to `apply`. When `ask` is called again meanwhile, only the last call counts.
 * `loading` is true while it runs, `failed` when it has failed, with the error in `failure`, and `first` until one call
 * has ended. As long as nothing has been loaded, a call that a lost connection has ended is repeated once the phone is
 * online again.
 */
export function useLatest<Args extends unknown[], Result>(
  load: (...args: Args) => Promise<Result>,
  apply: (result: Result, ...args: Args) => void,
) {
  const loading = ref(false)
  const failure = shallowRef<unknown>()
  const failed = computed(() => failure.value !== undefined)
  const first = ref(true)
  let newest = 0
  let isAnswered = false
  let askAgain = () => {}
  async function ask(...args: Args): Promise<void> {
    const turn = ++newest
    askAgain = () => void ask(...args)
    loading.value = true
    failure.value = undefined
    try {
      const result = await load(...args)
      if (turn !== newest) return
      isAnswered = true
      apply(result, ...args)
    } catch (error) {
      if (turn === newest) failure.value = error
      throw error
    } finally {
      if (turn === newest) loading.value = first.value = false
    }
  }
  onLineBack(() => !isAnswered && isLostLine(failure.value) && askAgain())

  /** What is still on its way no longer counts. */
  function forget(): void {
    newest++
    loading.value = false
    failure.value = undefined
  }
  return { loading, failed, failure, first, ask, forget }
}
