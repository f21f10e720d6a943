import { config } from '@/utils/config'
import { imageSplit } from '@/utils/imageList'

/** Pictures and videos as they are stored: file names joined by ";". */
export interface GoodsMedia {
  image?: string
  video?: string
  videoVersion?: string
}

/** Their addresses. A video without a version cannot be fetched. */
export function mediaOf({ image, video = '', videoVersion = '' }: GoodsMedia) {
  const versions = videoVersion.split(';')
  return {
    imageList: imageSplit(image, ';'),
    videoList: video
      .split(';')
      .flatMap((file, index) =>
        file && versions[index] ? `${config.videoServer}/${file}?version=${versions[index]}` : [],
      ),
  }
}
