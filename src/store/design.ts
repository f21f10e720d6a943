import { defineStore } from 'pinia'
import { getStorage } from '@/host'
import { toothColorConfig } from '@/api/denture'
import { type DefaultProducts, getDefaultProduct } from '@/api/labProduct'
import type { ColorConfig } from '@/domain/denture/shades'
import type { ImplantSystem, PostCoreProduct, ProductSetting, RemovableBrand } from '@/domain/records/brand'
import type { Id } from '@/utils/values'

declare module '@/host/storage' {
  interface StorageKeys {
    denturesProductShowType: 'list' | 'card'
  }
}

interface DesignState {
  colorConfig: ColorConfig
  denturesProductShowType: 'list' | 'card'
  seriesSettings: ProductSetting[]
  implant: ImplantSystem[]
  postCore: PostCoreProduct[]
  /** What the clinic usually takes, of the brand and series that were asked for last. */
  defaultProduct: DefaultProducts
  defaultProductOf?: { brandId: Id; series: string }
  removeDenture_brandRights: NonNullable<RemovableBrand['brandRights']>
  /** The code under which a web page has left a step's data. */
  tempCode: string | undefined
}

/** The working memory that the pages of a case share while it is edited. */
export const useDesignStore = defineStore('design', {
  state: (): DesignState => ({
    colorConfig: {},
    denturesProductShowType: getStorage('denturesProductShowType') ?? 'list',
    seriesSettings: [],
    implant: [],
    postCore: [],
    defaultProduct: {},
    defaultProductOf: undefined,
    removeDenture_brandRights: {},
    tempCode: undefined,
  }),
  actions: {
    STATE_CHANGES(changes: Partial<DesignState>) {
      Object.assign(this, changes)
    },
    /** Until it has come, shades stand as they are tapped. */
    async getColorConfig() {
      this.colorConfig = (await toothColorConfig()).data
    },
    async getDefaultProduct(place: { brandId: Id; series: string }) {
      this.defaultProductOf = place
      const asked = this.defaultProductOf
      const { data } = await getDefaultProduct(place)
      if (this.defaultProductOf === asked) this.defaultProduct = data
    },
  },
})
