import { type State, defineArea, refuse } from '../area'
import { brandOf } from './catalogue'
import type { Clinic } from './clinics'

/** An entry of the laboratory's catalogue. */
export interface LabProduct {
  id: number
  detailId: number | null
  groupId: number
  brandId: number
  props: { propName: string; propValue: string }[]
}

const TYPES = [1, 2, 3, 4, 5, 6]

/** What a clinic usually takes. */
export interface CommonProduct {
  clinicId: string
  brandId: number
  series: string
  /** 1 crown, 2 implant, 3 post-core, 4 veneer, 5 crown on a post-core, 6 crown on an implant. */
  type: number
  productName: string
}

declare module '../area' {
  interface State {
    labProducts: LabProduct[]
    commonProducts: CommonProduct[]
  }
}

const usual = ({ commonProducts }: State, { clinicId }: Clinic, place: { brandId: unknown; series: unknown }) =>
  commonProducts.filter(
    (one) => one.clinicId === clinicId && one.brandId === Number(place.brandId) && one.series === place.series,
  )

export const labProducts = defineArea({
  seed: () => ({ labProducts: [], commonProducts: [] }),

  handlers: {
    'GET /tayuline-api/brand-product/common/get': ({ state, clinic, query }) =>
      Object.fromEntries(
        usual(state, clinic, { brandId: query.brandId, series: query.series }).map((one) => [
          `type${one.type}`,
          one.productName,
        ]),
      ),

    'POST /tayuline-api/brand-product/common/add': ({ state, clinic, body }) => {
      const { series, productName } = body
      const [brandId, type] = [Number(body.brandId), Number(body.type)]
      if (!brandOf(state, 2, brandId) || !series || !productName || !TYPES.includes(type)) refuse('常用产品信息不完整')
      const entry = usual(state, clinic, body).find((one) => one.type === type)
      if (entry) entry.productName = productName
      else state.commonProducts.push({ clinicId: clinic.clinicId, brandId, series, type, productName })
      return null
    },
  },
})
