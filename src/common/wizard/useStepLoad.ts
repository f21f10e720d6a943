import { ref } from 'vue'
import { onLineBack } from '@/host'

export type LoadState = 'loading' | 'failed' | 'ready'

/**
 * Loads what a form stands on. It is shown only once that has finished well: hand `state` and `reload` to `StepContent`.
 * What has failed is tried again by itself once a lost line is back.
 */
export function useStepLoad(load: () => Promise<void>) {
  const state = ref<LoadState>('loading')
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

  onLineBack(() => state.value === 'failed' && void reload())

  return { state, reload }
}
