import { onScopeDispose } from 'vue'
import { emitEvent, getStorage, onEvent, onShow, setStorage, showToast, usePage } from '@/host'
import { whoIsSignedIn } from '@/utils/session'
import type { Id } from '@/utils/values'
import { RequestFailed } from './requst'

/*
 * What must not happen twice. A lost answer tells nothing of the request, so each try is noted before it is sent, and
 * the laboratory is asked for the very thing that it makes: right after the loss, and before the next try.
 */

declare module '@/host/storage' {
  interface StorageKeys {
    /** Tries that nobody has answered yet, by account, clinic and subject. */
    tries: Record<string, Try | undefined>
  }
}

interface Try {
  at: number
  /** Ids of the things that were there before it. */
  before: Id[]
}

interface Sending<Made extends { id: Id }, Sent> {
  /** What the laboratory holds of the things that this request makes. */
  look: () => Promise<Made[]>
  /** Which of them this wish can have made; where others make the like, and it may change before the next try. */
  isOurs?: (thing: Made) => boolean
  send: () => Promise<Sent>
  /** The message after it; without one the user sees by himself where he is led. */
  done?: string
}

/** Later the same wish is a new one. */
const DAY = 24 * 3600_000

const CHANGED = 'changed'

const running = new Map<string, Promise<unknown>>()

const isUnanswered = (error: unknown) => error instanceof RequestFailed && error.code === undefined

const isFresh = ({ at }: Try) => Date.now() - at < DAY

/** A note holds until an answer has come, whatever happens to page and app. */
function note(key: string, before?: Id[]): void {
  const others = Object.entries(getStorage('tries') ?? {}).filter(([name, one]) => name !== key && one && isFresh(one))
  setStorage('tries', { ...Object.fromEntries(others), [key]: before && { at: Date.now(), before } })
}

/** What the pages show may have changed. */
export const changed = (): void => emitEvent(CHANGED)

/** Sends what is the same by its `subject` once; returns what it has made, or its answer. */
export async function sendOnce<Made extends { id: Id }, Sent = Made>(
  subject: string,
  { look, isOurs = () => true, send, done }: Sending<Made, Sent>,
): Promise<Made | Sent> {
  const key = `${whoIsSignedIn()} ${subject}`
  const findNew = (things: Made[], before: Id[]) => things.find((one) => !before.includes(one.id) && isOurs(one))

  function takeEarlier<Earlier>(made: Earlier): Earlier {
    if (done) showToast('上次已提交成功，本次未重复提交')
    return made
  }

  async function attempt(): Promise<Made | Sent> {
    const there = await look()
    const tried = getStorage('tries')?.[key]
    const earlier = tried && isFresh(tried) ? findNew(there, tried.before) : undefined
    if (earlier) {
      note(key)
      return takeEarlier(earlier)
    }
    const before = there.map(({ id }) => id)
    note(key, before)
    let made: Made | Sent | undefined
    try {
      made = await send()
    } catch (error) {
      made = findNew(await look().catch(() => []), before)
      if (!made && !isUnanswered(error)) note(key)
      if (!made) throw error
    }
    note(key)
    // Also to who has left the page.
    if (done) showToast(done)
    return made
  }

  const first = running.get(key) as Promise<Made | Sent> | undefined
  const mine = first ? first.then(takeEarlier, attempt) : attempt()
  running.set(key, mine)
  try {
    return await mine
  } finally {
    if (running.get(key) === mine) running.delete(key)
    changed()
  }
}

/**
 * Loads a page anew after each try: at once, or when the user comes back to it. What also changes without this app is
 * loaded at `everyShow`.
 */
export function useFresh(refresh: () => unknown, { everyShow = false } = {}): void {
  const page = usePage()
  let isStale = false

  function update(): void {
    if (!isStale || !page.isShown()) return
    isStale = false
    void refresh()
  }

  onScopeDispose(
    onEvent(CHANGED, () => {
      isStale = true
      update()
    }),
  )
  onShow(() => {
    isStale ||= everyShow
    update()
  })
}
