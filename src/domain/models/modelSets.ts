import { isModelFile } from '@/domain/photos/storedFiles'
import type { ImageRecord, StoredFile } from '@/domain/records/image'
import { toRecord } from '@/utils/records'
import { isEmpty } from '@/utils/values'
import { type FileRule, type Jaw, type ModelFlowKey, listsEnclosures, modelFlows } from './flows'
import { type ScanRecord, MAILED, UPLOADED, kindOfScan } from './kinds'
import { modelFileTexts, trueColorNames } from './modelFiles'
import { lacksPickUp } from './pickUp'

/** How one set of models is supplied. */
export interface ModelSet {
  kinds: number[]
  scan: ScanRecord | null
  files: StoredFile[]
}

/** The models of the case, and those after its jaw position has been rebuilt. */
export interface ModelSets {
  order: ModelSet
  GMF: ModelSet
  /** Pictures that belong to the case's own files. */
  trueColor: StoredFile[]
}

export type SetKey = 'order' | 'GMF'

/** Enclosures by which a record tells which models were mailed. */
export const BITE = '咬合记录'
export const REBUILT_BITE = '颌位重建后咬合记录'

const REBUILT = '_GMF'

/** Whether an entry of a case's list of files belongs to its models, and not to its photos. */
export const isOfModels = (file: StoredFile) => isModelFile(file) || trueColorNames.includes(file.photoName)

function filesNamed(files: StoredFile[], suffix: string): StoredFile[] {
  const names = Object.keys(modelFileTexts).map((name) => name + suffix)
  return files.filter((file) => isModelFile(file) && names.includes(file.photoName))
}

function mailed({ postModel, accessory, guideMandible }: ImageRecord, flow?: ModelFlowKey) {
  const counts = toRecord(accessory) ?? {}
  const rebuilt = Boolean(guideMandible || (postModel && Number(counts[REBUILT_BITE]) > 0))
  const own = Boolean(postModel) && (!rebuilt || Number(counts[BITE]) > 0 || Boolean(flow && listsEnclosures(flow)))
  return { own, rebuilt }
}

function readSet(isMailed: boolean, files: StoredFile[], scanText: string | undefined): ModelSet {
  const scan = (toRecord(scanText) as ScanRecord | undefined) ?? null
  const kind = scan ? kindOfScan(scan) : undefined
  return {
    kinds: [...(isMailed ? [MAILED] : []), ...(files.length ? [UPLOADED] : []), ...(kind ? [kind] : [])],
    scan,
    files,
  }
}

/** What a saved image record tells of the models. */
export function readModelSets(record: ImageRecord, flow?: ModelFlowKey): ModelSets {
  const files = record.imageInfoList ?? []
  const { own, rebuilt } = mailed(record, flow)
  return {
    order: readSet(own, filesNamed(files, ''), record.scanOrderInfo),
    GMF: readSet(rebuilt, filesNamed(files, REBUILT), record.scanOrderInfo_GMF),
    trueColor: files.filter(({ photoName }) => trueColorNames.includes(photoName)),
  }
}

/** Whether a record holds models or photos. */
export const hasImages = (record: ImageRecord): boolean =>
  readModelSets(record).order.kinds.length > 0 || Boolean(record.imageInfoList?.length)

const JAWS = { upper: { file: 'fileMaxilla', name: '上颌' }, lower: { file: 'fileMandible', name: '下颌' } }

/** Says which model files a flow still asks for; where the products tell it, for which jaws. */
export function missingFiles(
  flow: ModelFlowKey,
  files: StoredFile[],
  set: SetKey = 'order',
  jaws?: readonly Jaw[],
): string | undefined {
  const rule: FileRule | undefined = jaws ? { jaws, joinedBy: '和' } : modelFlows[flow].files
  const suffix = set === 'GMF' ? REBUILT : ''
  const has = (name: string) => files.some(({ photoName }) => photoName === name + suffix)
  if (!rule || has('modelZip')) return undefined
  const missing = rule.jaws.filter((jaw) => !has(JAWS[jaw].file))
  if (missing.length <= (rule.joinedBy === '或' ? 1 : 0)) return undefined
  const names = missing.map((jaw) => JAWS[jaw].name).join(rule.joinedBy)
  return `请上传${set === 'GMF' ? '颌位重建所需模型，' : ''}${names}模型`
}

/** Whether a saved record still lacks its models, or the pick-up that brings them. */
export function lacksModels(record: ImageRecord, flow: ModelFlowKey, jaws?: readonly Jaw[]): boolean {
  if (record.postModel) return lacksPickUp(record)
  if (record.expressStatus === '1' || !isEmpty(record.scanOrderInfo)) return false
  return missingFiles(flow, readModelSets(record).order.files, 'order', jaws) !== undefined
}
