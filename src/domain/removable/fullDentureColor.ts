import { toRecord } from '@/utils/records'
import { isEmpty } from '@/utils/values'

/** Teeth that share a colour, by colour. */
type ColorCounts = Record<string, unknown>

export interface ColoredGroup {
  /** Of a full denture: one colour, or colours with their counts, as a record or its JSON text. */
  teethColor?: string | ColorCounts | null
  /** Of single teeth: position to colour. */
  missingColor?: Record<string, string | null | undefined> | null
}

const FREE_COLORS = ['A2', 'A3']
const isCharged = (color: string) => !FREE_COLORS.includes(color)

/** One colour for the whole denture, or colours with their counts. */
export function parseTeethColor(teethColor: ColoredGroup['teethColor']): string | ColorCounts {
  if (isEmpty(teethColor)) return ''
  return toRecord(teethColor) ?? String(teethColor).replace(/^"(.*)"$/, '$1')
}

const countsText = (counts: Iterable<[string, unknown]>) =>
  Array.from(counts, ([color, count]) => `${color}*${count}`).join('、')

function teethColorText(teethColor: ColoredGroup['teethColor']): string {
  const colors = parseTeethColor(teethColor)
  return typeof colors === 'string' ? colors : countsText(Object.entries(colors))
}

function chosenColors(group: ColoredGroup): string[] {
  return Object.values(group.missingColor ?? {}).filter((color): color is string => !isEmpty(color))
}

export function fullDentureColorText(group?: ColoredGroup | null): string {
  if (!group) return ''
  if (!isEmpty(group.teethColor)) return teethColorText(group.teethColor)
  const counts = new Map<string, number>()
  for (const color of chosenColors(group)) counts.set(color, (counts.get(color) ?? 0) + 1)
  return countsText(counts)
}

/** How many teeth have a colour that costs more; `defaultNum` is the number of teeth of a denture in one colour. */
export function chargeableColorNum(group?: ColoredGroup | null, defaultNum = 0): number {
  if (!group) return 0
  if (isEmpty(group.teethColor)) return chosenColors(group).filter(isCharged).length
  const colors = parseTeethColor(group.teethColor)
  if (typeof colors === 'string') return isCharged(colors) ? defaultNum : 0
  return Object.entries(colors).reduce((sum, [color, count]) => sum + (isCharged(color) ? Number(count) || 0 : 0), 0)
}
