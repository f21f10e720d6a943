// The shop, points, clinic papers, the home of an account without a clinic, and sharing.
import {
  at,
  box,
  circle,
  glyph,
  gold,
  green,
  ink,
  path,
  picture,
  red,
  shade,
  sparkle,
  text,
  tints,
  white,
} from '../brush.mjs'
import { bust } from '../people.mjs'
import { leafy, parcel, plain, sheet, truck } from '../scenes.mjs'
import { tooth } from '../teeth.mjs'

/**
 * The ground #EAF6D6 and the size 28 are repeated by hand in pendingReceipt.png, whose truck is
 * not a plain sign; change them together, or that one stands out from its row.
 */
const entry = (sign) => plain(sign, 28, { fill: '#EAF6D6' })
/**
 * The body is drawn in the coordinates of the whole 88 by 72 picture, so each caller places its
 * own parts. Later strings lie on top: the disc, which ends at y = 64, hides the upper part of the
 * shadow, which begins at 61.5, and the body may reach past the disc, as the clock of
 * waitingPay.png does at x = 80.
 */
const status = (body) =>
  picture(
    88,
    72,
    `<ellipse cx="44" cy="66" rx="34" ry="4.5" fill="#1C222B" opacity="0.06"/>` +
      circle(44, 34, 30, { fill: '#F1F8E4' }) +
      body,
  )
/**
 * The sign of 26 starts at 11, which leaves 11 on the other side too (11 + 26 + 11 = 48); a new
 * size needs a new offset. The tint must be a key of tints, or reading its ground throws while the
 * module loads and no picture of this sheet is drawn.
 */
const dot = (sign, tint, line = ink) =>
  picture(
    48,
    48,
    circle(24, 24, 24, { fill: tints[tint].ground }) +
      glyph(sign, { x: 11, y: 11, size: 26, color: line, fill: white, width: 1.7 }),
  )
/**
 * Here x and y are the centre, not the left top as in the drawings below. The mark follows the
 * radius: with r = 10 at (190, 70) its arms start at 187.2 and 192.8, 3.2 above the centre, and
 * its stem ends at 73.6. The line widths do not follow it, so a small coin looks heavier.
 */
const coin = (x, y, r = 12) =>
  circle(x, y, r, { fill: gold, line: ink }) +
  circle(x, y, r * 0.68, { line: '#E0A31E', width: 1.6 }) +
  path(`M${x - r * 0.28} ${y - r * 0.32}L${x} ${y}L${x + r * 0.28} ${y - r * 0.32}M${x} ${y}V${y + r * 0.36}`, {
    width: 1.8,
  })

/**
 * Everything is symmetric about x = 46, half the wall's 92: the door, the two windows and the
 * round sign, whose tooth of 22 starts at (35, 2) to share the centre (46, 13). The roof juts out
 * to -5 and 97 and the sign rises to -2, so a caller needs room to the left of x and above y. The
 * sign comes after the roof because it covers the middle of its stripes.
 */
const clinic = (x, y, scale = 1) =>
  at(
    x,
    y,
    box(0, 22, 92, 66, 4, { fill: white, line: ink }) +
      path('M-5 22 4 4H88L97 22Z', { fill: '#A7DB57' }) +
      path('M16 22 22 4M35 22 37 4M57 22 55 4M76 22 70 4', { width: 1.8 }) +
      box(34, 52, 24, 36, 3, { fill: '#DDF0BD', line: ink }) +
      path('M46 52V88', { width: 1.8 }) +
      [8, 66].map((left) => box(left, 40, 18, 18, 3, { fill: '#E4F3FE', line: ink, width: 1.8 })).join('') +
      circle(46, 13, 15, { fill: white, line: ink }) +
      tooth({ x: 35, y: 2, size: 22, width: 1.6, fill: '#F3FAE7' }),
    { scale },
  )

/**
 * The ribbon is drawn after box and lid, so that one strip from y = 12 to 60 crosses both. The two
 * loops of the bow mirror each other about x = 30, and their control points rise to -4: in
 * lottery_gift.png, at y = 5 and scale 0.74, they reach about 2, just inside the picture.
 */
const gift = (x, y, scale = 1) =>
  at(
    x,
    y,
    box(4, 22, 52, 38, 4, { fill: '#FFC2C7', line: ink }) +
      box(0, 12, 60, 14, 4, { fill: '#FF9DA4', line: ink }) +
      box(24, 12, 12, 48, 0, { fill: white, line: ink, width: 1.8 }) +
      path('M30 12C14 10 14-4 24-2 28 0 30 6 30 12 30 6 32 0 36-2 46-4 46 10 30 12Z', { fill: '#FFE5E7' }),
    { scale },
  )

/**
 * The arcs of radius 8 bend inwards and bite a notch into each short side between y = 16 and 32;
 * with the other sweep flag they would bulge out. Only the paper takes the fill, while the marks
 * stay red and white, so a new fill must contrast with both. At 80 by 48 it sits in the middle of
 * coupon.png from (10, 16).
 */
const ticket = (x, y, scale = 1, fill = '#FFC2C7') =>
  at(
    x,
    y,
    path('M5 0H75Q80 0 80 5V16A8 8 0 0 0 80 32V43Q80 48 75 48H5Q0 48 0 43V32A8 8 0 0 0 0 16V5Q0 0 5 0Z', { fill }) +
      path('M28 6V42', { width: 1.8, more: 'stroke-dasharray="3 4"' }) +
      path('M42 14 52 25 62 14M52 25V37M44 27H60M44 32.5H60', { line: red, width: 2.4 }) +
      path('M10 24H19M14.5 19.5V28.5', { line: white, width: 3 }),
    { scale },
  )

/**
 * The seal colours both the ring and its star, so one argument tells the kinds of paper apart. The
 * star switches its stroke off, since an outline would blunt points this small.
 */
const licence = (x, y, scale = 1, seal = red) =>
  at(
    x,
    y,
    box(0, 0, 90, 66, 5, { fill: white, line: ink }) +
      box(6, 6, 78, 54, 2, { line: '#CDE9A0', width: 1.6 }) +
      path('M28 18H62M18 29H72M18 38H56M18 47H44', { line: '#C9D2DC', width: 3 }) +
      circle(68, 46, 10, { fill: white, line: seal, width: 2.2 }) +
      path('M68 40.5 69.8 44.2 73.8 44.6 70.8 47.3 71.7 51.2 68 49.2 64.3 51.2 65.2 47.3 62.2 44.6 66.2 44.2Z', {
        fill: seal,
        line: 'none',
      }),
    { scale },
  )

/**
 * The id must be the one that the fill refers to, and must differ from "card", which the clip path
 * takes. Both pale circles run over the edge, the first to x = 360, and only the clip gives them
 * the card's rounded corners; the body lies in the same group and is cut as well.
 */
const wide = (id, from, to, body) =>
  picture(
    327,
    130,
    shade(id, from, to) +
      `<clipPath id="card"><rect width="327" height="130" rx="12"/></clipPath><g clip-path="url(#card)">` +
      box(0, 0, 327, 130, 0, { fill: `url(#${id})` }) +
      circle(296, 14, 64, { fill: white, more: 'opacity="0.35"' }) +
      circle(28, 128, 46, { fill: white, more: 'opacity="0.3"' }) +
      body +
      '</g>',
  )

/**
 * A licence of 90 by 66 is centred here from (30, 17).
 */
const paperSlot = (body) => picture(150, 100, box(0, 0, 150, 100, 8, { fill: '#F3F5F8' }) + body)

/**
 * Both hands are one stroke: down from 0.55 r above the centre, then out to the lower right, about
 * four o'clock. For r = 10 at (70, 18) it runs from (70, 12.5) through the centre to (74, 20.5).
 */
const clock = (x, y, r) =>
  circle(x, y, r, { fill: white, line: ink }) +
  path(`M${x} ${y - r * 0.55}V${y}L${x + r * 0.4} ${y + r * 0.25}`, { line: '#E08A1E', width: 2.4 })

/**
 * This is built while the module loads, so licence and clock must be defined above it. SVG text
 * does not wrap: the sentence is split by hand at the baselines 112 and 136, and longer words need
 * a new split. The tinted head rounds only its upper corners, by the same 16 as the white card
 * below it. The button spans 48 to 267, so its label is anchored at 157.5, half of 315.
 */
const expired =
  shade('warm', '#DDF2B8', '#FFFFFF', { x2: 0 }) +
  box(0, 0, 315, 247, 16, { fill: white }) +
  path('M0 16Q0 0 16 0H299Q315 0 315 16V110H0Z', { fill: 'url(#warm)', line: 'none' }) +
  text(28, 48, '许可证更新', { size: 23, weight: 700, anchor: 'start' }) +
  text(28, 68, 'LICENSE RENEWAL', { size: 11, fill: '#5F9A0C', anchor: 'start', more: 'letter-spacing="1.2"' }) +
  licence(190, 20, 0.95) +
  clock(284, 78, 13) +
  text(28, 112, '您的<tspan fill="#FA2819">医疗机构许可证</tspan>已过期，请尽快完成', {
    size: 15,
    weight: 400,
    anchor: 'start',
  }) +
  text(28, 136, '更新，以免耽误您的使用。', { size: 15, weight: 400, anchor: 'start' }) +
  box(48, 159, 219, 48, 24, { fill: green }) +
  text(157.5, 188.5, '好的，去更新', { size: 16, weight: 500, fill: white })

/**
 * Each key is a path below the output folder, and the drawing script stops when two sheets share
 * one. A key repeated within this object goes unnoticed: the later drawing silently wins. The
 * rights at the end are numbered by their place in the list, so 'coins' gives rights/1_1.png and
 * rights/1_0.png; moving a sign renumbers those after it.
 */
export default {
  'pendingPay.png': entry('credit-card'),
  'pendingDeliver.png': entry('package'),
  'pendingReceipt.png': picture(28, 28, truck(1.5, 5, { scale: 0.29, body: '#EAF6D6', width: 5.6 })),
  'completedReceipt.png': entry('clipboard-check'),
  'mallService.png': plain('headset', 24),

  'waitingPay.png': status(
    at(
      20,
      16,
      box(0, 6, 48, 34, 5, { fill: '#A7DB57', line: ink }) +
        path('M6 6 36-4 40 6', { fill: white }) +
        path('M30 17H50V29H30Q25 29 25 23T30 17Z', { fill: white }) +
        circle(34, 23, 2.2, { fill: ink }),
    ) + clock(70, 18, 10),
  ),
  'waitingDeliver.png': status(parcel(18, 8)),
  'waitingReceipt.png': status(truck(9, 18, { scale: 0.86 })),
  'closedOrder.png': status(
    sheet(24, 8, 40, 52, { mark: '#D5DAE1', rows: 2 }) +
      circle(64, 50, 11, { fill: '#A4ABB6', line: ink }) +
      path('M60 46 68 54M68 46 60 54', { line: white, width: 2.4 }),
  ),
  'completedOrder.png': status(
    parcel(18, 8) +
      circle(67, 49, 12, { fill: green, line: ink }) +
      path('M61.5 49.5 65.5 53.5 73 45', { line: white, width: 2.6 }),
  ),

  'shoppingCard.png': picture(
    56,
    56,
    path('M10 18H46L49 46Q49 51 44 51H12Q7 51 7 46Z', { fill: '#FFD9A8', width: 1.8 }) +
      path('M19 23V13C19 3 37 3 37 13V23', { width: 1.8 }) +
      tooth({ x: 16.5, y: 24, size: 23, width: 1.6 }),
  ),
  'coupon.png': picture(100, 80, box(0, 0, 100, 80, 0, { fill: '#FFF3F0' }) + sparkle(86, 12, 6) + ticket(10, 16)),
  'pointsMalls_bg.png': wide(
    'points',
    '#FFF0CC',
    '#FFD98A',
    gift(232, 40, 1.15) +
      coin(206, 96, 14) +
      coin(190, 70, 10) +
      coin(304, 30, 9) +
      sparkle(216, 30, 8, white) +
      coin(36, 30, 8) +
      sparkle(66, 92, 10, white) +
      sparkle(96, 30, 6, white),
  ),
  'shou_icon.png': picture(
    24,
    24,
    circle(12, 12, 12, { fill: green }) + glyph('map-pin', { x: 4, y: 4, size: 16, color: white, width: 1.7 }),
  ),
  'lottery_code.png': plain('ticket', 24, { fill: '#FFEEDC', color: '#E08A1E' }),
  'lottery_gift.png': picture(56, 56, gift(6, 5, 0.74)),

  'customer.png': picture(
    48,
    48,
    bust({ ground: '#E6F5D0', style: 'fringe', back: 'bob', dress: ['shirt', '#A7DB57'] }) +
      path('M25 46C22 8 74 8 71 46', { width: 4 }) +
      box(20, 40, 9, 15, 4, { fill: green, line: ink }) +
      box(67, 40, 9, 15, 4, { fill: green, line: ink }) +
      path('M71 55Q70 64 58 64', { width: 2.4 }),
    { view: '0 0 96 96' },
  ),
  'create-company.png': wide(
    'create',
    '#F1F8E4',
    '#DDF0BD',
    clinic(110, 28) +
      leafy(92, 116, 0.8, '#A9D86A') +
      circle(226, 92, 17, { fill: green, line: ink }) +
      path('M226 84V100M218 92H234', { line: white, width: 3 }) +
      leafy(256, 118, 0.7, '#A9D86A'),
  ),
  'concat-company.png': wide(
    'join',
    '#EAF4FE',
    '#CFE6FC',
    clinic(196, 34, 0.9) +
      at(44, 38, bust({ ground: white, style: 'parted', dress: ['coat'] }), { scale: 0.78 }) +
      path('M130 76H180', { line: '#4A9FEA', width: 3, more: 'stroke-dasharray="1 8"' }) +
      circle(155, 76, 14, { fill: white }) +
      glyph('link', { x: 145, y: 66, size: 20, color: '#4A9FEA', width: 2 }),
  ),
  'licenseUpdateBg.png': picture(110, 84, licence(6, 6) + clock(92, 64, 14)),
  'licenseUpdate_content.png': picture(315, 247, expired),
  'medicalqueicon.png': paperSlot(
    licence(30, 17, 1, '#FFA9A7') + at(41, 27, path('M0 4H10M5-1V9', { line: '#FFA9A7', width: 3 })),
  ),
  'business.png': paperSlot(licence(30, 17, 1, '#9CCBF5') + at(40, 26, box(0, 0, 10, 9, 1.5, { fill: '#9CCBF5' }))),

  'noauth_create.png': picture(
    72,
    60,
    clinic(9, 6, 0.58) +
      circle(60, 46, 9, { fill: green, line: ink, width: 1.8 }) +
      path('M60 42V50M56 46H64', { line: white, width: 2.2 }),
  ),
  'noauth_related.png': picture(
    72,
    60,
    clinic(9, 6, 0.58) +
      circle(60, 46, 9, { fill: '#4A9FEA', line: ink, width: 1.8 }) +
      glyph('link', { x: 54, y: 40, size: 12, color: white, width: 1.7 }),
  ),
  'noauth_create_right.png': picture(
    20,
    20,
    circle(10, 10, 10, { fill: green }) + path('M8 5.8 12.4 10 8 14.2', { line: white }),
  ),
  'noauth_related_right.png': picture(
    20,
    20,
    circle(10, 10, 10, { fill: '#4A9FEA' }) + path('M8 5.8 12.4 10 8 14.2', { line: white }),
  ),
  'noauth_demo.png': picture(
    56,
    56,
    sheet(8, 5, 36, 46, { rows: 0, width: 1.8 }) +
      tooth({ x: 13, y: 18, size: 24, width: 1.5, fill: '#F3FAE7' }) +
      circle(43, 41, 10, { fill: '#8A6BE0', line: ink, width: 1.8 }) +
      path('M40.5 36.5 47 41 40.5 45.5Z', { fill: white, line: white, width: 1.4 }),
  ),
  'noauth_doctor.png': picture(56, 56, bust({ ground: '#DFEEFC', style: 'parted', dress: ['coat'] }), {
    view: '0 0 96 96',
  }),

  'shareWeChat.png': dot('message-circle', 'green'),
  'shareLink.png': dot('link', 'blue'),
  'warrantyCanvasWX.png': dot('message-circle', 'green'),
  'warrantyCanvasPhoto.png': dot('photo-down', 'orange'),
  'warrantyCanvasCopy.png': dot('link', 'blue'),

  // Rights of a clinic's level, in the order in which its page lists them: held, and not held.
  ...Object.fromEntries(
    ['coins', 'bolt', 'truck-delivery', 'ticket', 'gift-card', 'crown', 'headset', 'arrow-back-up'].flatMap(
      (sign, i) => [
        [
          `rights/${i + 1}_1.png`,
          picture(
            48,
            48,
            circle(24, 24, 24, { fill: '#FFF0CC' }) +
              glyph(sign, { x: 11, y: 11, size: 26, color: '#8A5A12', width: 1.7 }),
          ),
        ],
        [
          `rights/${i + 1}_0.png`,
          picture(
            48,
            48,
            circle(24, 24, 24, { fill: '#EEF1F5' }) +
              glyph(sign, { x: 11, y: 11, size: 26, color: '#A4ABB6', width: 1.7 }),
          ),
        ],
      ],
    ),
  ),
}
