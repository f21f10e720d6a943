import '@/host/olderPhones'
import { createPinia } from 'pinia'
import type { App, Component } from 'vue'
import {
  LOST_LINE,
  NavigationFailed,
  NetworkFailure,
  PartLost,
  StorageFailed,
  hasFirstStyle,
  onStorageChange,
  setCashier,
  shareStorageKeys,
  showToast,
  spareStorageKeys,
  startPhone,
  tellLostPart,
} from '@/host'
import { resetStoresAtSignOut } from '@/store'
import { config } from '@/utils/config'
import { Refused } from '@/utils/submit'
import { RequestFailed } from './api/requst'
import { followOtherTab, launch } from './launch'
import { home, pages, tabs } from './pages'
import { sharedKeys, spareKeys } from './storageKeys'
import './styles/index.css'
import 'virtual:icons.css'

// Pages begin with a small letter; their parts, beside them, with a capital one.
const components = import.meta.glob<{ default: Component }>('./routes/**/[a-z]*.vue')

const component = async (route: string) => (await components[`./routes/${route}.vue`]()).default

/**
 * Tells the user what failed under the app, and returns whether he knows of the failure now: then nobody has to catch it.
 */
function tellFailure(error: unknown): boolean {
  if (error instanceof PartLost) void tellLostPart()
  else if (error instanceof NetworkFailure) showToast(LOST_LINE)
  if (error instanceof StorageFailed) showToast(error.message)
  return [RequestFailed, NavigationFailed, Refused, NetworkFailure, StorageFailed].some((told) => error instanceof told)
}

addEventListener('unhandledrejection', (event) => {
  if (!tellFailure(event.reason)) return
  event.preventDefault()
  console.info(String(event.reason))
})

shareStorageKeys(sharedKeys)
spareStorageKeys(spareKeys)
onStorageChange('token', followOtherTab)
if (config.cashier) setCashier(config.cashier)

function install(app: App): void {
  app.use(createPinia())
  app.config.errorHandler = (error) => {
    if (!tellFailure(error)) reportError(error)
  }
  resetStoresAtSignOut()
}

void hasFirstStyle().then((isThere) => {
  if (isThere) void startPhone({ pages, home, tabs, component, launch }, install)
})
