// What the local back-end's create tab advertises.
import { readFileSync } from 'node:fs'
import { box, ink, picture, text } from '../brush.mjs'

const drawing = (name, { x, y, size }) =>
  readFileSync(new URL(`../../public/static/products/${name}.svg`, import.meta.url), 'utf8').replace(
    '<svg ',
    `<svg x="${x}" y="${y}" width="${size}" height="${size}" `,
  )

export default {
  'createBanner.png': picture(
    351,
    120,
    box(0, 0, 351, 120, 0, { fill: '#E8F3D6' }) +
      drawing('order-by-photo', { x: 239, y: 12, size: 96 }) +
      text(20, 57, '一张照片，即刻下单', { size: 20, weight: 700, fill: ink, anchor: 'start' }) +
      text(20, 80, '纸质设计单拍照上传，实验室代您录入', { size: 12, weight: 400, fill: '#626B78', anchor: 'start' }),
  ),
}
