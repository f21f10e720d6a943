/** What product pages show at their top: at most one video, and it stands first. */
export interface MediaItem {
  type: 'image' | 'video'
  /** The picture; of a video, its cover. */
  url: string
  videoUrl?: string
  videoVersion?: string | number
}
