/** Why a denture is made anew. */
export interface ReworkReason {
  /** Of the laboratory's list, by group. */
  chosen: Record<string, string[]>
  /** In the dentist's own words. */
  more: string
}

export const MORE = '更多原因'
const DESIGN = '●返工设计要求：'

/** One line for each group, the dentist's own words last. */
export function reasonLines({ chosen, more }: ReworkReason): string[] {
  const groups = Object.entries(chosen).filter(([, reasons]) => reasons.length)
  return [
    ...groups.map(([group, reasons]) => `${group}：${reasons.join('、')}`),
    ...(more.trim() ? [`${MORE}：${more}`] : []),
  ]
}

/** The wishes for the new design stand in the same text. */
export const writeReason = (reason: ReworkReason, design: string): string =>
  reasonLines(reason).join('；') + (design && DESIGN + design)

/** What the laboratory no longer offers becomes the dentist's own words. */
export function readReason(text: string, offered: Record<string, string[]>): { reason: ReworkReason; design: string } {
  const [reasons, design = ''] = text.split(DESIGN)
  const [listed, more = ''] = `；${reasons}`.split(`；${MORE}：`)
  const chosen: ReworkReason['chosen'] = {}
  const lines = listed.split('；').filter(Boolean)
  const gone = lines.flatMap((line) => {
    const group = Object.keys(offered).find((name) => line.startsWith(`${name}：`))
    if (!group) return [line]
    const stored = line.slice(group.length + 1)
    chosen[group] = offered[group].filter((one) => `、${stored}、`.includes(`、${one}、`))
    const known = chosen[group].join('、').split('、')
    const left = stored.split('、').filter((one) => !known.includes(one))
    return left.length ? [`${group}：${left.join('、')}`] : []
  })
  return { reason: { chosen, more: [...gone, more].filter(Boolean).join('；') }, design }
}
