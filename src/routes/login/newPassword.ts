/*
 * Checks phone, captcha and password in that order and returns the message for the first that
 * fails, so later faults stay unreported until then.
 */
import type { NewPassword } from '@/api/login'
import { PASSWORD_RULE, PWD_FLAG } from '@/common/signIn/passwordRule'
import { isEmpty } from '@/utils/values'

/** What the user must still mend, or nothing. */
export function faultOf({ phone, phoneCaptcha, password }: NewPassword): string | undefined {
  if (isEmpty(phone)) return '请输入手机号'
  if (isEmpty(phoneCaptcha)) return '请输入验证码'
  if (isEmpty(password)) return '请输入密码'
  if (!PWD_FLAG.test(password)) return PASSWORD_RULE
}
