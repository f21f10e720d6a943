// Things that larger pictures are put together from, and the square signs of buttons and menus.
import { at, box, circle, glyph, ink, path, picture, tints, white } from './brush.mjs'

/** A dark line sign on a light rounded square, as on the create tab. */
export const tile = (sign, tint = 'green', size = 44) =>
  picture(
    size,
    size,
    box(0, 0, 44, 44, 12, { fill: tints[tint].ground }) +
      (typeof sign === 'string' ? glyph(sign, { x: 9, y: 9, size: 26, width: 1.6, fill: white }) : sign.join('')),
    { view: '0 0 44 44' },
  )

/**
 * The view stays at 24, so `size` enlarges the lines as well: at 48 a width of 1.5 shows as 3.
 * `more` is spread last and can replace that width.
 */
export const plain = (sign, size = 24, more = {}) =>
  picture(size, size, glyph(sign, { width: 1.5, ...more }), { view: '0 0 24 24' })

/** A sheet of paper with a folded corner and lines of text. */
export const sheet = (x, y, w, h, { fill = white, line = ink, mark = '#CDE9A0', rows = 3, width = 2 } = {}) =>
  at(
    x,
    y,
    path(`M4 0H${w - 14}L${w} 14V${h - 4}Q${w} ${h} ${w - 4} ${h}H4Q0 ${h} 0 ${h - 4}V4Q0 0 4 0Z`, {
      fill,
      line,
      width,
    }) +
      path(`M${w - 14} 0V10Q${w - 14} 14 ${w - 10} 14H${w}`, { fill: mark, line, width }) +
      Array.from({ length: rows }, (_, i) =>
        path(`M${w * 0.18} ${h * 0.38 + i * h * 0.17}H${w * (i === rows - 1 ? 0.55 : 0.82)}`, {
          line: mark,
          width: width * 2,
        }),
      ).join(''),
  )

/**
 * `x` and `y` are the middle of the glass. The handle runs down to the right as far as 1.75 r on
 * both axes, so a lens at 156 124 with r = 24 ends at 198 166, plus half the handle's thickness.
 * Line widths don't grow with `r`.
 */
export const lens = (x, y, r, { line = ink, width = 2.4, glass = '#EAF6D6' } = {}) =>
  path(`M${x + r * 0.75} ${y + r * 0.75}L${x + r * 1.75} ${y + r * 1.75}`, { line, width: width * 2.6 }) +
  circle(x, y, r, { fill: glass, line, width }) +
  path(`M${x - r * 0.5} ${y - r * 0.1}Q${x - r * 0.45} ${y - r * 0.5} ${x} ${y - r * 0.58}`, {
    line: white,
    width: width * 1.2,
  })

/**
 * `x` and `y` are the foot of the stem, and the plant grows upwards from there to -30, so callers
 * pass the height of the ground. `fill` colours the leaves, while the stem keeps its own green.
 */
export const leafy = (x, y, size = 1, fill = '#CDE9A0') =>
  at(
    x,
    y,
    path('M0 0V-26', { line: '#9CCB57', width: 2 }) +
      path('M0-10C-12-10-14-20-12-24-4-24 0-18 0-10Z', { fill, line: 'none' }) +
      path('M0-16C12-16 14-26 12-30 4-30 0-24 0-16Z', { fill, line: 'none' }),
    { scale: size },
  )

/**
 * `x` and `y` are the upper left corner of the load box; the wheels reach down to 38 + 7.5 = 45.5
 * before the line is added. From a width of 4 the window and the inner rings of the wheels are
 * left out, as lines that thick would fill them. `scale` also scales the lines.
 */
export const truck = (x, y, { scale = 1, body = white, cab = '#A7DB57', line = ink, width = 2 } = {}) =>
  at(
    x,
    y,
    box(0, 0, 58, 36, 5, { fill: body, line, width }) +
      path('M58 10H74Q78 10 80 14L86 24V36H58Z', { fill: cab, line, width }) +
      (width < 4 ? path('M65 15H74L79 24H65Z', { fill: '#E4F3FE', line, width }) : '') +
      [18, 70]
        .map(
          (wheel) =>
            circle(wheel, 38, 7.5, { fill: white, line, width }) +
            (width < 4 ? circle(wheel, 38, 5, { line, width: 4 }) : ''),
        )
        .join(''),
    { scale },
  )

/**
 * The whole outline is filled first, then the right side is laid over it in the darker colour, and
 * the inner edges come last. The tape crosses the lid between the middles of two opposite edges,
 * 13 6 and 39 18, and hangs down 9 units.
 */
export const parcel = (x, y, { scale = 1, fill = '#FFD9A8', side = '#FFC27D' } = {}) =>
  at(
    x,
    y,
    path('M0 12 26 0 52 12V42L26 54 0 42Z', { fill }) +
      path('M26 24 52 12V42L26 54Z', { fill: side }) +
      path('M0 12 26 24V54M13 6 39 18V27'),
    { scale },
  )
