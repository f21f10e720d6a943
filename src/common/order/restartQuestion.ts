import type { ModalOptions } from '@/host'
import type { OrderRecord } from '@/domain/records/order'

/** Before a treatment begins anew: what is left of the current stage is given up. */
export const restartQuestion = ({ patientName = '', orderId }: Partial<OrderRecord>): ModalOptions => ({
  title: '确认重启',
  content: [
    `患者：${patientName}`,
    `病例编号：${orderId}`,
    '此操作将会放弃当前阶段服务，需要提交新的病例资料，是否继续？',
  ].join('\n'),
})
