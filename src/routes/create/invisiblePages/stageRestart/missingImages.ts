import type { MissingGroup } from '@/common/wizard/useStep'
import type { StoredFeedback } from '@/domain/diagnosis/stageFeedback'
import type { SeriesRights } from '@/domain/records/brand'
import type { ImageRecord } from '@/domain/records/image'
import { missingImages as missingOfCase } from '../component/missingData'

const WORN_STEPS = 0
const MISFIT = 2
const PHOTOS = ['口内外照片', 'X光片']

/** A treatment that goes on from the steps worn now needs no models, unless the aligners do not fit. */
export function missingImages(
  images: ImageRecord,
  feedback: StoredFeedback | undefined,
  { guideMandible }: SeriesRights,
): MissingGroup['items'] {
  const asksForRebuild = guideMandible?.isGuideEnabled && guideMandible.restartGMFInfo
  const missing = missingOfCase(images, Boolean(asksForRebuild && (!feedback || feedback.hasGMF)))
  if (images.modelRework !== WORN_STEPS) return missing
  const photos = missing.filter(({ text }) => PHOTOS.includes(text))
  return feedback?.wearing === MISFIT ? [...photos, { text: '数字模型' }, { text: '邮寄模型' }] : photos
}
