import { type PageNavigation, type StorageKey, getCurrentPages, getStorage, removeStorage } from '@/host'
import { forgetNewCase } from '@/utils/kept'
import { isEmpty } from '@/utils/values'

declare module '@/host/storage' {
  interface StorageKeys {
    orderId: string | null
    /** Steps and pages from which a wizard was opened. */
    tabbar: string
    /** The step of the child wizard that takes up a case which the aligner wizard hands over. */
    childStepNum: number
  }
}

/** Where a wizard leads back to that was opened as the first page. */
const ORIGINS: Record<string, string> = {
  home: '/pages/home/home',
  account: '/pages/account/account',
  stagingbox: '/components/stagingbox/stagingbox',
  mailimodel: '/components/mailimodel/mailimodel',
}

const OF_CASE: StorageKey[] = ['orderId', 'quickSeries', 'moudelBrandSeries', 'snapTempCode']
const FOR_CHILD_WIZARD: StorageKey[] = ['childStepNum', 'series', 'selBrandSeries']

/** What the pages of one case hand to each other must not reach the next case. */
export function forgetCase(): void {
  for (const key of [...OF_CASE, ...FOR_CHILD_WIZARD]) removeStorage(key)
  forgetNewCase()
}

/** The same as a wizard closes, but for what the child wizard below it takes up. */
export function closeCase(): void {
  const isHandedOver = !isEmpty(getStorage('childStepNum'))
  for (const key of isHandedOver ? OF_CASE : [...OF_CASE, ...FOR_CHILD_WIZARD]) removeStorage(key)
}

/** Leaves a case wizard; `toCreateTab` leads to the create tab instead of the page below. */
export async function goBackConfirmFun(page: PageNavigation, toCreateTab = false): Promise<void> {
  // The user has left already, perhaps for another case.
  if (!page.isShown()) return
  forgetCase()
  if (toCreateTab) return page.switchTab('/pages/create/create')
  if (getCurrentPages().length > 1) return page.navigateBack()
  const tabbar = getStorage('tabbar')
  const origin = ORIGINS[isEmpty(tabbar) ? 'home' : tabbar]
  if (origin) await page.openPage(origin)
}
