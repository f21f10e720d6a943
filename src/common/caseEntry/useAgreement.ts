import { hideLoading, showLoading, usePage } from '@/host'
import { useRootStore } from '@/store/root'
import { useUserStore } from '@/store/user'
import TayuProtocol from './TayuProtocol.vue'

/**
 * The change of producer, to which an account must agree before it goes on with some types of orders. Returns whether
 * it has; else asks for its consent, which opens `next`.
 */
export function useAgreement() {
  const { dialog } = usePage()
  const user = useUserStore()

  return async (orderType: number, next = ''): Promise<boolean> => {
    showLoading('加载中...')
    await user.needAccount().finally(hideLoading)
    const isMissing = useRootStore().remindTypes.includes(orderType) && !user.accountInfo.tayuProtocolConfirm
    if (isMissing) (await dialog(TayuProtocol))?.open(next)
    return !isMissing
  }
}
