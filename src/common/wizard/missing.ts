import type { OrderRecord } from '@/domain/records/order'
import { isEmpty } from '@/utils/values'
import type { MissingGroup } from './useStep'

/**
 * The items of which it is true that they are missing, as a review lists them; `step` is the one that asks for them,
 * where their group names another.
 */
export const missing = (isMissing: Record<string, unknown>, step?: string): MissingGroup['items'] =>
  Object.keys(isMissing)
    .filter((text) => isMissing[text])
    .map((text) => ({ text, step }))

export const missingBasics = (order: Partial<OrderRecord>): MissingGroup['items'] =>
  missing({
    患者: isEmpty(order.patientId),
    医生: isEmpty(order.doctorName),
    品牌: isEmpty(order.brandId),
    系列: isEmpty(order.brandSerie),
  })
