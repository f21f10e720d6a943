import type { MediaItem } from '@/common/media/mediaItem'
import { productOf } from '@/domain/products'
import type { Brand, SeriesIntroduction } from '@/domain/records/brand'
import { config } from '@/utils/config'
import { splitImages } from '@/utils/imageList'
import { picture } from '@/utils/picture'

/** Videos and their versions are joined by ",". */
function firstVideo({ video, videoVersion }: Pick<SeriesIntroduction, 'video' | 'videoVersion'>) {
  const path = video?.split(',').find(Boolean)
  return path && { videoUrl: `${config.videoServer}/${path}`, videoVersion: videoVersion?.split(',')[0] }
}

/** One video, the brand's before the series', then the brand's pictures. */
export function guideMedia(orderType: number | undefined, brand?: Brand, series: SeriesIntroduction = {}): MediaItem[] {
  if (!brand) return []
  const images = splitImages(brand.brandImage, ',').map((url): MediaItem => ({ type: 'image', url }))
  const video = firstVideo(brand) || firstVideo(series)
  if (!video) return images
  const product = productOf(orderType)
  const cover = images[0]?.url ?? (product ? picture(product.drawing) : '')
  return [{ type: 'video', url: cover, ...video }, ...images]
}
