import { onScopeDispose } from 'vue'
import {
  type QueryInput,
  buildAddress,
  getStorage,
  onHide,
  onShow,
  onUnload,
  setStorage,
  useOwnPage,
  usePage,
} from '@/host'
import { whoIsSignedIn } from '@/utils/session'

declare module '@/host/storage' {
  interface StorageKeys {
    /** Of the open pages, by address and name. */
    kept: Record<string, Kept | undefined>
  }
}

interface Kept {
  /** Account and clinic that it belongs to. */
  owner: string | undefined
  value: unknown
}

/** What keeps the parts of each open page. */
const keepers = new WeakMap<object, Set<() => void>>()

/** For what changes while nobody looks at the page: returns a way to keep all that it holds at once. */
export function useKeepNow(): () => void {
  const page = useOwnPage()
  return () => {
    try {
      if (page) for (const keep of keepers.get(page) ?? []) keep()
    } catch (error) {
      // Photos are sent on a full phone too.
      reportError(error)
    }
  }
}

/** A page that still lies below needs its own. */
const held = new Set<string>()

function forget(isGone: (key: string) => boolean): void {
  const others = Object.entries(getStorage('kept') ?? {}).filter(([key]) => !isGone(key))
  setStorage('kept', Object.fromEntries(others))
}

/** For a case that begins anew. What was typed for an order that exists waits for that order. */
export const forgetNewCase = (): void => forget((key) => !/[?&]orderId=/.test(key))

/** For a page that begins anew: a reload on a page above it may have left what it held the last time. */
export const forgetKept = (route: string): void => forget((key) => key.split(/[ ?]/)[0] === route)

/** For a page whose user may have left before the answer: what was sent does not wait for him. */
export const forgetSent = ({ route, query }: { route: string; query: QueryInput }): void =>
  forget((key) => key.startsWith(`${buildAddress(route, query)} `))

/**
 * Keeps what a page holds unsaved through what throws the page away: a reload, a phone that runs out of memory, a
 * sign-in that has expired, and the way back where nobody has asked what shall become of it. Returns what was kept,
 * for the same account and clinic only. `subject` tells what it belongs to where that is more, or less, than the page's
 * address says.
 */
export function useKept<Value>(
  name: string,
  current: () => Value,
  subject?: () => QueryInput | undefined,
): Value | undefined {
  const page = usePage()
  const keyNow = () => `${buildAddress(page.route, subject?.() ?? page.query)} ${name}`
  let key = keyNow()
  const owner = whoIsSignedIn()
  let isFirst = !held.has(key)
  const left = isFirst ? getStorage('kept')?.[key] : undefined
  held.add(key)

  /** Pages that close after somebody has signed out leave nothing of him. */
  function keep(entry?: Kept): void {
    if (whoIsSignedIn() === owner) setStorage('kept', { ...getStorage('kept'), [key]: entry })
  }
  const release = () => isFirst && held.delete(key)

  function keepCurrent(): void {
    if (keyNow() !== key) {
      keep()
      release()
      key = keyNow()
      isFirst = !held.has(key)
      held.add(key)
    }
    keep({ owner, value: current() })
  }

  const ofPage = keepers.get(useOwnPage()!) ?? new Set()
  keepers.set(useOwnPage()!, ofPage.add(keepCurrent))
  const end = () => ofPage.delete(keepCurrent)
  onScopeDispose(end)

  onShow(keepCurrent)
  onHide(keepCurrent)
  onUnload(() => {
    end()
    // Nobody has left the page where the sign-in has expired.
    if (getStorage('token') && !page.waits()) keep()
    else keepCurrent()
    release()
  })

  return left && left.owner === owner ? (left.value as Value) : undefined
}
