import { missingFiles, readModelSets } from '@/domain/models/modelSets'
import { lacksPickUp } from '@/domain/models/pickUp'
import type { ImageRecord } from '@/domain/records/image'
import { readRemark } from './produceRemark'
import { readRequirement } from './requirement'
import { BY_PHOTO } from './toothShade'

/** What a saved denture case still lacks of its photos and models. */
export function missingImages(images: ImageRecord) {
  const { implants, dentures, postCore, colorimetric } = readRequirement(images.produceRequirement)
  const { files, scan } = readModelSets(images, 'dentureTeeth').order
  const lacksScans = missingFiles('dentureTeeth', files) !== undefined
  const shaded = [...dentures.filter(({ tryIn }) => !tryIn), ...postCore]
  return {
    shadePhotos: !colorimetric.length && JSON.stringify(shaded.map(({ color }) => color)).includes(BY_PHOTO),
    // Beside mailed models scans may be left out, but not half sent.
    scans: lacksScans && Boolean(images.postModel ? files.length : !scan),
    pickUp: Boolean(images.postModel) && lacksPickUp(images),
    scanRod: implants.length > 0 && Boolean(files.length || scan) && !readRemark(images.produceRemark).scanRodBrand,
  }
}
