import { facility, question } from './shell'

export interface PushMessage {
  /** "click": the user tapped the notice; "receive": it arrived while the app ran. */
  type: 'click' | 'receive'
  data?: { payload?: { type?: number; path?: string } }
}

/** The device's push client id, or the empty text where there is no push service. */
export const getPushClientId = question('getPushClientId', async () => '')

export const onPushMessage = facility('onPushMessage', () => {})
