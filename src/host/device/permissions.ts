import { facility, question } from './shell'

/** 0 denied, 1 not asked yet, 2 granted. */
export type MicrophoneState = 0 | 1 | 2

export interface PermissionAnswer {
  granted: string[]
  denied: string[]
  /** Denied for good: only the system's settings can change it. */
  blocked: string[]
}

/** Android permissions by their full names; a browser asks by itself when a device is opened. */
export const hasPermissions = question('hasPermissions', async () => true)

export const requestPermissions = facility('requestPermissions', async (names) => ({
  granted: names,
  denied: [],
  blocked: [],
}))

export const microphoneState = question('microphoneState', async () => {
  try {
    const { state } = await navigator.permissions.query({ name: 'microphone' as PermissionName })
    return state === 'denied' ? 0 : state === 'granted' ? 2 : 1
  } catch {
    return 1
  }
})

/** The app's page in the system's settings; a browser has none that a page may open. */
export const openSystemSettings = facility('openSystemSettings', () => {})
