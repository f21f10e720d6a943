import { imageAddress } from '@/utils/imageList'

/** The picture under a level's card, as a style; the card has a ground of its own. */
export const levelFace = (path?: string): string | undefined =>
  path ? `url(${JSON.stringify(imageAddress(path))})` : undefined
