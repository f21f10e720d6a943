import * as phone from '@/host'

/** Height of the phone's status bar in px. */
export function getSystemInfo(): number {
  return phone.getSystemInfo().statusBarHeight
}
