import { ref } from 'vue'
import { showToast } from '../feedback'
import { facility } from './shell'

/** Whether the partner platform's app started this app and carries it. */
export const partnerStart = ref(false)

export type PartnerPayload =
  | { type: 'webJump'; webViewUrl: string }
  | { type: 'wechatAppJump'; path: string; id: string; envIndex: number }
  | { type: 'share'; image: string }
  | { type: 'authType'; name: string }
  | { type?: undefined; phone: string }

/** `uniObj` is a record, its JSON text, or the JSON text of that text. */
export type PartnerEvent = { uniObj?: unknown } & Record<string, unknown>

export interface ReferrerData {
  token?: string
  path?: string
}

const callHost = facility('callPartnerHost', async (payload) => {
  // Addresses in a payload carry tokens, so only its kind is logged.
  console.info('callNativePhone', payload.type ?? 'phone')
})

/** Sends the event "callNativePhone"; returns what the partner's app says, in a browser nothing. */
export async function callPartnerHost(payload: PartnerPayload): Promise<unknown> {
  try {
    return await callHost(payload)
  } catch {
    return showToast('打开失败，请稍后重试')
  }
}

/** Every event that the partner's app sends, whatever its name. */
export const onPartnerEvent = facility('onPartnerEvent', () => {})

/** What the partner's app handed over when it started this app. */
export const getReferrerData = facility('getReferrerData', () => ({}))

/** The launch arguments as the system gives them; reading clears them. */
export const takeLaunchArguments = facility('takeLaunchArguments', () => '')

const openApp = facility('openPartnerApp', async () => '')

/** Opens the partner's app for sign-in; returns the partner token, or the empty text when it did not open. */
export const openPartnerApp = (): Promise<string> => openApp().catch(() => '')
