import { type Component, nextTick } from 'vue'
import { type QueryInput, buildAddress, parseAddress } from './address'
import { modals, showToast } from './feedback'
import { Page, type PageOptions, stack, tabPages, topPage } from './pages'
import { showTabBar } from './tabBar'

/*
 * The page stack and the browser's history. Every open page has one history entry, numbered by its place;
 * one more lies below the first page, so that the app hears of a "back" on it.
 */

export interface PageList {
  [route: string]: PageOptions
}

export interface NavigationSetup {
  pages: PageList
  home: string
  component: (route: string) => Promise<Component>
}

/** The page could not be opened; the stack is as it was. */
export class NavigationFailed extends Error {
  override name = 'NavigationFailed'
}

let setup: NavigationSetup
/** History position of the first page of the stack. */
let base = 1

let queue: Promise<unknown> = Promise.resolve()

/** Page changes run one after the other. */
function inTurn<T>(change: () => Promise<T>): Promise<T> {
  const done = queue.then(change)
  queue = done.catch(() => undefined)
  return done
}

async function createPage(address: string, query: QueryInput | undefined, tab: boolean | undefined): Promise<Page> {
  const fullPath = buildAddress(address, query)
  const parsed = parseAddress(fullPath)
  const options = setup.pages[parsed.route]
  if (!options) throw new NavigationFailed(`no such page: ${parsed.route}`)
  if (tab !== undefined && tab !== Boolean(options.tab))
    throw new NavigationFailed(`${parsed.route} is ${tab ? 'no' : 'a'} tab page`)
  try {
    const component = await setup.component(parsed.route)
    return new Page(parsed.route, parsed.query, fullPath, options, component)
  } catch (cause) {
    showToast('页面加载失败，请检查网络后重试')
    throw new NavigationFailed(`${parsed.route} did not load`, { cause })
  }
}

function unload(page: Page): void {
  page.hide()
  page.run('unload')
}

/** Takes pages off the stack, the top one first; a tab page stays alive. */
function closeDownTo(length: number): void {
  while (stack.length > length) {
    const page = stack.pop()!
    if (page.options.tab) page.hide()
    else unload(page)
  }
}

let arrived: (() => void) | undefined

/** A page in a frame adds steps of its own to the history; where the browser can, they are passed over. */
function go(distance: number): void {
  const { navigation } = window
  const entry = navigation?.entries()[(navigation.currentEntry?.index ?? 0) + distance]
  if (!entry) return history.go(distance)
  // An interrupted step is told by where the history stands, not by these.
  const { committed, finished } = navigation.traverseTo(entry.key)
  for (const end of [committed, finished]) end?.catch(() => undefined)
}

function travel(distance: number): Promise<void> {
  if (!distance) return Promise.resolve()
  return new Promise((resolve) => {
    // A distance that the browser can't go is answered by silence.
    const timer = setTimeout(() => arrived?.(), 500)
    arrived = () => {
      clearTimeout(timer)
      arrived = undefined
      resolve()
    }
    go(distance)
  })
}

function writeEntry(how: 'push' | 'replace'): void {
  const state = { position: base + stack.length - 1 }
  const address = `#${topPage.value!.fullPath}`
  if (how === 'push') history.pushState(state, '', address)
  else history.replaceState(state, '', address)
}

/** Opens a page above the visible one, which stays alive. */
export function navigateTo(address: string, query?: QueryInput): Promise<void> {
  return inTurn(async () => {
    const page = await createPage(address, query, false)
    topPage.value?.hide()
    stack.push(page)
    writeEntry('push')
    await nextTick()
  })
}

/** Opens a page in place of the visible one, which has unloaded before the new one loads. */
export function redirectTo(address: string, query?: QueryInput): Promise<void> {
  return inTurn(async () => {
    const page = await createPage(address, query, false)
    const old = stack.pop()
    if (old) {
      unload(old)
      tabPages.delete(old.route)
      await nextTick()
    }
    stack.push(page)
    writeEntry('replace')
    await nextTick()
  })
}

/** Closes everything, the tab pages too, and opens one page. */
export function reLaunch(address: string, query?: QueryInput): Promise<void> {
  return inTurn(async () => {
    const page = await createPage(address, query, undefined)
    const above = stack.length - 1
    closeDownTo(0)
    for (const tab of tabPages.values()) unload(tab)
    tabPages.clear()
    await nextTick()
    await travel(-Math.max(above, 0))
    if (page.options.tab) tabPages.set(page.route, page)
    stack.push(page)
    writeEntry('replace')
    showTabBar()
    await nextTick()
  })
}

/** Shows a tab page, as it was left, and closes all others but the tab pages. */
export function switchTab(address: string): Promise<void> {
  return inTurn(() => showTab(address))
}

async function showTab(address: string, entriesAbove = stack.length - 1): Promise<void> {
  const { route } = parseAddress(address)
  const page = tabPages.get(route) ?? (await createPage(`/${route}`, undefined, true))
  if (topPage.value !== page) {
    closeDownTo(0)
    await nextTick()
    tabPages.set(route, page)
    stack.push(page)
  }
  await travel(-Math.max(entriesAbove, 0))
  writeEntry('replace')
  showTabBar()
  page.show()
  await nextTick()
}

/** Closes pages. On a tab page it does nothing; a page that stands alone leads to the home tab. */
export function navigateBack(count = 1): Promise<void> {
  return inTurn(async () => {
    if (stack.length > 1) {
      const steps = Math.min(count, stack.length - 1)
      await travel(-steps)
      await uncover(stack.length - steps)
    } else if (!topPage.value?.options.tab) {
      await showTab(setup.home)
    }
  })
}

async function uncover(length: number): Promise<void> {
  closeDownTo(length)
  topPage.value?.show()
  await nextTick()
}

/** Opens any address, tab or page, with or without its leading slash. */
export function openPage(
  address: string,
  query?: QueryInput,
  how: 'navigate' | 'redirect' | 'relaunch' = 'navigate',
): Promise<void> {
  if (how === 'relaunch') return reLaunch(address, query)
  if (setup.pages[parseAddress(address).route]?.tab) return switchTab(address)
  return how === 'redirect' ? redirectTo(address, query) : navigateTo(address, query)
}

export function isTabPage(address: string): boolean {
  return Boolean(setup.pages[parseAddress(address).route]?.tab)
}

/** The browser has gone to another entry by itself: back, forward, or an address that was typed or tapped. */
async function follow(position: number | undefined, address: string): Promise<void> {
  const top = base + stack.length - 1
  if (position === undefined || position > top) return openEntry(address, position ?? top + 1, top)
  if (position === top) return
  const kept = modals.length > 0 || topPage.value?.run('backPress').includes(true)
  if (kept) return travel(top - position)
  if (position >= base) return uncover(position - base + 1)
  if (topPage.value?.options.tab) return leaveApp(position)
  base = position
  return showTab(setup.home, 0)
}

async function openEntry(address: string, position: number, top: number): Promise<void> {
  await travel(top + 1 - position)
  try {
    if (isTabPage(address)) return await showTab(address, stack.length)
    const page = await createPage(address, undefined, false)
    topPage.value?.hide()
    stack.push(page)
    writeEntry('replace')
    await nextTick()
  } catch (error) {
    await travel(-1)
    throw error
  }
}

async function leaveApp(position: number): Promise<void> {
  await travel(-(position + 1))
  // Still here: nothing lies before the app, so its page stays.
  await travel(base - position)
}

export function launchAddress(): string {
  return location.hash.slice(1)
}

let started = false

function listen(): void {
  if (started) return
  started = true
  window.addEventListener('popstate', (event) => {
    if (arrived) return arrived()
    // Read now: a page change that is still on its way writes its own address there.
    const address = launchAddress()
    void inTurn(() => follow((event.state as { position?: number } | null)?.position, address))
  })
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) topPage.value?.hide()
    else topPage.value?.show()
  })
}

/** Takes over the address line; a reload is a new launch at the address shown. */
export function startNavigation(options: NavigationSetup): void {
  setup = options
  const state = history.state as { position?: number } | null
  if (state?.position) {
    base = state.position
  } else {
    const address = location.hash || '#/'
    history.replaceState({ position: 0 }, '', address)
    history.pushState({ position: 1 }, '', address)
    base = 1
  }
  listen()
}
