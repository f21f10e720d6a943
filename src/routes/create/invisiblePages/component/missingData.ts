import { missing } from '@/common/wizard/missing'
import type { MissingGroup } from '@/common/wizard/useStep'
import { needsRebuildModels, type rebuildInOrder } from '@/domain/diagnosis/jawRebuild'
import type { CaseKind } from '@/domain/diagnosis/questions'
import type { DiagnosisInfo } from '@/domain/diagnosis/record'
import { missingItems } from '@/domain/diagnosis/rules'
import { MAILED } from '@/domain/models/kinds'
import { type SetKey, missingFiles, readModelSets } from '@/domain/models/modelSets'
import { lacksPickUp } from '@/domain/models/pickUp'
import { missingViews } from '@/domain/photos/requiredPhotos'
import type { ImageRecord } from '@/domain/records/image'
import type { OrderRecord } from '@/domain/records/order'
import { isEmpty } from '@/utils/values'

/** What the back-end holds of a case; a part that was never saved is empty. */
export interface SavedCase {
  order: Partial<OrderRecord>
  /** The one that is chosen. */
  series: string
  images: ImageRecord
  diagnosis: Partial<DiagnosisInfo>
}

const isXray = (view: string) => view.startsWith('xray')

/** Whether a set of models is neither mailed nor there as scans. */
function lacksScans(images: ImageRecord, key: SetKey): boolean {
  const { kinds, scan, files } = readModelSets(images, 'create')[key]
  if (scan || !missingFiles('create', files, key)) return false
  if (!kinds.includes(MAILED)) return true
  // A single scan beside mailed models was never finished, unless the list of enclosures names them.
  return files.length === 1 && (key === 'GMF' || isEmpty(images.accessory))
}

type Items = MissingGroup['items']

/** The series may have been chosen and wait for the patient with whom it is saved. */
export const missingBasics = (order: Partial<OrderRecord>, series: string): Items => [
  ...missing({
    诊断医生: isEmpty(order.doctorName),
    患者: isEmpty(order.patientId),
    年龄: isEmpty(order.patientBirthday),
  }),
  ...missing({ 系列: isEmpty(order.brandId) && !series }, 'series'),
]

export function missingImages(images: ImageRecord, needsRebuild: boolean): Items {
  const none = !Object.keys(images).length
  const views = missingViews(images.imageInfoList ?? [])
  return [
    ...missing({
      口内外照片: !views.every(isXray),
      X光片: views.some(isXray),
      数字模型: lacksScans(images, 'order'),
      邮寄模型: none || (images.postModel && lacksPickUp(images)),
      颌位重建后咬合记录: needsRebuild && (none || (images.guideMandible && lacksPickUp(images))),
    }),
    // Mailed and scanned, they go by the same name.
    ...missing({ 颌位重建后咬合记录: needsRebuild && lacksScans(images, 'GMF') }),
  ]
}

export interface Treatment extends CaseKind {
  /** The stage ends the first treatment, which has had its jaw position rebuilt. */
  isEndFirst: boolean
  /** Of aligners that were ordered within a full-cycle case. */
  rebuild?: ReturnType<typeof rebuildInOrder>
}

/** Whether a case can't be submitted without models of the rebuilt jaw position. */
export const isRebuildNeeded = (
  diagnosis: Partial<DiagnosisInfo> | undefined,
  { rebuild, isEndFirst, rights, isCycle }: Treatment,
): boolean => (rebuild ? rebuild.isNeeded : !isEndFirst && needsRebuildModels(rights, diagnosis, isCycle))

/** What keeps a case from being submitted, in the groups and the order in which the review lists it. */
export const missingData = ({ order, series, images, diagnosis }: SavedCase, treatment: Treatment): MissingGroup[] => [
  { title: '基本信息', step: 'basics', items: missingBasics(order, series) },
  { title: '影像资料', step: 'images', items: missingImages(images, isRebuildNeeded(diagnosis, treatment)) },
  { title: '诊断信息', step: 'diagnosis', items: missingItems(diagnosis, treatment).map((text) => ({ text })) },
]
