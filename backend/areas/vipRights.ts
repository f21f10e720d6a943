import { type Ask, type State, defineArea, refuse } from '../area'

export interface VipRights {
  /** How many plans may still be designed first, and how many orders made first. */
  urgentProgram: number
  urgentProduce: number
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

export const vipRights = defineArea({
  seed: () => ({
    vipRights: {
      c1: { urgentProgram: 5, urgentProduce: 0 },
      c3: { urgentProgram: 2, urgentProduce: 0 },
      c4: { urgentProgram: 3, urgentProduce: 3 },
    },
  }),

  handlers: {
    'GET /tayuline-api/clinic/vip/rights': ({ state, clinic }) =>
      state.vipRights[clinic.clinicId] ?? { urgentProgram: 0, urgentProduce: 0 },
  },
})
