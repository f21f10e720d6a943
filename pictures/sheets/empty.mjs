// What a page shows when it has nothing: the lower quarter stays free for the words.
import { at, circle, glyph, green, ink, path, picture, shade, sparkle, white, box } from '../brush.mjs'
import { leafy, lens, sheet } from '../scenes.mjs'
import { tooth } from '../teeth.mjs'

/**
 * Backdrop for a box of 240. The ellipse around y = 166 is the floor, and things look as if they
 * stand on it when they end at about 164. It reaches down to 175, which keeps the lower quarter,
 * from 180, free.
 */
const ground =
  shade('mist', '#F1F8E4', '#F1F8E4', { x2: 0 }) +
  circle(120, 96, 72, { fill: '#F1F8E4' }) +
  `<ellipse cx="120" cy="166" rx="74" ry="9" fill="#E3F0CC"/>` +
  sparkle(46, 56, 7, '#CDE9A0') +
  sparkle(196, 42, 9, '#CDE9A0') +
  circle(40, 104, 3.5, { fill: '#CDE9A0' }) +
  circle(204, 98, 4.5, { fill: '#DFF1C2' })

/**
 * `body` is markup and goes after the backdrop, so it lies on top.
 */
const scene = (body) => picture(240, 240, ground + body, { scale: 2 })

/**
 * In `search_empty.png` the sheet has no rows, which leaves room for the tooth, centred like the
 * sheet on x = 119; the lens comes last and overlaps the sheet. In `wifi_empty.png` the stroke is
 * drawn twice along the same line: white at 12, then red at 4, which leaves a white gap of 4 on
 * both sides and cuts the arcs apart. The last two pictures don't use `scene` and have no
 * backdrop; the photo sign is centred by 44 + 72 / 2 = 80.
 */
export default {
  'search_empty.png': scene(
    leafy(58, 165) +
      sheet(78, 52, 82, 112, { rows: 0 }) +
      tooth({ x: 93, y: 82, size: 52, fill: '#F7FCEF', line: '#A9CF74', width: 2 }) +
      lens(156, 124, 24),
  ),
  'data_empty.png': scene(
    leafy(186, 165) +
      path('M62 92 84 72H156L178 92V158Q178 164 172 164H68Q62 164 62 158Z', { fill: white }) +
      path('M62 92H98Q102 92 103 96 106 106 120 106T137 96Q138 92 142 92H178V158Q178 164 172 164H68Q62 164 62 158Z', {
        fill: '#DDF0BD',
      }) +
      tooth({ x: 96, y: 30, size: 48, width: 2 }) +
      path('M88 34 82 26M152 34 158 26M120 22V13', { line: green }),
  ),
  'msg_empty.png': scene(
    leafy(54, 165) +
      path('M70 48H158Q170 48 170 60V112Q170 124 158 124H112L92 144V124H70Q58 124 58 112V60Q58 48 70 48Z', {
        fill: white,
      }) +
      path('M150 96H178Q188 96 188 106V138Q188 148 178 148H174V162L158 148H138Q128 148 128 138V124', {
        fill: '#DDF0BD',
      }) +
      [92, 114, 136].map((x) => circle(x, 86, 4.5, { fill: green })).join(''),
  ),
  'wifi_empty.png': scene(
    leafy(188, 165) +
      box(74, 130, 92, 34, 8, { fill: white, line: ink }) +
      path('M90 130V112M150 130V112', { width: 3 }) +
      circle(90, 147, 3.5, { fill: green }) +
      circle(102, 147, 3.5, { fill: '#CDE9A0' }) +
      path('M124 147H150', { line: '#CDE9A0', width: 4 }) +
      path('M78 74Q120 36 162 74M94 90Q120 66 146 90', { line: '#A9CF74', width: 7 }) +
      circle(120, 106, 6, { fill: '#A9CF74' }) +
      path('M146 46 96 108', { line: white, width: 12 }) +
      path('M146 46 96 108', { line: '#F0524F', width: 4 }),
  ),
  'empty_bg.png': picture(200, 200, circle(100, 84, 66, { fill: '#F6FBEE' }), { scale: 2 }),
  'goods_empty.png': picture(
    160,
    160,
    box(0, 0, 160, 160, 0, { fill: '#F3F5F8' }) +
      at(44, 44, glyph('photo', { size: 72, color: '#B6BFCB', width: 3, fill: '#FAFBFC' })),
    { scale: 2 },
  ),
}
