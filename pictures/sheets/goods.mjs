// What the shop sells: one object each, light from the left above, a soft shadow, no outline.
import { picture } from '../brush.mjs'
import { box, disc, line, ramp, shadow, shape, under, words } from '../solid.mjs'

/**
 * Turns an object about the middle of the box of 120, clockwise for a positive angle. This lets a
 * long object be drawn upright with simple numbers and tilted afterwards. Keep `under` outside of
 * it, as the drawings below do, or the shadow on the ground would tilt as well.
 */
const turned = (angle, body) => `<g transform="rotate(${angle} 60 60)">${body}</g>`

/**
 * Three tones from light to dark. `goods` makes the first two the ends of the object's gradients
 * and hands the third to the drawing for its print, so the order counts and a new hue needs all
 * three.
 */
const hues = {
  teal: ['#bfe6df', '#7cc4b8', '#2f7d70'],
  green: ['#c8ea8f', '#93c94a', '#5f8a2a'],
  blue: ['#7aa7dc', '#4f7fb8', '#3f6799'],
  orange: ['#f2b765', '#d98f33', '#a96a1d'],
  pink: ['#f6c3c8', '#e2909a', '#b4606b'],
  violet: ['#cfc4ee', '#9d8cd0', '#6c5ba3'],
  grey: ['#8d98a7', '#5f6b7a', '#475261'],
}

/** `a` is the object's colour, `b` white plastic or steel, `deep` its print. */
const goods = (hue, draw) => {
  // A hue that isn't in the table throws here, because `undefined` can't be taken apart as a list.
  const [from, to, deep] = hues[hue]
  // The drawings refer to these gradients by id, as in `url(#a)`, and an id is looked up within
  // its own picture, so the definitions go into each one, used or not. `c` has the same two
  // colours as `a` but is made with the extra flag of `ramp`; chewies, wax and masks are filled
  // with it. Renaming an id here means changing the fills in the drawings below, which name it in
  // plain text.
  const defs = `<defs>${ramp('a', from, to)}${ramp('b', '#ffffff', '#d9dee4')}${ramp('c', from, to, true)}${shadow}</defs>`
  // `draw` is a function so that it can receive the dark tone of whichever hue was chosen;
  // drawings without print or dark details take no parameter. Its markup must fit the box of 120
  // and comes after the definitions.
  return picture(120, 120, defs + draw(deep), { scale: 6 })
}

/**
 * `x` is the left edge of the body and `y` the top of the cap. The cap is drawn over the body,
 * overlaps it by 5 and juts out by 1.5 on both sides: 39 against 36. The foot is at y + 61, so
 * `jar(24, 36, …)` stands at 97 with its shadow at 98. `cap` is any fill, a gradient or a plain
 * colour, which is how the two jars of one picture differ.
 */
const jar = (x, y, cap) =>
  box(x, y + 9, 36, 52, 5, 'url(#b)') +
  box(x - 1.5, y, 39, 14, 4, cap) +
  box(x, y + 24, 36, 22, 0, '#eef1f4', 'opacity=".9"')
/**
 * `r` runs to the middle of the stroke, which is 3 wide: a ring of 7 covers 5.5 to 8.5 and stays
 * open inside. The colour is passed in, because the elastics mix several hues in one picture.
 */
const ring = (x, y, r, color) => `<circle cx="${x}" cy="${y}" r="${r}" fill="none" stroke="${color}" stroke-width="3"/>`

/**
 * Parts are stacked from back to front, so where `under` is used it comes before the object it
 * belongs to. Chewies tilt about their own centres, with the shadows left outside the turned
 * group. Floss is scaled to .85 and moved by 9, which keeps the middle in place: 60 * .85 + 9 =
 * 60. The bristles of `interdental` widen downwards around x = 60, as a start of 55 - 0.6 * at
 * goes with a length of 10 + 1.2 * at: the last runs from 52.6 to 67.4. There `at` is the index in
 * the list.
 */
export default {
  'goods/impression.png': goods(
    'orange',
    () => under(44, 98, 26) + under(82, 104, 26) + jar(24, 36, 'url(#a)') + jar(62, 44, '#6f7b8a'),
  ),
  'goods/chewies.png': goods('teal', () =>
    [
      [34, 70, -18],
      [62, 62, 12],
      [48, 88, 4],
      [80, 84, -24],
    ]
      .map(
        ([x, y, angle]) =>
          under(x, y + 11, 18, 3) +
          `<g transform="rotate(${angle} ${x} ${y})">${box(x - 16, y - 8, 32, 16, 8, 'url(#c)')}${disc(x + 13, y, 3.5, 7, '#e8f7f4')}</g>`,
      )
      .join(''),
  ),
  'goods/mouthwash.png': goods(
    'teal',
    (deep) =>
      under(62, 103, 30) +
      shape('M50 30h20v8c0 5 9 7 9 17v42a6 6 0 0 1-6 6H47a6 6 0 0 1-6-6V55c0-10 9-12 9-17z', 'url(#a)') +
      box(48, 16, 24, 17, 4, 'url(#b)') +
      box(41, 60, 38, 30, 0, '#fff', 'opacity=".92"') +
      words(47, 67, deep) +
      line('M46 58c0-7 5-9 7-14', '#fff', 2.5, 'opacity=".6"'),
  ),
  'goods/case.png': goods(
    'green',
    () =>
      under(60, 94, 42, 6) +
      shape('M22 62c0-18 14-30 38-30s38 12 38 30v4H22z', '#c9ea97') +
      shape('M22 66h76v8c0 12-14 18-38 18s-38-6-38-18z', 'url(#a)') +
      box(51, 61, 18, 9, 3, '#f6fbec') +
      line('M33 52c4-8 12-12 22-13', '#fff', 3, 'opacity=".7"'),
  ),
  'goods/gloves.png': goods(
    'blue',
    (deep) =>
      under(60, 98, 46) +
      box(18, 42, 84, 54, 4, 'url(#b)') +
      shape('M18 46a4 4 0 0 1 4-4h76a4 4 0 0 1 4 4v10H18z', 'url(#a)') +
      disc(60, 42, 20, 6, deep) +
      shape('M50 42c-1-12 2-18 5-18 2 0 2 4 2 8 0-6 1-12 4-12s3 6 3 12c1-4 2-7 4-7 4 0 2 9 0 17z', '#dfeaf6') +
      words(28, 66, deep, 48),
  ),
  'goods/toothpaste.png': goods(
    'blue',
    () =>
      under(61, 105, 24, 4) +
      shape('M38 14h46l-7 70H45z', 'url(#b)') +
      shape('M38 14h46l-.6 6H38.600z', '#c3cbd4') +
      shape('M41 42h40l-2.500 26h-35z', 'url(#a)') +
      box(50, 50, 22, 3.5, 1.7, '#fff') +
      box(54, 57, 14, 2, 1, '#fff') +
      box(47, 84, 28, 20, 3, 'url(#a)'),
  ),
  'goods/toothbrush.png': goods(
    'teal',
    () =>
      under(62, 104, 36, 4) +
      turned(
        38,
        box(55, 6, 10, 34, 5, 'url(#b)') +
          shape('M57 38h6l2 14c2 18 2 40 0 56a5 5 0 0 1-10 0c-2-16-2-38 0-56z', 'url(#a)') +
          [10, 15, 20, 25, 30].map((y) => box(44, y, 12, 4, 1, '#fff', 'stroke="#cfd6dd" stroke-width=".5"')).join(''),
      ),
  ),
  'goods/tablets.png': goods(
    'blue',
    (deep) =>
      under(52, 102, 26) +
      under(90, 102, 14, 4) +
      box(32, 30, 40, 72, 6, 'url(#b)') +
      box(30, 20, 44, 16, 5, 'url(#a)') +
      words(39, 56, deep) +
      disc(90, 96, 12, 6, '#cfdff2') +
      disc(90, 92, 12, 6, '#eef5fc'),
  ),
  'goods/wax.png': goods(
    'pink',
    () =>
      under(60, 96, 42, 6) +
      box(22, 36, 76, 58, 10, 'url(#b)') +
      box(29, 43, 62, 44, 6, '#eef1f4') +
      [48, 57, 66, 75].map((y) => box(34, y, 52, 7, 3.5, 'url(#c)')).join(''),
  ),
  'goods/floss.png': goods(
    'green',
    () =>
      `<g transform="translate(9 9) scale(.85)">${[
        [-24, 0],
        [6, 8],
        [34, 0],
      ]
        .map(
          ([angle, y]) =>
            `<g transform="rotate(${angle} 60 104) translate(0 ${y})">${shape('M56 96 58 48c-14-2-18-12-17-26h5c0 10 4 18 14 18s14-8 14-18h5c1 14-3 24-17 26l2 48a4 4 0 0 1-8 0z', 'url(#a)')}${line('M43 25h34', '#fff', 1.6)}${line('M43 26.500h34', '#b9c3c9', 0.8)}</g>`,
        )
        .join('')}</g>`,
  ),
  'goods/interdental.png': goods(
    'orange',
    () =>
      under(60, 104, 34, 4) +
      turned(
        -32,
        box(54, 50, 12, 56, 6, 'url(#a)') +
          box(57, 36, 6, 18, 3, 'url(#b)') +
          line('M60 36V10', '#8d98a7', 1.4) +
          [13, 17, 21, 25, 29].map((y, at) => line(`M${55 - at * 0.6} ${y}h${10 + at * 1.2}`, '#aab4c0', 1.8)).join(''),
      ),
  ),
  'goods/flosser.png': goods(
    'blue',
    (deep) =>
      under(58, 106, 26, 4) +
      line('M64 28c0-8 4-12 14-12', '#c6cdd6', 4, 'stroke-linecap="round"') +
      box(44, 26, 30, 46, 9, 'url(#b)') +
      box(42, 68, 34, 38, 8, 'url(#a)', 'opacity=".75"') +
      box(42, 82, 34, 24, 8, 'url(#a)') +
      disc(59, 42, 5, 5, deep) +
      box(55, 54, 8, 3, 1.5, '#b9c3c9'),
  ),
  'goods/alginate.png': goods(
    'pink',
    (deep) =>
      under(60, 104, 36) +
      shape('M30 22h60l4 76a6 6 0 0 1-6 6H32a6 6 0 0 1-6-6z', 'url(#a)') +
      shape('M30 16h60v8H30z', 'url(#b)') +
      box(38, 44, 44, 36, 6, '#fff', 'opacity=".92"') +
      words(46, 54, deep),
  ),
  'goods/plaster.png': goods(
    'orange',
    (deep) =>
      under(60, 102, 38, 6) +
      shape('M28 42h64l-6 54a6 6 0 0 1-6 6H40a6 6 0 0 1-6-6z', 'url(#b)') +
      disc(60, 42, 33, 9, 'url(#a)') +
      disc(60, 39, 33, 9, '#f6c987') +
      line('M28 46c6-34 58-34 64 0', '#aab4c0', 2) +
      words(47, 68, deep),
  ),
  'goods/trays.png': goods(
    'blue',
    () =>
      under(60, 100, 34, 5) +
      shape(
        'M26 78c0-34 12-56 34-56s34 22 34 56c0 10-18 10-18 0 0-22-4-38-16-38s-16 16-16 38c0 10-18 10-18 0z',
        'url(#a)',
      ) +
      line(
        'M35 78c0-30 8-47 25-47s25 17 25 47',
        '#fff',
        3,
        'opacity=".55" stroke-dasharray="1 7" stroke-linecap="round"',
      ) +
      box(54, 8, 12, 20, 5, 'url(#a)'),
  ),
  'goods/bite.png': goods(
    'violet',
    () =>
      under(60, 104, 30, 4) +
      turned(
        24,
        box(40, 40, 18, 50, 4, 'url(#a)') +
          box(62, 40, 18, 50, 4, 'url(#b)') +
          box(36, 86, 48, 7, 3, '#8d98a7') +
          box(50, 26, 20, 16, 4, '#aab4c0') +
          shape('M56 6h8l3 21H53z', 'url(#b)'),
      ),
  ),
  'goods/masks.png': goods(
    'teal',
    () =>
      under(60, 98, 38, 5) +
      line('M26 46C4 50 4 76 28 78M94 46c22 4 22 30-2 32', '#d3d9e0', 2.5) +
      shape('M24 40c12 0 24-10 36-10s24 10 36 10v28c0 16-20 26-36 26S24 84 24 68z', 'url(#c)') +
      line('M26 52h68M26 62h68M28 72h64', '#fff', 1.6, 'opacity=".7"'),
  ),
  'goods/kit.png': goods(
    'green',
    () =>
      under(60, 92, 48, 6) +
      box(14, 38, 92, 52, 10, 'url(#a)') +
      box(20, 44, 80, 40, 6, '#eef7df') +
      line('M32 54h48', '#9aa5b3', 3.5, 'stroke-linecap="round"') +
      disc(86, 54, 6, 5, '#dfe6ee', 'stroke="#9aa5b3" stroke-width="2"') +
      line('M32 64h54l6-3', '#9aa5b3', 3, 'stroke-linecap="round"') +
      line('M32 74l56-2M32 75l56 3', '#9aa5b3', 2.5, 'stroke-linecap="round"'),
  ),
  'goods/cotton.png': goods('grey', () =>
    [
      [40, 84],
      [60, 84],
      [80, 84],
      [50, 68],
      [70, 68],
      [60, 52],
    ]
      .map(
        ([x, y]) =>
          under(x, y + 11, 12, 3) +
          disc(x, y, 11, 11, 'url(#b)') +
          line(`M${x - 4} ${y}a4 4 0 1 1 4 4`, '#cdd4dc', 1.4),
      )
      .join(''),
  ),
  'goods/elastics.png': goods(
    'violet',
    () =>
      under(60, 100, 34, 5) +
      box(28, 22, 64, 76, 6, '#f4f2fb', 'stroke="#dcd6ef" stroke-width="1"') +
      box(28, 22, 64, 18, 6, 'url(#a)') +
      [
        [44, 56, '#9d8cd0'],
        [60, 64, '#e2909a'],
        [76, 54, '#7cc4b8'],
        [48, 80, '#f2b765'],
        [70, 82, '#7aa7dc'],
      ]
        .map(([x, y, color]) => ring(x, y, 7, color))
        .join(''),
  ),
  'goods/retractor.png': goods(
    'blue',
    () =>
      under(60, 96, 40, 5) +
      line('M38 40c-20 2-20 42 0 44M82 40c20 2 20 42 0 44', 'url(#a)', 9, 'stroke-linecap="round"') +
      line('M38 44c14-12 30-12 44 0M38 80c14 12 30 12 44 0', '#cfdff2', 5, 'stroke-linecap="round"'),
  ),
  'goods/mirror.png': goods(
    'grey',
    () =>
      under(62, 104, 36, 4) +
      turned(
        40,
        box(57, 44, 6, 66, 3, 'url(#a)') +
          disc(60, 26, 19, 19, 'url(#a)') +
          disc(60, 26, 15, 15, '#e6f0f8') +
          line('M52 30 64 16', '#fff', 4, 'stroke-linecap="round"'),
      ),
  ),
  'goods/wipes.png': goods(
    'green',
    (deep) =>
      under(60, 104, 30) +
      box(36, 40, 48, 64, 8, 'url(#b)') +
      box(34, 30, 52, 16, 6, 'url(#a)') +
      shape('M50 32c-4-10 4-12 3-20 8 2 6 6 12 6 0 6 6 8 3 14z', '#eef3f7') +
      words(46, 66, deep),
  ),
  'goods/cups.png': goods(
    'teal',
    () =>
      under(60, 104, 28) +
      [26, 38, 50].map((y) => box(33, y - 4, 54, 6, 3, 'url(#b)')).join('') +
      shape('M36 50h48l-7 50a5 5 0 0 1-5 4H48a5 5 0 0 1-5-4z', 'url(#b)') +
      shape('M39.500 72h41l-2 14h-37z', 'url(#a)'),
  ),
}
