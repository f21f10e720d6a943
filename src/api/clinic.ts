import { REQUEST_CODE60011 } from '@/utils/resultCodes'
import { path, tayuline, tenant } from './areas'
import type { Banner } from './home'

export interface Clinic {
  clinicId: string
  companyId?: string
  clinicName?: string
  /** The practice licence's last day, YYYYMMDD. */
  licenceExpDate?: string | number
}

/** The clinics that the account can switch to; refusals reach the caller. */
export const switchClinic = () => tenant.postList<Clinic>('/v1/switch-clinic', undefined, 'all')

/** How the employee has arranged the home tab and the create entries: ids joined by ",". */
export const getEmployeeInfo = () => tenant.postRecord<{ moduleNum?: string; orderNum?: string }>('/v1/employee/get')

/** Type 1 arranges the home tab, 2 the create entries. */
export const editSort = (data: { orderNum: string; type: 1 | 2 }) => tenant.post('/v1/employee/editSort', data)
export const editModuleNum = (data: object) => tenant.post('/module/editModuleNum', data)

export const tayuProtocolConfirm = () => tenant.post('/account/tayuProtocolConfirm')

/** A level of membership with its rights; pictures are paths. */
export interface VipLevel {
  levelName: string
  /** In yuan. */
  threshold: number
  mobileFace?: string
  mobileTitleFace?: string
  faceTitleColor?: string
  faceFontColor?: string
  urgentProgram?: number
  urgentProduce?: number
  vipService?: string
  couponName?: string
  mcouponName?: string
  pelidorVip?: string
  rebate?: string | number
  integrationTimes?: string | number
}

export interface VipRights {
  /** Urgent plans and productions that are left. */
  urgentProgram?: number
  urgentProduce?: number
  startDate?: string
  endDate?: string
  /** In yuan. */
  paidAmount?: number
  clinicVipSettingList?: VipLevel[]
  clinicVip?: VipLevel
  isPexUser?: boolean
  /** "HH:mm". */
  serviceStartTime?: string
  serviceEndTime?: string
}

export const clinicviprights = () => tayuline.getRecord<VipRights>('/clinic/vip/rights')

/** Returns the number to call; with code 60011 a message is to be left. */
export const vipSevrvuce = ({ phone }: { phone: string }) =>
  tayuline.get<string>(path`/clinic/vip/service?phone=${phone}`, undefined, [REQUEST_CODE60011])

export const vipMessage = ({ message }: { message: string }) =>
  tayuline.post(path`/clinic/vip/message?message=${message}`)

export interface TypeIntroduction {
  id: number
  orderType: number
  orderTypeName: string
  /** Only of a partner brand's product. */
  brandId?: number
}

export const typeIntro = () => tayuline.getList<TypeIntroduction, { banners?: Banner[] }>('/order/open/type-intro', {})

export const setting = () => tayuline.get('/order/open/setting', {})
export const settingNew = () => tayuline.get('/order/open/introduce', {})
