// Colours, strokes and the small shapes that all pictures share.
import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'

const require = createRequire(import.meta.url)
const outline = JSON.parse(readFileSync(require.resolve('@iconify-json/tabler/icons.json'), 'utf8')).icons

export const ink = '#1C222B'
export const soft = '#8C96A5'
export const white = '#FFFFFF'
export const green = '#90D12E'
export const leaf = '#5F9A0C'
export const chosen = '#3ECC3E'
export const red = '#F0524F'
export const gold = '#FFC94D'
export const gum = '#FFB3B5'
export const skin = '#FFE0CB'

// One light ground and one strong accent for each family of pictures.
export const tints = {
  green: { ground: '#E6F5D0', accent: '#90D12E' },
  blue: { ground: '#DFEEFC', accent: '#6DB2F2' },
  orange: { ground: '#FFEEDC', accent: '#FFAE5C' },
  pink: { ground: '#FFE5E7', accent: '#FF9097' },
  purple: { ground: '#ECE6FC', accent: '#A78BEF' },
  teal: { ground: '#DBF4EF', accent: '#4CCBB4' },
  grey: { ground: '#EEF1F5', accent: '#A9B4C2' },
}

/** A picture as large as it is shown; `scale` is the number of file pixels for each shown one. */
export const picture = (width, height, body, { view = `0 0 ${width} ${height}`, scale = 3 } = {}) => ({
  width: width * scale,
  height: height * scale,
  svg: `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="${width * scale}" height="${height * scale}" viewBox="${view}" fill="none" stroke-linecap="round" stroke-linejoin="round">${body}</svg>`,
})

export const at = (x, y, body, { scale = 1, turn = 0 } = {}) =>
  `<g transform="translate(${x} ${y})${turn ? ` rotate(${turn})` : ''}${scale === 1 ? '' : ` scale(${scale})`}">${body}</g>`

/** A glyph of Tabler Icons (MIT licence), `size` wide, with a line as thick as the caller's other lines. */
export function glyph(name, { x = 0, y = 0, size = 24, color = ink, width = 1.5, fill = 'none' } = {}) {
  const icon = outline[name]
  if (!icon) throw new Error(`There is no outline glyph "${name}".`)
  const body = icon.body
    .replaceAll('fill="none"', `fill="${fill}"`)
    .replaceAll('currentColor', color)
    .replaceAll('stroke-width="2"', `stroke-width="${(width * 24) / size}"`)
  return at(x, y, body, { scale: size / 24 })
}

export const path = (d, { fill = 'none', line = ink, width = 2, more = '' } = {}) =>
  `<path d="${d}" fill="${fill}" stroke="${line}" stroke-width="${width}" ${more}/>`

export const circle = (x, y, r, { fill = 'none', line = 'none', width = 2, more = '' } = {}) =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}" stroke="${line}" stroke-width="${width}" ${more}/>`

export const box = (x, y, w, h, r, { fill = 'none', line = 'none', width = 2, more = '' } = {}) =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}" fill="${fill}" stroke="${line}" stroke-width="${width}" ${more}/>`

/** A thick line with an outline of its own: trays, arms and hoses are drawn this way. */
export const band = (d, { thick, fill, line = ink, width = 2 }) =>
  path(d, { line, width: thick + width }) + path(d, { line: fill, width: thick - width })

export const sparkle = (x, y, r, fill = gold) =>
  `<path d="M${x} ${y - r}Q${x} ${y} ${x + r} ${y}Q${x} ${y} ${x} ${y + r}Q${x} ${y} ${x - r} ${y}Q${x} ${y} ${x} ${y - r}Z" fill="${fill}"/>`

export const text = (x, y, words, { size = 14, fill = ink, weight = 500, anchor = 'middle', more = '' } = {}) =>
  `<text x="${x}" y="${y}" font-family="Noto Sans CJK SC" font-size="${size}" font-weight="${weight}" fill="${fill}" text-anchor="${anchor}" ${more}>${words}</text>`

export const shade = (id, from, to, { x1 = 0, y1 = 0, x2 = 1, y2 = 1 } = {}) =>
  `<defs><linearGradient id="${id}" x1="${x1}" y1="${y1}" x2="${x2}" y2="${y2}"><stop offset="0" stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient></defs>`
