import { config } from '@/utils/config'
import { imageAddress } from '@/utils/imageList'
import { withQuery } from '@/utils/query'

export interface Film {
  src: string
  /** '' without a cover. */
  poster: string
}

/** A video and its cover, each named by its path or by an address of its own. */
export function filmOf(video: string, version?: string, cover?: string): Film {
  const address = /^https?:/i.test(video) ? video : `${config.videoServer}/${video}`
  return { src: withQuery(address, { version: version || undefined }), poster: cover ? imageAddress(cover) : '' }
}
