// What the local back-end's create tab advertises.
import { box, circle, glyph, picture, shade, text, white } from '../brush.mjs'

export default {
  'createBanner.png': picture(
    351,
    108,
    shade('lawn', '#7CC21A', '#B4E567') +
      box(0, 0, 351, 108, 0, { fill: 'url(#lawn)' }) +
      circle(304, 54, 38, { fill: white, more: 'opacity="0.18"' }) +
      glyph('camera', { x: 282, y: 32, size: 44, color: white, width: 2.4 }) +
      text(20, 50, '一张照片，即刻下单', { size: 18, weight: 700, fill: white, anchor: 'start' }) +
      text(20, 75, '纸质设计单拍照上传，实验室代您录入', { size: 12, weight: 400, fill: white, anchor: 'start' }),
  ),
}
