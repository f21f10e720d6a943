/*
 * What fields for numbers keep of a text. It may be typed, pasted with blanks or filled in by the phone with its country
 * code, so such a field has no `maxlength`: that would cut the text before it is read.
 */

/** Chinese keyboards write full-width digits too, and "。" for a point. */
export const plainNumber = (typed: string): string => typed.normalize('NFKC').replace(/。/g, '.')

export const digitsOf = (typed: string, most = Infinity): string => plainNumber(typed).replace(/\D/g, '').slice(0, most)

/** Also one that is not typed to its end, such as "-" or "0.". */
export const decimalOf = (typed: string): string => /^-?\d*\.?\d*/.exec(plainNumber(typed).replace(/[^-\d.]/g, ''))![0]

/** A mobile number loses its country code as soon as it is complete: until then nobody knows which one it is. */
export function phoneDigits(typed: string): string {
  const digits = digitsOf(typed)
  const [, number = digits] = /^(?:00)?86(1\d*)$/.exec(digits) ?? []
  return number.length < 11 ? digits : number.slice(0, 11)
}

export const codeDigits = (typed: string): string => digitsOf(typed, 6)

/** An account is kept as it is typed; only a whole phone number, as it is pasted, loses blanks and country code. */
export function accountText(typed: string): string {
  const bare = plainNumber(typed).replace(/[\s()+\-\u202a-\u202e]/g, '')
  return /^(?:(?:00)?86)?(1\d{10})$/.exec(bare)?.[1] ?? typed
}

/** For "input": leaves in a field what `tidy` keeps of its text, and returns that. */
export function tidyField(event: Event, tidy: (typed: string) => string): string {
  const field = event.target as HTMLInputElement
  // Characters are still being chosen. The event comes once more when they are.
  if ((event as InputEvent).isComposing) return field.value
  const text = tidy(field.value)
  // Writing the same text would move the cursor to its end.
  if (text !== field.value) field.value = text
  return text
}

/** For taps into a field that holds a number already: the typed one takes its place. */
export const markNumber = ({ target }: Event): void => (target as HTMLInputElement).select()
