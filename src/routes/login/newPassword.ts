import { showToast } from '@/host'
import { type Answer, RequestFailed } from '@/api/requst'
import { type NewPassword, type SignInAnswer, login } from '@/api/login'
import { PASSWORD_RULE, PWD_FLAG } from '@/common/signIn/passwordRule'
import { signInPhone } from '@/common/signIn/phone'
import { isEmpty } from '@/utils/values'

/** What the user must still mend, or nothing. */
export function faultOf({ phone, phoneCaptcha, password }: NewPassword): string | undefined {
  if (isEmpty(phone)) return '请输入手机号'
  if (isEmpty(phoneCaptcha)) return '请输入验证码'
  if (isEmpty(password)) return '请输入密码'
  if (!PWD_FLAG.test(password)) return PASSWORD_RULE
}

/**
 * Sends a new password. Where the answer was lost, the next try is refused though the password holds already,
 * as a code counts only once. A sign-in with the password tells, and its answer takes the place of the other.
 */
export function sendOnce<Data>(send: (form: NewPassword) => Promise<Answer<Data>>) {
  let unanswered = ''
  return async (form: NewPassword): Promise<Data | SignInAnswer> => {
    const { phone, password } = form
    try {
      return (await send(form)).data
    } catch (refusal) {
      if (!(refusal instanceof RequestFailed)) throw refusal
      if (refusal.cause) unanswered = phone + password
      else if (unanswered === phone + password) {
        const holds = await login({ account: phone, password, ...signInPhone() }).catch(() =>
          showToast(refusal.message),
        )
        if (holds) return holds.data
      }
      throw refusal
    }
  }
}
