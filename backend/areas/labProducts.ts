import { defineArea } from '../area'

/** An entry of the laboratory's catalogue. */
export interface LabProduct {
  id: number
  detailId: number | null
  groupId: number
  brandId: number
  props: { propName: string; propValue: string }[]
}

/** What a clinic usually takes. */
export interface CommonProduct {
  clinicId: string
  brandId: number
  series: string
  type: string
  productName: string
}

declare module '../area' {
  interface State {
    labProducts: LabProduct[]
    commonProducts: CommonProduct[]
  }
}

export const labProducts = defineArea({
  seed: () => ({ labProducts: [], commonProducts: [] }),
})
