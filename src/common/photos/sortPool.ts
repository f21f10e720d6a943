/*
 * Has the pooled photos sorted by the back-end, lets the board move recognised ones into free
 * slots, then tells the user why others stayed behind.
 */
import { hideLoading, showLoading, showToast } from '@/host'
import { smartSorting } from '@/api/caseCreation'
import { objectAddress } from '@/utils/phone/objectStore'
import { isSuccess } from '@/utils/resultCodes'
import type { usePhotoBoard } from './usePhotoBoard'

type Board = Pick<ReturnType<typeof usePhotoBoard>, 'inLists' | 'fillFromPool'>

/** Lets the back-end tell what the pooled photos show, and moves them to their slots. */
export async function sortPool({ inLists, fillFromPool }: Board, isFree: (slot: string) => boolean): Promise<void> {
  // A copy, since `fillFromPool` takes photos out of the pool and the full set is compared
  // afterwards.
  const photos = [...inLists.imagePool]
  if (!photos.length) return showToast('请上传需要分类的照片')
  showLoading('图像分析中')
  try {
    const answer = await smartSorting(photos.map((photo) => ({ url: objectAddress(photo), version: photo.version })))
    if (!isSuccess(answer)) return
    // Includes photos that stay in the pool because their slot is taken or a higher score won it.
    const known = fillFromPool(answer.data, isFree).map(({ version }) => version)
    const unknown = photos.filter(({ version }) => !known.includes(version))
    if (unknown.length) showToast(`有${unknown.length}张照片未能识别，请拖到对应位置`)
    else if (photos.some((photo) => inLists.imagePool.includes(photo))) showToast('其余照片的位置已有照片')
  } finally {
    hideLoading()
  }
}
