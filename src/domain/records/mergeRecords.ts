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

/** What a case keeps of a dentist. */
export interface CaseRecords {
  base: Partial<Omit<OrderRecord, 'orderId' | 'brandId'>> & { brandId?: Id }
  diagnosis: Omit<DiagnosisRecord<unknown>, 'orderId' | 'stageId'> & { orderId?: Id | null; stageId?: Id | null }
  images: ImageRecord
}

interface Versions<Stored> {
  /** What may be stored without a colleague's doing: as it was loaded, and as it was sent since without an answer. */
  noted: Stored[]
  own: Stored
  stored: Stored
}

/** Both have changed it, each in his way: whether his own shall replace the other's. */
type Ask = (photo?: string) => Promise<boolean>

interface Rules<Stored> {
  /** Whether they say the same, whatever else the laboratory has noted in them. */
  isSame: (one: Stored, other: Stored) => boolean
  /** What is to be laid over his own record, so that it keeps everybody's work. */
  merge: (versions: Versions<Stored>, ask: Ask) => Promise<Partial<Stored>>
  /** Another record with what his own has changed. */
  carry: (versions: Omit<Versions<Stored>, 'stored'>, other: Stored) => Stored
}

/** The back-end writes the same answer in several ways: as a record or its text, as null or not at all, without blanks. */
function plain(answer: unknown): unknown {
  const value = typeof answer === 'string' ? answer.trim() : answer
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
  if ('photoName' in value) {
    const { url, version, photoName } = value as StoredFile
    return [url, String([version].flat()[0] ?? ''), photoName]
  }
  const given = Object.entries(value)
    .map(([name, one]) => [name, plain(one)] as const)
    .filter(([, one]) => one !== undefined)
  return given.length ? Object.fromEntries(given.sort()) : undefined
}

const isSame = (one: unknown, other: unknown) => JSON.stringify(plain(one)) === JSON.stringify(plain(other))

const pick = (record: object, names: readonly string[]): Fields =>
  Object.fromEntries(names.map((name) => [name, (record as Fields)[name]]))

const namesIn = (...records: object[]) => [...new Set(records.flatMap(Object.keys))]

/** Each photo is a part of its own, known by its list and its path. */
const byPath = (list: string, photos: unknown): Fields =>
  Object.fromEntries(
    ((photos ?? []) as (StoredFile | string)[]).map((photo) => [
      `${list} ${typeof photo === 'string' ? photo : photo.url}`,
      photo,
    ]),
  )
const listOf = (list: string, parts: Fields) =>
  Object.keys(parts).flatMap((name) => (name.startsWith(`${list} `) ? (parts[name] ?? []) : []))
const isPhoto = (name: string) => name.includes(' ')

/** Photos, models and products stand in one record, and are changed in different steps. */
function partImages(record: ImageRecord): Fields {
  const { imageInfoList, otherImages, fileList, produceRemark, produceRequirement, ...fields } = record
  const files = imageInfoList ?? []
  const words = readRemark(produceRemark).produceRemark
  const { colorimetric, ...products } = toRecord(produceRequirement) ?? {}
  return {
    ...fields,
    words,
    scanRod: (produceRemark ?? '').slice(words.length),
    // Shade photos lie among the products of a denture.
    products: colorimetric ? products : produceRequirement,
    modelFiles: files.filter(isOfModels),
    ...byPath(
      'photo',
      files.filter((file) => !isOfModels(file)),
    ),
    ...byPath('shade', colorimetric),
    ...byPath('other', otherImages),
    ...byPath('file', fileList),
  }
}

function joinImages({ words, scanRod, products, modelFiles, ...parts }: Fields): Partial<ImageRecord> {
  const colorimetric = listOf('shade', parts)
  const isRecord = colorimetric.length > 0 || (products && typeof products === 'object')
  return {
    ...pick(
      parts,
      Object.keys(parts).filter((name) => !isPhoto(name)),
    ),
    produceRemark: `${words ?? ''}${scanRod ?? ''}`,
    produceRequirement: isRecord
      ? JSON.stringify({ ...toRecord(products), colorimetric })
      : (products as string | undefined),
    imageInfoList: [...listOf('photo', parts), ...((modelFiles ?? []) as StoredFile[])] as StoredFile[],
    otherImages: listOf('other', parts) as string[],
    fileList: listOf('file', parts) as StoredFile[],
  }
}

const VOICE = 'requirementVoice'

/** Each has room for one photo, or for one recording. */
const SLOTS = new Map([
  ...Object.values(photoSlots).flatMap((slots) => slots.map(({ engTitle, title }) => [engTitle, title] as const)),
  [VOICE, '语音说明'],
])

/** Of two photos in one slot the other one goes to the pool, as on the page. */
async function settleSlots(merged: Fields, own: Fields, ask: Ask): Promise<void> {
  for (const [slot, title] of SLOTS) {
    const isIn = (parts: Fields) => (name: string) => (parts[name] as StoredFile | undefined)?.photoName === slot
    const rivals = Object.keys(merged).filter(isPhoto).filter(isIn(merged))
    const mine = rivals.filter(isIn(own))
    if (!mine.length || mine.length === rivals.length) continue
    const isOwn = await ask(title)
    for (const name of rivals.filter((one) => mine.includes(one) !== isOwn)) {
      merged[name] = slot === VOICE ? undefined : { ...(merged[name] as StoredFile), photoName: 'imagePool' }
    }
  }
}

/**
 * `answers`: those in one group depend on each other, so one side's hold for all of them.
 * `said`: without what a form adds by itself.
 */
function rulesFor<Stored extends object>(
  answers: readonly (readonly string[])[],
  part: (record: Stored, own: Stored) => Fields,
  join = (parts: Fields) => parts as Partial<Stored>,
  said = (parts: Fields) => parts,
): Rules<Stored> {
  const grouped = answers.flat()

  return {
    isSame(one, other) {
      const all = { ...one, ...other }
      const [mine, theirs] = [one, other].map((record) => said(part(record, all)))
      const names = namesIn(mine, theirs).filter((name) => isPhoto(name) || grouped.includes(name))
      return isSame(pick(mine, names), pick(theirs, names))
    },

    async merge({ noted, own, stored }, ask) {
      const versions = [own, stored, ...noted].map((record) => part(record, own))
      const [mine, theirs] = versions
      const merged: Fields = {}
      let isOwnWanted: boolean | undefined
      const others = namesIn(mine, theirs).filter((name) => !grouped.includes(name))
      for (const group of [...answers, ...others.map((name) => [name])]) {
        const [wished, held, ...known] = versions.map((parts) => pick(said(parts), group))
        let isOwn = [wished, ...known].some((one) => isSame(one, held))
        if (!isOwn && !known.every((one) => isSame(one, wished))) {
          // A photo stays where somebody has it.
          isOwn = others.includes(group[0]) ? mine[group[0]] !== undefined : (isOwnWanted ??= await ask())
        }
        Object.assign(merged, pick(isOwn ? mine : theirs, group))
      }
      await settleSlots(merged, mine, ask)
      const [laid, sent] = [join(merged), join(mine)] as Fields[]
      return pick(
        laid,
        namesIn(laid, sent).filter((name) => !isSame(laid[name], sent[name])),
      ) as Partial<Stored>
    },

    carry({ noted, own }, other) {
      const [mine, theirs, ...before] = [own, other, ...noted].map((record) => part(record, own))
      const changed = namesIn(mine, ...before).filter((name) => !before.every((one) => isSame(one[name], mine[name])))
      return { ...other, ...join({ ...theirs, ...pick(mine, changed) }) }
    },
  }
}

type PartOfImages = keyof ImageRecord | 'words' | 'scanRod' | 'products' | 'modelFiles'

const MAILING: readonly PartOfImages[] = [
  'isCollect',
  'expressType',
  'expressStartTime',
  'expressEndTime',
  'addressId',
  'accessory',
]

const MODELS: readonly PartOfImages[] = [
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
  'postModel',
  ...MAILING,
]

/** The ways that are ticked follow from the models, and a courier counts only where he is to come. */
const saidOfImages = ({ modelChecked: _, ...parts }: Fields): Fields =>
  Object.fromEntries(
    Object.entries(parts).filter(([name, value]) =>
      (MAILING as string[]).includes(name)
        ? parts.postModel && value !== false
        : !(MODELS as string[]).includes(name) || value !== false,
    ),
  )

/** A catalogue order asks for them beside the patient, not beside its products. */
const WORDS: readonly PartOfImages[] = ['words']

const PRODUCTS: readonly PartOfImages[] = [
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

const PATIENT: readonly (keyof OrderRecord)[] = ['patientId']
const DOCTOR: readonly (keyof OrderRecord)[] = ['doctorName', 'doctorMobile']
const SERIES: readonly (keyof OrderRecord)[] = ['brandId', 'brandSerie']

/** Only what is sent counts. */
const sentOf = (names: readonly string[]) => (record: object, own: object) =>
  pick(
    record,
    names.filter((name) => name in own),
  )

export const recordRules: { [Kind in keyof CaseRecords]: Rules<CaseRecords[Kind]> } = {
  base: rulesFor([PATIENT, DOCTOR, SERIES], sentOf([...PATIENT, ...DOCTOR, ...SERIES])),
  diagnosis: rulesFor([DIAGNOSIS], sentOf(DIAGNOSIS)),
  images: rulesFor([MODELS, PRODUCTS, WORDS], partImages, joinImages, saidOfImages),
}

/** They come with the patient, and no save carries them. */
const SHOWN: readonly (keyof OrderRecord)[] = ['patientName', 'patientGender', 'patientBirthday']

export const isSamePatient = (one: object, other: object): boolean => isSame(pick(one, SHOWN), pick(other, SHOWN))
