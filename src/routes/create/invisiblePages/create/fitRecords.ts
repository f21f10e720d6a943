import { getStorage, removeStorage, setStorage } from '@/host'
import { diagnosticDetail, imageDetail } from '@/api/caseCreation'
import { rightsOf } from '@/common/series/brandRights'
import type { OpenCase } from '@/common/wizard/useOpenCase'
import { takesRebuildModels } from '@/domain/diagnosis/jawRebuild'
import { type CaseKind, askedQuestions } from '@/domain/diagnosis/questions'
import { type DiagnosisInfo, fitToKind, readDiagnosis } from '@/domain/diagnosis/record'
import { readMailing } from '@/domain/models/mailing'
import { modelRecord } from '@/domain/models/modelRecord'
import { isOfModels, readModelSets } from '@/domain/models/modelSets'
import type { Brand } from '@/domain/records/brand'
import type { ImageRecord } from '@/domain/records/image'
import type { OrderRecord } from '@/domain/records/order'
import { judgeInvisibleInChild } from '@/domain/series/seriesKind'
import { toRecord } from '@/utils/records'

type Series = Pick<Partial<OrderRecord>, 'brandId' | 'brandSerie'>

declare module '@/host/storage' {
  interface StorageKeys {
    /** Of the case whose answers are still those to an earlier series. */
    seriesBefore: Series & { orderId?: string }
  }
}

/**
 * The answers to what the new series asks stay: those that the former one didn't ask for were given to this one, on
 * another phone. A full-cycle case answers two questions by itself, both with 1.
 */
function fitDiagnosis(info: DiagnosisInfo, wasCycle: boolean, after: CaseKind): DiagnosisInfo {
  const asks = askedQuestions(after)
  const kept = (key: keyof typeof asks) => (asks[key] ? info[key] : null)
  const isUnanswered = wasCycle && info.tayuBuckle === 1 && info.willTarget === 1
  return fitToKind(
    {
      ...info,
      hasGMF: kept('hasGMF'),
      mebrane: kept('mebrane'),
      tayuBuckle: after.isCycle ? 1 : isUnanswered ? null : kept('tayuBuckle'),
      willTarget: isUnanswered ? null : info.willTarget,
    },
    after.isCycle,
  )
}

/** Without photos and models of a rebuilt jaw position, and without the courier who would come for those alone. */
function dropRebuilt(images: ImageRecord): ImageRecord {
  const answers = { ...readModelSets(images, 'create'), mailing: readMailing(images) }
  const { modelLists, ...models } = modelRecord(
    { ...answers, modelRework: images.modelRework ?? null, scanRod: { brand: '', custom: '' } },
    { flow: 'create', GMF: false, hasGMF: false, wearing: null, hasScanRodBrand: false, implantFlag: false },
    images.addressId,
  )
  const photos = (images.imageInfoList ?? []).filter((file) => !isOfModels(file) && !file.photoName.endsWith('_GMF'))
  return { ...images, ...models, imageInfoList: [...photos, ...modelLists] }
}

function kindOf(brand: Brand | undefined, series: string): CaseKind {
  const rights = rightsOf(brand, series)
  return { rights, isCycle: judgeInvisibleInChild(series, rights) === 'CYCLE' }
}

/** Frees the saved records of a case from what its new series does not ask. */
async function fit({ orderId, stageId, brands, brand, series, ...openCase }: OpenCase, before: Series): Promise<void> {
  const saved = { orderId, stageId }
  const [diagnosis, images] = await Promise.all([diagnosticDetail(saved), imageDetail(saved)])

  const after = kindOf(brand, series)
  const stored = toRecord(diagnosis.data.diagnosisInfo)
  let info: DiagnosisInfo | undefined
  if (stored) {
    const former = brands.find(({ id }) => id === Number(before.brandId))
    info = fitDiagnosis(readDiagnosis(stored), kindOf(former, before.brandSerie ?? '').isCycle, after)
    await openCase.saveDiagnosis({ batch: '', diagnosisInfo: JSON.stringify(info) })
  }
  const hasImages = Object.keys(images.data).length > 0
  if (hasImages && !takesRebuildModels(after.rights, info, after.isCycle)) {
    await openCase.saveImages(dropRebuilt(images.data))
  }
}

/** Told before a case gets another series. */
export function noteSeries({ order: { orderId, brandId, brandSerie } }: OpenCase): void {
  if (getStorage('seriesBefore')?.orderId !== orderId) setStorage('seriesBefore', { orderId, brandId, brandSerie })
}

/** The records follow once the new series is stored. What fails then is done when the case is opened again. */
export async function fitRecords(openCase: OpenCase): Promise<void> {
  const before = getStorage('seriesBefore')
  if (before?.orderId !== openCase.orderId) return
  const { brand, series } = openCase
  if (before.brandSerie !== series || Number(before.brandId) !== brand?.id) await fit(openCase, before)
  removeStorage('seriesBefore')
}
