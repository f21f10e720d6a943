import { reactive } from 'vue'

export interface TabItem {
  /** Route without its leading slash. */
  page: string
  text: string
  icon: string
  selectedIcon: string
}

export const tabBar = reactive({ items: [] as TabItem[], hidden: false, badges: {} as Record<number, string> })

/** Pop-ups of a tab page hide the bar; on other pages both calls are harmless. */
export function hideTabBar(): void {
  tabBar.hidden = true
}

export function showTabBar(): void {
  tabBar.hidden = false
}

export function setTabBadge(index: number, text: string): void {
  tabBar.badges[index] = text
}

export function removeTabBadge(index: number): void {
  delete tabBar.badges[index]
}
