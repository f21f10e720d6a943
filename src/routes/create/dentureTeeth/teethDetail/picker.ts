import type { EditedRow, RowEdit } from '@/domain/denture/productStep/takeEdit'
import type { ProductStep } from '@/domain/denture/productStep/step'
import type { DentureBrand } from '@/domain/records/brand'

/** A row that the product step has edited on this page, with all that is ordered beside it. */
export type RowQuestion = EditedRow & {
  step: ProductStep
  brands: DentureBrand[]
  /** Why those of other brands are missing. */
  brandNote: string
}

/** What the page's buttons ask for: this row, all teeth of the bridge, or every row. */
export type Scope = Exclude<RowEdit['teethConfirmType'], 'clear'>

/** The edited row, and where else the change goes. */
export interface Answer extends Pick<RowEdit, 'teethDetail' | 'teethConfirmType'> {
  /** For shades: the tooth whose shade all get, and the photos that show them. */
  selPosition?: string
  colorimetic?: string[]
}

/** What each part that edits a row exposes to the page. */
export interface Picker {
  /** Refuses while something is missing. Nothing when the user has thought better of it. */
  confirm: (scope: Scope) => Promise<Answer | undefined>
  /** It will ask more than whether to go on for all. */
  asksItself?: boolean
}
