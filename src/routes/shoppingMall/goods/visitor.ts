import { getStorage } from '@/host'
import { endSignIn } from '@/utils/session'

/** Whoever has not signed in is led there, and comes back to the goods. */
export function sendsToSignIn(): boolean {
  if (getStorage('token')) return false
  void endSignIn('')
  return true
}
