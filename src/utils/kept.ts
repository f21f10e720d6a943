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
import type { Id } from '@/utils/values'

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
  /** When it was stored, in ms. */
  time: number
}

/** A week, in ms: what was typed on Friday is there on Monday. */
const LONGEST = 7 * 24 * 3600_000

interface Keeper {
  /** Where it stores. */
  key: string
  /** Stores what it holds at the moment; gone with its part of the page. */
  store?: () => void
  /** Drops what has been sent. */
  sent: () => void
}

/** By page. */
const keepers = new WeakMap<object, Set<Keeper>>()

/** Returns a function that stores at once all that the page keeps: for changes that come while the page is hidden. */
export function useKeepNow(): () => void {
  const page = useOwnPage()
  return () => {
    try {
      if (page) for (const { store } of keepers.get(page) ?? []) store?.()
    } catch (error) {
      // Photos are sent on a full phone too.
      reportError(error)
    }
  }
}

/** Keys in use: where one address is open twice, what is stored belongs to the page below. */
const held = new Set<string>()

/** What every page that was ever opened has left would fill the phone. */
function keptLately(): Record<string, Kept | undefined> {
  const all = Object.entries(getStorage('kept') ?? {})
  return Object.fromEntries(all.filter(([, entry]) => entry && entry.time > Date.now() - LONGEST))
}

/** A full phone has no room for an empty record either. */
const write = (all: Record<string, Kept | undefined>) =>
  setStorage('kept', Object.values(all).some(Boolean) ? all : undefined)

function forget(isGone: (key: string, value: unknown) => boolean): void {
  const others = Object.entries(keptLately()).filter(([key, entry]) => !isGone(key, entry!.value))
  write(Object.fromEntries(others))
}

const isOfNewCase = (key: string) => !/[?&]orderId=/.test(key)

/** Drops what a closed page has kept for a new case, since another one begins. What was typed for an order stays. */
export const forgetNewCase = (): void => forget((key) => isOfNewCase(key) && !held.has(key))

/** Drops the number of a case that has been sent, or the address of a new one would open it. */
export const forgetSentCase = (orderId: string): void =>
  forget((key, value) => isOfNewCase(key) && (value as { orderId?: string } | undefined)?.orderId === orderId)

/** Drops what the page held last time, for this order or any, which a reload on a page above it may have left behind. */
export const forgetKept = (route: string, orderId?: Id): void =>
  forget((key) => {
    const [path, query] = key.split(' ')[0].split('?')
    return path === route && (orderId === undefined || new URLSearchParams(query).get('orderId') === String(orderId))
  })

/** Drops what a page held that was left while it was being sent. */
export function forgetSent(page: object): void {
  for (const { sent } of keepers.get(page) ?? []) sent()
}

/**
 * Keeps what is typed but not saved when the page is thrown away: by a reload, a phone that runs out of memory, an
 * expired sign-in, or a way back on which nobody was asked. Returns what was kept, to the same account and clinic only.
 * It is stored under the page's address; `subject` replaces the query in it. `holdsMore` tells whether something waits
 * on when the page was left while it was being sent.
 */
export function useKept<Value>(
  name: string,
  current: () => Value,
  subject?: () => QueryInput | undefined,
  holdsMore = () => false,
): Value | undefined {
  const page = usePage()
  const keyNow = () => `${buildAddress(page.route, subject?.() ?? page.query)} ${name}`
  const owner = whoIsSignedIn()
  const now = (): Kept => ({ owner, value: current(), time: Date.now() })
  const own: Keeper = { key: keyNow(), store: keepCurrent, sent }
  let isFirst = !held.has(own.key)
  const left = isFirst ? keptLately()[own.key] : undefined
  held.add(own.key)

  /** Pages that close after somebody has signed out leave nothing of him. */
  function keep(entry?: Kept, key = own.key): void {
    if (whoIsSignedIn() === owner) write({ ...keptLately(), [key]: entry })
  }
  function sent(): void {
    keep()
    // The subject may have got its number by it.
    if (holdsMore()) keep(now(), keyNow())
  }
  const release = () => isFirst && held.delete(own.key)

  function keepCurrent(): void {
    if (keyNow() !== own.key) {
      keep()
      release()
      own.key = keyNow()
      isFirst = !held.has(own.key)
      held.add(own.key)
    }
    keep(now())
  }

  function end(): void {
    delete own.store
    // An expired sign-in closes the page too, but then the user has not left it.
    if (getStorage('token') && !page.keepsTyped()) keep()
    else keepCurrent()
    release()
  }

  const ofPage = keepers.get(useOwnPage()!) ?? new Set()
  keepers.set(useOwnPage()!, ofPage.add(own))
  onShow(keepCurrent)
  onHide(keepCurrent)
  onUnload(end)
  // A part of the page may end before it.
  onScopeDispose(() => {
    if (!own.store) return
    end()
    ofPage.delete(own)
  })

  return left && left.owner === owner ? (left.value as Value) : undefined
}
