import type { Stage } from '@/api/stage'
import type { DiagnosisRecord } from '@/domain/records/diagnosis'
import type { ImageRecord } from '@/domain/records/image'

/**
 * What the clinic has sent for one stage of an order, as it was saved: JSON texts still are texts.
 * These are the props of the cards in this folder, one for each product.
 */
export interface StageRecords {
  orderId: string
  stage: Stage
  /** The order began with this stage. */
  firstStage: boolean
  images: ImageRecord
  /** Empty for types that ask for none. */
  diagnosis: DiagnosisRecord
}
