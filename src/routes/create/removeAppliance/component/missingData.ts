import { missing, missingBasics } from '@/common/wizard/missing'
import type { MissingGroup } from '@/common/wizard/useStep'
import { lacksModels } from '@/domain/models/modelSets'
import { lacksPickUp } from '@/domain/models/pickUp'
import type { ApplianceLine, DiagnosisRecord } from '@/domain/records/diagnosis'
import type { ImageRecord } from '@/domain/records/image'
import type { OrderRecord } from '@/domain/records/order'
import { objIsEmpty } from '@/utils/values'
import { gapOf, neededJaws } from './lines'

export const missingProducts = (lines: ApplianceLine[] = []) =>
  missing({ 矫治产品: !lines.length || lines.some((line) => gapOf(line)) })

export const missingModels = (images: ImageRecord, lines: ApplianceLine[] = []) =>
  missing({
    邮寄模型: objIsEmpty(images) || (images.postModel && lacksPickUp(images)),
    数字模型: !images.postModel && lacksModels(images, 'removeAppliance', neededJaws(lines)),
  })

/** What keeps a case from being submitted, as the review lists it. */
export const missingData = (
  order: Partial<OrderRecord>,
  { applianceProduct }: DiagnosisRecord,
  images: ImageRecord,
): MissingGroup[] => [
  { title: '基本信息', step: 'basics', items: missingBasics(order) },
  { title: '产品信息', step: 'product', items: missingProducts(applianceProduct) },
  { title: '模型信息', step: 'models', items: missingModels(images, applianceProduct) },
]
