import { type Ask, type State, refuse } from '../area'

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
  }
}

export function spendUrgentProgram({ state, clinic }: Pick<Ask, 'state' | 'clinic'>) {
  const rights = state.vipRights[clinic.clinicId]
  if (!rights?.urgentProgram) refuse('方案设计加急次数不足')
  rights.urgentProgram--
}

export function spendUrgentProduce({ vipRights }: State, clinicId: string) {
  const rights = vipRights[clinicId]
  if (rights?.urgentProduce) rights.urgentProduce--
}
