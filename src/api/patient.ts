import { type MailedCase, isSameCase } from '@/domain/models/parcel'
import type { OrderType } from '@/domain/products'
import type { CasePatient } from '@/domain/records/order'
import { sharedAnswer } from '@/utils/sharedAnswer'
import { type Id, groupBy, isEmpty } from '@/utils/values'
import type { Address } from './address'
import { patients, path, tayuline } from './areas'
import { type PageQuery, WHOLE_LIST } from './lists'
import { sendOnce } from './sendOnce'

export interface Patient {
  patientId: string
  name?: string
  /** 0 male, 1 female, 2 not given. */
  gender: number
  birthday?: string
  age?: number
  mobile?: string
  avatarPath?: string
}

export const getPatientAllInfo = (query: PageQuery & { condition: string }) =>
  patients.postPage<Patient>('/central/likePatient', query)

export const getPatient = ({ patientId }: { patientId: Id }) =>
  patients.get<Patient>(path`/central/patientInformation/${patientId}`)

/** What the back-end keeps of a patient beside the name; the series is that of the case being made. */
export interface PatientForm extends Partial<Omit<Patient, 'gender'>> {
  gender?: number | null
  orderType?: OrderType
  series?: string
  headPic?: string
  mobileOwner?: string
  nickname?: string
  remark?: string
  sourceId?: string
  medicalNumber?: string | null
}

/** Refused where the clinic has the patient already. `makePatient` sends it once. */
export const addPatientInfo = (patient: PatientForm) => patients.post<{ id: string }>('/central/create', patient)

/** With an order id the patient's data of that order change. A double patient's refusal reaches the caller. */
export const updatePatientInfo = (patient: PatientForm & { orderId?: Id | null }) =>
  isEmpty(patient.orderId)
    ? patients.post('/central/update-patient', patient)
    : tayuline.post(path`/order/update-patient-info/${patient.orderId}`, patient)

export const getMedicalrecord = () => patients.get('/medical-record/getRecord')

/** A case whose models wait to be mailed, or (status 1) a mailing with its state. */
export interface ModelMailing extends CasePatient {
  id: Id
  brandSerie?: string
  thirtyBrand?: boolean
  cancel?: boolean
  received?: boolean
  expressStatus?: Id
  expressNo?: string
  expressStartTime?: string
  expressEndTime?: string
  deliveryTime?: string
  /** The mailing has made this case, which is still to be completed. */
  isNewFlag?: boolean
}

export interface MailingQuery extends PageQuery {
  /** 0 waiting, 1 mailed. */
  expressStatus: number
  clinicId?: string
  expressType?: string
  keyWords?: string
  orderType?: string
}

export const lmodelSendlist = (query: MailingQuery) =>
  tayuline.postPage<ModelMailing, { countUnReceived?: number }>('/modelSend/list', { ...query })

export interface MailableCase extends CasePatient {
  brandName?: string
  brandSerie?: string
  doctorName?: string
}

export const modelSendlistOrder = (query: PageQuery & { name: string }) =>
  tayuline.postPage<MailableCase>('/modelSend/listOrder', query)

export interface Delivery {
  /** Pictures joined by ";". */
  photo: string
  /** JSON text: enclosure to its count. */
  accessory: string | null
  expressStartTime: string
  expressEndTime: string
  addressId: Id
  list: (MailedCase & { id?: Id; photo?: string })[]
}

/** A courier who has been called for a case's models, if there is one among the latest; one parcel may hold many cases. */
export async function findParcel(ofCase: string): Promise<ModelMailing | undefined> {
  const query = { expressStatus: 1, isAsc: 'asc', pageNum: 1, pageSize: 50, whetherPage: true }
  const { data } = await lmodelSendlist(query)
  return data.list.find(({ orderId, cancel }) => orderId === ofCase && !cancel)
}

interface Parcel {
  cases: MailedCase[]
  /** When the courier comes. */
  start?: string
  /** A case that the mailing has made, for a patient who was only named. */
  created?: string
}

/** What couriers have been called for. */
async function allParcels(): Promise<(Parcel & { id: string })[]> {
  const { data } = await lmodelSendlist({ ...WHOLE_LIST, expressStatus: 1 })
  // None has a waybill before the courier has come, but each its hour and its cases.
  const mailed = data.list
    .filter(({ cancel }) => !cancel)
    .map((row) => ({ ...row, parcel: `${row.expressNo} ${row.expressStartTime}` }))
  return Object.values(groupBy(mailed, 'parcel')).map((rows) => ({
    id: [rows[0].expressStartTime, ...rows.map(({ orderId }) => orderId).sort()].join(),
    cases: rows.map(({ orderId, patientName: name, orderType, isNewFlag }) =>
      isNewFlag ? { name, orderType } : { orderId, name, orderType },
    ),
    start: rows[0].expressStartTime,
    created: rows.find(({ isNewFlag }) => isNewFlag)?.orderId,
  }))
}

/** Calls a courier; returns the parcel that he fetches. One of an earlier try may lack some of the cases. */
export function mailOnce(delivery: Delivery): Promise<Parcel> {
  const { list: cases, expressStartTime: start, addressId } = delivery
  return sendOnce('parcel', {
    wish: addressId,
    look: allParcels,
    isOurs: (parcel) => cases.some((one) => parcel.cases.some((other) => isSameCase(one, other))),
    async send(): Promise<Parcel> {
      const { data: created } = await tayuline.post<string | undefined>('/modelSend/delivery', delivery)
      return { cases, start, created }
    },
  })
}

export const modelSenddetail = (expressNo: string) =>
  tayuline.getList<{ acceptTime: string; acceptStation: string }>(path`/modelSend/detail/${expressNo}`)

interface PickUpQuestion {
  brandSeries?: string
  orderType: OrderType
}

/** The address of a booked pick-up that can be joined; its regions are names joined by "●". */
export const checkMerge = (question: PickUpQuestion) => tayuline.postRecord<Address>('/modelSend/check-merge', question)

/** The cases at an address whose models wait for a booked pick-up. */
export interface PickUpReminder {
  list?: { patientName: string; orderId: string }[]
  expressStartTime?: string
  expressEndTime?: string
  expressNo?: string
}

/** What could travel along from an address, which counts without it. */
export const sendRemindByAddress = (question: PickUpQuestion & { addressId: Id; orderId?: Id | null }) =>
  tayuline.post<PickUpReminder>('/modelSend/sendRemind', question, 'silence')

/** A batch in production, or (status 10) a question of the laboratory about one. */
export interface ProductionRow extends CasePatient {
  id: Id
  type: number
  createTime?: string
  brandSerie?: string
  orderAttr?: string
  beginStep?: number
  endStep?: number
  /** By kind of aligner and jaw: the steps and counts of attached production. */
  attachInfo?: Record<string, unknown>
  tryProduceInfo?: Record<string, unknown>
  /** JSON texts. */
  attachJson?: string
  produceInfo?: string
  produceInfoNew?: string
  exceptProduceDate?: string
  expressNo?: string
  /** Questions: the text, pictures joined by ";" and one video. */
  remark?: string
  image?: string
  video?: string
  patientAvatar?: string
  patientGender?: number
  patientBirthday?: string
}

export interface ProductionCounts {
  confirmingCount?: number
  producing?: number
  waitReceivedCount?: number
  receivedCount?: number
}

/** Status 10: questions, 1: in production, 2: on the way, 3: received. */
export const list4Produce = sharedAnswer((query: PageQuery & { status: number }) =>
  tayuline.postPage<ProductionRow, ProductionCounts>('/order/list4Produce', query),
)

export interface OrderNotice extends Omit<CasePatient, 'orderType'> {
  id: Id
  stageId: Id
  context: string
}

export const ordernotifypage = (query: PageQuery & { status: number }) =>
  tayuline.postPage<OrderNotice>('/order-notify/page', query)

/** In yuan. */
export interface Refund {
  /** Kind of the pay sheet. */
  orderType: number
  amount: number
  payType: number
  thirdPay?: number
  balancePay?: number
  /** 1 credit quota, 2 balance, 3 both. */
  refundWay?: number
  balanceAmount?: number
  quotaAmount?: number
  couponName?: string
}

export const orderpayinforefundDetail = (payInfoIds: string[]) =>
  tayuline.postList<Refund>('/order-pay-info/refundDetail', payInfoIds)
