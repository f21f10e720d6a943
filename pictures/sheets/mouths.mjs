// Teeth in their gum: how a shade is photographed, and where a child's tray may end.
import { at, green, ink, path, picture, text } from '../brush.mjs'
import { box, frontTooth, mouth, ramp, shape } from '../solid.mjs'

const SIZE = 8.4

const teeth = (places, edge) => places.map((x) => at(x, edge, frontTooth(4, true), { scale: SIZE })).join('')

/** One tooth of a shade guide, in its holder. */
const sample = (x, name, shade) =>
  at(x, 112, frontTooth(2.3, true, shade), { scale: 7 }) +
  box(x - 10, 58, 20, 15, 3, 'url(#steel)') +
  text(x, 69, name, { size: 9, weight: 700 })

const ground = (width, height) => box(0, 0, width, height, 8, '#F3F4F6')

/** What the tray covers. */
const tray = (d, more = '') => path(d, { fill: green, line: '#5F9A0C', more: `fill-opacity="0.25" ${more}` })

const height = (gumLine, left, dashed) => {
  const side = gumLine + 6
  return at(
    left,
    4,
    ground(92, 102) +
      shape('M0 8Q0 0 8 0H84Q92 0 92 8V46H0Z', 'url(#gum)') +
      teeth([29, 63], 88) +
      tray(`M5 ${side}Q46 ${gumLine} 87 ${side}V88Q46 98 5 88Z`, dashed ? 'stroke-dasharray="5 4"' : ''),
  )
}

/** The end of the row, and how far the tray reaches beyond it or stays behind. */
const reach = (by) =>
  picture(
    150,
    90,
    mouth +
      ground(150, 90) +
      shape('M0 8Q0 0 8 0H142Q150 0 150 8V34H0Z', 'url(#gum)') +
      teeth([-4, 30, 64, 98], 74) +
      tray(`M0 14H${114 + by}V79H0`) +
      path('M114 8V84', { line: '#D6302D', width: 1.6, more: 'stroke-dasharray="4 4"' }) +
      (by ? path(by > 0 ? 'M130 50H143M138 45 143 50 138 55' : 'M134 50H121M126 45 121 50 126 55', { line: ink }) : ''),
  )

export default {
  'sampleGraph3.png': picture(
    120,
    120,
    mouth +
      `<defs>${ramp('steel', '#ffffff', '#c3cad3')}</defs>` +
      box(0, 0, 120, 120, 0, '#F7DCDD') +
      box(0, 0, 120, 30, 0, 'url(#gum)') +
      teeth([9, 43, 77, 111], 66) +
      sample(36, 'A1', '#FFF4D6') +
      sample(60, 'A2', '#F9E7B8') +
      sample(84, 'A3', '#F0D596'),
    { scale: 2 },
  ),
  'edgeHeight.png': picture(300, 110, mouth + height(12, 2) + height(26, 104) + height(12, 206, true)),
  'child_preferences_img_0.png': reach(0),
  'child_preferences_img_1.png': reach(12),
  'child_preferences_img_2.png': reach(-12),
}
