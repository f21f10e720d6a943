import { tenant } from './areas'

export interface Account {
  userId?: string
  phone?: string
  employeeName?: string
  nickName?: string
  /** New products in the shop. */
  productNew?: boolean | number
  tayuProtocolConfirm?: boolean | number
}

export const accountinfo = () => tenant.post<Account>('/account/info')
