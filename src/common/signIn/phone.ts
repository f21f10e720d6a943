import { getSystemInfo } from '@/host'

/** What a sign-in tells of the phone. */
export function signInPhone(): { platform: number; version: string } {
  const { osName, osVersion } = getSystemInfo()
  return { platform: osName === 'ios' ? 1 : 2, version: osVersion }
}
