import type { Id } from '@/utils/values'
import { tayuline } from './areas'
import type { ProviderOrder } from './payInfo'

interface GuardedPayment {
  orderPayId: Id
  /** The clinic's pay password. */
  password: string
}

interface PasswordCheck extends GuardedPayment {
  /** 2 guards the credit, 1 the balance. */
  type: 1 | 2
  payType: number
  /** What the user has seen, in yuan: the balance where that falls short, else all that is due. */
  amount: number
}

export const checkPwd = (data: PasswordCheck) => tayuline.post('/clinic/checkInfo', data)

export const quotaPay = (data: GuardedPayment & { tayuvon: boolean }) => tayuline.post('/clinic/quotaPay', data)

/** With a `type` a provider pays what the balance does not cover; its order is answered. */
export const balancePay = (data: GuardedPayment & Omit<ProviderOrder, 'type'> & { type?: 2 | 3 }) =>
  tayuline.post<string>('/clinic/balancePay', data)
