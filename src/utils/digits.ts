/*
 * What fields for numbers keep of a text. It may be typed, pasted with blanks or filled in by the phone with its country
 * code, so such a field has no `maxlength`: that would cut the text before it is read.
 */

export const digitsOf = (typed: string, most: number): string => typed.replace(/\D/g, '').slice(0, most)

/** A mobile number loses its country code as soon as it is complete: until then nobody knows which one it is. */
export function phoneDigits(typed: string): string {
  const digits = typed.replace(/\D/g, '')
  const [, number = digits] = /^(?:00)?86(1\d*)$/.exec(digits) ?? []
  return number.length < 11 ? digits : number.slice(0, 11)
}

export const codeDigits = (typed: string): string => digitsOf(typed, 6)

/** An account is kept as it is typed; only a whole phone number, as it is pasted, loses blanks and country code. */
export function accountText(typed: string): string {
  const bare = typed.replace(/[\s()+\-\u202a-\u202e]/g, '')
  return /^(?:(?:00)?86)?(1\d{10})$/.exec(bare)?.[1] ?? typed
}

/** Leaves in a field what `tidy` keeps of its text, and returns that. */
export function tidyField({ target }: Event, tidy: (typed: string) => string): string {
  const field = target as HTMLInputElement
  const text = tidy(field.value)
  // Writing the same text would move the cursor to its end.
  if (text !== field.value) field.value = text
  return text
}
