// Posters for clinics: sample templates, whose lowest fifth stays free, and the marks of what the clinic adds there.
import { readFileSync } from 'node:fs'
import { box, circle, glyph, picture, shade, text } from '../brush.mjs'

/**
 * Read while the module loads, so a missing file stops the import. The first '<svg ' gets place
 * and size, which nests the drawing around 187.5, 350, the middle of the white circle. The file's
 * root must not have these attributes already.
 */
const drawing = (name) =>
  readFileSync(new URL(`../../public/static/products/${name}.svg`, import.meta.url), 'utf8').replace(
    '<svg ',
    '<svg x="77.5" y="240" width="220" height="220" ',
  )

/**
 * The circle reaches lowest, to 350 + 146 = 496, above the free fifth that starts at about 534.
 */
const template = (product, title, line, [light, deep]) =>
  picture(
    375,
    667,
    shade('air', light, deep, { x2: 0 }) +
      box(0, 0, 375, 667, 0, { fill: 'url(#air)' }) +
      text(187.5, 116, title, { size: 44, weight: 700 }) +
      text(187.5, 156, line, { size: 18, weight: 400, fill: '#545A5F' }) +
      circle(187.5, 350, 146, { fill: '#FFFFFF', more: 'opacity="0.7"' }) +
      drawing(product),
    { scale: 2 },
  )

/**
 * Glyph and picture are both 14, so the sign fills its mark.
 */
const mark = (name) => picture(14, 14, glyph(name, { size: 14, color: '#5F8A2A', width: 1.2 }), { scale: 4 })

/**
 * `template` takes the name of a product's SVG file first, without its ending.
 */
export default {
  'posters/aligner.png': template('aligner', '隐形矫正', '让牙齿悄悄变整齐', ['#F3FAE7', '#CFEA9E']),
  'posters/child.png': template('child-trainer', '儿童早矫', '换牙的时候，别错过', ['#FFF6E8', '#FFDDB0']),
  'posters/crown.png': template('crown', '全瓷修复', '一颗好牙，用很多年', ['#F0F7FE', '#BEDCF8']),
  'posters/whitening.png': template('whitening-tray', '牙齿美白', '在家也能白起来', ['#E9F9F5', '#B3E8DD']),
  'posters/retainer.png': template('retainer', '保持器', '整齐的牙齿，留得住', ['#F5F1FE', '#D5C9F7']),
  'posters/markClinic.png': mark('building-hospital'),
  'posters/markPhone.png': mark('phone'),
  'posters/markAddress.png': mark('map-pin'),
}
