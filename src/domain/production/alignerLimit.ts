import type { Cents } from '@/domain/pay/bill'
import type { BatchEnd } from './batchEnd'

/** A series may include only so many aligners; those beyond are paid for each. */
export interface AlignerLimit {
  /** 1 for a limit. */
  applianceType?: number
  applianceNum?: number
}

export const remainingNum = ({ applianceNum = 0 }: AlignerLimit = {}, activeTotal = 0): number =>
  Math.max(applianceNum - activeTotal, 0)

/** How many of the aligners are beyond the limit. */
export const diffNum = (aligners: number, limit: AlignerLimit = {}, activeTotal = 0): number =>
  limit.applianceType === 1 ? Math.max(aligners - remainingNum(limit, activeTotal), 0) : 0

interface Charges {
  remaining: number
  /** For each aligner beyond. */
  activePrice: Cents
  /** Paid whatever the number of aligners. */
  fixed: Cents
  discount: Cents
}

/** A batch that was granted a discount has to cost more than that: this is the first end with which it does. */
export function lowestEnd({ min, max }: BatchEnd, alignersTo: (end: number) => number, charges: Charges): number {
  const { remaining, activePrice, fixed, discount } = charges
  if (!discount) return min
  for (let end = min; end <= max; end++) {
    const beyond = alignersTo(end) - remaining
    if (beyond >= 0 && fixed + beyond * activePrice > discount) return end
  }
  return min
}
