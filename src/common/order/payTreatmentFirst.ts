import { showModal } from '@/host'
import { checkPlanPay } from '@/api/production'
import type { Id } from '@/utils/values'

/**
 * The plan of a whole treatment is paid before those of its products. Returns whether that is still due; the user then
 * sees its report, which leads to the payment.
 */
export async function payTreatmentFirst(programId: Id, showReport?: () => unknown): Promise<boolean> {
  const { data: isDue } = await checkPlanPay(programId)
  if (!isDue) return false
  const wantsReport = await showModal({
    title: '提示',
    content: '请您先支付【矫治计划确认单】，再进行隐形正畸支付排产',
    cancelText: null,
    confirmText: '查看报告',
  })
  if (wantsReport) await showReport?.()
  return true
}
