import { hideToast, showToast } from '@/host'
import { type NewPassword, login } from '@/api/login'
import { RequestFailed } from '@/api/requst'
import { signInPhone } from './phone'

/**
 * A code or an old password counts once: after a lost answer the next try is refused though the new password holds.
 * A sign-in with it tells. `findUnanswered(form, error)` answers that sign-in, or rejects where nothing is found.
 */
export function useUnanswered() {
  /** Phone and password of a try whose answer was lost. */
  let unanswered = ''

  async function findUnanswered({ phone, password }: Pick<NewPassword, 'phone' | 'password'>, error: unknown) {
    if (!(error instanceof RequestFailed)) throw error
    if (error.cause) unanswered = phone + password
    if (error.cause || unanswered !== phone + password) throw error
    const answer = await login({ account: phone, password, ...signInPhone() }).catch(() => {
      showToast(error.message)
      throw error
    })
    // The refusal was told, but does not hold.
    hideToast()
    return answer
  }
  return { findUnanswered }
}
