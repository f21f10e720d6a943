import type { ModelFields, StoredFile } from '@/domain/records/image'
import { type Id, isEmpty } from '@/utils/values'
import { type Jaw, type ModelFlowKey, listsEnclosures, modelFlows } from './flows'
import { MAILED, UPLOADED, isDigital } from './kinds'
import type { Mailing } from './mailing'
import { type ModelSet, type ModelSets, type SetKey, BITE, REBUILT_BITE, missingFiles } from './modelSets'
import { TOO_LATE, isPickUpOver, pickUpWindow } from './pickUp'
import { type ScanRod, OTHER_BRAND, scanRodRemark } from './scanRod'

/** Everything that the model block asks. */
export interface ModelAnswers extends ModelSets {
  /** 0 the earlier model, 1 a new one. */
  modelRework: number | null
  scanRod: ScanRod
  mailing: Mailing
}

/** What the case says about its models. */
export interface ModelCase {
  flow: ModelFlowKey
  /** The jaws that the products need, where those decide which files must be there. */
  jaws?: readonly Jaw[]
  /** The flow takes models of the rebuilt jaw position; `hasGMF`: it needs them. */
  GMF: boolean
  hasGMF: boolean
  /** Restart: 1 the worn aligner fits, 2 it does not. */
  wearing: number | null
  hasScanRodBrand: boolean
  implantFlag: boolean
}

/** What is asked at the moment. A courier never comes for models that are not asked for. */
export function askedModels(answers: ModelAnswers, { flow, GMF, wearing, hasScanRodBrand, implantFlag }: ModelCase) {
  const restart = flow === 'restartCreate'
  const refit = flow === 'dentureTryOnFeedback'
  const misfit = restart && wearing === 2
  const modelRework = misfit ? 1 : answers.modelRework
  const models = restart ? modelRework === 1 : !refit || modelRework === 1 || (modelRework === 0 && implantFlag)
  /** The abutment must come back, whatever happens to the model. */
  const mailOnly = refit && models && modelRework === 0
  const rebuilt = models && GMF
  const isMailed = (asked: boolean, { kinds }: ModelSet) => asked && kinds.includes(MAILED)
  const mailed = { order: isMailed(models, answers.order), GMF: isMailed(rebuilt, answers.GMF) }
  return {
    rework: Boolean(modelFlows[flow].rework) && !misfit,
    modelRework,
    models,
    mailOnly,
    rebuilt,
    mailed,
    mailing: mailed.order || mailed.GMF,
    scanRod: hasScanRodBrand && models && !mailOnly && answers.order.kinds.some(isDigital),
  }
}

type Asked = ReturnType<typeof askedModels>

/** An earlier model needs no check, and a new one is checked whenever the step is saved. */
function checksModels({ order }: ModelAnswers, { flow }: ModelCase, { modelRework }: Asked, check: boolean): boolean {
  if (flow === 'restartCreate') return check && modelRework !== 0
  if (!modelFlows[flow].rework || order.kinds.includes(UPLOADED)) return check
  return modelRework !== 0 && (check || modelRework === 1)
}

const hasWaybill = ({ expressStatus }: Mailing) => expressStatus === '1'

function mailingFault({ mailing }: ModelAnswers, addressId: Id | undefined): string | undefined {
  if (mailing.expressType !== 1 || hasWaybill(mailing)) return undefined
  if (isEmpty(addressId)) return '请选择快递上门取件地址'
  if (isPickUpOver(pickUpWindow(mailing.time)?.end ?? '')) return '请选择当前时间以后的时间预约上门取件'
}

function scanRodFault({ brand, custom }: ScanRod): string | undefined {
  if (!brand) return '请选择扫描杆品牌'
  if (brand === OTHER_BRAND && !custom) return '请输入扫描杆厂家'
}

/** What keeps the answers from being saved, and on which card it is put right. */
export interface ModelFault {
  at: SetKey | 'mailing'
  text: string
}

/** The first fault. Some of it holds for unchecked saves too. */
export function modelFault(
  answers: ModelAnswers,
  modelCase: ModelCase,
  addressId: Id | undefined,
  check: boolean,
): ModelFault | undefined {
  const { order, GMF, mailing } = answers
  const { flow, hasGMF, jaws } = modelCase
  const asked = askedModels(answers, modelCase)
  const checked = checksModels(answers, modelCase, asked, check)
  const booksCourier = asked.mailing && mailing.expressType === 1 && !hasWaybill(mailing)

  const always: [ModelFault['at'], string | false | undefined][] = [
    ['order', checked && modelFlows[flow].rework && isEmpty(asked.modelRework) && '请完善模型信息'],
    ['order', asked.mailOnly && !asked.mailing && '请完善邮寄模型'],
    ['mailing', booksCourier && !pickUpWindow(mailing.time) && TOO_LATE],
  ]
  const whenChecked: typeof always = [
    ['order', !order.kinds.length && !hasWaybill(mailing) && '请至少选择一种模型类型'],
    ['order', asked.scanRod && scanRodFault(answers.scanRod)],
    ['order', order.kinds.includes(UPLOADED) && missingFiles(flow, order.files, 'order', jaws)],
    ['mailing', asked.mailing && mailingFault(answers, addressId)],
    ['GMF', asked.rebuilt && hasGMF && !GMF.kinds.length && '请至少选择一种颌位重建模型类型'],
    ['GMF', asked.rebuilt && GMF.kinds.includes(UPLOADED) && missingFiles(flow, GMF.files, 'GMF')],
  ]
  for (const [at, text] of [...always, ...(checked ? whenChecked : [])]) if (text) return { at, text }
}

/** Enclosure to its count. Where nobody lists any, the bite records say which models were mailed. */
function accessory({ mailing }: ModelAnswers, flow: ModelFlowKey, { mailed }: Asked): string | undefined {
  const counts = Object.fromEntries(mailing.enclosures.map(({ label, num }) => [label, num]))
  if (!mailed.order) delete counts[BITE]
  else if (!listsEnclosures(flow)) counts[BITE] ??= 1
  if (mailed.GMF) counts[REBUILT_BITE] ??= 1
  else delete counts[REBUILT_BITE]
  return Object.keys(counts).length ? JSON.stringify(counts) : undefined
}

const scanText = ({ scan }: ModelSet) => (scan ? JSON.stringify(scan) : '')
const uploaded = ({ kinds }: ModelSet, files: StoredFile[]) => (kinds.includes(UPLOADED) ? files : [])

export interface ModelRecord extends ModelFields {
  produceRemark: string
  /** For the case's list of files. */
  modelLists: StoredFile[]
}

/** By set, what was chosen before each tap on a way that may come to nothing: an upload, or the mail. */
export type FormerModels = Partial<Record<SetKey, { tapped: number; models: ModelRecord }[]>>

const noMailing = {
  isCollect: false,
  expressStatus: '',
  expressNo: '',
  expressStartTime: '',
  expressEndTime: '',
  addressId: undefined,
  accessory: undefined,
}

function mailingFields(
  answers: ModelAnswers,
  flow: ModelFlowKey,
  asked: Asked,
  addressId: Id | undefined,
): ModelFields {
  if (!asked.mailing) return noMailing
  const { expressType, expressStatus, expressNo, isCollect, booked, time } = answers.mailing
  const own = expressType === 1 ? pickUpWindow(time) : undefined
  const window = hasWaybill(answers.mailing) ? booked : own
  return {
    isCollect,
    expressStatus,
    expressNo,
    expressStartTime: window?.start ?? null,
    expressEndTime: window?.end ?? null,
    addressId: isEmpty(addressId) ? undefined : addressId,
    accessory: accessory(answers, flow, asked),
  }
}

/** The answers as a case keeps them. What is not asked is named too: the record is laid over the stored one. */
export function modelRecord(answers: ModelAnswers, modelCase: ModelCase, addressId: Id | undefined): ModelRecord {
  const { order, GMF, trueColor, mailing, scanRod } = answers
  const asked = askedModels(answers, modelCase)
  return {
    postModel: asked.mailing,
    expressType: mailing.expressType,
    ...mailingFields(answers, modelCase.flow, asked, addressId),
    scanOrderInfo: scanText(order),
    modelChecked: [...order.kinds],
    modelRework: asked.modelRework,
    scanOrderInfo_GMF: modelCase.GMF ? scanText(GMF) : undefined,
    guideMandible: modelCase.GMF ? asked.mailed.GMF : undefined,
    produceRemark: asked.scanRod && scanRod.brand ? scanRodRemark(scanRod) : '',
    modelLists: [
      ...uploaded(order, order.files),
      ...(modelCase.GMF ? uploaded(GMF, GMF.files) : []),
      ...uploaded(order, trueColor),
    ],
  }
}
