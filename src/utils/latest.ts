import { computed, ref, shallowRef } from 'vue'
import { isLostLine, onLineBack } from '@/host'

/**
 * Applies only the newest question's answer: `useLatest(load, apply)`.
 * `loading` is true while the newest question is open, `failed` once it has come to nothing, by `failure`, and `first`
 * until a question has been answered or has come to nothing.
 * What has had no answer yet for want of a line asks again by itself once the line is back.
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

  /** Answers that are still on their way are dropped. */
  function forget(): void {
    newest++
    loading.value = false
    failure.value = undefined
  }
  return { loading, failed, failure, first, ask, forget }
}
