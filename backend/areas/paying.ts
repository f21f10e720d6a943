import { defineArea } from '../area'

/** Wrong pay passwords lock a way to pay. */
export interface PayLock {
  clinicId: string
  /** Of the pay password. */
  hash: string
  tries: number
  until?: number
}

declare module '../area' {
  interface State {
    payLocks: PayLock[]
  }
}

export const paying = defineArea({
  seed: () => ({ payLocks: [] }),
})
