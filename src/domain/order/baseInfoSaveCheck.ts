import { isEmpty } from '@/utils/values'

/** What a wizard may ask of a case's basic information. */
export type Basic = 'patient' | 'gender' | 'age' | 'doctor' | 'brand' | 'series'

export interface BaseInfo {
  patientId?: string
  gender?: number
  patientBirthday?: string
  doctorName?: string
  brandId?: number
  series?: string
}

/** 0 male, 1 female, 2 not given. */
const hasGender = (gender?: number) => gender === 0 || gender === 1

const COMPLAINTS: Record<Basic, (info: BaseInfo) => string | false | undefined> = {
  patient: ({ patientId }) => isEmpty(patientId) && '请选择患者',
  gender: ({ gender }) => !hasGender(gender) && '请选择患者性别',
  age: ({ patientBirthday }) => isEmpty(patientBirthday) && '请输入患者年龄',
  doctor: ({ doctorName }) =>
    isEmpty(doctorName) ? '请填写诊断医生姓名' : doctorName.includes('管理员') && '医生姓名不能包含管理员',
  brand: ({ brandId }) => isEmpty(brandId) && '请选择品牌',
  series: ({ series }) => isEmpty(series) && '请选择系列',
}

/** The first thing that keeps a case's basic information from being complete, in the order in which it is asked for. */
export function baseInfoSaveCheck(info: BaseInfo, asked: readonly Basic[]): { text: string; at: Basic } | undefined {
  for (const at of asked) {
    const text = COMPLAINTS[at](info)
    if (text) return { text, at }
  }
}
