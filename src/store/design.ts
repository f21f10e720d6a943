import { defineStore } from 'pinia'
import { getStorage } from '@/host'
import type { ColorConfig } from '@/api/denture'
import { type DefaultProducts, getDefaultProduct } from '@/api/labProduct'
import type {
  ApplianceAccessory,
  ApplianceProduct,
  DentureBrand,
  ImplantSystem,
  MarkUp,
  PostCoreProduct,
  ProductSetting,
  RemovableBrand,
  SeriesRights,
} from '@/domain/records/brand'
import type { CrownRow, ImplantRow, PostCoreRow } from '@/domain/records/requirement'

declare module '@/host/storage' {
  interface StorageKeys {
    denturesProductShowType: 'list' | 'card'
  }
}

interface DesignState {
  /** The denture row, implant or post-core that a detail page edits. */
  teethDetail: CrownRow | ImplantRow | PostCoreRow | undefined
  /** A detail page has confirmed an edit that the product step must apply. */
  isReload: boolean
  changeType:
    '' | 'texture' | 'color' | 'specification' | 'implantType' | 'retention' | 'edge' | 'product' | 'accessory'
  /** The list of the product step that the edited item belongs to. */
  editDataKey: '' | 'tableData' | 'tryTableData' | 'explantData' | 'postCoreData'
  /** "all": every row; "clear": this row, the others lose a conflicting choice; else this row only. */
  teethConfirmType: string
  markUp: MarkUp
  /** Shade photos handed to the detail page; they come back as `colorimetic`. */
  colorimetric?: string[]
  colorimetic: string[]
  colorConfig: ColorConfig
  selPosition: string
  explantData: ImplantRow[]
  isPlant: boolean
  caseSeries: { brandName?: string; series?: string } | undefined
  denturesProductShowType: 'list' | 'card'
  brand: Partial<DentureBrand>
  brands: DentureBrand[]
  selSeries: string
  brandRights: SeriesRights
  seriesSettings: ProductSetting[]
  implant: ImplantSystem[]
  postCore: PostCoreProduct[]
  defaultProduct: DefaultProducts
  /** Hand-over of the appliance product page. */
  productModel: ApplianceProduct | ApplianceProduct[] | undefined
  accessoryModel: ApplianceAccessory[]
  productIndex: number | undefined
  removeDenture_brand: Partial<RemovableBrand>
  removeDenture_brandRights: NonNullable<RemovableBrand['brandRights']>
  /** The code under which a web page has left a step's data. */
  tempCode: string | undefined
}

/** The working memory that the pages of a case share while it is edited. */
export const useDesignStore = defineStore('design', {
  state: (): DesignState => ({
    teethDetail: undefined,
    isReload: false,
    changeType: '',
    editDataKey: '',
    teethConfirmType: '',
    markUp: {},
    colorimetric: undefined,
    colorimetic: [],
    colorConfig: {},
    selPosition: '',
    explantData: [],
    isPlant: false,
    caseSeries: undefined,
    denturesProductShowType: getStorage('denturesProductShowType') ?? 'list',
    brand: {},
    brands: [],
    selSeries: '',
    brandRights: {},
    seriesSettings: [],
    implant: [],
    postCore: [],
    defaultProduct: {},
    productModel: undefined,
    accessoryModel: [],
    productIndex: undefined,
    removeDenture_brand: {},
    removeDenture_brandRights: {},
    tempCode: undefined,
  }),
  actions: {
    STATE_CHANGES(changes: Partial<DesignState>) {
      Object.assign(this, changes)
    },
    async getDefaultProduct({ brandId, series }: { brandId: string | number; series: string }) {
      this.defaultProduct = (await getDefaultProduct({ brandId, series })).data
    },
  },
})
