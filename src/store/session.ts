import { getStorage } from '@/host'

/** Answers a test that turns false when the account or clinic has changed, so that late answers can be dropped. */
export function sameSession(): () => boolean {
  const token = getStorage('token')
  return () => getStorage('token') === token
}
