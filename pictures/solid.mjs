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
