/** Code to its text; a code without one shows nothing. */
export type Texts = Readonly<Record<number | string, string>>

/** Code to its record; codes come from the back-end, so a look-up may find none. */
export type Records<T> = Readonly<Partial<Record<number | string, T>>>

/** An option of a chip group: `type` is the value that is stored. */
export interface Choice<T = number> {
  text: string
  type: T
}

export interface LabelledValue<T = number> {
  label: string
  value: T
}
