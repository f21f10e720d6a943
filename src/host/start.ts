import { type App, type Component, createApp } from 'vue'
import PhoneScreen from './PhoneScreen.vue'
import { type Query, parseAddress } from './address'
import { NavigationFailed, type PageList, launchAddress, reLaunch, startNavigation } from './navigation'
import { type TabItem, tabBar } from './tabBar'

export interface LaunchOptions {
  /** Route without its leading slash. */
  path: string
  query: Query
}

export interface PhoneSetup {
  pages: PageList
  home: string
  tabs: TabItem[]
  component: (route: string) => Promise<Component>
  /** Runs once, before the first page loads; it may answer another address to open in its place. */
  launch: (options: LaunchOptions) => string | undefined
}

/** Draws the phone, lets the app launch, and opens the page of the address line. */
export async function startPhone(setup: PhoneSetup, install: (app: App) => void): Promise<void> {
  tabBar.items = setup.tabs
  startNavigation(setup)
  const app = createApp(PhoneScreen)
  install(app)
  app.mount('#app')

  const { route, query } = parseAddress(launchAddress())
  const path = route || setup.home
  const elsewhere = setup.launch({ path, query })
  try {
    await (elsewhere ? reLaunch(elsewhere) : reLaunch(path, query))
  } catch (error) {
    if (!(error instanceof NavigationFailed)) throw error
    await reLaunch(setup.home)
  }
}

/** Begins anew at the home tab, with nothing of this tab's hand-overs left. */
export function restartPhone(): void {
  sessionStorage.clear()
  history.replaceState(null, '', '#/')
  location.reload()
}
