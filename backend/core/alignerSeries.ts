import type { SeriesUpgrade } from '@/api/stage'
import type { AlignerLimit } from '@/domain/production/alignerLimit'
import { toYuan } from '@/utils/money'

/** What sets the series of aligners apart for the laboratory. Money in cents. */
interface Terms {
  /** So many aligners are included. */
  aligners?: number
  /** Series that a running case can move on to, and what that costs for both jaws and for one. */
  upgrades?: { series: string; both: number; one: number }[]
}

const terms: Record<string, Terms | undefined> = {
  TEEN版: { aligners: 60, upgrades: [{ series: '极光版', both: 200_000, one: 120_000 }] },
}

/** Of an aligner beyond those that a series includes. */
export const surplusPrice = 8050

export const upgradesOf = (series = '') => terms[series]?.upgrades ?? []

export const listedUpgrades = (series?: string): SeriesUpgrade['upgradeSeriesList'] =>
  upgradesOf(series).map(({ series: adjustSeries, both, one }) => ({
    adjustSeries,
    fullMouthAdjustAmount: toYuan(both),
    fullUpperAdjustAmount: toYuan(one),
  }))

export function alignerLimit(series = ''): AlignerLimit {
  const applianceNum = terms[series]?.aligners
  return { applianceType: applianceNum ? 1 : 0, applianceNum }
}
