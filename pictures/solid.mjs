// What large drawings are made of: light from the left above, a soft shadow, no outline.
export const ramp = (id, from, to, down) =>
  `<linearGradient id="${id}" x1="0" y1="0" x2="${down ? 0 : 1}" y2="${down ? 1 : 0}"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`

export const shadow =
  '<radialGradient id="s"><stop stop-color="#1c222b" stop-opacity=".22"/><stop offset="1" stop-color="#1c222b" stop-opacity="0"/></radialGradient>'

export const under = (x, y, rx, ry = 5) => `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="url(#s)"/>`
export const box = (x, y, w, h, r, fill, more = '') =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}" fill="${fill}" ${more}/>`
export const shape = (d, fill, more = '') => `<path d="${d}" fill="${fill}" ${more}/>`
export const line = (d, color, width, more = '') =>
  `<path d="${d}" fill="none" stroke="${color}" stroke-width="${width}" ${more}/>`
export const disc = (x, y, rx, ry, fill, more = '') =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${fill}" ${more}/>`
/** The words of a label, seen from afar. */
export const words = (x, y, color, width = 26) =>
  box(x, y, width * 0.7, 3.5, 1.7, color) +
  box(x, y + 7, width, 2, 1, '#b9c3c9') +
  box(x, y + 12, width * 0.77, 2, 1, '#b9c3c9')

/** Colours of a mouth. */
export const mouth = `<defs>${ramp('gum', '#f6c3c8', '#e2909a')}${ramp('tooth', '#fffefb', '#e3dac5')}</defs>`

/** A front tooth, 4 wide or less; its edge lies at 0, its neck above or below. */
export function frontTooth(wide, up, fill = 'url(#tooth)') {
  const to = up ? -1 : 1
  const [left, right] = [0.05 - wide / 2, wide / 2 - 0.05]
  const edge = `M${left} ${to}Q${left} 0 ${left + 0.8} 0H${right - 0.8}Q${right} 0 ${right} ${to}`
  const neck = `L${right - 0.2} ${4.4 * to}C${right - 0.4} ${7.6 * to} ${left + 0.4} ${7.6 * to} ${left + 0.2} ${4.4 * to}Z`
  return shape(edge + neck, fill, 'stroke="#c9bfa5" stroke-width=".12"')
}
