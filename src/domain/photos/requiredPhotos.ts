import type { StoredFile } from '@/domain/records/image'

/** The views that a case needs, and what to tell the dentist when one is missing. */
export const missingTexts: Record<string, string> = {
  faceSmile: '请上传正面微笑照图片',
  faceFront: '请上传正面照图片',
  faceLateral: '请上传侧面照图片',
  maxilla: '请上传上颌颌面图片',
  mandible: '请上传下颌颌面照片',
  occlusionLeft: '请上传口内左侧照片',
  occlusionFront: '请上传口内正面照片',
  occlusionRight: '请上传口内右侧照片',
  xrayPanoramic: '请上传全景片照片',
  xrayLateral: '请上传侧位片照片',
}

export const missingViews = (photos: Pick<StoredFile, 'photoName'>[]): string[] =>
  Object.keys(missingTexts).filter((view) => !photos.some(({ photoName }) => photoName === view))
