import { missing, missingBasics } from '@/common/wizard/missing'
import type { MissingGroup } from '@/common/wizard/useStep'
import { hasModel } from '@/domain/bracketGuide'
import { guideDesign } from '@/domain/bracketGuidePrice'
import { lacksModels } from '@/domain/models/modelSets'
import { lacksPickUp } from '@/domain/models/pickUp'
import type { DiagnosisRecord } from '@/domain/records/diagnosis'
import type { ImageRecord } from '@/domain/records/image'
import type { OrderRecord } from '@/domain/records/order'
import { isEmpty, objIsEmpty } from '@/utils/values'

export function missingDesign(record: DiagnosisRecord): MissingGroup['items'] {
  const {
    orderProperty: { attrType },
    bracketInfo,
  } = guideDesign(record)
  return missing({
    订单属性: isEmpty(attrType),
    托槽型号: (isEmpty(attrType) || hasModel(attrType)) && isEmpty(bracketInfo.groupId),
    计划矫治牙颌: isEmpty(record.corrDental),
    导板分段: isEmpty(record.fenceInfo),
  })
}

export const missingImages = (record: ImageRecord): MissingGroup['items'] =>
  missing({
    全景片: !record.imageInfoList?.some(({ photoName }) => photoName === 'xrayPanoramic'),
    邮寄模型: objIsEmpty(record) || (Boolean(record.postModel) && lacksPickUp(record)),
    数字模型: !record.postModel && lacksModels(record, 'bracketGuide'),
  })

/** What keeps a case from being submitted, as the review lists it. */
export const missingData = (
  order: Partial<OrderRecord>,
  diagnosis: DiagnosisRecord,
  images: ImageRecord,
): MissingGroup[] => [
  {
    title: '基本信息',
    step: 'basics',
    items: missingBasics(order),
  },
  { title: '诊断设计', step: 'diagnosis', items: missingDesign(diagnosis) },
  { title: '影像资料', step: 'images', items: missingImages(images) },
]
