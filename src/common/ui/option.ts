/** What `RadioComponent` and `CheckedBox` offer. */
export interface Option<Value = string | number | boolean> {
  text: string
  type: Value
  /** Shown, but not to be chosen. */
  disabled?: boolean
}
