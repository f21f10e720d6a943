// What children do with mouth and jaw.
import { at, box, circle, gold, gum, ink, path, picture, skin, text } from '../brush.mjs'
import { child, fist, lip, mouths, sore } from '../people.mjs'

/**
 * Takes the place of the large Z; the small one sits 11 to the right and 9 higher, so sleep(70,
 * 28) puts it at 81, 19.
 */
const sleep = (x, y) =>
  text(x, y, 'Z', { size: 17, weight: 700, fill: '#6DB2F2' }) +
  text(x + 11, y - 9, 'z', { size: 14, weight: 700, fill: '#6DB2F2' })
/**
 * Sets colour and width alone, so a head has to be part of `d`: in 'M66 92H90M84 87 90 92 84 97'
 * the second stroke bends at 90, 92, the end of the shaft.
 */
const arrow = (d) => path(d, { line: '#4A9FEA', width: 2.6 })

/**
 * Takes the place of the whole child, in the same frame. Hair is painted after the skin and covers
 * the crown, so the order of the two paths matters.
 */
const profile =
  path(
    'M20 82C12 70 10 58 11 45 13 23 30 11 49 12 64 13 73 22 74 36L73 42 80 53Q80 56 74 57L75 62Q77 64 72 66L83 69C86 74 84 84 76 86 66 88 58 86 52 82L50 92H22Z',
    { fill: skin },
  ) +
  path(
    'M11 52C4 24 24 5 50 7 66 8 76 20 74 34 62 34 54 30 50 26 44 40 36 44 32 44 34 54 30 60 24 62 16 62 12 58 11 52Z',
    { fill: '#6B4A3A' },
  ) +
  circle(63, 44, 3, { fill: ink }) +
  path('M66 66Q72 67 83 69', { width: 2.2, line: lip })

/**
 * Drawn around 0, 0, so that `at` can turn and scale it about its middle before it is put beside
 * the mouth.
 */
const pencil =
  path('M-30-4H22L32 0 22 4H-30Z', { fill: gold, width: 1.8 }) +
  path('M22-4V4M-24-4V4', { width: 1.6 }) +
  box(-34, -4, 9, 8, 2, { fill: gum, line: ink, width: 1.8 })

/**
 * Also drawn around 0, 0, fingers towards negative y and wrist at 20; the three strokes part the
 * fingers.
 */
const hand =
  path(
    'M-14 20C-18 8-14 0-8-6L-6-14C-5-18 0-18 0-14L1-17C2-21 7-20 7-16L8-16C10-19 14-17 14-13L15-12C18-14 20-11 20-8 20 4 18 12 12 20Z',
    { fill: skin },
  ) + path('M0-13V-4M7-15V-5M14-12V-4', { width: 1.7 })

/**
 * The key becomes the file name, the value goes to `child` unless it has `whole`. `nose` and
 * `mouth` paths are drawn around their own origin, as the negative x in biyan shows, while `over`
 * uses the coordinates of the full picture. Where `cheeks` is false, `over` brings the lines of
 * the cheeks itself.
 */
const drawings = {
  tianya: { mouth: mouths.lickTeeth },
  tushe: { mouth: mouths.tongueOut },
  tianchun: { mouth: mouths.lickLip },
  yaoshangchun: { mouth: mouths.biteUpper },
  yaoxiachun: { mouth: mouths.biteLower },
  dahan: { look: 'asleep', mouth: mouths.open, over: arrow('M64 64Q68 70 64 76M70 61Q76 70 70 79') + sleep(70, 28) },
  kouhuxi: { mouth: mouths.open, over: arrow('M88 68H66M72 63 66 68 72 74M8 68H30M24 63 30 68 24 74') },
  zhangkou: {
    look: 'asleep',
    mouth: mouths.open,
    over: path('M84 4A13 13 0 1 0 94 24 11 11 0 0 1 84 4Z', { fill: gold, width: 1.8 }),
  },
  kaichunluchi: { mouth: mouths.lipsApart },
  piancejujue: {
    mouth: mouths.chewing,
    cheeks: false,
    over:
      path('M70 58C84 56 90 66 86 75 83 83 74 84 68 78', { fill: skin }) +
      circle(76, 69, 4.5, { fill: gum }) +
      arrow('M93 58Q98 69 93 80M89 77 93 80 96 75'),
  },
  shunchun: { mouth: mouths.suckedIn },
  shunjia: {
    mouth: mouths.small,
    cheeks: false,
    over:
      path('M26 60Q33 68 28 77M70 60Q63 68 68 77', { width: 2 }) +
      arrow('M3 69H20M15 64 20 69 15 74M93 69H76M81 64 76 69 81 74'),
  },
  shunshe: { mouth: mouths.suckTongue },
  shunwu: {
    mouth: '',
    over:
      path('M33 64H63Q67 72 60 79H36Q29 72 33 64Z', { fill: '#A5DCF5' }) +
      circle(48, 71.5, 5, { fill: '#FFFFFF', line: ink }) +
      path('M42 80A7 7 0 1 0 54 80', { width: 2.6 }),
  },
  shunzhi: {
    mouth: mouths.open,
    over: at(49, 78, fist, { scale: 0.9, turn: -12 }) + path('M38 65Q48 58 58 65', { width: 4, line: lip }),
  },
  qianshenxiahe: { whole: profile + arrow('M66 92H90M84 87 90 92 84 97') },
  tuosai: { over: at(73, 78, hand, { scale: 0.92, turn: -8 }) },
  yaoqianbi: { mouth: mouths.small, over: at(66, 75, pencil, { turn: 14, scale: 0.95 }) },
  yaozhijia: { mouth: mouths.biteLower, over: at(48, 90, hand, { scale: 0.9 }) },
  moya: {
    look: 'asleep',
    mouth: mouths.clenched,
    over: sleep(72, 26) + path('M24 66 28 70 24 74 28 78M72 66 68 70 72 74 68 78', { line: sore, width: 2 }),
  },
  biyan: {
    nose: circle(0, 0, 6.5, { fill: '#FF8A8A', line: ink }) + path('M-4 7V13M4 7V11', { line: '#6DB2F2', width: 3 }),
    mouth: path('M-7 5Q0 0 7 5', { width: 2.4 }),
  },
  shensheW: { mouth: mouths.tongueW },
  shishui: {
    look: 'tired',
    mouth: mouths.open,
    over:
      circle(84, 13, 6.5, { fill: gold, line: ink, width: 1.8 }) +
      path('M84 1.5V3M95.5 13H94M92 5 91 6M76 5 77 6M92 21 91 20', { width: 1.8 }) +
      sleep(8, 24),
  },
}

/**
 * The view runs from -2 to 98, which leaves a margin of 2 around a drawing 96 wide for strokes
 * near the edge.
 */
export default Object.fromEntries(
  Object.entries(drawings).map(([name, look]) => [
    `childCorrect/${name}.png`,
    picture(80, 80, look.whole ?? child(look), { view: '-2 -2 100 100' }),
  ]),
)
