import type { Account } from '@/api/account'
import { isEmpty } from '@/utils/values'

export const GENDERS = ['男', '女']

/** Some records have 2 for a man. */
export const readAccount = (account: Account): Account => ({
  ...account,
  gender: account.gender === 2 ? 0 : account.gender,
})

export const genderText = (gender: unknown) => (isEmpty(gender) ? '' : (GENDERS[Number(gender)] ?? '-'))

/** Leaves the first three and the last four digits. */
export const maskPhone = (phone = '') => (/^\d{7,}$/.test(phone) ? `${phone.slice(0, 3)}****${phone.slice(-4)}` : phone)
