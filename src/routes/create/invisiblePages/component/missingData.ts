import { needsRebuildModels } from '@/common/diagnosis/jawRebuild'
import type { CaseKind } from '@/common/diagnosis/questions'
import type { DiagnosisInfo } from '@/common/diagnosis/record'
import { missingItems } from '@/common/diagnosis/rules'
import { MAILED } from '@/common/models/kinds'
import { type SetKey, missingFiles, readModelSets } from '@/common/models/modelSets'
import { lacksPickUp } from '@/common/models/pickUp'
import type { ImageRecord } from '@/domain/records/image'
import type { OrderRecord } from '@/domain/records/order'
import { isEmpty } from '@/utils/values'
import { missingViews } from './requiredPhotos'

/** What the back-end holds of a case; a part that was never saved is empty. */
export interface SavedCase {
  order: Partial<OrderRecord>
  images: ImageRecord
  diagnosis: Partial<DiagnosisInfo>
}

interface MissingItem {
  text: string
  /** The step where it is filled in. */
  step: number
}

export interface MissingGroup {
  title: string
  items: MissingItem[]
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

const missing = (step: number, rules: [text: string, isMissing: unknown][]): MissingItem[] =>
  rules.filter(([, isMissing]) => isMissing).map(([text]) => ({ text, step }))

function missingImages(images: ImageRecord, needsRebuild: boolean): MissingItem[] {
  const none = !Object.keys(images).length
  const views = missingViews(images.imageInfoList ?? [])
  return missing(3, [
    ['口内外照片', !views.every(isXray)],
    ['X光片', views.some(isXray)],
    ['数字模型', lacksScans(images, 'order')],
    ['邮寄模型', none || (images.postModel && lacksPickUp(images))],
    ['颌位重建后咬合记录', needsRebuild && (none || (images.guideMandible && lacksPickUp(images)))],
    ['颌位重建后咬合记录', needsRebuild && lacksScans(images, 'GMF')],
  ])
}

interface Treatment extends CaseKind {
  /** The stage ends the first treatment, which has had its jaw position rebuilt. */
  isEndFirst: boolean
}

/** What keeps a case from being submitted, in the groups and the order in which the review lists it. */
export function missingData(
  { order, images, diagnosis }: SavedCase,
  { isEndFirst, ...kind }: Treatment,
): MissingGroup[] {
  const needsRebuild = !isEndFirst && needsRebuildModels(kind.rights, diagnosis, kind.isCycle)
  return [
    {
      title: '基本信息',
      items: [
        ...missing(1, [
          ['诊断医生', isEmpty(order.doctorName)],
          ['患者', isEmpty(order.patientId)],
          ['年龄', isEmpty(order.patientBirthday)],
        ]),
        ...missing(0, [['系列', isEmpty(order.brandId)]]),
      ],
    },
    { title: '影像资料', items: missingImages(images, needsRebuild) },
    { title: '诊断信息', items: missingItems(diagnosis, kind).map((text) => ({ text, step: 2 })) },
  ]
}
