import { showToast } from '@/host'
import { pexLogin } from '@/api/login'
import { isAccepted } from '@/common/signIn/partnerAnswer'
import { signInPhone } from '@/common/signIn/phone'
import { isEmpty } from '@/utils/values'

export interface PartnerForm {
  userName: string
  password: string
}

/** Returns the partner platform's token, or nothing when the user was told what is wrong. */
export async function signInAtPartner({ userName, password }: PartnerForm): Promise<string | undefined> {
  if (isEmpty(userName)) return void showToast('请输入登录账号')
  if (isEmpty(password)) return void showToast('请输入登录密码')
  const answer = await pexLogin({ userName: userName.trim(), password, ...signInPhone() })
  return isAccepted(answer) ? answer.data.token : undefined
}
