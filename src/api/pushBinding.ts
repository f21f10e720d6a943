import { getPushClientId, getStorage, getSystemInfo, partnerStart, setStorage } from '@/host'
import { config } from '@/utils/config'
import { forgetAccount } from '@/utils/session'
import { request } from './requst'

declare module '@/host/storage' {
  interface StorageKeys {
    push_clientid: string
  }
}

interface PushBinding {
  clientId: string
  platform: number
}

/** 0 on iOS, 1 elsewhere; sign-in requests count otherwise. */
const pushPlatform = () => (getSystemInfo().osName === 'ios' ? 0 : 1)

const post = (path: string, data: PushBinding) =>
  request({ url: `${config.api}/tenant-api/push/${path}`, method: 'POST', data: { ...data, type: 0 } })

export const bindClientId = (data: PushBinding) => post('bindClientId', data)
export const unBindClientId = (data: PushBinding) => post('unBindClientId', data)

export async function unBindCLient(): Promise<void> {
  if (!getStorage('token')) return
  await unBindClientId({ clientId: getStorage('push_clientid') ?? '', platform: pushPlatform() })
}

export async function saveClientid(): Promise<void> {
  if (!getStorage('token')) return
  const clientId = await getPushClientId()
  if (!clientId) {
    console.info('no push client id')
    return
  }
  setStorage('push_clientid', clientId)
  await bindClientId({ clientId, platform: pushPlatform() })
}

/**
 * Signs out on this device. The push binding ends with the old token, and nobody waits for its answer.
 * Where the sign-in has expired there is nobody to sign out, and what was being typed waits for its account.
 */
export function clearStorage(): void {
  if (!getStorage('token')) return
  if (!partnerStart.value) unBindCLient().catch(() => undefined)
  forgetAccount()
}
