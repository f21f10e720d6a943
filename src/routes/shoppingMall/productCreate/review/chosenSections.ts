import { confirmDeliveryOptions, denturelist, substiTuent } from '@/domain/denture/choices'
import type { ProductSection } from '@/domain/denture/productSections'
import { readRequirement } from '@/domain/denture/requirement'
import type { ImageRecord } from '@/domain/records/image'
import { imageAddress } from '@/utils/imageList'

/** What was chosen for the production, whatever the products are. */
export function chosenSections(record: ImageRecord): ProductSection[] {
  const { implants, colorimetric } = readRequirement(record.produceRequirement)
  const owner = substiTuent.find(({ text }) => text === record.postSubs)?.type
  const plan = denturelist.find(({ select }) => select === record.dentureProgramDecision)?.name
  const delivery = confirmDeliveryOptions.find(({ type }) => type === record.confirmDelivery)?.text
  return [
    { title: '替代体', text: implants.length ? owner : undefined },
    { title: '设计方案', text: plan },
    { title: '发货前形态颜色拍照确认', text: delivery },
    { title: '比色图上传', photos: colorimetric.map(imageAddress) },
  ].filter(({ text, photos }) => text || photos?.length)
}
