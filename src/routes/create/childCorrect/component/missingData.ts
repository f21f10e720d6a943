import { missing } from '@/common/wizard/missing'
import type { MissingGroup } from '@/common/wizard/useStep'
import type { ChildCorrect } from '@/domain/child/childRecords'
import { NEW_MODELS } from '@/domain/child/restartModels'
import { missingFiles, readModelSets } from '@/domain/models/modelSets'
import { lacksPickUp } from '@/domain/models/pickUp'
import { readTargetBite, targetBiteFault } from '@/domain/models/targetBite'
import type { ImageRecord } from '@/domain/records/image'
import type { OrderRecord } from '@/domain/records/order'
import { isEmpty } from '@/utils/values'
import { diagnosisFaults } from './diagnosis/rules'
import { lacksPhotos, lacksXrays } from './requiredPhotos'

/** What the back-end holds of a child's case. */
export interface SavedCase {
  order: Partial<OrderRecord>
  images: ImageRecord
  /** None before its step has been saved. */
  diagnosis?: Partial<ChildCorrect>
}

type Items = MissingGroup['items']

export const missingBasics = (order: Partial<OrderRecord>): Items => [
  ...missing({ 患者: isEmpty(order.patientId), 医生: isEmpty(order.doctorName) }),
  ...missing({ 品牌: isEmpty(order.brandId), 系列: isEmpty(order.brandSerie) }, 'series'),
]

export const missingImages = (images: ImageRecord): Items =>
  missing({ 口内外照片: lacksPhotos(images), X光片: lacksXrays(images) })

/** A single scan beside mailed models was never finished. */
function lacksScans(images: ImageRecord): boolean {
  const { files } = readModelSets(images).order
  const isNeeded = images.postModel ? files.length > 0 : isEmpty(images.scanOrderInfo)
  return isNeeded && missingFiles('childCorrect', files) !== undefined
}

export function missingModels(images: ImageRecord): Items {
  const isNew = !Object.keys(images).length
  return missing({
    数字模型: lacksScans(images),
    邮寄模型: isNew || (images.postModel && lacksPickUp(images)),
    目标颌位数字模型: isNew || targetBiteFault(readTargetBite(images)) !== undefined,
  })
}

export function missingRestartModels(images: ImageRecord): Items {
  if (images.oldModel === NEW_MODELS) return missingModels(images)
  return missing({ 模型数据: isEmpty(images.oldModel) })
}

/** What the review lists; the laboratory takes a case without its models, which may follow. */
export function missingData({ order, images, diagnosis }: SavedCase): { needed: MissingGroup[]; models: MissingGroup } {
  return {
    needed: [
      { title: '基本信息', step: 'basics', items: missingBasics(order) },
      { title: '影像资料', step: 'images', items: missingImages(images) },
      {
        title: '诊断设计',
        step: 'diagnosis',
        items: diagnosisFaults(diagnosis ?? {}).map(({ name }) => ({ text: name })),
      },
    ],
    models: { title: '模型资料', step: 'models', items: missingModels(images) },
  }
}
