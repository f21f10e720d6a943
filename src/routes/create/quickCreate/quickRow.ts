import type { QuickCase } from '@/api/denture'
import { modelFileTexts } from '@/domain/models/modelFiles'
import { freeListOf, isModelFile } from '@/domain/photos/storedFiles'
import type { ImageRecord } from '@/domain/records/image'
import { config } from '@/utils/config'
import { objectAddress } from '@/utils/phone/objectStore'
import { obsStyleUtils } from '@/utils/picture'

/** One line on how the model of a case reaches the laboratory. */
interface ModelLine {
  title: string
  text?: string
  /** The waybill of a courier, '' while there is none; undefined when no courier comes. */
  expressNo?: string
}

function courier(expressNo: string): string {
  const number = expressNo.toUpperCase()
  if (number.includes('JD')) return '京东快递'
  return number.includes('SF') ? '顺丰快递' : '快递'
}

function modelLines({ postModel, expressType, expressNo, scanOrderInfo, imageInfoList }: ImageRecord): ModelLine[] {
  const lines: ModelLine[] = []
  if (postModel && expressType === 1) {
    const number = expressNo ?? ''
    lines.push({ title: '邮寄模型：', text: `${courier(number)} ${number}`, expressNo: number })
  }
  if (postModel && expressType === 2) lines.push({ title: '邮寄模型：', text: '合并取件' })

  const files = (imageInfoList ?? []).filter(isModelFile).map(({ photoName }) => photoName)
  if (scanOrderInfo) lines.push({ title: '数字模型' })
  else if (files.length) {
    const names = Object.keys(modelFileTexts).filter((name) => files.includes(name))
    lines.push({ title: '数字模型：', text: names.map((name) => modelFileTexts[name]).join(' ') })
  }
  return lines
}

/** What the list shows of a case that was ordered by a photo of the paper form. */
export function quickRow({ orderId, createTime, status, stealthImageInfo }: QuickCase) {
  const record = stealthImageInfo ?? {}
  const photos = (record.imageInfoList ?? []).filter((entry) => freeListOf(entry) === 'other').map(objectAddress)
  const sheet = record.paperProduct ? [config.imgUrl + record.paperProduct] : []
  return {
    orderId,
    createTime,
    status,
    images: [...photos, ...sheet],
    thumbnails: [...photos.map(obsStyleUtils), ...sheet],
    modelLines: modelLines(record),
    remark: record.produceRemark ?? '',
  }
}

export type QuickRow = ReturnType<typeof quickRow>
