import { missingFiles, readModelSets } from '@/domain/models/modelSets'
import { lacksPickUp } from '@/domain/models/pickUp'
import type { ImageRecord } from '@/domain/records/image'
import type { DentureRequirement } from '@/domain/records/requirement'
import { readRemark } from './produceRemark'
import { readRequirement } from './requirement'
import { BY_PHOTO } from './toothShade'

/** The technician takes a shade from the photos. */
export function isShadedByPhoto({ dentures, postCore }: Pick<DentureRequirement, 'dentures' | 'postCore'>): boolean {
  const shaded = [...dentures.filter(({ tryIn }) => !tryIn), ...postCore]
  return JSON.stringify(shaded.map(({ color }) => color)).includes(BY_PHOTO)
}

/** What a saved denture case still lacks of its photos and models. */
export function missingImages(images: ImageRecord) {
  const requirement = readRequirement(images.produceRequirement)
  const { implants, colorimetric } = requirement
  const { files, scan } = readModelSets(images, 'dentureTeeth').order
  const lacksScans = missingFiles('dentureTeeth', files) !== undefined
  return {
    shadePhotos: !colorimetric.length && isShadedByPhoto(requirement),
    // Beside mailed models scans may be left out, but not half sent.
    scans: lacksScans && Boolean(images.postModel ? files.length : !scan),
    pickUp: Boolean(images.postModel) && lacksPickUp(images),
    scanRod: implants.length > 0 && Boolean(files.length || scan) && !readRemark(images.produceRemark).scanRodBrand,
  }
}
