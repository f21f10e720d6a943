import { usePage } from '@/host'
import { useRootStore } from '@/store/root'
import { getSystemAuth } from '@/utils/phone/permissions'
import { useSubmit } from '@/utils/submit'

const WHY =
  '相机权限：为您提供扫码登录，拍摄照片或视频，用于营销海报制作、门诊认证、用户头像、影像资料、其他照片、AI工具测量'

/** Opens the page that signs in on a computer by its code, once the camera may be used. */
export function useScanSignIn(why = WHY) {
  const { navigateTo } = usePage()
  const root = useRootStore()
  const { submit } = useSubmit(async () => {
    if (!root.isPexStart && !(await getSystemAuth([], ['android.permission.CAMERA'], why))) return
    await navigateTo('/login/login/scantheCode')
  })
  return submit
}
