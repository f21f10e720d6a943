// One drawing for each kind of work that the laboratory makes, in a box of 48.
import { at, band, box, circle, green, gum, ink, path, sparkle, white } from './brush.mjs'
import { tooth } from './teeth.mjs'

/**
 * The middle line of a dental arch, open at the bottom and symmetrical about x = 24. `aligner`,
 * `sports` and `retainer` lay bands of different thickness along it: at 11 thick, the left leg
 * covers 3.5 to 14.5 at its foot.
 */
const jawLine = 'M9 39C9 18 14 9 24 9S39 18 39 39'

/**
 * None of these has defaults of its own: `product` fills in line, accent and width, and has
 * already corrected the width for the final size.
 */
const drawings = {
  // The tint is narrower than the band by one line width, 11 - 1.8 = 9.2 by default, to keep clear
  // of the outline; the width must therefore stay below 11. The gaps between teeth are short
  // dashes of a wide stroke: 1.1 drawn and 5.9 left out repeat every 7 units, and the offset of -3
  // leaves 3 units free before the first.
  aligner: ({ line, accent, width }) =>
    band(jawLine, { thick: 11, fill: white, line, width }) +
    path(jawLine, { line: accent, width: 11 - width, more: 'opacity="0.35" stroke-linecap="butt"' }) +
    path(jawLine, {
      line,
      width: 7,
      more: 'stroke-dasharray="1.1 5.9" stroke-dashoffset="-3" stroke-linecap="butt" opacity="0.75"',
    }) +
    path('M13 17C15 11 19 8.5 24 8.5', { line: white, width: width * 0.9 }),

  // The stump comes first, so that the crown, whose lower edge is at 28, hides its top edge at 27.
  crown: ({ line, accent, width }) =>
    path('M17 27 15.5 41Q19 44 21 36Q24 31 27 36 29 44 32.5 41L31 27Z', { fill: accent, line, width }) +
    path(
      'M24 8.5C21 7 18 5.5 15 6 9 7 8 14 10 20 11 25 13 28 16 28H32C35 28 37 25 38 20 40 14 39 7 33 6 30 5.5 27 7 24 8.5Z',
      { fill: white, line, width },
    ) +
    path('M15 13Q15 17 17 21', { line: accent, width }),

  sports: ({ line, accent, width }) =>
    band(jawLine, { thick: 13, fill: accent, line, width }) +
    path(jawLine, { line: white, width: width * 1.4, more: 'stroke-dasharray="12 7" stroke-dashoffset="2"' }),

  whitening: ({ line, accent, width }) =>
    tooth({ x: -4, y: -2, size: 54, line, width, fill: white, fold: false }) +
    path('M10 16Q10 25 13 32', { line: accent, width }) +
    sparkle(37, 11, 9, accent) +
    sparkle(28, 23, 5, accent),

  // The plate lies under the band, which covers its rim, and the wire comes last, close to the
  // band's outer edge at 9 - 4.5 = 4.5. The dashes work as in `aligner`, here every 7.8 units.
  retainer: ({ line, accent, width }) =>
    path('M13 37C13 21 17 14 24 14S35 21 35 37Q24 29 13 37Z', { fill: accent, line, width }) +
    band(jawLine, { thick: 9, fill: white, line, width }) +
    path(jawLine, {
      line,
      width: 8,
      more: 'stroke-dasharray="1.2 6.6" stroke-dashoffset="-2.6" stroke-linecap="butt"',
    }) +
    path('M4.6 26C4.6 10 13 3.4 24 3.4S43.4 10 43.4 26', { line: accent, width: width * 1.2 }),

  bracket: ({ line, accent, width }) =>
    tooth({ x: -3, y: -3, size: 54, line, width, fill: white, fold: false }) +
    box(17, 14, 14, 14, 3, { fill: accent, line, width }) +
    path('M1 20.5Q8 21.5 17 21.5H31Q40 21.5 47 20.5', { line, width }) +
    path('M20.5 14V28M27.5 14V28', { line, width: width * 0.7 }),

  // The dashed seam is drawn in two pieces that stop at 21 and 31, the upper and lower edges of
  // the box between them.
  appliance: ({ line, accent, width }) =>
    path('M10 24C6 16 12 5 24 5S42 16 38 24', { line, width }) +
    path('M9 40C6 25 14 13 24 13S42 25 39 40C34 44 30 38 24 38S14 44 9 40Z', { fill: accent, line, width }) +
    path('M24 13V21M24 31V38', { line, width: width * 0.8, more: 'stroke-dasharray="2 2.6"' }) +
    box(17, 21, 14, 10, 2.5, { fill: white, line, width }) +
    path('M17 26H31M24 21V31', { line, width: width * 0.8 }),

  child: ({ line, accent, width }) =>
    tooth({ x: -3, y: -3, size: 54, line, width, fill: white, fold: false }) +
    circle(18, 19, 1.9, { fill: line }) +
    circle(30, 19, 1.9, { fill: line }) +
    path('M19.5 24.5Q24 29.5 28.5 24.5', { line, width }) +
    circle(13.8, 23.5, 2.2, { fill: accent, more: 'opacity="0.8"' }) +
    circle(34.2, 23.5, 2.2, { fill: accent, more: 'opacity="0.8"' }),

  // Pairs of left edge and width, where each tooth begins where the last one ended: 6.5 + 8 =
  // 14.5. Changing a width means moving the teeth after it. `i % 3` is 0 for the first and the
  // fourth tooth, which makes the outer two 3 units shorter than the middle ones; that test fits a
  // row of four.
  denture: ({ line, accent, width }) =>
    path('M5 22C5 11 13 7 24 7S43 11 43 22Q43 28 38 28H10Q5 28 5 22Z', { fill: accent, line, width }) +
    [
      [6.5, 8],
      [14.5, 9.5],
      [24, 9.5],
      [33.5, 8],
    ]
      .map(([x, w], i) =>
        path(
          `M${x} 24Q${x} 20 ${x + w / 2} 20T${x + w} 24L${x + w - 0.8} ${i % 3 ? 38 : 35}Q${x + w / 2} ${i % 3 ? 42 : 39} ${x + 0.8} ${i % 3 ? 38 : 35}Z`,
          { fill: white, line, width },
        ),
      )
      .join(''),
}

/**
 * Each motif must be a key of `drawings`. `product` doesn't read this table, so callers pass on
 * both motif and accent; without an accent the drawing turns green.
 */
export const kinds = {
  1: { motif: 'aligner', accent: '#6DD3E0' },
  2: { motif: 'crown', accent: '#BBA3F5' },
  3: { motif: 'sports', accent: '#FFB27A' },
  4: { motif: 'whitening', accent: '#F5A6E4' },
  5: { motif: 'retainer', accent: '#A5E6A8' },
  6: { motif: 'bracket', accent: green },
  7: { motif: 'appliance', accent: '#9DBDFF' },
  8: { motif: 'child', accent: '#FFC06B' },
  9: { motif: 'denture', accent: gum },
}

/**
 * `width` is the line's thickness in the finished picture, whatever the size. At size 24 the
 * drawing gets 1.8 * 48 / 24 = 3.6, and the scale of 0.5 brings it back to 1.8. An unknown motif
 * throws, and the size mustn't be 0.
 */
export const product = (motif, { x = 0, y = 0, size = 48, line = ink, accent = green, width = 1.8 } = {}) =>
  at(x, y, drawings[motif]({ line, accent, width: (width * 48) / size }), { scale: size / 48 })
