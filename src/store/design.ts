import { defineStore } from 'pinia'
import { getStorage } from '@/host'
import { toothColorConfig } from '@/api/denture'
import { type DefaultProducts, getDefaultProduct } from '@/api/labProduct'
import type { CrownDraft, ImplantDraft, PostCoreDraft } from '@/domain/denture/productStep/step'
import type { ColorConfig } from '@/domain/denture/shades'
import type {
  ApplianceAccessory,
  ApplianceProduct,
  DentureBrand,
  ImplantSystem,
  PostCoreProduct,
  ProductSetting,
  RemovableBrand,
  SeriesRights,
} from '@/domain/records/brand'
import type { Id } from '@/utils/values'

declare module '@/host/storage' {
  interface StorageKeys {
    denturesProductShowType: 'list' | 'card'
  }
}

/*
 * How a denture's product step has one of its rows edited on the detail page:
 *
 * 1. What is offered stands here already: `brands`, `seriesSettings`, `implant`, `postCore`, `defaultProduct` (asked for
 *    by `getDefaultProduct`) and, for shades, `colorConfig`. The step adds `teethDetail`, `changeType`, `editDataKey`
 *    and `isReload` false, for a product `explantData`, `isPlant` and `caseSeries`, for a shade `colorimetric`; before
 *    a product also the storage keys `orderProperty`, `orderPropertyWeb` and `isConjoined`. Then it opens
 *    /create/dentureTeeth/teethDetail?type=<editDataKey>&isUnpaid=<true or false>.
 * 2. The page edits a copy of the row. Once that is confirmed, it writes all at once: the copy as `teethDetail`,
 *    `teethConfirmType`, for a shade `colorimetic` and `selPosition`, and `isReload` true. Whoever leaves without
 *    confirming changes nothing.
 * 3. The step finds `isReload`, applies the row and empties the keys again.
 */

/** A row of a denture's product step. */
export type DentureRow = CrownDraft | ImplantDraft | PostCoreDraft

/**
 * Where an edited row applies. "one": to itself; "concat": the same, all teeth of the bridge have got one shade;
 * "all": to every row of its list; "clear": to itself, and all other crowns lose their product.
 */
export type TeethConfirmType = 'one' | 'concat' | 'all' | 'clear'

interface DesignState {
  /** The row that a detail page edits. */
  teethDetail: DentureRow | undefined
  /** A detail page has confirmed an edit that the product step must apply. */
  isReload: boolean
  changeType:
    '' | 'texture' | 'color' | 'specification' | 'implantType' | 'retention' | 'edge' | 'product' | 'accessory'
  /** The list of the product step that the edited item belongs to. */
  editDataKey: '' | 'tableData' | 'explantData' | 'postCoreData'
  teethConfirmType: '' | TeethConfirmType
  /** Shade photos handed to the detail page; they come back as `colorimetic`. */
  colorimetric?: string[]
  colorimetic: string[]
  colorConfig: ColorConfig
  /** The tooth whose shade every row gets. */
  selPosition: string
  /** The implants of the case, which some crowns stand on. */
  explantData: ImplantDraft[]
  /** The case has implants or post-cores: the partner brand makes no crowns for them. */
  isPlant: boolean
  /** Brand and series of another crown of the case; a case has one series. */
  caseSeries: { brandName?: string; series?: string } | undefined
  denturesProductShowType: 'list' | 'card'
  brand: Partial<DentureBrand>
  brands: DentureBrand[]
  selSeries: string
  brandRights: SeriesRights
  seriesSettings: ProductSetting[]
  implant: ImplantSystem[]
  postCore: PostCoreProduct[]
  /** What the clinic usually takes, of the brand and series that were asked for last. */
  defaultProduct: DefaultProducts
  defaultProductOf?: { brandId: Id; series: string }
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
    defaultProductOf: undefined,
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
