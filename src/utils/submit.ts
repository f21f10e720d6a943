import { computed, shallowReactive } from 'vue'
import { LOST_LINE, isAsked, isLostLine, showToast, useOwnPage } from '@/host'
import { forgetSent } from './kept'

/** Nobody is locked in: so long, in ms, the phone's back key waits for an answer. */
export const PATIENCE = 10_000

/** It does not go on, and the user knows why. */
export class Refused extends Error {
  override name = 'Refused'
}

/** Tells the user why it does not go on. */
export function refuse(text: string): never {
  showToast(text)
  throw new Refused(text)
}

/**
 * One run at a time: a second tap does nothing until the first has ended, well or not. In a list `rowOf` tells the row
 * of a tap: each has a run of its own.
 * One lost request is passed over in silence elsewhere; after a tap the user waits for it.
 */
export function useSubmit<Args extends unknown[]>(
  action: (...args: Args) => unknown,
  rowOf: (...args: Args) => unknown = () => undefined,
) {
  const running = shallowReactive(new Set<unknown>())
  const page = useOwnPage()
  async function submit(...args: Args): Promise<void> {
    const row = rowOf(...args)
    if (running.has(row)) return
    running.add(row)
    // Of this run: a sheet that it opens is held by the next one.
    const mine = Symbol()
    page?.running.add(mine)
    try {
      await action(...args)
      // What was typed waits for who has left, but not once it has been sent.
      if (page?.closed) forgetSent(page)
    } catch (error) {
      if (error instanceof Refused) return
      if (isLostLine(error)) showToast(LOST_LINE)
      throw error
    } finally {
      running.delete(row)
      page?.running.delete(mine)
    }
  }
  // While a question waits for the user, nothing is being sent.
  return {
    busy: computed(() => running.size > 0 && !isAsked.value),
    isBusy: (row: unknown) => running.has(row) && !isAsked.value,
    submit,
  }
}
