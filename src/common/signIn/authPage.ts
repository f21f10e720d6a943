import { type PageNavigation, getStorage, removeStorage } from '@/host'
import { useUserStore } from '@/store/user'

/** The way back from the pages that lead to a clinic: who still has none returns to the prompt that has sent him there. */
export async function leaveToPrompt(page: PageNavigation): Promise<void> {
  if (useUserStore().switchClinicList?.length === 0) {
    const prompt = getStorage('authPage')
    removeStorage('authPage')
    if (prompt) return page.switchTab(prompt)
  }
  await page.reLaunch('/pages/account/account')
}
