import type { VipLevel } from '@/api/clinic'
import { byThreshold, levelsReached } from '@/domain/vipLevels'
import { toYuan } from '@/utils/money'
import { DATE } from '@/utils/time/formats'
import { labTime } from '@/utils/time/labTime'
import { type Ask, type Backend, type State, refuse } from '../area'

export interface VipRights {
  /** How many plans may still be designed first, and how many orders made first. */
  urgentProgram: number
  urgentProduce: number
  /** The level that the laboratory has granted, whatever the clinic has spent. */
  levelName?: string
}

declare module '../area' {
  interface State {
    /** By clinic. */
    vipRights: Record<string, VipRights | undefined>
    vipLevels: VipLevel[]
  }
}

/** What the clinic has paid between two days, in cents; a merged payment counts by its parts. */
export const spent = ({ sheets }: State, clinicId: string, from = '', before = '~') =>
  sheets
    .filter((sheet) => sheet.clinicId === clinicId && !sheet.members && !sheet.refundTime)
    .reduce((sum, { paid }) => (paid && paid.time >= from && paid.time < before ? sum + paid.sums.payable : sum), 0)

/** Three months of spending make the level of the month that follows. */
export function levelOf({ state, clock }: Backend, clinicId: string): VipLevel | undefined {
  const levels = byThreshold(state.vipLevels)
  const granted = levels.find(({ levelName }) => levelName === state.vipRights[clinicId]?.levelName)
  const month = labTime(clock.date()).startOf('month')
  const before = spent(state, clinicId, month.subtract(3, 'month').format(DATE), month.format(DATE))
  return granted ?? levels[levelsReached(levels, toYuan(before)) - 1]
}

/** Points that the clinic earns for each yuan. */
export const pointsPerYuan = (backend: Backend, clinicId: string) =>
  Number(levelOf(backend, clinicId)?.integrationTimes ?? 1)

export function spendUrgentProgram({ state, clinic }: Pick<Ask, 'state' | 'clinic'>) {
  const rights = state.vipRights[clinic.clinicId]
  if (!rights?.urgentProgram) refuse('方案设计加急次数不足')
  rights.urgentProgram--
}

/** Returns whether the clinic had one left. */
export function spendUrgentProduce({ vipRights }: State, clinicId: string): boolean {
  const rights = vipRights[clinicId]
  if (!rights?.urgentProduce) return false
  rights.urgentProduce--
  return true
}
