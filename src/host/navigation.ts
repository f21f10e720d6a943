import { until } from '@vueuse/core'
import { type Component, nextTick } from 'vue'
import { type QueryInput, buildAddress, parseAddress } from './address'
import { closePageLayers, modals, showToast } from './feedback'
import {
  historyPosition,
  leaveHistory,
  shownAddress,
  stepsInFrame,
  travelTo,
  watchHistory,
  writeEntry,
} from './history'
import { loadPageCode } from './pageCode'
import { type PageOptions, Page, stack, swipedBack, tabPages, topPage } from './pages'
import { showTabBar } from './tabBar'

export interface PageList {
  [route: string]: PageOptions
}

interface NavigationSetup {
  pages: PageList
  home: string
  component: (route: string) => Promise<Component>
}

/** The page could not be opened, or was left before it had come; the stack is as it was. */
export class NavigationFailed extends Error {
  override name = 'NavigationFailed'
}

let setup: NavigationSetup
/** Position of the first page of the stack in the history; each further page has the next one. */
let base = 1
const top = () => base + stack.length - 1

let queue: Promise<unknown> = Promise.resolve()
let newest: { name: string; page?: Page; done: Promise<void> } | undefined

/** Page changes run one after the other. */
function inTurn(change: () => Promise<void>): Promise<void> {
  const done = queue.then(change)
  queue = done.catch(() => undefined)
  return done
}

/** The page that asks for a change; the app itself may ask at any time. */
let asking: Page | undefined

/** What a page asks for is done only while it is the one that the user sees. */
export function asPage<Result>(page: Page, go: () => Promise<Result>): Promise<Result | undefined> {
  if (page !== topPage.value) return Promise.resolve(undefined)
  asking = page
  try {
    return go()
  } finally {
    asking = undefined
  }
}

/**
 * A change that is asked for again before it has come, as by a double tap, happens once. What another page has asked
 * for may never come.
 */
function once(name: string, change: () => Promise<void>): Promise<void> {
  const page = asking
  if (newest?.name === name && (!newest.page || newest.page === page)) return newest.done
  const mine = { name, page, done: inTurn(async () => (page && page !== topPage.value ? undefined : change())) }
  newest = mine
  void queue.then(() => newest === mine && (newest = undefined))
  return mine.done
}

let opening = new AbortController()

/** Whoever leaves a page also leaves what was still to open from it. */
function giveUpOpening(): void {
  opening.abort('left before it had come')
  opening = new AbortController()
}

interface Wanted {
  /** Only tab pages, or only others. */
  tab?: boolean
  /** Gives the page up while it loads. */
  signal?: AbortSignal
}

async function createPage(fullPath: string, { tab, signal }: Wanted = {}): Promise<Page> {
  const { route, query } = parseAddress(fullPath)
  const options = setup.pages[route]
  if (!options) {
    // The back-end may know pages that are newer than this version.
    showToast('请重新打开应用后查看')
    throw new NavigationFailed(`no such page: ${route}`)
  }
  if (tab !== undefined && tab !== Boolean(options.tab))
    throw new NavigationFailed(`${route} is ${tab ? 'no' : 'a'} tab page`)
  try {
    const component = await loadPageCode(() => setup.component(route), signal)
    return new Page(route, query, fullPath, options, component)
  } catch (cause) {
    if (cause instanceof NavigationFailed) throw cause
    throw new NavigationFailed(`${route} did not load`, { cause })
  }
}

function unload(page: Page): void {
  page.hide()
  page.run('unload')
  page.closed = true
}

/** Takes pages off the stack, the top one first; a tab page stays alive. */
function closeDownTo(length: number): void {
  while (stack.length > length) {
    const page = stack.pop()!
    if (page.options.tab) page.hide()
    else unload(page)
  }
}

async function cover(page: Page, how: 'push' | 'replace'): Promise<void> {
  topPage.value?.hide()
  stack.push(page)
  writeEntry(how, top(), page.fullPath)
  await nextTick()
}

function openAbove(address: string, query?: QueryInput, prepare?: (page: Page) => void): Promise<void> {
  const { signal } = opening
  const fullPath = buildAddress(address, query)
  return once(`navigate ${fullPath}`, async () => {
    const page = await createPage(fullPath, { tab: false, signal })
    prepare?.(page)
    await cover(page, 'push')
  })
}

/** Opens a page above the visible one, which stays alive. */
export const navigateTo = (address: string, query?: QueryInput): Promise<void> => openAbove(address, query)

/** Opens a page that came between: whatever the user was doing waits below, until he goes back to it. */
export const openBetween = (address: string): Promise<void> =>
  openAbove(address, undefined, (page) => (page.between = true))

/** How many pages have come between the user and what he was doing. */
export function pagesBetween(): number {
  const place = stack.findLastIndex(({ between }) => between)
  return place > 0 ? stack.length - place : 0
}

/** Opens a page above the visible one, hands it what it needs to know, and waits until it has closed. */
export async function askPage(address: string, query?: QueryInput, given?: unknown): Promise<unknown> {
  // The second of two taps opens no page and gets no answer, so that the first one's is acted on once.
  let answer: Promise<unknown> | undefined
  await openAbove(address, query, (page) => {
    page.given = given
    page.isAsked = true
    answer = new Promise((resolve) => (page.hooks.unload = [() => resolve(page.answer)]))
  })
  return answer
}

/** Opens a page in place of the visible one, which has unloaded before the new one loads; or of the last `count`. */
export function redirectTo(address: string, query?: QueryInput, count = 1): Promise<void> {
  const { signal } = opening
  const fullPath = buildAddress(address, query)
  return once(`redirect ${fullPath}`, async () => {
    const page = await createPage(fullPath, { tab: false, signal })
    if (count > 1) {
      await travelTo(top() - count + 1)
      closeDownTo(stack.length - count + 1)
    }
    const place = top()
    // They go with their page; else each would take the user a "back" that does nothing.
    if (stepsInFrame()) await travelTo(place - 1)
    const old = stack.pop()
    if (old) {
      page.between = old.between
      unload(old)
      tabPages.delete(old.route)
    }
    await cover(page, historyPosition() < place ? 'push' : 'replace')
  })
}

/** Closes everything, the tab pages too, and opens one page. */
export function reLaunch(address: string, query?: QueryInput): Promise<void> {
  if (isTabPage(address) && pagesBetween()) return navigateBack(pagesBetween())
  giveUpOpening()
  const fullPath = buildAddress(address, query)
  return once(`relaunch ${fullPath}`, async () => {
    const page = await createPage(fullPath)
    await travelTo(base)
    closeDownTo(0)
    for (const tab of tabPages.values()) unload(tab)
    tabPages.clear()
    if (page.options.tab) tabPages.set(page.route, page)
    showTabBar()
    await cover(page, 'replace')
  })
}

/**
 * Shows a tab page, as it was left, and closes all others but the tab pages. Where pages have come between, their way
 * back to a tab page leads to what the user was doing.
 */
export function switchTab(address: string): Promise<void> {
  if (pagesBetween()) return navigateBack(pagesBetween())
  giveUpOpening()
  const { route } = parseAddress(address)
  return once(`tab ${route}`, () => showTab(route))
}

async function showTab(route: string): Promise<void> {
  const page = tabPages.get(route) ?? (await createPage(`/${route}`, { tab: true }))
  await travelTo(base)
  if (stack[0] === page) {
    closeDownTo(1)
  } else {
    closeDownTo(0)
    tabPages.set(route, page)
    stack.push(page)
  }
  // The browser may have dropped the tab page's own entry.
  writeEntry('replace', base, page.fullPath)
  showTabBar()
  page.show()
  await nextTick()
}

/**
 * Closes pages, but none on which the user was when others came between. On a tab page it does nothing; a page that
 * stands alone leads to the home tab.
 */
export function navigateBack(count = 1): Promise<void> {
  giveUpOpening()
  return once(`back ${count}`, async () => {
    if (stack.length > 1) {
      const length = Math.max(stack.length - Math.min(count, pagesBetween() || count), 1)
      await travelTo(base + length - 1)
      await uncover(length)
    } else if (!topPage.value?.options.tab) {
      await showTab(setup.home)
    }
  })
}

/** What lies over the page closes before it does, and the page may ask something first. */
function isHeldOpen(page: Page | undefined): boolean {
  if (page) page.keepsTyped = true
  const stays = modals.length > 0 || closePageLayers() || Boolean(page?.staysOpen())
  if (page && stays) page.keepsTyped = false
  return stays
}

/** Ends once the user has answered the page, and what follows on it is done. */
async function answered(page: Page): Promise<void> {
  const isBusy = () => page === topPage.value && (modals.length > 0 || page.running.size > 0)
  do {
    await until(isBusy).toBe(false)
    await new Promise((resolve) => setTimeout(resolve))
    await queue
  } while (isBusy())
}

/** More pages and layers than ever lie over each other: a page that never lets go is not asked for ever. */
const MOST = 30

/**
 * Shows a tab page that something else than the open pages asks for. The user leaves these as by the phone's back key,
 * so that he is asked about what he has typed. Where he stays, nothing happens.
 */
export async function leaveForTab(address: string): Promise<void> {
  for (let steps = 0; steps < MOST; steps++) {
    const page = topPage.value
    if (!page || page.options.tab) return switchTab(address)
    const wasAsked = modals.length > 0
    if (!isHeldOpen(page)) {
      // A page that stands alone would lead to the home tab.
      if (stack.length === 1) return switchTab(address).finally(() => (page.keepsTyped = false))
      await navigateBack()
      continue
    }
    const isAsked = !wasAsked && modals.length > 0
    await answered(page)
    if (isAsked && page === topPage.value) return
  }
}

async function uncover(length: number): Promise<void> {
  closeDownTo(length)
  // The browser may have dropped the page's own entry.
  if (historyPosition() !== top()) writeEntry('replace', top(), topPage.value!.fullPath)
  topPage.value?.show()
  await nextTick()
}

/** Neither the address line nor a later sign-in finds the value again. */
export async function dropFromAddress(page: Page, name: string): Promise<void> {
  delete page.query[name]
  page.fullPath = buildAddress(page.fullPath, { [name]: undefined })
  await inTurn(async () => {
    if (page === topPage.value) writeEntry('replace', top(), page.fullPath)
  })
}

/** Opens any address, tab or page, with or without its leading slash. */
export function openPage(
  address: string,
  query?: QueryInput,
  how: 'navigate' | 'redirect' = 'navigate',
): Promise<void> {
  if (isTabPage(address)) return switchTab(address)
  return how === 'redirect' ? redirectTo(address, query) : navigateTo(address, query)
}

/** Fetches the code of pages that are likely to be opened next, once nothing else is going on. */
export function preparePage(...addresses: string[]): void {
  for (const address of addresses) {
    const fetchCode = () => void setup.component(parseAddress(address).route).catch(() => undefined)
    if ('requestIdleCallback' in window) requestIdleCallback(fetchCode)
    else setTimeout(fetchCode, 1000)
  }
}

export function isTabPage(address: string): boolean {
  return Boolean(setup.pages[parseAddress(address).route]?.tab)
}

/** The user has moved in the browser's history, or typed or tapped an address. */
async function follow(typed: string | undefined, swiped: boolean): Promise<void> {
  const position = historyPosition()
  if (typed !== undefined || position > top()) return openEntry(typed ?? shownAddress())
  if (position === top()) return
  if (isHeldOpen(topPage.value)) return travelTo(top())
  if (position >= base) {
    swipedBack.value = swiped
    await uncover(position - base + 1)
    swipedBack.value = false
    return
  }
  if (topPage.value?.options.tab) return leaveApp()
  return showTab(setup.home)
}

async function openEntry(address: string): Promise<void> {
  const { signal } = opening
  const { route } = parseAddress(address)
  if (!route || isTabPage(route)) return showTab(route || setup.home)
  const page = await createPage(buildAddress(address), { signal })
  // A page change that was on its way has left the entry again.
  if (historyPosition() <= top()) return cover(page, 'push')
  await travelTo(top() + 1)
  await cover(page, 'replace')
}

async function leaveApp(): Promise<void> {
  await leaveHistory()
  await travelTo(base)
}

/** Takes over the address line; a reload is a new launch at the address shown. */
export function startNavigation(options: NavigationSetup): void {
  setup = options
  watchHistory((typed, swiped) => {
    giveUpOpening()
    void inTurn(() =>
      follow(typed, swiped).catch(async (error) => {
        await travelTo(top())
        throw error
      }),
    )
  })
  base = historyPosition()
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) topPage.value?.hide()
    else topPage.value?.show()
  })
}
