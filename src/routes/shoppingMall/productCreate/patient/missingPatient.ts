import { missing } from '@/common/wizard/missing'
import type { MissingGroup } from '@/common/wizard/useStep'
import { missingImages } from '@/domain/denture/missingImages'
import { readRequirement } from '@/domain/denture/requirement'
import type { ImageRecord } from '@/domain/records/image'
import type { OrderRecord } from '@/domain/records/order'
import { isEmpty } from '@/utils/values'

/** What a processing order still lacks beside its products. */
export function missingPatient(
  order: Pick<Partial<OrderRecord>, 'doctorName' | 'patientName'>,
  images: ImageRecord,
): MissingGroup['items'] {
  const { implants } = readRequirement(images.produceRequirement)
  const { shadePhotos, scanRod, scans, pickUp } = missingImages(images)
  return missing({
    诊断医生: isEmpty(order.doctorName),
    患者信息: isEmpty(order.patientName),
    是否付押金使用替代体: implants.length > 0 && isEmpty(images.postSubs),
    设计方案: isEmpty(images.dentureProgramDecision),
    是否拍照确认: isEmpty(images.confirmDelivery),
    比色图照片: shadePhotos,
    扫描杆品牌: scanRod,
    数字模型: scans,
    邮寄模型: pickUp,
  })
}
