import type { PointsRange } from '@/api/points'

interface RangeTab extends PointsRange {
  label: string
}

const all: RangeTab = { label: '全部', minIntegration: null, maxIntegration: null }
const dearest: RangeTab = { label: '30000以上', minIntegration: 30000, maxIntegration: null }

export const mallRanges: readonly RangeTab[] = [
  all,
  { label: '0-10000', minIntegration: null, maxIntegration: 10000 },
  { label: '10000-30000', minIntegration: 10000, maxIntegration: 30000 },
  dearest,
]

/** What is offered once an exchange is done. */
export const nextRanges: readonly RangeTab[] = [
  all,
  { label: '0~10000', minIntegration: 0, maxIntegration: 10000 },
  { label: '10000~30000', minIntegration: 10000, maxIntegration: 30000 },
  dearest,
]
