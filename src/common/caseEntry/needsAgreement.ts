import { useRootStore } from '@/store/root'
import { useUserStore } from '@/store/user'

/** Whether the account must agree to the change of producer (`TayuProtocol`) before it goes on with this type of order. */
export function needsAgreement(orderType: number): boolean {
  return useRootStore().remindTypes.includes(orderType) && !useUserStore().accountInfo.tayuProtocolConfirm
}
