import { type ColorConfig, defaultColorCardList, otherColorOptions } from './shades'
import { colorReset, colorSubmitFormat } from './shadeText'

/** In place of shades, this says that the technician takes them from the photos. */
export const BY_PHOTO = otherColorOptions[0].type

/** What stands in place of shades. */
const WORDS = [BY_PHOTO, '待定']

export const MOST_SHADES = 3

/** The shade of one tooth. */
export interface ToothShade {
  /** Code of the shade guide. */
  guide: string
  /** From the neck to the edge, or one word in place of them. */
  values: string[]
}

export const isWord = ({ values }: ToothShade): boolean => WORDS.includes(values[0])

/** Reads "V29-颈:3M2/切:2M2". */
export function readShade(text: string | undefined, defaultGuide: string): ToothShade {
  if (!text) return { guide: defaultGuide, values: [] }
  const [first, second] = colorSubmitFormat({ text }).text.split('-')
  // Older shades may lack the guide.
  return second === undefined
    ? { guide: defaultGuide, values: [first] }
    : { guide: first, values: second.split('/').filter(Boolean) }
}

export const shadeText = ({ guide, values }: ToothShade): string => colorReset(`${guide}-${values.join('/')}`)

const shadesOf = (guide: string) => (defaultColorCardList[guide] ?? []).flat()

export const groundOf = (guide: string, value: string): string | undefined =>
  shadesOf(guide).find((shade) => shade.value === value)?.color

/** The darkest comes first: a tooth is darkest at its neck. */
function isDarker(one: string, other: string, guide: string, { sort = {}, convert = {} }: ColorConfig): boolean {
  const weight = (value: string) => sort[value] ?? sort[convert[value]] ?? 0
  const order = (value: string) => shadesOf(guide).find((shade) => shade.value === value)?.order ?? 0
  return weight(one) === weight(other) ? order(one) > order(other) : weight(one) > weight(other)
}

/** Takes a shade away, or puts it where it belongs among the others, which keep their order. */
export function toggleShade(shade: ToothShade, value: string, config: ColorConfig): ToothShade {
  const { guide } = shade
  const values = isWord(shade) ? [] : shade.values
  if (values.includes(value)) return { guide, values: values.filter((one) => one !== value) }
  const place = values.filter((one) => isDarker(one, value, guide, config)).length
  return { guide, values: [...values.slice(0, place), value, ...values.slice(place)] }
}

export function swapShades({ guide, values }: ToothShade, one: number, other: number): ToothShade {
  const swapped = [...values]
  swapped[one] = values[other]
  swapped[other] = values[one]
  return { guide, values: swapped }
}
