import { ref } from 'vue'

/**
 * Applies only the newest question's answer: `useLatest(load, apply)`.
 * `loading` is true while the newest question is open, `failed` once it has come to nothing, and `first` until a
 * question has been answered or has come to nothing.
 */
export function useLatest<Args extends unknown[], Result>(
  load: (...args: Args) => Promise<Result>,
  apply: (result: Result, ...args: Args) => void,
) {
  const loading = ref(false)
  const failed = ref(false)
  const first = ref(true)
  let newest = 0
  async function ask(...args: Args): Promise<void> {
    const turn = ++newest
    loading.value = true
    failed.value = false
    try {
      const result = await load(...args)
      if (turn === newest) apply(result, ...args)
    } catch (error) {
      if (turn === newest) failed.value = true
      throw error
    } finally {
      if (turn === newest) loading.value = first.value = false
    }
  }
  /** Answers that are still on their way are dropped. */
  function forget(): void {
    newest++
    loading.value = false
    failed.value = false
  }
  return { loading, failed, first, ask, forget }
}
