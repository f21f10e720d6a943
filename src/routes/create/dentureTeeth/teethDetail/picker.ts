import type { DentureRow, TeethConfirmType } from '@/store/design'

/** What the page's buttons ask for: this row, all teeth of the bridge, or every row. */
export type Scope = Exclude<TeethConfirmType, 'clear'>

/** Goes to the store `design`. */
export interface Answer {
  teethDetail: DentureRow
  teethConfirmType: TeethConfirmType
  colorimetic?: string[]
  selPosition?: string
}

/** What each part that edits a row exposes to the page. */
export interface Picker {
  /** Nothing when something is missing, which the user has been told, or when the user has thought better of it. */
  confirm: (scope: Scope) => Promise<Answer | undefined>
  /** It will ask more than whether to go on for all. */
  asksItself?: boolean
}
