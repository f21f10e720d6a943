import type { Id } from '@/utils/values'
import { optional, path, tayuline } from './areas'

export interface UsablePoints {
  /** Types of the orders that points can pay, joined by ",". */
  suitType?: string
  point?: number
  /** Those that the pay sheet has reserved already. */
  useIntegration?: number
  /** Of one point, in yuan. */
  pointAmount?: number
  /** Points earned for each yuan. */
  integrationTimes?: number
}

interface PointsQuestion {
  payInfoId?: Id | null
  orderType: Id
  orderId?: Id
}

export const availableIntegration = ({ payInfoId, orderType, orderId }: PointsQuestion) =>
  tayuline.get<UsablePoints | null>(
    '/integration/availableIntegration' + optional(payInfoId) + path`?orderType=${orderType}&orderId=${orderId}`,
  )
