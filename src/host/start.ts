import { type App, type Component, createApp } from 'vue'
import { type Query, parseAddress } from './address'
import { hideToast, showModal } from './feedback'
import { restoreFiles } from './files/localFile'
import { shownAddress } from './history'
import { followKeyboard } from './keyboard'
import { NavigationFailed, type PageList, reLaunch, startNavigation } from './navigation'
import PhoneScreen from './PhoneScreen.vue'
import { StorageFailed } from './storage'
import { type TabItem, tabBar } from './tabBar'
import { guardTaps } from './tap'

export interface LaunchOptions {
  /** Route without its leading slash. */
  path: string
  query: Query
}

interface PhoneSetup {
  pages: PageList
  home: string
  tabs: TabItem[]
  component: (route: string) => Promise<Component>
  /** Runs once, before the first page loads; it may return another address to open in its place. */
  launch: (options: LaunchOptions) => string | undefined
}

/** Longer than this no page waits for the files that an earlier start has kept. */
const PATIENCE = 1000

/** Draws the phone, lets the app launch, and opens the page of the address line. */
export async function startPhone(setup: PhoneSetup, install: (app: App) => void): Promise<void> {
  tabBar.items = setup.tabs
  const restored = Promise.race([restoreFiles(), new Promise((resolve) => setTimeout(resolve, PATIENCE))])
  // Pages wait for them, not the start: an address that is opened meanwhile would get lost.
  const component = async (route: string) => (await Promise.all([setup.component(route), restored]))[0]
  startNavigation({ ...setup, component })
  const app = createApp(PhoneScreen)
  install(app)
  app.mount('#app')
  followKeyboard()
  guardTaps()
  // Without one an iPhone does not show what is pressed.
  document.body.addEventListener('touchstart', () => {}, { passive: true })

  const { route, query } = parseAddress(shownAddress())
  const path = setup.pages[route] ? route : setup.home
  try {
    const elsewhere = setup.launch({ path, query })
    await openFirst(() => (elsewhere ? reLaunch(elsewhere) : reLaunch(path, query)))
  } catch (error) {
    if (!(error instanceof StorageFailed)) throw error
    await showModal({ content: error.message, cancelText: null, confirmText: '重试' })
    location.reload()
  }
}

/** Nothing lies below the first page, so it is asked for until it comes. */
async function openFirst(open: () => Promise<void>): Promise<void> {
  try {
    await open()
  } catch (error) {
    if (!(error instanceof NavigationFailed)) throw error
    hideToast()
    await showModal({ content: '页面加载失败，请检查网络后重试', cancelText: null, confirmText: '重试' })
    await openFirst(open)
  }
}

let isRestarting = false

/** Begins anew at the home tab, with nothing of this tab's hand-overs left. */
export function restartPhone(): void {
  // A second reload on top of the first can crash a browser tab.
  if (isRestarting) return
  isRestarting = true
  sessionStorage.clear()
  history.replaceState(history.state, '', '#/')
  location.reload()
}
