import { type Ask, defineArea, refuse } from '../area'

export interface VipRights {
  /** How many plans may still be designed first. */
  urgentProgram: number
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

export const vipRights = defineArea({
  seed: () => ({ vipRights: { c1: { urgentProgram: 5 }, c3: { urgentProgram: 2 } } }),

  handlers: {
    'GET /tayuline-api/clinic/vip/rights': ({ state, clinic }) =>
      state.vipRights[clinic.clinicId] ?? { urgentProgram: 0 },
  },
})
