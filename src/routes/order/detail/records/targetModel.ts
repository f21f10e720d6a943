/*
 * Picks the scan and the uploaded files of the target bite out of an image record and tells which
 * kinds of model they make up.
 */
import { type ScanRecord, UPLOADED, kindOfScan } from '@/common/models/kinds'
import type { ModelSet } from '@/common/models/modelSets'
import type { ImageRecord } from '@/domain/records/image'
import { toRecord } from '@/utils/records'

const FILES = ['fileMaxilla', 'fileMandible', 'fileOcclusion', 'fileOcclusion2', 'modelZip'].map(
  (name) => `${name}_Target`,
)

/** The models of the bite that the treatment shall lead to. */
export function targetModel({ scanOrderInfo_Target, imageInfoList = [] }: ImageRecord): ModelSet {
  const scan = (toRecord(scanOrderInfo_Target) as ScanRecord | undefined) ?? null
  const files = imageInfoList.filter(({ photoName }) => FILES.includes(photoName))
  const kind = scan ? kindOfScan(scan) : undefined
  // The scan's kind comes first, then `UPLOADED` if a file matched; with neither the list is
  // empty.
  return { scan, files, kinds: [...(kind ? [kind] : []), ...(files.length ? [UPLOADED] : [])] }
}
