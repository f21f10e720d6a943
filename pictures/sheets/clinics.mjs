// Customer service, clinics with their papers and rights, and sharing.
import { at, box, circle, glyph, green, ink, path, picture, red, shade, text, tints, white } from '../brush.mjs'
import { bust } from '../people.mjs'
import { tooth } from '../teeth.mjs'

const leafy = (x, y, size = 1, fill = '#CDE9A0') =>
  at(
    x,
    y,
    path('M0 0V-26', { line: '#9CCB57', width: 2 }) +
      path('M0-10C-12-10-14-20-12-24-4-24 0-18 0-10Z', { fill, line: 'none' }) +
      path('M0-16C12-16 14-26 12-30 4-30 0-24 0-16Z', { fill, line: 'none' }),
    { scale: size },
  )

const dot = (sign, tint, line = ink) =>
  picture(
    48,
    48,
    circle(24, 24, 24, { fill: tints[tint].ground }) +
      glyph(sign, { x: 11, y: 11, size: 26, color: line, fill: white, width: 1.7 }),
  )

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

const paperSlot = (body) => picture(150, 100, box(0, 0, 150, 100, 8, { fill: '#F3F5F8' }) + body)

const clock = (x, y, r) =>
  circle(x, y, r, { fill: white, line: ink }) +
  path(`M${x} ${y - r * 0.55}V${y}L${x + r * 0.4} ${y + r * 0.25}`, { line: '#E08A1E', width: 2.4 })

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

export default {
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
