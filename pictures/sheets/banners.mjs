// What the local back-end advertises on the home and the create tab.
import { readFileSync } from 'node:fs'
import { box, circle, glyph, ink, picture, shade, text } from '../brush.mjs'

/**
 * Puts a finished SVG file inside another picture by writing a position and size into its first
 * `<svg ` tag. That tag must not have `x`, `y`, `width` or `height` already, since XML forbids an
 * attribute twice. The path is resolved from this module, not from the working directory, and a
 * missing file throws while the module loads.
 */
const drawing = (name, { x, y, size }) =>
  readFileSync(new URL(`../${name}.svg`, import.meta.url), 'utf8').replace(
    '<svg ',
    `<svg x="${x}" y="${y}" width="${size}" height="${size}" `,
  )

/**
 * The three banners share one layout: words from x = 20 on the baselines 66 and 88, and a picture
 * on the right centred on half the height, as in 22 + 88 / 2 = 66. The longest line has 17
 * characters of 12 units and ends near 224, short of the drawing at 245. `homePopup.png` is
 * centred on 151.5 and repeats both lines of `homeBanner.png`, so a new wording belongs in both.
 */
export default {
  'homeBanner.png': picture(
    351,
    132,
    box(0, 0, 351, 132, 0, { fill: '#E8F3D6' }) +
      text(20, 66, '模型免费上门取件', { size: 20, weight: 700, fill: ink, anchor: 'start' }) +
      text(20, 88, '今天预约，一小时内上门', { size: 12, weight: 400, fill: '#626B78', anchor: 'start' }) +
      glyph('truck-delivery', { x: 263, y: 36, size: 60, color: '#5F8A2A', width: 3 }),
  ),
  'mallBanner.png': picture(
    351,
    132,
    box(0, 0, 351, 132, 0, { fill: '#E8F3D6' }) +
      text(20, 66, '冬季耗材补给', { size: 20, weight: 700, fill: ink, anchor: 'start' }) +
      text(20, 88, '满1000元包邮，48小时内发货', { size: 12, weight: 400, fill: '#626B78', anchor: 'start' }) +
      glyph('package', { x: 267, y: 38, size: 56, color: '#5F8A2A', width: 3 }),
  ),
  'homePopup.png': picture(
    303,
    360,
    shade('sky', '#F6FBEC', '#CFEA9E', { x2: 0 }) +
      box(0, 0, 303, 360, 0, { fill: 'url(#sky)' }) +
      text(151.5, 72, '模型免费上门取件', { size: 26, weight: 700 }) +
      text(151.5, 102, '今天预约，一小时内上门', { size: 14, weight: 400, fill: '#626B78' }) +
      circle(151.5, 200, 72, { fill: '#FFFFFF' }) +
      glyph('truck-delivery', { x: 103.5, y: 152, size: 96, color: '#5F8A2A', width: 4 }) +
      box(76.5, 296, 150, 40, 20, { fill: '#90D12E' }) +
      text(151.5, 322, '立即预约', { size: 16, weight: 600 }),
  ),
  'createBanner.png': picture(
    351,
    132,
    box(0, 0, 351, 132, 0, { fill: '#E8F3D6' }) +
      drawing('order-by-photo', { x: 245, y: 22, size: 88 }) +
      text(20, 66, '一张照片，即刻下单', { size: 20, weight: 700, fill: ink, anchor: 'start' }) +
      text(20, 88, '纸质设计单拍照上传，实验室代您录入', { size: 12, weight: 400, fill: '#626B78', anchor: 'start' }),
  ),
}
