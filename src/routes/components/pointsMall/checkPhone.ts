import { isEmpty, isPhoneNumber } from '@/utils/values'

/** What is wrong with the number that a product without a parcel goes to. */
export function checkPhone(phone: string | undefined): string | undefined {
  if (isEmpty(phone)) return '请填写手机号'
  if (!isPhoneNumber(phone)) return '手机号格式不正确'
}
