import { showToast } from '@/host'
import { isEmpty } from '@/utils/values'

interface BaseInfo {
  doctorName?: string
  patient?: { patientId?: string | number } | null
  selBrand?: { id?: string | number } | null
  selSeries?: unknown
}

/** Orders of these types have no brand and series on their basic page. */
const WITHOUT_BRAND = [1, 9]

function firstMissing(form: BaseInfo, orderType?: number): string | undefined {
  if (isEmpty(form.doctorName)) return '请填写诊断医生姓名'
  if (form.doctorName.includes('管理员')) return '医生姓名不能包含管理员'
  if (isEmpty(form.patient?.patientId)) return '请选择患者'
  if (WITHOUT_BRAND.includes(Number(orderType))) return undefined
  if (isEmpty(form.selBrand?.id)) return '请选择品牌'
  if (isEmpty(form.selSeries)) return '请选择系列'
}

/** Whether a case's basic information can be saved; tells what is missing when asked to. */
export function baseInfoSaveCheck(showMessages: boolean, form: BaseInfo, orderType?: number): boolean {
  const missing = firstMissing(form, orderType)
  if (missing && showMessages) showToast(missing)
  return !missing
}
