import type { LabelledValue } from '@/utils/tableTypes'

/** Where a clinic transfers money to. Neither company stands in for the other when its settings are missing. */
export const ACCOUNT_INFO: readonly LabelledValue<string>[] = [
  { label: '账户名称', value: import.meta.env.VITE_BANK_HOLDER ?? '' },
  { label: '账号', value: import.meta.env.VITE_BANK_ACCOUNT ?? '' },
  { label: '银行', value: import.meta.env.VITE_BANK_BRANCH ?? '' },
]

/** The same for the second brand's company. */
export const ACCOUNT_INFO_TAYUVON: readonly LabelledValue<string>[] = [
  { label: '账户名称', value: import.meta.env.VITE_BANK_HOLDER_TAYUVON ?? '' },
  { label: '账号', value: import.meta.env.VITE_BANK_ACCOUNT_TAYUVON ?? '' },
  { label: '银行', value: import.meta.env.VITE_BANK_BRANCH_TAYUVON ?? '' },
]
