import type { ImageRecord } from '@/domain/records/image'
import { toRecord } from '@/utils/records'
import { type ScanRecord, UPLOADED, declaredScan, kindOfScan } from './kinds'
import type { ModelSet } from './modelSets'

/** The models of the bite that a child's treatment shall lead to. */
export interface TargetBite extends ModelSet {
  /** 1 supplied, 2 none. */
  modelTarget: number | null
  /** What was chosen before the upload page was opened. */
  former?: Pick<ModelSet, 'kinds' | 'scan'>
}

/** Who has left the upload page without a file has changed nothing. */
export const settledBite = (bite: TargetBite, former = bite.former): TargetBite => ({
  ...bite,
  ...(!bite.files.length && former),
  former: undefined,
})

export const SUPPLIED = 1
export const targetModelOptions = [
  { text: '上传目标颌位', type: SUPPLIED },
  { text: '无目标颌位', type: 2 },
]

const ARCHIVE = 'modelZip_Target'
/** Of each group one file must be there, unless there is an archive. */
const NEEDED = [
  { names: ['fileMaxilla_Target'], text: '请上传目标颌位上颌模型' },
  { names: ['fileMandible_Target'], text: '请上传目标颌位下颌模型' },
  { names: ['fileOcclusion_Target', 'fileOcclusion2_Target'], text: '请上传目标颌位咬颌模型' },
]
const FILES = [ARCHIVE, ...NEEDED.flatMap(({ names }) => names)]

export function readTargetBite({ modelTarget, scanOrderInfo_Target, imageInfoList = [] }: ImageRecord): TargetBite {
  const stored = toRecord(scanOrderInfo_Target) as ScanRecord | undefined
  const platform = stored && kindOfScan(stored)
  const files = imageInfoList.filter(({ photoName }) => FILES.includes(photoName))
  return {
    modelTarget: modelTarget ?? (stored || files.length ? SUPPLIED : null),
    kinds: platform ? [platform] : stored || files.length ? [UPLOADED] : [],
    scan: platform ? stored : null,
    files,
  }
}

/** The bite as a case keeps it; its files go to the case's list. */
export function targetBiteRecord({ modelTarget, kinds: [kind], scan, files }: TargetBite) {
  const isSupplied = modelTarget === SUPPLIED && kind !== undefined
  return {
    fields: { modelTarget, scanOrderInfo_Target: isSupplied ? JSON.stringify(scan ?? declaredScan(kind)) : '' },
    files: isSupplied && kind === UPLOADED ? files : [],
  }
}

/** What is still to be done for a bite that shall be supplied. */
export function targetBiteFault({ modelTarget, kinds: [kind], files }: TargetBite): string | undefined {
  if (modelTarget !== SUPPLIED) return undefined
  if (kind === undefined) return '请选择目标颌位提供方式'
  if (kind !== UPLOADED) return undefined
  if (!files.length) return '请上传目标颌位模型'
  const has = (name: string) => files.some(({ photoName }) => photoName === name)
  return has(ARCHIVE) ? undefined : NEEDED.find(({ names }) => !names.some(has))?.text
}
