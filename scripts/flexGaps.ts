import type { Plugin } from 'postcss'

/**
 * Chromium learned gaps in rows together with `revert`, in its version 84. Before that the parts of a row keep their
 * distance by margins, which are as weak as the row's own rule: what a part says of its margins still holds.
 */
export const flexGaps: Plugin = {
  postcssPlugin: 'flex-gaps',
  Rule(row, { AtRule, Rule }) {
    const said = new Map<string, string>()
    row.each((node) => void (node.type === 'decl' && said.set(node.prop, node.value)))
    const gap = said.get('gap')
    if (!gap || !said.get('display')?.endsWith('flex')) return

    const [below, beside = below] = gap.split(/ (?![^(]*\))/)
    const wraps = said.get('flex-wrap') === 'wrap'
    const isColumn = said.get('flex-direction') === 'column'
    const margins = wraps
      ? { 'margin-right': beside, 'margin-bottom': below }
      : isColumn
        ? { 'margin-top': below }
        : { 'margin-left': beside }
    const { source } = row
    const parts = new Rule({ source, selectors: row.selectors.map((one) => `${one} > ${wraps ? '*' : '* + *'}`) })
    for (const [prop, value] of Object.entries(margins)) if (value !== '0') parts.append({ source, prop, value })
    row.after(new AtRule({ source, name: 'supports', params: 'not (color: revert)', nodes: [parts] }))
  },
}
