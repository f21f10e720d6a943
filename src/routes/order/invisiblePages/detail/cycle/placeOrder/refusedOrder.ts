import { diagnosticDetail, orderSubmit } from '@/api/caseCreation'
import type { OpenCase } from '@/common/wizard/useOpenCase'
import type { ChildProduct } from '@/domain/records/diagnosis'
import type { ImageRecord } from '@/domain/records/image'
import { isEmpty } from '@/utils/values'

/*
 * A child's products whose order the laboratory has refused. Their stage is there already and keeps what is corrected.
 */

export const isRefused = ({ stageId }: OpenCase) => !isEmpty(stageId)

export async function refusedProducts(openCase: OpenCase): Promise<ChildProduct[]> {
  const { orderId, stageId } = openCase
  return (isRefused(openCase) && (await diagnosticDetail({ orderId: orderId!, stageId })).data.childProduct) || []
}

/** `records` tell where the products are sent. */
export async function sendAgain(openCase: OpenCase, childProduct: ChildProduct[], records: ImageRecord) {
  await openCase.saveDiagnosis({ childProduct })
  await openCase.saveImages(records)
  return orderSubmit({ orderId: openCase.orderId!, stageId: openCase.stageId, urgent: false })
}
