import type { ModalOptions } from '@/host'
import type { OrderRecord } from '@/domain/records/order'

/** Before a treatment begins anew: what is left of the current stage is given up, and it may cost something. */
export const restartQuestion = (
  { patientName = '', orderId }: Partial<OrderRecord>,
  mayCost = false,
): ModalOptions => ({
  title: '确认重启',
  content: [
    `患者：${patientName}`,
    `病例编号：${orderId}`,
    ...(mayCost ? ['本次重启可能需付费，费用以付款单为准'] : []),
    '此操作将会放弃当前阶段服务，需要提交新的病例资料，是否继续？',
  ].join('\n'),
})
