import type { SeriesIntroduction } from '@/domain/records/brand'
import type { Id } from '@/utils/values'
import type { Address } from './address'
import { optional, path, tayuline } from './areas'
import { orderBaseInfo } from './order'
import { sendOnce } from './sendOnce'

interface OrderKey {
  orderId: Id
}

/** A case, or one of its stages. */
export interface StageKey {
  orderId?: Id | null
  stageId?: Id | null
}

export interface Stage {
  id: number
  /** The words "返工", "重启" and "试戴" in it tell the kind of the stage. */
  name: string
  orderType?: number
  imagePathId?: string
  /** 1 both jaws, 2 upper, 3 lower. */
  stlPosition?: number
}

/** Oldest first. */
export const getStages = ({ orderId }: OrderKey) => tayuline.getList<Stage>(path`/stealth-order/stages/${orderId}`)

/** What an event tells beside its status; which fields there are depends on it. File lists are joined by ";". */
export interface EventRemark {
  dataId?: Id
  dataName?: string
  dataType?: string
  docUrl?: string
  reason?: string
  picUrl?: string
  images?: string
  image?: string
  describe?: string
  content?: string
  remark?: string
  brand?: string
  series?: string
  payType?: number
  invoiceType?: Id
  /** Ids of refunded pay sheets, joined by ",". */
  refundOrderPayInfo?: string

  programId?: Id
  programName?: string
  doctorProgramName?: string
  dentureProgramType?: Id
  expectProgramTime?: string
  /** Plans that the dentist chooses from. */
  programs?: OfferedPlan[]
  /** What the dentist has asked to change. */
  conversation?: { createTime?: string; content?: string; images?: string }
  modelQcResult?: number
  qcResult?: number
  qcStatus?: number
  defectList?: unknown[]

  produceId?: Id
  /** The last step of the batch. */
  end?: number
  produceUrgent?: boolean
  /** A list or its JSON text; for bracket guides plain text. */
  produceRequirement?: unknown
  /** A record or its JSON text. */
  address?: Partial<Address> | string
  expressType?: string
  expressNo?: string
  expectDeliveryTime?: string
  checkPassTip?: string
  /** Of a try-in: 1 the work goes on from a new model, 0 from the earlier one. */
  feedbackType?: number
  tryId?: Id
  hasPost?: boolean
  /** JSON text. */
  tryResult?: string
  feedbackReason?: string
  feedbackImages?: string

  /** Of a retainer: pieces of each jaw. */
  produceInfo?: { upSteps?: number; downSteps?: number }
  /** First step of a batch, and how many steps its plan has. */
  begin?: number
  totalSteps?: number
  upTotalSteps?: number
  downTotalSteps?: number
  mouthShape?: string
  /** A notice of risk came with refused data, and the dentist has given up. */
  lock?: boolean
  giveUp?: boolean
  /** Series that suit the case, joined by ",". */
  assessmentSeries?: string
  assessmentRemark?: string
  assessmentUrl?: string
  /** There may be a rough design, and how it stands. */
  generalScheme?: boolean
  generalSchemeStatus?: string
  generalSchemeName?: string
  generalSchemeDesignProgress?: string
  applyRemark?: string
}

export interface OfferedPlan {
  programId: Id
  doctorProgramName?: string
  remark?: string
  orderPayId?: number
  /** -1 no pay sheet yet, 0 unpaid, 1 paid. */
  payStatus?: number
}

export interface ProgressEvent {
  status: number
  createTime: string
  remark: EventRemark
  batch?: Id
  existNoPay?: boolean
}

/** The current state of a stage, and its earlier ones, oldest first. */
export interface Progress extends Partial<ProgressEvent> {
  states?: ProgressEvent[]
  /** There is a rework to confirm. */
  isVerify?: boolean
}

/** Empty as long as nothing has happened to the stage. */
export const orderDetail = ({ orderId, stageId }: StageKey) =>
  tayuline.getRecord<Progress>(path`/order/progress/${orderId}/${stageId}`)

export const getPreStageId = ({ orderId }: OrderKey) =>
  tayuline.post<Id>(path`/stealth-order/getPreStageId/${orderId}`, { orderId })

/** Empty when the case has no such stage. */
export const getEndFirstStageId = ({ orderId }: OrderKey) =>
  tayuline.post<Id | undefined>(path`/stealth-order/getEndFirstStageId/${orderId}`, { orderId })

export const orderCountData = ({ orderId }: OrderKey) => tayuline.get(path`/stealth-order/countData/${orderId}`, {})

/** `produceJson` is JSON text. */
export const programDetail = (programId: Id) =>
  tayuline.get<{ produceJson: string }>(path`/stealth-order/programDetail?programId=${programId}`)

export interface Plan {
  id?: Id
  programId?: Id
  programPathId?: string
  doctorProgramName?: string
  programName?: string
  /** 4 is a report. */
  programType: number
  /** In full-cycle cases; -1 for the treatment plan and its reports. */
  orderType?: number
  stageName?: string
  /** 0 waits for the dentist, 1 passed, -1 to be changed. */
  doctorAuditStatus?: number
  createTime?: string
  /** A PDF that describes the treatment. */
  isRefrence?: boolean
  refrenceUrl?: string
}

/** Without a stage those of the whole case. */
export const programRecord = ({ orderId, stageId }: StageKey) =>
  tayuline.getList<Plan>(path`/stealth-order/program-record/${orderId}` + optional(stageId))

/** Money is in cents. */
export interface PaySheet {
  payInfoId: number
  orderId: string
  /** Of aligners: 1 plan, 2 attached production, 3 restart, 9 difference, 13 other series, 15 more steps. */
  orderType: number
  /** 0 unpaid, 1 paid, 2 refunded. */
  status: number
  amount: number
  payAmount?: number | ''
  expressPayAmount?: number
  equityPackagePayAmount?: number
  payType?: number
  balancePay?: number
  thirdPay?: number
  invoicing?: boolean
  invoiceType?: Id
  invoiceUrl?: string
  payTime?: string
  remark?: string
  /** The agreement as HTML. */
  icfTemplate?: string
  doctorProgramName?: string
  stageName?: string
  programId?: Id
  produceId?: Id
  isFinal?: boolean
  adjustPrice?: boolean
  upTotalSteps?: number | ''
  downTotalSteps?: number | ''
  attachInfo?: Record<string, unknown>
}

/** Without a stage those of the whole case. */
export const payRecord = ({ orderId, stageId }: StageKey) =>
  tayuline.getList<PaySheet, { tayuvon?: boolean }>(path`/stealth-order/list-pay-info/${orderId}` + optional(stageId))

const UNPAID = 0

/** The sheets of this kind that wait for their payment; without a stage those of the whole case. */
export async function unpaidSheets(orderId: Id, kind?: number, stageId?: Id) {
  const { data, extra } = await payRecord({ orderId, stageId })
  const sheets = data.filter(({ orderType, status }) => orderType === kind && status === UNPAID)
  return sheets.map((sheet) => ({ ...sheet, id: sheet.payInfoId, tayuvon: Boolean(extra?.tayuvon) }))
}

/** Opens one plan in the 3D viewer. */
export const accessKey = ({ orderId, programId }: OrderKey & { programId: Id }) =>
  tayuline.post<{ accessKey: string; token: string }>(path`/stealth-order/get-access-key/${orderId}/${programId}`)

export const generalSchemeApply = ({ dataId, remark }: { dataId: Id; remark: string }) =>
  tayuline.post(path`/stealth-order/general-program/apply/${dataId}?remark=${remark}`)

/** Returns the pay sheet. */
export const applyExpertService = (orderId: Id) => tayuline.post<number>(path`/stealth-order/expert-support/${orderId}`)

export interface SeriesUpgrade {
  paid?: boolean
  /** The price for the whole mouth applies. */
  mouthShape?: boolean
  seriesInt?: Record<string, SeriesIntroduction>
  /** In yuan. */
  upgradeSeriesList?: { adjustSeries: string; fullMouthAdjustAmount?: number; fullUpperAdjustAmount?: number }[]
  /** An upgrade that is saved but not paid: its pay sheet and series. */
  unPaidId?: number
  seriesSelected?: string
}

export const seriesUpgrade = (orderId: Id) =>
  tayuline.getRecord<SeriesUpgrade>(path`/stealth-order/series-upgrade/${orderId}`)

/** Returns the pay sheet; without one the upgrade is done. */
export const upgradeSeriesOnce = (orderId: Id, series: string) =>
  sendOnce(`series ${orderId}`, {
    async look(): Promise<{ id: string; series?: string; payInfoId?: number }[]> {
      const { unPaidId, seriesSelected } = (await seriesUpgrade(orderId)).data
      if (unPaidId) return [{ id: `${unPaidId} ${seriesSelected}`, series: seriesSelected, payInfoId: unPaidId }]
      const { brandSerie } = (await orderBaseInfo({ orderId })).data
      return [{ id: `${brandSerie}`, series: brandSerie }]
    },
    isOurs: (made) => made.series === series,
    async send(): Promise<{ payInfoId?: number }> {
      const address = path`/stealth-order/series-upgrade?orderId=${orderId}&series=${series}`
      const { data } = await tayuline.post<unknown>(address)
      return typeof data === 'number' ? { payInfoId: data } : {}
    },
  })

export const updateSeries = (orderId: Id, series: string) =>
  tayuline.post(path`/stealth-order/serie-change/${orderId}?serie=${series}`)

/** Returns the new stage. */
export const newRestartStage = (orderId: Id) =>
  tayuline.post<number, { needPay?: boolean }>(path`/stealth-order/stage-restart/${orderId}`)

export const giveUp = (orderId: Id) => tayuline.post(path`/stealth-order/giveUp/${orderId}`)

export const pauseTreat = (orderId: Id) => tayuline.post(path`/stealth-order/pauseTreatment/${orderId}`)
export const recoverTreat = (orderId: Id) => tayuline.post(path`/stealth-order/recoverTreatment/${orderId}`)

export const pauseTreatment = ({ orderId, stageId }: StageKey) =>
  tayuline.post(path`/stealth-order/pauseTreatment/${orderId}/${stageId}`)
export const resumeTreatment = ({ orderId, stageId }: StageKey) =>
  tayuline.post(path`/stealth-order/resumeTreatment/${orderId}/${stageId}`)

/** Returns the stage that ends the treatment. */
export const saveEndTreatment = ({ orderId, stageId }: StageKey) =>
  tayuline.post<number | undefined>(path`/stealth-order/saveEndTreatment/${orderId}/${stageId}`)
export const submitEndTreatment = ({ orderId, stageId }: StageKey) =>
  tayuline.post(path`/stealth-order/submitEndTreatment/${orderId}/${stageId}`, { orderId })

export interface WarrantyCard {
  warrantyTime?: string
  /** Empty as long as there is no warranty. */
  warrantyEndTime?: string
  /** `freeNum`: free restarts that are left. */
  warranty?: { days?: number; freeNum?: number; remark?: string }
  warrantyRemark?: string
  traceabilityCode?: string
  securityCode?: string
  patientName?: string
  doctorName?: string
  brandName?: string
  brandSerie?: string
  brandSpec?: { series?: string }
}

export const getWarrantyInfo = ({ orderId }: OrderKey) =>
  tayuline.postRecord<WarrantyCard>(path`/stealth-order/getWarrantyInfo/${orderId}`, { orderId })
