import { readRemark } from '@/domain/denture/produceRemark'
import { isOfModels } from '@/domain/models/modelSets'
import { photoSlots } from '@/domain/photos/photoSlots'
import { toRecord } from '@/utils/records'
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

/** Photos that somebody has added join, those that somebody has taken away go. Some are kept as bare paths. */
function mergeList<Photo extends StoredFile | string>({ loaded, own, now }: Versions<Photo[]>): Photo[] {
  const pathOf = (photo: Photo) => (typeof photo === 'string' ? photo : photo.url)
  const find = (photos: Photo[], photo: Photo) => photos.find((one) => pathOf(one) === pathOf(photo))
  return [...own, ...now.filter((photo) => !find(own, photo))].flatMap((photo) => {
    const [before, mine, theirs] = [loaded, own, now].map((photos) => find(photos, photo))
    if (before && !(mine && theirs)) return []
    return mine && theirs && isSame(mine, before) ? theirs : photo
  })
}

/** Each has room for one photo, or for one recording. */
const SLOTS = new Map([
  ...Object.values(photoSlots).flatMap((slots) => slots.map(({ engTitle, title }) => [engTitle, title] as const)),
  ['requirementVoice', '语音说明'],
])

async function mergePhotos(versions: Versions<StoredFile[]>, ask: Ask): Promise<StoredFile[]> {
  let photos = mergeList(versions)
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
function part({ imageInfoList, produceRemark, produceRequirement, ...fields }: ImageRecord) {
  const files = imageInfoList ?? []
  const words = readRemark(produceRemark).produceRemark
  const { colorimetric, ...products } = toRecord(produceRequirement) ?? {}
  return {
    ...fields,
    photos: files.filter((file) => !isOfModels(file)),
    modelFiles: files.filter(isOfModels),
    words,
    scanRod: (produceRemark ?? '').slice(words.length),
    // Shade photos lie among the products of a denture.
    shadePhotos: colorimetric as string[] | undefined,
    products: colorimetric ? products : produceRequirement,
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
  'products',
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
]

/** What belongs to neither: whoever has changed it. */
function mergeOthers({ loaded, own, now }: Versions<Parted>): Parted {
  const isOwn = (name: string) => !isSame((own as Fields)[name], (loaded as Fields)[name])
  return { ...now, ...pick(own, Object.keys(own).filter(isOwn)) }
}

async function mergeImages(versions: Versions<ImageRecord>, ask: Ask): Promise<ImageRecord> {
  const parted = { loaded: part(versions.loaded), own: part(versions.own), now: part(versions.now) }
  const listsOf = <Photo>(list: (record: Parted) => Photo[] | undefined): Versions<Photo[]> => ({
    loaded: list(parted.loaded) ?? [],
    own: list(parted.own) ?? [],
    now: list(parted.now) ?? [],
  })
  const photos = await mergePhotos(
    listsOf((record) => record.photos),
    ask,
  )
  const merged = {
    ...mergeOthers(parted),
    ...(await mergeAnswers(parted, MODELS, ask)),
    ...(await mergeAnswers(parted, PRODUCTS, ask)),
  }
  const { photos: _, shadePhotos: __, modelFiles, words, scanRod, products, ...fields } = merged
  const colorimetric = mergeList(listsOf((record) => record.shadePhotos))
  return {
    ...fields,
    imagePathId: parted.now.imagePathId || parted.own.imagePathId,
    ...(fields.fileList && { fileList: mergeList(listsOf(({ fileList }) => fileList)) }),
    ...(fields.otherImages && { otherImages: mergeList(listsOf(({ otherImages }) => otherImages)) }),
    produceRequirement:
      products && typeof products === 'object' ? JSON.stringify({ ...products, colorimetric }) : products,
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

/**
 * Nobody has answered a save, and others may have changed the record since. A file that came with this save tells that
 * it has arrived, since no two files have the same key.
 */
export function hasArrived({ loaded, own: sent, now }: Versions<object>): boolean {
  const keysIn = (record: object) => ((record as ImageRecord).imageInfoList ?? []).map(({ url }) => url)
  const [before, there] = [keysIn(loaded), keysIn(now)]
  return keysIn(sent).some((url) => !before.includes(url) && there.includes(url))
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
      return isSameIn(['photos', 'shadePhotos', 'otherImages', ...MODELS, ...PRODUCTS])(mine, theirs)
    },
    merge: mergeImages,
  },
}

const sorted = (files: StoredFile[]) =>
  files.map(({ url, version, photoName }) => [url, version, photoName].join()).sort()
