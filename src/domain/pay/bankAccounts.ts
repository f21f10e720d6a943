import type { LabelledValue } from '@/utils/tableTypes'

const ACCOUNT_INFO: readonly LabelledValue<string>[] = [
  { label: '账户名称', value: import.meta.env.VITE_BANK_HOLDER ?? '' },
  { label: '账号', value: import.meta.env.VITE_BANK_ACCOUNT ?? '' },
  { label: '银行', value: import.meta.env.VITE_BANK_BRANCH ?? '' },
]

const ACCOUNT_INFO_TAYUVON: readonly LabelledValue<string>[] = [
  { label: '账户名称', value: import.meta.env.VITE_BANK_HOLDER_TAYUVON ?? '' },
  { label: '账号', value: import.meta.env.VITE_BANK_ACCOUNT_TAYUVON ?? '' },
  { label: '银行', value: import.meta.env.VITE_BANK_BRANCH_TAYUVON ?? '' },
]

/**
 * Where a clinic transfers money to, the first company or the second brand's. Neither stands in for the other when its
 * settings are missing.
 */
export const bankAccount = (tayuvon = false): readonly LabelledValue<string>[] =>
  tayuvon ? ACCOUNT_INFO_TAYUVON : ACCOUNT_INFO

export const hasBankAccount = (tayuvon?: boolean): boolean => bankAccount(tayuvon).every(({ value }) => value)
