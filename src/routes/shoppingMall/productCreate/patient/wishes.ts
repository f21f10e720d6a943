import type { Preference } from '@/api/preference'
import type { KnownRecords } from '@/common/wizard/useCaseRecords'
import { confirmDeliveryFormat } from '@/domain/denture/confirmDelivery'
import { missingImages } from '@/domain/denture/missingImages'
import { hasPlan } from '@/domain/denture/processingOrder/record'
import { readRemark, writeRemark } from '@/domain/denture/produceRemark'
import { readRequirement } from '@/domain/denture/requirement'
import { isDigital } from '@/domain/models/kinds'
import { dentureAnswers, optionId } from '@/domain/preferences/preferFormat'
import type { ImageRecord } from '@/domain/records/image'
import { toRecord } from '@/utils/records'
import { isEmpty } from '@/utils/values'

/** What the dentist wants of the production, whatever the products are. */
interface Wishes {
  /** The clinic sends the implant analogs itself. */
  postSubs: boolean | null
  dentureProgramDecision: boolean
  confirmDelivery: 0 | 1
  produceRemark: string
  /** Shade photos. */
  colorimetric: string[]
}

/** What was changed of them. The product step adds and removes shade photos too, so both changes must fit together. */
export interface WishChanges extends Partial<Omit<Wishes, 'colorimetric'>> {
  added?: string[]
  removed?: string[]
}

/** As they are stored; what was never chosen, as the clinic prefers it. */
function storedWishes(record: ImageRecord, preferences: Partial<Preference>): Wishes {
  const { dentures, implants, colorimetric } = readRequirement(record.produceRequirement)
  const content = dentureAnswers(preferences)
  return {
    postSubs: record.postSubs ?? null,
    dentureProgramDecision: record.dentureProgramDecision ?? optionId(content[7]) !== '0',
    confirmDelivery: (record.confirmDelivery ?? confirmDeliveryFormat({}, { content }, '', dentures, implants)) ? 1 : 0,
    produceRemark: readRemark(record.produceRemark).produceRemark,
    colorimetric,
  }
}

export function readWishes(
  record: ImageRecord,
  preferences: Partial<Preference>,
  { added = [], removed = [], ...changes }: WishChanges = {},
): Wishes {
  const wishes = { ...storedWishes(record, preferences), ...changes }
  const photos = wishes.colorimetric.filter((photo) => !removed.includes(photo))
  return {
    ...wishes,
    // Products that are made without a plan have none to wait for.
    dentureProgramDecision: wishes.dentureProgramDecision || !hasPlan(readRequirement(record.produceRequirement)),
    colorimetric: [...new Set([...photos, ...added])],
  }
}

/** The changes that lead to these shade photos, also from any other version that may be stored by now. */
export function changePhotos(record: ImageRecord, { images = [] }: KnownRecords, photos: string[]): WishChanges {
  const lists = [record, ...images].map(({ produceRequirement }) => readRequirement(produceRequirement).colorimetric)
  return {
    added: photos.filter((photo) => !lists.every((list) => list.includes(photo))),
    removed: [...new Set(lists.flat())].filter((photo) => !photos.includes(photo)),
  }
}

/** The record with them; the products stay as they are stored. */
export function writeWishes(record: ImageRecord, { colorimetric, produceRemark, ...choices }: Wishes): ImageRecord {
  const { scanRodBrand } = readRemark(record.produceRemark)
  return {
    ...record,
    ...choices,
    produceRequirement: JSON.stringify({ ...toRecord(record.produceRequirement), colorimetric }),
    produceRemark: writeRemark({ produceRemark, scanRodBrand }),
  }
}

/** What is still to be chosen, and the part of the page that asks for it. */
export function wishRefusal(record: ImageRecord): { text: string; at: string } | undefined {
  const { implants } = readRequirement(record.produceRequirement)
  const isOnImplants = toRecord(record.dentureInfo)?.orderProperty === '种植' && implants.length > 0
  if (isOnImplants && isEmpty(record.postSubs)) return { text: '请选择替代体提供方式', at: 'postSubs' }
  if (missingImages(record).shadePhotos) return { text: '请上传比色图照片', at: 'colorimetric' }
  const isScanned = record.modelChecked?.some(isDigital)
  // The brand of the scan rod may be told in the dentist's own words.
  if (isScanned && implants.length && !record.produceRemark) return { text: '请完善扫描杆品牌信息', at: 'models' }
}
