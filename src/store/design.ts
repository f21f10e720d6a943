import { defineStore } from 'pinia'
import { getStorage } from '@/host'
import { getDefaultProduct } from '@/api/labProduct'

type Fields = Record<string, unknown>

interface DesignState {
  /** The denture row, implant or post-core that a detail page edits. */
  teethDetail: Fields | undefined
  /** A detail page has confirmed an edit that the product step must apply. */
  isReload: boolean
  changeType:
    '' | 'texture' | 'color' | 'specification' | 'implantType' | 'retention' | 'edge' | 'product' | 'accessory'
  /** The list of the product step that the edited item belongs to. */
  editDataKey: '' | 'tableData' | 'tryTableData' | 'explantData' | 'postCoreData'
  /** "all": every row; "clear": this row, the others lose a conflicting choice; else this row only. */
  teethConfirmType: string
  markUp: { markUpNum?: number; percentage?: number }
  /** Shade photos handed to the detail page; they come back as `colorimetic`. */
  colorimetric?: unknown[]
  colorimetic: unknown[]
  colorConfig: Fields
  selPosition: string
  explantData: Fields[]
  isPlant: boolean
  caseSeries: { brandName?: string; series?: string } | undefined
  denturesProductShowType: 'list' | 'card'
  brand: Fields
  brands: Fields[]
  selSeries: string | Fields
  brandRights: Fields
  seriesSettings: Fields[]
  implant: Fields[]
  postCore: Fields[]
  defaultProduct: Fields
  /** Hand-over of the appliance product page. */
  productModel: Fields | Fields[] | undefined
  accessoryModel: Fields[]
  productIndex: number | undefined
  removeDenture_brand: Fields
  removeDenture_brandRights: Fields
  /** The stage that ends an aligner case's first stage. */
  endFirstStageId: string | number
  /** A popup of the wizard's step is open, so the step must not scroll. */
  isOvfllow: boolean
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
    denturesProductShowType: getStorage<'list' | 'card'>('denturesProductShowType') ?? 'list',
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
    endFirstStageId: '',
    isOvfllow: false,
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
