import { getStorage } from '@/host'
import { currentToken, endSignIn } from '@/utils/session'

/** Whoever has not signed in is led there, and comes back to the goods. */
export function sendsToSignIn(): boolean {
  if (getStorage('token')) return false
  void endSignIn(currentToken())
  return true
}
