import { PASSWORD_RULE, PWD_FLAG } from '@/common/signIn/passwordRule'
import { isEmpty } from '@/utils/values'

export const emptyForm = () => ({ oldPass: '', pass: '', checkPass: '' })

/** What the user must still mend, or nothing. */
export function faultOf({ oldPass, pass, checkPass }: ReturnType<typeof emptyForm>): string | undefined {
  if (isEmpty(oldPass)) return '请输入原始密码'
  if (oldPass === pass) return '旧密码不能与新密码相同'
  if (!PWD_FLAG.test(pass)) return `新${PASSWORD_RULE}`
  if (pass !== checkPass) return '新密码与确认密码不一致'
}
