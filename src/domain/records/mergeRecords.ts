import { readRemark } from '@/domain/denture/produceRemark'
import { isOfModels } from '@/domain/models/modelSets'
import { photoSlots } from '@/domain/photos/photoSlots'
import { type Id, isEmpty } from '@/utils/values'
import type { DiagnosisRecord } from './diagnosis'
import type { ImageRecord, StoredFile } from './image'
import type { OrderRecord } from './order'

/*
 * Two people have the same case open. What one of them has changed is laid over what the other has saved meanwhile.
 */

type Fields = Record<string, unknown>

/** A record as somebody has loaded it, as he has written it since, and as it is stored now. */
interface Versions<Stored> {
  loaded: Stored
  own: Stored
  now: Stored
}

/** Both have changed it, each in his way: whether his own shall replace the other's. */
type Ask = (photo?: string) => Promise<boolean>

/** The back-end writes the same answer in several ways: as a record or its text, as null or not at all. */
function plain(value: unknown): unknown {
  if (typeof value === 'string' && /^[[{"]/.test(value)) {
    try {
      return plain(JSON.parse(value))
    } catch {
      return value
    }
  }
  if (isEmpty(value)) return undefined
  if (typeof value !== 'object') return String(value)
  if (Array.isArray(value)) return value.length ? value.map(plain) : undefined
  return Object.fromEntries(
    Object.entries(value as Fields)
      .sort()
      .map(([name, one]) => [name, plain(one)]),
  )
}

const isSame = (one: unknown, other: unknown) => JSON.stringify(plain(one)) === JSON.stringify(plain(other))

const pick = (record: object, names: readonly string[]): Fields =>
  Object.fromEntries(names.map((name) => [name, (record as Fields)[name]]))

/** These depend on each other, so one side's hold for all of them. */
async function mergeAnswers<Stored extends object>(
  { loaded, own, now }: Versions<Stored>,
  names: readonly string[],
  ask: Ask,
): Promise<Partial<Stored>> {
  const [before, mine, theirs] = [loaded, own, now].map((record) => pick(record, names))
  if ([before, mine, {}].some((one) => isSame(theirs, one))) return mine as Partial<Stored>
  return (isSame(mine, before) || !(await ask()) ? theirs : mine) as Partial<Stored>
}

/** Photos that somebody has added join, those that somebody has taken away go. */
function mergeFiles({ loaded, own, now }: Versions<StoredFile[]>): StoredFile[] {
  const find = (files: StoredFile[], { url }: StoredFile) => files.find((file) => file.url === url)
  return [...own, ...now.filter((file) => !find(own, file))].flatMap((file) => {
    const [before, mine, theirs] = [loaded, own, now].map((files) => find(files, file))
    if (before && !(mine && theirs)) return []
    return mine && theirs && isSame(mine, before) ? theirs : file
  })
}

/** Each has room for one photo, or for one recording. */
const SLOTS = new Map([
  ...Object.values(photoSlots).flatMap((slots) => slots.map(({ engTitle, title }) => [engTitle, title] as const)),
  ['requirementVoice', '语音说明'],
])

async function mergePhotos(versions: Versions<StoredFile[]>, ask: Ask): Promise<StoredFile[]> {
  let photos = mergeFiles(versions)
  for (const [name, title] of SLOTS) {
    const rivals = photos.filter(({ photoName }) => photoName === name)
    if (rivals.length < 2) continue
    const own = versions.own.find(({ photoName }) => photoName === name)
    const isOwn = await ask(title)
    photos = photos.filter((photo) => !rivals.includes(photo) || (photo.url === own?.url) === isOwn)
  }
  return photos
}

/** Photos, models and products stand in one record, and are changed in different steps. */
function part(record: ImageRecord) {
  const { imageInfoList = [], produceRemark = '', ...fields } = record
  const words = readRemark(produceRemark).produceRemark
  return {
    ...fields,
    photos: imageInfoList.filter((file) => !isOfModels(file)),
    modelFiles: imageInfoList.filter(isOfModels),
    words,
    scanRod: (produceRemark ?? '').slice(words.length),
  }
}

type Parted = ReturnType<typeof part>

const MODELS: readonly (keyof Parted)[] = [
  'modelFiles',
  'scanRod',
  'modelChecked',
  'modelRework',
  'modelTarget',
  'oldModel',
  'guideMandible',
  'scanOrderInfo',
  'scanOrderInfo_GMF',
  'scanOrderInfo_Target',
  'accessory',
  'addressId',
  'postModel',
  'isCollect',
  'expressType',
  'expressStartTime',
  'expressEndTime',
]

const PRODUCTS: readonly (keyof Parted)[] = [
  'words',
  'produceRequirement',
  'produceInfo',
  'dentureInfo',
  'dentureProgramDecision',
  'confirmDelivery',
  'postSubs',
  'orderProperty',
  'tryOnBracket',
  'trayRequire',
  'missingWithoutRepair',
  'upRestoreDesign',
  'downRestoreDesign',
  'upRestoreDesignGroup',
  'downRestoreDesignGroup',
  'allMissingTooth',
  'allAbutmentTooth',
  'otherImages',
]

/** What belongs to neither: whoever has changed it. */
function mergeOthers({ loaded, own, now }: Versions<Parted>): Parted {
  const isOwn = (name: string) => !isSame((own as Fields)[name], (loaded as Fields)[name])
  return { ...now, ...pick(own, Object.keys(own).filter(isOwn)) }
}

async function mergeImages(versions: Versions<ImageRecord>, ask: Ask): Promise<ImageRecord> {
  const parted = { loaded: part(versions.loaded), own: part(versions.own), now: part(versions.now) }
  const files = (list: 'photos' | 'fileList'): Versions<StoredFile[]> => ({
    loaded: parted.loaded[list] ?? [],
    own: parted.own[list] ?? [],
    now: parted.now[list] ?? [],
  })
  const photos = await mergePhotos(files('photos'), ask)
  const merged = {
    ...mergeOthers(parted),
    ...(await mergeAnswers(parted, MODELS, ask)),
    ...(await mergeAnswers(parted, PRODUCTS, ask)),
  }
  const { photos: _, modelFiles, words, scanRod, ...fields } = merged
  return {
    ...fields,
    imagePathId: parted.now.imagePathId || parted.own.imagePathId,
    ...(fields.fileList && { fileList: mergeFiles(files('fileList')) }),
    imageInfoList: [...photos, ...modelFiles],
    produceRemark: `${words}${scanRod}`,
  }
}

const DIAGNOSIS: readonly (keyof DiagnosisRecord)[] = [
  'diagnosisInfo',
  'childCorrect',
  'childProduct',
  'programReview',
  'applianceProduct',
  'remark',
  'corrDental',
  'orderProperty',
  'bracketInfo',
  'fenceInfo',
  'toothInfo',
  'customBracketInfo',
]

const PATIENT: readonly (keyof OrderRecord)[] = ['patientId', 'doctorName', 'doctorMobile']
const SERIES: readonly (keyof OrderRecord)[] = ['brandId', 'brandSerie']
/** They come with the patient. */
const SHOWN: readonly (keyof OrderRecord)[] = ['patientName', 'patientGender', 'patientBirthday']

/** What a case keeps of a dentist. */
export interface CaseRecords {
  base: Partial<Omit<OrderRecord, 'orderId' | 'brandId'>> & { brandId?: Id }
  diagnosis: Omit<DiagnosisRecord<unknown>, 'orderId' | 'stageId'> & { orderId?: Id | null; stageId?: Id | null }
  images: ImageRecord
}

interface Rules<Stored> {
  /** Whether they say the same, whatever else the laboratory has noted in them. */
  isSame: (one: Stored, other: Stored) => boolean
  merge: (versions: Versions<Stored>, ask: Ask) => Promise<Stored>
}

const isSameIn = (names: readonly string[]) => (one: object, other: object) =>
  isSame(pick(one, names), pick(other, names))

export const recordRules: { [Kind in keyof CaseRecords]: Rules<CaseRecords[Kind]> } = {
  base: {
    isSame: isSameIn([...PATIENT, ...SERIES, ...SHOWN]),
    merge: async (versions, ask) => ({
      ...versions.own,
      ...(await mergeAnswers(versions, PATIENT, ask)),
      ...(await mergeAnswers(versions, SERIES, ask)),
    }),
  },
  diagnosis: {
    isSame: isSameIn(DIAGNOSIS),
    async merge(versions, ask) {
      const answered = DIAGNOSIS.filter((name) => name in versions.own)
      return { ...versions.own, ...(await mergeAnswers(versions, answered, ask)) }
    },
  },
  images: {
    isSame(one, other) {
      const [mine, theirs] = [one, other].map(part).map((record) => ({ ...record, photos: sorted(record.photos) }))
      return isSameIn(['photos', ...MODELS, ...PRODUCTS])(mine, theirs)
    },
    merge: mergeImages,
  },
}

const sorted = (files: StoredFile[]) =>
  files.map(({ url, version, photoName }) => [url, version, photoName].join()).sort()
