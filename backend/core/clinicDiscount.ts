import type { OrderType } from '@/domain/products'
import type { Backend } from '../area'

/** Off every order of the types that it suits; 9.5 tenths take off 5 %. */
export interface ClinicDiscount {
  id: number
  clinicId: string
  tenths: number
  name: string
  startTime: string
  endTime: string
  /** Order types joined by ",". */
  suitType: string
}

declare module '../area' {
  interface State {
    clinicDiscounts: ClinicDiscount[]
  }
}

/** The one that holds today. */
export function discountFor({ state, clock }: Backend, clinicId: string, orderType: OrderType) {
  const now = clock.text()
  return state.clinicDiscounts.find(
    (one) =>
      one.clinicId === clinicId &&
      one.suitType.split(',').includes(String(orderType)) &&
      one.startTime <= now &&
      one.endTime > now,
  )
}
