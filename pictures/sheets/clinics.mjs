// Customer service, the rights of clinics, and sharing.
import { box, circle, glyph, green, ink, path, picture, tints, white } from '../brush.mjs'
import { bust } from '../people.mjs'

/**
 * The sign's square of 26 starts at 11, which centres it on 24. Its corners are about 18.4 from
 * the middle and stay inside the circle. `tint` must be a key of `tints`.
 */
const dot = (sign, tint, line = ink) =>
  picture(
    48,
    48,
    circle(24, 24, 24, { fill: tints[tint].ground }) +
      glyph(sign, { x: 11, y: 11, size: 26, color: line, fill: white, width: 1.7 }),
  )

/**
 * The customer is drawn in the bust's box of 96 and shown at 48, which halves the line widths. The
 * headset lies over the finished bust, its cups around y = 47.5, where the ears end up after
 * `bust` moves its figure down by 3. In the rights below, the position makes the file name:
 * `coins` becomes `rights/1_1.png` and `rights/1_0.png`, so inserting a sign renumbers those after
 * it.
 */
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
