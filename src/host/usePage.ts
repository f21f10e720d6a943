import { type Component, inject, nextTick } from 'vue'
import type { QueryInput } from './address'
import {
  asPage,
  askPage,
  dropFromAddress,
  navigateBack,
  navigateTo,
  openPage,
  reLaunch,
  redirectTo,
  switchTab,
} from './navigation'
import { pageKey, topPage } from './pages'
import { setStorage } from './storage'

/** For functions that open another page: they do so as the page from which the user has started them. */
export type PageNavigation = Pick<
  ReturnType<typeof usePage>,
  'isShown' | 'navigateTo' | 'redirectTo' | 'reLaunch' | 'switchTab' | 'navigateBack' | 'openPage'
>

/** The rows on the screen and a few below it; `data-row` names them. Of a long list only some are measured. */
function rowsInSight(scroller: HTMLElement): HTMLElement[] {
  const rows = [...scroller.querySelectorAll<HTMLElement>('[data-row]')]
  const edge = scroller.getBoundingClientRect().top
  let [above, first] = [-1, rows.length]
  while (first - above > 1) {
    const middle = (above + first) >> 1
    if (rows[middle].getBoundingClientRect().top < edge) above = middle
    else first = middle
  }
  return rows.slice(first, first + 10)
}

/**
 * The page that a component belongs to: its address, a look at its own elements only, and its own way on.
 * An answer may come after the user has left: then the page leads nowhere any more, and once it is closed
 * it hands nothing over either.
 */
export function usePage() {
  const page = inject(pageKey)
  if (!page) throw new Error('usePage outside a page')
  const own =
    <Args extends unknown[]>(go: (...args: Args) => Promise<void>) =>
    (...args: Args) =>
      asPage(page, () => go(...args))
  return {
    route: page.route,
    query: page.query,
    /** Takes a secret that has been used out of the page's address. */
    dropQuery: (name: string) => dropFromAddress(page, name),
    find: (selector: string) => page.scroller?.querySelector<HTMLElement>(selector) ?? null,
    scrollTo: (top: number, smooth = false) =>
      page.scroller?.scrollTo({ top, behavior: smooth ? 'smooth' : 'instant' }),
    /** Rows come and go by `change`; those that the user has scrolled to stay where they are on the screen. */
    async holdRows(change: () => void): Promise<void> {
      const { scroller } = page
      const seen = scroller?.scrollTop ? rowsInSight(scroller) : []
      const places = seen.map((row) => ({ name: row.dataset.row!, top: row.getBoundingClientRect().top }))
      change()
      await nextTick()
      for (const { name, top } of places) {
        const row = scroller!.querySelector(`[data-row="${CSS.escape(name)}"]`)
        if (row) return scroller!.scrollBy({ top: row.getBoundingClientRect().top - top, behavior: 'instant' })
      }
    },
    /** Whether the user still looks at it. */
    isShown: () => page === topPage.value,
    navigateTo: own(navigateTo),
    redirectTo: own(redirectTo),
    reLaunch: own(reLaunch),
    switchTab: own(switchTab),
    navigateBack: own(navigateBack),
    /** The user goes back. What he has typed is there when he returns, unless he is asked on the way. */
    async goBack(leave: () => unknown): Promise<void> {
      page.keepsTyped = true
      try {
        await leave()
      } finally {
        page.keepsTyped = false
      }
    },
    /** The user has left it as it was, to return to it. */
    keepsTyped: () => page.keepsTyped,
    openPage: own(openPage),
    /** Opens a page that answers. Nothing comes back when the user returns without an answer. */
    ask: <Answer>(address: string, query?: QueryInput, given?: unknown) =>
      asPage(page, () => askPage(address, query, given)) as Promise<Answer | undefined>,
    /** What the page that asks has handed over. A reload loses it. */
    given: page.given,
    /** Closes the page; the one that has asked gets the answer. */
    answer: own((answer: unknown) => {
      page.answer = answer
      return navigateBack()
    }),
    /** A dialog over the page, to be opened by what it exposes; none once the page has closed. */
    async dialog<Part extends abstract new (...args: never) => unknown>(
      part: Part,
      props?: object,
    ): Promise<InstanceType<Part> | undefined> {
      if (!page.dialogs.has(part as unknown as Component)) page.dialogs.set(part as unknown as Component, { props })
      await nextTick()
      return page.dialogs.get(part as unknown as Component)?.drawn as InstanceType<Part> | undefined
    },
    setStorage: ((key, value) => {
      if (!page.closed) setStorage(key, value)
    }) as typeof setStorage,
  }
}
