// Large drawings that head a page or a sheet: one object each.
import { at, ink, picture, text } from '../brush.mjs'
import { box, disc, line, ramp, shadow, shape, under } from '../solid.mjs'
import { tooth } from '../teeth.mjs'

/**
 * Three tones for a hue: the first two run through ramp `a`, the third is the flat, deep tone for
 * small details.
 */
const hues = {
  green: ['#b9e173', '#7fb93a', '#5f8a2a'],
  blue: ['#9cc6ee', '#5b93cf', '#3f6799'],
  red: ['#f3a9a6', '#d9706c', '#a94843'],
}

/** `a` is the object's colour, `b` paper or a wall, `c` glass, `d` steel. */
const object = (hue, width, height, draw) => {
  // `hue` must be a key of `hues`; with another one this line throws.
  const [from, to, deep] = hues[hue]
  // The ids are the same in all these pictures, so one drawing such as `licence` changes colour
  // with the hue and needs no change itself.
  const ramps = [
    ramp('a', from, to),
    ramp('b', '#ffffff', '#dde2e8'),
    ramp('c', '#e6f2fa', '#a9cbe4', true),
    ramp('d', '#c3cad3', '#7d8896'),
  ]
  // `draw` gets the deep tone as its argument; drawings like `clinic` and `expert` do without it.
  return picture(width, height, `<defs>${ramps.join('')}${shadow}</defs>${draw(deep)}`)
}

/**
 * A flat tooth without outline or fold, placed by its top left corner: at 153, 17 with size 22 its
 * middle is 164, 28, the middle of the clinic's round sign.
 */
const molar = (x, y, size, fill) => tooth({ x, y, size, fill, line: 'none', fold: false })

/** A sealed paper, 120 wide. */
const licence = (deep) =>
  under(60, 82, 60) +
  box(6, 4, 108, 76, 5, 'url(#b)') +
  shape('M6 9a5 5 0 0 1 5-5h98a5 5 0 0 1 5 5v7H6z', 'url(#a)') +
  box(37, 25, 46, 5, 2.5, deep) +
  [38, 47, 56].map((y, row) => box(18, y, [66, 50, 56][row], 3, 1.5, '#c3cad3')).join('') +
  shape('M87 60 82 77l7-3 5 6 5-6 7 3-5-17z', deep) +
  disc(94, 56, 12, 12, 'url(#a)') +
  disc(94, 56, 7.5, 7.5, '#fff', 'opacity=".45"')

/**
 * The hands are one line, from 7 above the middle down to it and on to the lower right, which
 * reads as four o'clock.
 */
const clock = (x, y) =>
  disc(x, y, 15, 15, 'url(#d)') + disc(x, y, 11.5, 11.5, '#fff') + line(`M${x} ${y - 7}V${y}l5 3`, ink, 2)

/**
 * 15 on either side centres the 120 wide licence in 150.
 */
const paper = (hue) => object(hue, 150, 100, (deep) => at(15, 7, licence(deep)))

/** A row of awning, with a rounded end for each stripe. */
const awning = [0, 1, 2, 3, 4, 5, 6]
  .map((stripe) => {
    // Even stripes are coloured, so with seven of them both ends of the awning are.
    const fill = stripe % 2 ? '#fff' : 'url(#a)'
    // Stripes widen from 13.7 at the top to 16 below. The lower edge thus runs from 108 to 220 and
    // hangs 6 over the wall, which spans 114 to 214, on both sides.
    const [top, left] = [116 + stripe * 13.7, 108 + stripe * 16]
    // The arc goes back from right to left below y 54, which makes the rounded end.
    return shape(`M${top} 30h13.7L${left + 16} 54a8 7 0 0 1-16 0z`, fill)
  })
  .join('')

/**
 * Painted from back to front: the awning has to follow the wall, and the tooth its disc.
 * Everything is centred on x 164, near the middle of the 327 wide entrance.
 */
const clinic = () =>
  under(164, 116, 74, 6) +
  box(114, 44, 100, 71, 3, 'url(#b)') +
  box(124, 72, 20, 20, 2, 'url(#c)') +
  box(184, 72, 20, 20, 2, 'url(#c)') +
  box(152, 72, 24, 43, 2, 'url(#c)') +
  line('M164 73v42', '#fff', 1.5) +
  awning +
  disc(164, 28, 16, 16, 'url(#b)') +
  molar(153, 17, 22, '#7fb93a')

/** What a clinic's staff wear. */
const badge = (deep) =>
  under(164, 121, 40) +
  line('M146 0l14 28M182 0l-14 28', 'url(#a)', 6) +
  box(130, 32, 68, 86, 8, 'url(#b)') +
  shape('M130 40a8 8 0 0 1 8-8h52a8 8 0 0 1 8 8v10h-68z', 'url(#a)') +
  box(155, 24, 18, 14, 4, 'url(#d)') +
  disc(164, 68, 9, 9, 'url(#a)') +
  shape('M148 92c0-18 32-18 32 0z', 'url(#a)') +
  box(146, 99, 36, 4, 2, deep) +
  box(152, 107, 24, 3, 1.5, '#c3cad3')

/**
 * The handle comes before the lens, whose rim hides its upper end: 170, 110 lies about 24 from the
 * lens's middle, within the radius of 27.
 */
const expert = () =>
  under(112, 138, 62, 7) +
  box(66, 18, 88, 118, 8, 'url(#a)') +
  box(73, 28, 74, 101, 3, 'url(#b)') +
  box(93, 11, 34, 16, 5, 'url(#d)') +
  molar(83, 38, 54, '#cfe7a6') +
  [100, 110, 120].map((y, row) => box(83, y, [30, 38, 26][row], 3, 1.5, '#c3cad3')).join('') +
  line('M170 110l18 20', 'url(#d)', 10, 'stroke-linecap="round"') +
  disc(154, 92, 27, 27, 'url(#d)') +
  disc(154, 92, 22, 22, '#e6f2fa') +
  line('M140 88c2-7 7-11 13-11', '#fff', 4, 'stroke-linecap="round"')

/** 80 wide. */
const shield =
  under(40, 80, 32, 4) +
  shape('M40 2 72 13v26c0 20-13 32-32 39C21 71 8 59 8 39V13z', 'url(#a)') +
  shape('M40 2v76C21 71 8 59 8 39V13z', '#fff', 'opacity=".18"') +
  molar(17, 15, 46, '#fff')

/**
 * `hue` colours the shield, `ground` the flat area behind it. At 211 the 80 wide shield ends at
 * 291 and leaves 20 on the right, as much as the text has on the left.
 */
const warrantyHead = (hue, ground) =>
  object(
    hue,
    311,
    88,
    () =>
      box(0, 0, 311, 88, 0, ground) +
      text(20, 45, '质保卡', { size: 25, weight: 700, anchor: 'start' }) +
      text(20, 66, 'WARRANTY CARD', { size: 11, fill: '#626B78', anchor: 'start', more: 'letter-spacing="1.6"' }) +
      at(211, 3, shield),
  )

/**
 * The ground is painted first, since it would cover the drawing otherwise.
 */
const entrance = (hue, ground, draw) => object(hue, 327, 130, (deep) => box(0, 0, 327, 130, 8, ground) + draw(deep))

/**
 * Buttons and words here are part of the picture. The button of licenseUpdate_content spans 48 to
 * 267, so its label stands at 157.5, half of 315.
 */
export default {
  'create-company.png': entrance('green', '#E8F3D6', clinic),
  'concat-company.png': entrance('blue', '#E9F1F9', badge),
  'medicalqueicon.png': paper('green'),
  'business.png': paper('blue'),
  'licenseUpdateBg.png': object('red', 110, 84, (deep) => at(0, 6, licence(deep), { scale: 0.82 }) + clock(92, 62)),
  'licenseUpdate_content.png': object(
    'red',
    315,
    247,
    (deep) =>
      box(0, 0, 315, 247, 12, '#fff') +
      text(24, 50, '许可证更新', { size: 20, weight: 700, anchor: 'start' }) +
      text(24, 70, 'LICENSE RENEWAL', { size: 12, weight: 400, fill: '#626B78', anchor: 'start' }) +
      at(188, 16, licence(deep), { scale: 0.82 }) +
      clock(280, 72) +
      text(24, 116, '您的<tspan fill="#FA2819">医疗机构许可证</tspan>已过期，请尽快完成', {
        ...{ size: 14, weight: 400, anchor: 'start' },
      }) +
      text(24, 138, '更新，以免耽误您的使用。', { size: 14, weight: 400, anchor: 'start' }) +
      box(48, 161, 219, 44, 22, '#90D12E') +
      text(157.5, 188.5, '好的，去更新', { size: 16, weight: 600 }),
  ),
  'apply_expertServices.png': object('green', 240, 150, expert),
  'warranty_bg.png': warrantyHead('green', '#E8F3D6'),
  'warranty_bg_tayuze.png': warrantyHead('blue', '#E3EEF9'),
  'warrantyCanvasCover.png': object(
    'green',
    327,
    488,
    () =>
      box(0, 0, 327, 488, 16, '#E8F3D6') +
      text(32, 72, '质保卡', { size: 34, weight: 700, anchor: 'start' }) +
      text(32, 98, '棠岳云舟', { size: 15, fill: '#47790A', anchor: 'start' }) +
      at(194, 22, shield, { scale: 1.3 }) +
      box(16, 150, 295, 322, 12, '#fff'),
  ),
}
