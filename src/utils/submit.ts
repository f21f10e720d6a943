import { computed, shallowReactive } from 'vue'
import { LOST_LINE, isAsked, isLostLine, showToast, useOwnPage } from '@/host'
import { forgetSent } from './kept'

/** How long, in ms, the phone's back key waits for an answer; after that it leaves the page all the same. */
export const PATIENCE = 10_000

/** Ends an action whose user has been told why it can't go on. Nobody has to catch it. */
export class Refused extends Error {
  override name = 'Refused'
}

/** Tells the user why the action can't go on, and ends it. */
export function refuse(text: string): never {
  showToast(text)
  throw new Refused(text)
}

/**
 * Makes an action that a tap starts: while it runs, further taps do nothing. In a list `rowOf` tells the row of a tap,
 * and each row runs by itself.
 * A lost connection is told at once, since the user waits for the outcome; elsewhere one lost request says nothing.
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
    // What lies over a page stays open only for runs that were started from there, so each has a mark of its own.
    const mine = Symbol()
    page?.running.add(mine)
    try {
      await action(...args)
      // A page that was left keeps what was typed, so that the user finds it again. This has been sent.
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
  // While the action asks the user something, nothing is being sent.
  return {
    busy: computed(() => running.size > 0 && !isAsked.value),
    isBusy: (row: unknown) => running.has(row) && !isAsked.value,
    submit,
  }
}
