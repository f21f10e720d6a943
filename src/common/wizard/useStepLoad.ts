import { computed, ref } from 'vue'

/**
 * Loads a step's stored data. The form is shown, and may be saved, only once that has finished well:
 * hand `state` and `reload` to `StepContent`, `loaded` and `reload` to `defineExpose`.
 */
export function useStepLoad(load: () => Promise<void>) {
  const state = ref<'loading' | 'failed' | 'ready'>('loading')
  let running: Promise<void> | undefined

  async function run(): Promise<void> {
    state.value = 'loading'
    try {
      await load()
      state.value = 'ready'
    } catch (error) {
      state.value = 'failed'
      throw error
    }
  }

  /** Whoever asks while a load is on its way waits for that one. */
  function reload(): Promise<void> {
    running ??= run().finally(() => (running = undefined))
    return running
  }

  return { state, loaded: computed(() => state.value === 'ready'), reload }
}
