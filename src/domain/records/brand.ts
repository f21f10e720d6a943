import { PRODUCT } from '@/domain/products'
import type { Id } from '@/utils/values'
import type { ImplantAdapter } from './requirement'

/** How a series introduces itself. Pictures and videos are paths below the configured bases. */
export interface SeriesIntroduction {
  name?: string
  picture?: string
  video?: string
  videoVersion?: string
  describe?: string
  /** Rich text. */
  content?: string
  seq?: number
  tableData?: { parameName: string; descrip: string }[]
  /** "key:value" items joined by ";". */
  seriesTips?: string
  notice?: string
}

interface BrandBase {
  id: number
  brandName: string
  /** Full address. */
  brandLogo?: string
  brandImage?: string
  video?: string
  videoVersion?: string
  /** Rich text. */
  productInfoRich?: string
  /** By series name; for children's appliances by series id. */
  seriesInt?: Record<string, SeriesIntroduction>
}

/** An option that a series may offer as an upgrade. */
interface UpgradeRight {
  isEnabled?: boolean
  /** The preset answer; -1 for none. */
  isUpGrade?: number
  tips?: string
  image?: string
  noUpImage?: string
  productText?: string
  noUpProductText?: string
}

/** 0: from `minAge` up to `maxAge`, 1: from `upAge` on, 2: below `downAge`. */
export interface AgeRule {
  type?: number
  minAge?: number
  maxAge?: number
  upAge?: number
  downAge?: number
  /** May hold placeholders such as {minAge}. */
  proTip?: string
}

/** What a case of an aligner series may use; a right that is absent is not granted. */
export interface SeriesRights {
  age?: AgeRule
  mebrane?: UpgradeRight
  tayuBuckle?: UpgradeRight & { disabled?: boolean; productTrait?: string }
  guideMandible?: {
    isGuideEnabled?: boolean
    firstGMFInfo?: boolean
    restartGMFInfo?: boolean
    GMFModel?: boolean
  }
  combinateTreat?: { combinateTreatList?: { orderType: number; isEnabled?: boolean; num?: number }[] }
  /** `payment` in yuan. */
  jawPosition?: { leadImage?: string; flatImage?: string; anatomyImage?: string; payment?: number }
}

export interface AlignerBrand extends BrandBase {
  settings?: { series?: string[] }
  brandRights?: Record<string, SeriesRights | undefined>
}

/** A bridge of more than `markUpNum` teeth costs `percentage` per cent more. */
export interface MarkUp {
  markUpNum?: number
  percentage?: number
}

export interface CrownProduct {
  id?: Id
  series: string
  texture?: string
  products?: string
  price?: number
  implantAddPrice?: number
  sort?: number
  enable?: boolean
  /** 1 crown, 2 crown on an implant, 3 try-in. */
  enableType?: number[]
  limits?: {
    single?: { hasSingle?: boolean; singleLimit?: number[] }
    conjoined?: {
      hasConjoined?: boolean
      conjoinedLimit?: number[]
      bothNum?: number
      frontNum?: number
      afterNum?: number
    }
  }
  hasPorcelain?: boolean
  hasOpaque?: boolean
  cutting?: boolean
}

/** A product of a brand that may stand beside those of another one. */
export interface ProductSetting extends CrownProduct {
  _brandName?: string
  _brandId?: number
}

export interface ImplantSystem {
  id?: Id
  type?: string
  system?: string
  enable?: boolean
  hasAnalog?: boolean
  price?: number
  /** Offered in all series when empty. */
  series?: string[]
  adapterInfo?: ImplantAdapter[]
}

export interface PostCoreProduct {
  id?: Id
  product?: string
  material?: string
  price?: number
  enable?: boolean
  hasPorcelain?: boolean
  series?: string[]
}

export interface DentureBrand extends BrandBase {
  /** In the order in which they are shown. */
  series?: string[]
  settings?: CrownProduct[]
  implant?: ImplantSystem[]
  postCore?: PostCoreProduct[]
  brandRights?: { markUp?: MarkUp }
  /** Fees in yuan: for each implant, for each porcelain position, deposit for an analog. */
  grindCost?: number
  porcelainCost?: number
  subsDeposit?: number
}

/** How the laboratory's catalogue shows a product. */
export interface Shown {
  /** Full address, or a path below the image host. */
  productPic?: string
  /** Joined by ",". */
  productLabels?: string
}

/** What a processing order can hold of a brand of dentures. */
export interface BrandProducts extends Pick<
  DentureBrand,
  'brandRights' | 'grindCost' | 'porcelainCost' | 'subsDeposit'
> {
  brandId: number
  settings?: { series?: string[] }
  /** `specification`: the design that a crown gets for which the dentist asks none. */
  standards?: (CrownProduct & Shown & { specification?: string })[]
  implant?: (ImplantSystem & Shown)[]
  postCore?: (PostCoreProduct & Shown)[]
}

/** One combination that can be ordered of sports or whitening braces. */
export interface BracesProduct {
  series?: string
  enable?: boolean
  requirement: string
  thickness: string
  price: number
  /** Sports braces: model or colour. */
  standard?: string
  standardPic?: string
  /** Whitening braces. */
  color?: string
  colorPic?: string
}

export interface SportsBrand extends BrandBase {
  settings?: Record<string, BracesProduct[]>
}

export interface WhiteningBrand extends BrandBase {
  settings?: BracesProduct[]
}

export interface RetainerBrand extends BrandBase {
  settings?: { series: string; price: number }[]
}

export interface GuideStyle {
  attrType: string
  attrName: string
  image?: string
  enable?: boolean
}

export interface GuideSeries {
  orderAttr?: GuideStyle[]
  /** 1 standard, 2 professional, 3 custom. */
  formType?: number
}

interface GuidePrice {
  full?: number
  half?: number
}

export interface BracketBrand extends BrandBase {
  /** By series name; the key "series" is no series. */
  settings?: Record<string, GuideSeries>
  standards?: { fence?: { fixed?: GuidePrice; floated?: GuidePrice } }
}

/** Jaws are 0 upper, 1 lower, 2 both. */
export interface ApplianceAccessory {
  name: string
  price: number
  productImg?: string
  productSmallImg?: string
  dental?: number[]
  type?: Id[]
  enable?: boolean
  series?: string[]
  productIntr?: string
}

export interface TrayColor {
  id: Id
  name: string
  colorImg?: string
  enable?: boolean
  series?: string[]
}

export interface ApplianceProduct {
  id: Id
  name: string
  price: number
  productImg?: string
  productSmallImg?: string
  dental?: number[]
  designMethod?: number | number[]
  /** Names of the accessories that fit. */
  applicableAcce?: string[]
  /** How many are usually ordered. */
  num?: number
  /** Its categories; some are listed in lists of their own. */
  appliType?: unknown[]
  /** A base-plate colour must be chosen. */
  colorEnable?: boolean
  productParams?: Record<string, unknown>
  enable?: boolean
  series?: string[]
  productIntr?: string
  clinicalAppl?: string
  function?: string
  usage?: string
  note?: string
  structureText?: string
}

export interface ApplianceCatalogue {
  product?: ApplianceProduct[]
  accessory?: ApplianceAccessory[]
  trayColor?: TrayColor[]
  settings?: { series?: string[]; appliTypeList?: { label: string; value: Id }[] }
}

export interface ApplianceBrand extends BrandBase, ApplianceCatalogue {
  settings?: ApplianceCatalogue['settings']
}

export interface ChildSeries {
  id: Id
  name: string
  enable?: boolean
}

export interface ChildBrand extends BrandBase {
  settings?: { series?: (ChildSeries | string)[] }
}

/** A priced extra of removable dentures, in yuan. */
export interface Charge {
  id: Id
  project: string
  charge: string
  price: number
}

/** Frameworks and denture bases. The limits count missing teeth, apart for designs across the midline. */
export interface DentureSupport {
  type?: string
  specification?: string
  model?: string
  price?: number
  /** 1 marks a full-denture base. */
  productType?: number
  enable?: boolean
  /** "3" asks for a clasp on each abutment tooth. */
  craft?: string
  applyLimit?: {
    isMissMidline?: boolean
    missToothMinNum?: number
    missToothMaxNum?: number
    noMissMidline?: boolean
    nomissToothMinNum?: number
    nomissToothMaxNum?: number
  }
}

export interface ArtificialTooth {
  brand?: string
  type?: string
  /** For each tooth. */
  price?: number
  series?: string[]
  enable?: boolean
}

export interface RemovableBrand extends BrandBase {
  settings?: { series?: string[] }
  support?: DentureSupport[]
  artificialTooth?: ArtificialTooth[]
  otherAccessory?: { id: Id; product: string; price: number; series?: string[]; enable?: boolean }[]
  brandRights?: { other?: Charge[] }
}

interface Brands {
  [PRODUCT.aligner]: AlignerBrand
  [PRODUCT.denture]: DentureBrand
  [PRODUCT.sportsBraces]: SportsBrand
  [PRODUCT.whiteBraces]: WhiteningBrand
  [PRODUCT.retainer]: RetainerBrand
  [PRODUCT.bracketGuide]: BracketBrand
  [PRODUCT.appliance]: ApplianceBrand
  [PRODUCT.child]: ChildBrand
  [PRODUCT.removable]: RemovableBrand
}

/** The brand record of an order type; of any type when it is not known beforehand. */
export type Brand<OrderType extends number = number> = OrderType extends keyof Brands
  ? Brands[OrderType]
  : Brands[keyof Brands]
