// Small signs of the controls, and what stands for a picture that is missing.
import { box, circle, glyph, green, path, picture, white } from '../brush.mjs'

/**
 * The play sign's ring is a circle of its own, because the opacity of the dark disc would fade it
 * too. Its triangle spans 16.5 to 27.5, right of the middle, which puts its centre of mass near
 * 20.
 */
export default {
  'successCheck.png': picture(
    20,
    20,
    circle(10, 10, 9.2, { fill: green }) + path('M6 10.4 9 13.2 14.2 7.4', { line: white }),
  ),
  'playicon.png': picture(
    40,
    40,
    circle(20, 20, 19, { fill: '#1C222B', more: 'opacity="0.55"' }) +
      circle(20, 20, 18.2, { line: white, width: 1.6 }) +
      path('M16.5 13 27.5 20 16.5 27Z', { fill: white, line: white }),
  ),
  'goods_empty.png': picture(
    160,
    160,
    box(0, 0, 160, 160, 0, { fill: '#F3F5F8' }) +
      glyph('photo', { x: 44, y: 44, size: 72, color: '#B6BFCB', width: 3, fill: '#FAFBFC' }),
    { scale: 2 },
  ),
}
