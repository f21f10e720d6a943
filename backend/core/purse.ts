import type { Backend } from '../area'

/** A row of a clinic's ledgers; balance and quota in cents, a spending is negative. */
export interface Entry {
  id: number
  clinicId: string
  purse: 'balance' | 'quota' | 'points'
  /** Held with the laboratory's second company. */
  tayuvon: boolean
  /** Of money 1 spent, 2 paid in, 3 refunded, 4 paid out; of points 1 an order, 2 a refund, 6 a gift. */
  type: number
  amount: number
  createTime: string
  userId?: string
  payInfoId?: number
}

declare module '../area' {
  interface State {
    entries: Entry[]
  }
}

/** What one point pays, in yuan. */
export const pointWorth = 0.01

export function enter(backend: Backend, entry: Omit<Entry, 'id' | 'createTime'>) {
  if (entry.amount) backend.state.entries.push({ id: backend.newId(), createTime: backend.clock.text(), ...entry })
}

/** What the clinic has left; of the quota that is what it may still spend. */
export function held({ state }: Backend, clinicId: string, purse: Entry['purse'], tayuvon = false): number {
  const quota = state.clinics.find((clinic) => clinic.clinicId === clinicId)?.quota
  const granted = purse === 'quota' && quota?.tayuvon === tayuvon ? quota.total : 0
  return state.entries.reduce(
    (sum, entry) =>
      entry.clinicId === clinicId && entry.purse === purse && entry.tayuvon === tayuvon ? sum + entry.amount : sum,
    granted,
  )
}
