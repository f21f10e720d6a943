/*
 * The browser's history under the page stack. Every entry of the app is numbered. Entry 0 lies below the first page,
 * so that the app hears of a "back" on it.
 */

interface Entry {
  position: number
  /** That a page in a frame had added to it when the app went on from there. */
  steps?: number
  /** That the app went on to it long after a tap. An iPhone's way back from there passes over the page below, too. */
  untapped?: boolean
}

let here = 0
let untapped = false
let shown = ''
/** The history's length without the steps that a page in a frame has added to that entry. */
let length = 0
let travel: { end: () => void } | undefined

/** The number of the entry that the browser stands on. */
export function historyPosition(): number {
  return here
}

/** What stands in the address line: a route with its query. */
export function shownAddress(): string {
  return location.hash.slice(1)
}

function standOn(entry: Entry): void {
  here = entry.position
  untapped = Boolean(entry.untapped)
  shown = shownAddress()
  length = history.length - (entry.steps ?? 0)
}

export function writeEntry(how: 'push' | 'replace', position: number, address: string): void {
  const entry: Entry = { position, untapped: how === 'push' ? !navigator.userActivation?.isActive : untapped }
  const steps = stepsInFrame()
  // On an iPhone such a step has no number: the way back to it would count as an address that was typed.
  if (how === 'push' && steps) history.replaceState({ position: here, steps, untapped } satisfies Entry, '')
  if (how === 'push') history.pushState(entry, '', `#${address}`)
  else history.replaceState(entry, '', `#${address}`)
  standOn(entry)
}

/**
 * The browser's own entry so many steps away. A page in a frame adds steps of its own to the history, which these pass
 * over. Not every browser tells.
 */
const entryAt = (distance: number) =>
  window.navigation?.entries()[(window.navigation.currentEntry?.index ?? 0) + distance]

/** How many steps a page in a frame has added to the entry on which the app stands. */
export const stepsInFrame = () => Math.max(history.length - length, 0)

function go(distance: number): void {
  const entry = entryAt(distance)
  if (!entry) {
    const steps = stepsInFrame()
    // A frame may have gone back by itself: too long a way ends on entry 0, from where the travel goes on.
    return history.go(steps && distance < 0 ? Math.max(distance - steps, -here) : distance)
  }
  // An interrupted step is told by where the history stands, not by these.
  const { committed, finished } = window.navigation!.traverseTo(entry.key)
  for (const end of [committed, finished]) end?.catch(() => undefined)
}

function tryTravel(to: number, patience: number): Promise<void> {
  return new Promise((resolve) => {
    // A way that the browser can't go is answered by silence.
    const timer = setTimeout(() => travel?.end(), patience)
    travel = {
      end() {
        clearTimeout(timer)
        travel = undefined
        resolve()
      },
    }
    go(to - here)
  })
}

/** Of a long way the browser keeps only the last entries. */
const isGone = (position: number) => Boolean(window.navigation) && !entryAt(position - here)

export async function travelTo(position: number): Promise<void> {
  // An address that is typed meanwhile ends the travel.
  for (let tries = 0; here !== position && tries < 3 && !isGone(position); tries++) await tryTravel(position, 1000)
}

/** Goes to what lay before the app. Where nothing did, the app stays. */
export function leaveHistory(): Promise<void> {
  return tryTravel(-1, 500)
}

/** Notes where the browser has gone to; returns the address when one was typed or tapped. */
function readEntry(entry: Entry | null): string | undefined {
  if (entry) {
    standOn(entry)
    return undefined
  }
  // The address that is shown already takes the place of its own entry; any other gets one above.
  const address = shownAddress()
  const opened = address !== shown
  writeEntry('replace', opened ? here + 1 : here, address)
  return opened ? address : undefined
}

/**
 * Reports every move that the user makes, and whether the browser has shown it already, as a swipe from the edge does.
 * Begins at the entry that a reload has left.
 */
export function watchHistory(moved: (typed: string | undefined, swiped: boolean) => void): void {
  const entry = history.state as Entry | null
  if (entry?.position) {
    standOn(entry)
  } else {
    writeEntry('replace', 0, shownAddress())
    writeEntry('push', 1, shownAddress())
  }
  // After steps inside a frame `history.state` may be that of another entry.
  window.addEventListener('popstate', ({ state, hasUAVisualTransition }) => {
    const below = untapped ? here - 1 : 0
    const typed = readEntry(state)
    if (typed === undefined && travel) travel.end()
    else if (typed === undefined && here < below) go(below - here)
    else moved(typed, hasUAVisualTransition)
  })
}
