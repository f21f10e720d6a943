import type { Id } from '@/utils/values'
import type { MarkUp } from './brand'

/**
 * What is ordered of a fixed denture, the content of `produceRequirement`. A position is a tooth number as text,
 * or those of a bridge joined by "-"; prices are in yuan.
 */
export interface DentureRequirement {
  implants: ImplantRow[]
  /** Crowns, then try-ins. */
  dentures: CrownRow[]
  postCore: PostCoreRow[]
  /** Deposit for each analog. */
  subsDeposit: number | ''
  markUp: MarkUp
  /** Shade photos. */
  colorimetric: string[]
}

/** Position to shade, such as "V29-A1/A2". */
export type Shades = Record<string, string>

/** A row whose product came from the laboratory's catalogue knows it by its id. */
interface Chosen {
  id?: Id
}

export interface CrownRow extends Chosen {
  position: string
  texture: string
  textureType: string
  color: Shades | null
  count: number
  price: number
  implantAddPrice: number
  porcelainCost: number
  specification: string | null
  /** Set when the product is made from a 3D design. */
  cutting?: unknown
  hasPorcelain: boolean
  porcelainTeeth: number[]
  hasOpaque: boolean
  opaqueTeeth?: number[]
  tryIn: boolean
  implantTeeth: number[]
}

export interface ImplantRow extends Chosen {
  position: string
  count: number
  /** "1" chosen from the list, "2" typed. */
  activeTab: string | null
  implantSystem: string
  implantType: string
  hasAnalog: boolean
  /** The abutment is bought, not sent. */
  analog: boolean
  analogPrice?: number | null
  grindCost: number
  price: number | null
  retention: string
  edge: string
  adapterInfo: ImplantAdapter
}

export interface ImplantAdapter {
  adapterSeries?: string
  adapterModel?: string
  alternatFactory?: string
}

export interface PostCoreRow extends Chosen {
  position: string
  count: number
  texture: string
  textureType: string
  color: Shades | null
  price: number
  hasPorcelain: boolean
  porcelainTeeth: string[]
  porcelainCost: number | null
  isHandle: boolean | null
  specification: string
}

export interface ReworkReason {
  id: Id
  reason: string
  /** The estimated fee. */
  amount: number
}
