import type { HomePopup } from '@/api/home'
import { defineArea } from '../area'

/** How an employee has arranged the home tab and the create entries: ids joined by ",". */
export interface HomeChoice {
  userId: string
  clinicId: string
  moduleNum: string
  orderNum: string
}

declare module '../area' {
  interface State {
    homeChoices: HomeChoice[]
    popups: HomePopup[]
  }
}

export const home = defineArea({
  seed: () => ({ homeChoices: [], popups: [] }),
})
