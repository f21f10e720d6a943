/*
 * What fields for numbers keep of a text. It may be typed, pasted with blanks or filled in by the phone with its country
 * code, so such a field has no `maxlength`: that would cut the text before it is read.
 */

export const digitsOf = (typed: string, most: number): string => typed.replace(/\D/g, '').slice(0, most)

/** A mobile number loses its country code. */
export const phoneDigits = (typed: string): string =>
  digitsOf(typed.replace(/\D/g, '').replace(/^(00)?86(?=1\d{10})/, ''), 11)

export const codeDigits = (typed: string): string => digitsOf(typed, 6)

/** Leaves in a field what `tidy` keeps of its text, and returns that. */
export function tidyField({ target }: Event, tidy: (typed: string) => string): string {
  const field = target as HTMLInputElement
  const text = tidy(field.value)
  // Writing the same text would move the cursor to its end.
  if (text !== field.value) field.value = text
  return text
}
