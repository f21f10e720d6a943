import { onScopeDispose } from 'vue'
import { emitEvent, getStorage, onEvent, onShow, setStorage, showModal, showToast, usePage } from '@/host'
import { whoIsSignedIn } from '@/utils/session'
import { Refused } from '@/utils/submit'
import type { Id } from '@/utils/values'
import { RequestFailed, unlessRefused } from './requst'

/*
 * What must not happen twice. A lost answer tells nothing of the request, so each try is noted before it is sent, and
 * the laboratory is asked for the very thing that it makes: right after the loss, and before the next try.
 */

declare module '@/host/storage' {
  interface StorageKeys {
    /** Tries that nobody has answered yet, by account, clinic and subject. Nobody can read in them what was typed. */
    tries: Record<string, Try | undefined>
  }
}

interface Try {
  at: number
  wish: string
  /** Ids of the things that were there before it, if the laboratory has told them. */
  before?: Id[]
}

interface Sending<Made extends { id: Id }, Sent> {
  /** What the user may change before he tries again. It reads the same after a reload. */
  wish?: unknown
  /** What the laboratory holds of the things that this request makes. */
  look: () => Promise<Made[]>
  /** Which of them this wish can have made; where others make the like, and it may change before the next try. */
  isOurs?: (thing: Made) => boolean
  send: () => Promise<Sent>
  /** Saves this wish into what an earlier one has made; without it the user is asked whether to send again. */
  edit?: (made: Made) => Promise<unknown>
  /** The laboratory takes it only once, so that another wish comes too late. */
  isFinal?: boolean
  /** The message after it; without one the user sees by himself where he is led. */
  done?: string
}

/** Later the same wish is a new one. */
const DAY = 24 * 3600_000

/** So long, in ms, a request may take to arrive; and once the line has broken, the laboratory to go through with it. */
const ON_ITS_WAY = 30_000
const AFTER_LOSS = 5000
/** Between two looks for it. */
const PAUSE = 2500

const sendsAgain = (why: string) =>
  showModal({ content: `${why}，是否再次提交？`, cancelText: '不提交', confirmText: '再次提交' })

const CHANGED = 'changed'

const running = new Map<string, Promise<unknown>>()

/**
 * For tries that have ended in this app, by their time: until when they may still arrive at the laboratory. It isn't
 * noted with the try, since a page that is being left loses its requests as if the line had broken.
 */
const ends = new Map<number, number>()

const isUnanswered = (error: unknown) => error instanceof RequestFailed && error.code === undefined

const notes = (): Record<string, Try | undefined> =>
  Object.fromEntries(Object.entries(getStorage('tries') ?? {}).filter(([, one]) => one && Date.now() - one.at < DAY))

/** A note holds until an answer has come, whatever happens to page and app. */
const note = (key: string, one?: Try) => setStorage('tries', { ...notes(), [key]: one })

/** A mark by which texts are told apart, and from which nobody can read them. */
function digest(text = ''): string {
  let hash = 0
  for (let at = 0; at < text.length; at++) hash = Math.imul(hash ^ text.charCodeAt(at), 16777619)
  return hash.toString(36)
}

const tellOfLook = () => showToast('正在确认上次是否已提交…', { duration: 2 * PAUSE })

/** What the pages show may have changed. */
export const changed = (): void => emitEvent(CHANGED)

/**
 * Sends a wish once; returns what it has made, or its answer. Wishes whose results `look` can't tell apart have one
 * `subject`. What an earlier try has made counts for this one only where the wish is the same.
 */
export async function sendOnce<Made extends { id: Id }, Sent = Made>(
  subject: string,
  { wish, look, isOurs = () => true, send, edit, isFinal, done }: Sending<Made, Sent>,
): Promise<Made | Sent> {
  const who = whoIsSignedIn()
  const key = digest(`${who} ${subject}`)
  const wished = digest(JSON.stringify(wish))
  const findNew = (things: Made[] = [], before?: Id[]) =>
    before && things.find((one) => !before.includes(one.id) && isOurs(one))

  /** Looks for what the last try has made, as long as that may still arrive. */
  async function lookFor(last?: Try): Promise<{ there?: Made[]; earlier?: Made }> {
    // Known before the look: what is answered meanwhile may be missing in it.
    const noted = notes()[key]
    const now = Date.now()
    // One from the future was sent before the phone's clock was set back.
    const mayArrive = noted && noted.at <= now && now < (ends.get(noted.at) ?? noted.at + ON_ITS_WAY)
    // A refusal to tell what is there keeps nobody from sending.
    const there = await unlessRefused(look())
    // Whoever has signed in since has not wished it.
    if (whoIsSignedIn() !== who) throw new Refused()
    const earlier = last && findNew(there, last.before)
    if (earlier || !mayArrive) return { there, earlier }
    tellOfLook()
    await new Promise((resolve) => setTimeout(resolve, PAUSE))
    return lookFor(last)
  }

  /** Returns whether what the last try has made is enough. */
  async function settle(earlier: Made, last: Try): Promise<boolean> {
    const isSame = last.wish === wished
    if (!isSame && isFinal) {
      showToast('上次已提交成功，本次修改未生效')
      return true
    }
    if (!isSame && !edit) return !(await sendsAgain('上次已提交成功，本次内容有变化'))
    if (!isSame) await edit!(earlier)
    last.wish = wished
    if (done) showToast(isSame ? '上次已提交成功，本次未重复提交' : done)
    return true
  }

  /** An answer removes the note, unless somebody waits for this try: he looks for what it has made. */
  function answered(one: Try): void {
    ends.set(one.at, 0)
    note(key, running.get(key) === mine ? undefined : one)
  }

  async function attempt(): Promise<Made | Sent> {
    const last = notes()[key]
    const { there, earlier } = await lookFor(last)
    // Another tab has begun to send while this one looked.
    const newest = notes()[key]
    if (!earlier && newest && newest.at !== last?.at) return attempt()
    if (last && earlier && (await settle(earlier, last))) {
      answered(last)
      return earlier
    }
    // Without both looks nobody can tell whether the last try has arrived. What can still be edited does no harm twice.
    const isUnknown = last && !earlier && !(last.before && there)
    if (isUnknown && !isFinal && !edit && !(await sendsAgain('上次可能已提交成功'))) throw new Refused()
    const one = { at: Date.now(), wish: wished, before: there?.map(({ id }) => id) }
    note(key, one)
    let made: Made | Sent | undefined
    try {
      made = await send()
    } catch (error) {
      made = findNew(await look().catch(() => []), one.before)
      if (!made) {
        if (isUnanswered(error)) ends.set(one.at, Date.now() + AFTER_LOSS)
        else note(key)
        throw error
      }
    }
    answered(one)
    // Also to who has left the page.
    if (done) showToast(done)
    return made
  }

  if (running.has(key)) tellOfLook()
  const mine = Promise.resolve(running.get(key)).then(attempt, attempt)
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
