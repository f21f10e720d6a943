import { hideLoading, showLoading } from '@/host'
import { useRootStore } from '@/store/root'
import { useUserStore } from '@/store/user'

/** Whether the account must agree to the change of producer (`TayuProtocol`) before it goes on with this type of order. */
export async function needsAgreement(orderType: number): Promise<boolean> {
  const user = useUserStore()
  showLoading('加载中...')
  await user.needAccount().finally(hideLoading)
  return useRootStore().remindTypes.includes(orderType) && !user.accountInfo.tayuProtocolConfirm
}
