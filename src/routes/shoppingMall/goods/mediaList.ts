import type { MediaItem } from '@/common/media/mediaItem'
import type { GoodsRecord, Spec } from '@/domain/shop/goods'
import { config } from '@/utils/config'
import { imageAddress } from '@/utils/imageList'

const videoAddress = (path: string) => (/^https?:/i.test(path) ? path : `${config.videoServer}/${path}`)

/** Pictures of the goods, then of the specification; the first video leads, its cover being the picture of the same number. */
export function mediaList({ images, videos }: GoodsRecord, spec?: Spec): MediaItem[] {
  const pictures = [...(images ?? []), ...(spec?.images ?? [])].map(imageAddress)
  const [video] = [...(videos ?? []), ...(spec?.videos ?? [])]
  const cover = pictures[Math.max(0, (spec?.images?.length ?? 0) - 1)] ?? ''
  return [
    ...(video ? [{ type: 'video' as const, url: cover, videoUrl: videoAddress(video) }] : []),
    ...pictures.map((url) => ({ type: 'image' as const, url })),
  ]
}
