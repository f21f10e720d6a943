import { ref } from 'vue'

/** One run at a time: a second tap does nothing until the first has ended, well or not. */
export function useSubmit<Args extends unknown[]>(action: (...args: Args) => unknown) {
  const busy = ref(false)
  async function submit(...args: Args): Promise<void> {
    if (busy.value) return
    busy.value = true
    try {
      await action(...args)
    } finally {
      busy.value = false
    }
  }
  return { busy, submit }
}
