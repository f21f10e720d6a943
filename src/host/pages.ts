import {
  type Component,
  type InjectionKey,
  computed,
  hasInjectionContext,
  inject,
  onScopeDispose,
  shallowReactive,
  shallowRef,
} from 'vue'
import type { Address, Query } from './address'

/** Window options of one page. */
export interface PageOptions {
  /** The page stands behind an item of the tab bar. */
  tab?: boolean
  /** Pulling the page down calls its onPullDownRefresh. */
  pullDown?: boolean
  background?: string
}

interface PageHooks {
  load: (query: Query) => unknown
  show: () => unknown
  ready: () => unknown
  hide: () => unknown
  unload: () => unknown
  pullDownRefresh: () => unknown
  reachBottom: () => unknown
  pageScroll: (offset: number) => unknown
  /** Returns true to keep the page open. */
  backPress: () => boolean | void
}

interface Dialog {
  props?: object
  drawn?: unknown
}

/** One failing hook must not stop the page change that it belongs to. */
function call<Args extends unknown[]>(hook: (...args: Args) => unknown, ...args: Args): unknown {
  try {
    return hook(...args)
  } catch (error) {
    reportError(error)
  }
}

/** One live page. The same route may be open twice, so pages are told apart by id. */
export class Page implements Address {
  private static lastId = 0
  readonly id = ++Page.lastId
  readonly hooks: { [name in keyof PageHooks]?: PageHooks[name][] } = {}
  readonly refreshing = shallowRef(false)
  /** What the user has sent from it, as long as it runs. */
  readonly running = shallowReactive(new Set<symbol>())
  /** Drawn over it, each since it was first asked for. */
  readonly dialogs = shallowReactive(new Map<Component, Dialog>())
  /** The user is on his way back from it, unasked: what he has typed waits for him. */
  keepsTyped = false
  scroller?: HTMLElement
  /** Something else than the page below has opened it, such as a notice: there the user goes on when he comes back. */
  between = false
  /** The page below waits for its answer. */
  isAsked = false
  /** From the page that has asked this one. */
  given: unknown
  /** For the page that has asked this one. */
  answer: unknown
  /** It has left for good, its last hooks done. */
  closed = false
  private started = false
  private shown = false

  constructor(
    readonly route: string,
    readonly query: Query,
    /** With leading slash and query, as it stands in the address line. */
    public fullPath: string,
    readonly options: PageOptions,
    readonly component: Component,
  ) {}

  run<Name extends keyof PageHooks>(name: Name, ...args: Parameters<PageHooks[Name]>): unknown[] {
    return (this.hooks[name] ?? []).map((hook) => call(hook as (...args: unknown[]) => unknown, ...args))
  }

  /** Asks who came last first: what lies on top closes before the page does. */
  staysOpen(): boolean {
    return [...(this.hooks.backPress ?? [])].reverse().some((hook) => call(hook) === true)
  }

  /** Called when the page's set-up is done and nothing is drawn yet. */
  start(): void {
    this.run('load', this.query)
    this.started = true
    if (topPage.value === this) this.show()
  }

  show(): void {
    if (!this.started || this.shown) return
    this.shown = true
    this.run('show')
  }

  hide(): void {
    if (!this.shown) return
    this.shown = false
    this.run('hide')
  }
}

/** The open pages, the visible one last. A tab page can only be the first. */
export const stack = shallowReactive<Page[]>([])

/** Tab pages stay alive while another tab is open. */
export const tabPages = shallowReactive(new Map<string, Page>())

export const topPage = computed<Page | undefined>(() => stack[stack.length - 1])

export const livePages = computed(() => [...tabPages.values(), ...stack.filter((page) => !page.options.tab)])

/** The browser has shown the way back itself: nothing is left to move. */
export const swipedBack = shallowRef(false)

export const pageKey: InjectionKey<Page> = Symbol('page')

function useHook<Name extends keyof PageHooks>(name: Name, hook: PageHooks[Name]): void {
  const page = inject(pageKey)
  if (!page) throw new Error(`${name} hook outside a page`)
  const hooks: unknown[] = (page.hooks[name] ??= [])
  hooks.push(hook)
  onScopeDispose(() => hooks.splice(hooks.indexOf(hook), 1))
}

/*
 * Hooks of a page, called in its set-up or in that of its parts and composables.
 * Order: load, show, ready; on the way out hide, unload. A part gets them while it is there.
 */
export const onLoad = (hook: PageHooks['load']) => useHook('load', hook)
/** Also runs when the user comes back from a page above, from another tab or to the app. */
export const onShow = (hook: PageHooks['show']) => useHook('show', hook)
export const onReady = (hook: PageHooks['ready']) => useHook('ready', hook)
export const onHide = (hook: PageHooks['hide']) => useHook('hide', hook)
export const onUnload = (hook: PageHooks['unload']) => useHook('unload', hook)
export const onPullDownRefresh = (hook: PageHooks['pullDownRefresh']) => useHook('pullDownRefresh', hook)
export const onReachBottom = (hook: PageHooks['reachBottom']) => useHook('reachBottom', hook)
export const onPageScroll = (hook: PageHooks['pageScroll']) => useHook('pageScroll', hook)
export const onBackPress = (hook: PageHooks['backPress']) => useHook('backPress', hook)

/** The page of whoever asks, if he belongs to one. */
export const useOwnPage = (): Page | undefined => (hasInjectionContext() ? inject(pageKey, undefined) : undefined)

/** Whether the visible page waits for the answer to something that the user has sent. */
export const isSending = (): boolean => Boolean(topPage.value?.running.size)

/** What was typed on the visible page goes with it: the user was asked, or it has been sent. */
export function dropTyped(): void {
  if (topPage.value) topPage.value.keepsTyped = false
}

/** Ends the pull-down mark of every page. */
export function stopPullDownRefresh(): void {
  for (const page of livePages.value) page.refreshing.value = false
}

export interface OpenPage extends Address {
  fullPath: string
  between?: boolean
  isAsked?: boolean
}

export function getCurrentPages(): OpenPage[] {
  return stack.map(({ route, query, fullPath, between, isAsked }) => ({ route, query, fullPath, between, isAsked }))
}
