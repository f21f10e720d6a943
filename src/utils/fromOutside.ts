import { isTabPage, leaveForTab, openBetween } from '@/host'

/*
 * Pages that are asked for from outside: by notices, by the partner's app, by links.
 */

/** Some are still named by where they lay before. */
export function presentAddress(address: string): string {
  return address
    .replace(/^\/?invisiblePages/, '/order/invisiblePages')
    .replace(/^\/?order\/baseEmployee/, '/components/baseEmployee')
}

/** Opens what a tapped notice tells of. What the user was doing waits for him, or he is asked about it. */
export function openNotice(address: string): Promise<void> {
  const present = presentAddress(address)
  return isTabPage(present) ? leaveForTab(present) : openBetween(present)
}
