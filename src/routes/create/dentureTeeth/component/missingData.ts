import { missing } from '@/common/wizard/missing'
import type { MissingGroup } from '@/common/wizard/useStep'
import { missingImages } from '@/domain/denture/missingImages'
import type { OrderProperty } from '@/domain/denture/productStep/step'
import { readOrderProperty } from '@/domain/denture/productStep/storedProperty'
import { readRequirement } from '@/domain/denture/requirement'
import type { ImageRecord } from '@/domain/records/image'
import type { OrderRecord } from '@/domain/records/order'
import type { CrownRow } from '@/domain/records/requirement'
import { toRecord } from '@/utils/records'
import { isEmpty } from '@/utils/values'

type Items = MissingGroup['items']

export const missingBasics = (order: Partial<OrderRecord>): Items =>
  missing({
    选择患者: isEmpty(order.patientId),
    诊断医生: isEmpty(order.doctorName),
    品牌: isEmpty(order.brandId),
    系列: isEmpty(order.brandSerie),
  })

const isUnfinished = ({ texture, textureType, color }: Pick<CrownRow, 'texture' | 'textureType' | 'color'>) =>
  [texture, textureType, color].some(isEmpty)

/** `chosen` is the order's property as the open case remembers it. */
export function missingProducts(images: ImageRecord, chosen?: OrderProperty): Items {
  const { implants, dentures, postCore, colorimetric } = readRequirement(images.produceRequirement)
  const { orderProperty, dentalIssues } = toRecord(images.dentureInfo) ?? {}
  const crowns = dentures.filter(({ tryIn }) => !tryIn)
  const property = readOrderProperty(images, chosen)
  const isVeneers = property === '仅贴面'
  return missing({
    订单属性: isEmpty(orderProperty),
    种植单详情:
      (property === '种植' && !implants.length) ||
      implants.some((row) => [row.implantSystem, row.retention, images.postSubs].some(isEmpty)),
    桩核详情: postCore.some((row) => isUnfinished(row) || row.isHandle === null),
    // An implant or a post-core may be ordered without a crown.
    设计单详情: crowns.some(isUnfinished) || !(crowns.length + implants.length + postCore.length),
    试戴详情: dentures.some((row) => row.tryIn && isUnfinished(row)),
    牙齿问题: isVeneers && isEmpty(dentalIssues),
    比色图上传: (isVeneers && !colorimetric.length) || missingImages(images).shadePhotos,
    发货前形态颜色拍照确认: isEmpty(images.confirmDelivery),
  })
}

export function missingModels(images: ImageRecord): Items {
  const { scans, pickUp, scanRod } = missingImages(images)
  return missing({ 数字模型: scans, 邮寄模型: pickUp, 扫描杆品牌: scanRod })
}

/**
 * What keeps a case from being submitted, in the groups and the order in which the review lists it. Once it was paid
 * only its models can be corrected, so that nothing else may hold it back.
 */
export const missingData = (
  order: Partial<OrderRecord>,
  images: ImageRecord,
  chosen?: OrderProperty,
): MissingGroup[] => {
  const groups: MissingGroup[] = [
    { title: '基本信息', step: 'basics', items: missingBasics(order) },
    { title: '产品信息', step: 'product', items: missingProducts(images, chosen) },
    { title: '模型信息', step: 'models', items: missingModels(images) },
  ]
  return isEmpty(order.firstPayTime) ? groups : groups.filter(({ step }) => step === 'models')
}
