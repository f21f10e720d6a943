import { hideToast, showToast } from '@/host'
import { type NewPassword, login } from '@/api/login'
import { RequestFailed } from '@/api/requst'
import { signInPhone } from '@/common/signIn/phone'

/**
 * A code counts once: after a lost answer the next try is refused though the password holds. A sign-in with it tells.
 * `findUnanswered(form, error)` answers that sign-in, or rejects where there is nothing to find.
 */
export function useUnanswered() {
  /** Phone and password of a try whose answer was lost. */
  let unanswered = ''

  async function findUnanswered({ phone, password }: NewPassword, error: unknown) {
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
