// What the local back-end's sample cases show: photos of a treatment, appliances and bracket guides.
import { drawings, place, plate } from '../../icons/drawings.ts'
import { at, box, circle, glyph, ink, path, picture, shade, text, white } from '../brush.mjs'
import { frontTooth, mouth, box as solid } from '../solid.mjs'
import { arch, tooth } from '../teeth.mjs'

const ground = '#F1F3F5'
const width = 0.75

/** A part of the icons' grid of 24: left, top, width, height. */
function drawn(body, view, { color = ink, on = ground } = {}) {
  const [x, y, w, h] = view
  const lines = `<g stroke="${color}" stroke-width="${width}">${body}</g>`
  return picture(w * 10, h * 10, box(x, y, w, h, 0, { fill: on }) + lines, { view: view.join(' '), scale: 2 })
}
const face = (body) =>
  drawn(shade('wall', '#C6CFD9', '#A3AEBC') + body, [-7.5, -2.6, 39, 29.25], { color: white, on: 'url(#wall)' })
const film = (body) => drawn(body, [-2, 1.5, 28, 21], { color: '#E6EAEF', on: '#3A4350' })
const product = (body) => drawn(body, [-2, -2, 28, 28])

const cut = (d, line = ink) => path(d, { width, line })
const piece = (x, y, w, h) => box(x, y, w, h, 1.4, { fill: ground, line: ink, width })

/** A photo between the lips. */
const photo = (body) =>
  picture(280, 210, mouth + solid(-2, 1.5, 28, 21, 0, 'url(#gum)') + body, { view: '-2 1.5 28 21', scale: 2 })

const jaw = (side) =>
  at(
    2.1,
    2.5,
    arch(side, () => ({ fill: 'url(#tooth)', line: '#c9bfa5', width: 5 })),
    { scale: 0.031 },
  )

/** Crowns by the middle and width of their edges. */
const frontTeeth = [
  [4.4, 3.4],
  [8.1, 4],
  [12, 4],
  [15.9, 4],
  [19.6, 3.4],
]
const leftTeeth = [
  [5.5, 3],
  [8.9, 3.6],
  [12.6, 3.6],
  [17.6, 6],
]
const rightTeeth = leftTeeth.map(([x, wide]) => [24 - x, wide])

/** `turns` tells who stands askew. */
const row = (teeth, up, turns = []) =>
  teeth.map(([x, wide], index) => at(x, 0, frontTooth(wide, up), { turn: turns[index] ?? 0 })).join('')

/** Both rows, each before its gum; whoever is drawn last stands in front. */
function bite(teeth, { overlap = 1, lowerInFront = false, upper, lower } = {}, gum = () => '') {
  const rows = [
    at(0, 12 - overlap / 2, gum(false) + row(teeth, false, lower)),
    at(0, 12 + overlap / 2, gum(true) + row(teeth, true, upper)),
  ]
  return (lowerInFront ? rows.reverse() : rows).join('')
}

const crowded = { upper: [8, -12, 10, -6, -9], lower: [-9, 7, -12, 9, 6] }

/** The jaws of a treatment, as its 3D model shows them. */
function model(teeth, state) {
  const gum = (up) => solid(0.8, up ? -9.6 : 3.4, 22.4, 6.2, 2.6, 'url(#gum)')
  return picture(280, 240, mouth + bite(teeth, state, gum), { view: '-2 0 28 24', scale: 2 })
}

const panorama = [-4, -3, -2, -1, 0, 1, 2, 3, 4]
  .map((place) =>
    at(
      12 + place * 2.7,
      12.4 - place * place * 0.14,
      cut('M-1-.6V-3.4L0-6 1-3.4V-.6ZM-1 .6V3.4L0 6 1 3.4V.6Z', 'inherit'),
      { turn: -place * 3 },
    ),
  )
  .join('')

/** A bracket on its tooth, and the tray that carries it there. */
const guide = (lift) =>
  tooth({ x: 4, y: 7, size: 16, width, fold: false, fill: ground }) +
  piece(9.4, 11.4, 5.2, 4) +
  cut(`M9.4 13.4h5.2M5 ${15 - lift}V${11 - lift}c0-2.8 1.6-4.4 4-4.4h6c2.4 0 4 1.6 4 4.4v4`)

/** A right that comes with a service: what it is, and what one gets. */
const right = (y, sign, name, meaning) =>
  circle(40, y, 24, { fill: ground }) +
  glyph(sign, { x: 28, y: y - 12 }) +
  text(80, y - 3, name, { size: 16, weight: 600, anchor: 'start' }) +
  text(80, y + 19, meaning, { weight: 400, fill: '#626B78', anchor: 'start' })

export default {
  'faceSmile.png': face(drawings.faceSmile),
  'faceFront.png': face(drawings.faceFront),
  'faceLateral.png': face(drawings.faceProfile),
  'maxilla.png': photo(jaw('up')),
  'mandible.png': photo(jaw('down')),
  'occlusionLeft.png': photo(bite(leftTeeth)),
  'occlusionFront.png': photo(bite(frontTeeth, crowded)),
  'occlusionRight.png': photo(bite(rightTeeth)),
  'xrayPanoramic.png': film(panorama),
  'xrayLateral.png': film(drawings.cephalometry),

  // Of children there are more.
  'bodyFront.png': face(drawings.bodyFront),
  'bodyLeftLateral.png': face(drawings.bodyLeft),
  'bodyRightLateral.png': face(drawings.bodyRight),
  'faceLeftLateral.png': face(drawings.faceThreeQuartersLeft),
  'faceRightLateral.png': face(drawings.faceThreeQuartersRight),
  'occlusionFrontOpened.png': photo(bite(frontTeeth, { overlap: -3 })),

  // How the laboratory's own treatments begin, and how they end.
  'crowded.png': model(frontTeeth, crowded),
  'protrusion.png': model(leftTeeth, { upper: [16, 9], lower: [-14, -7] }),
  'retracted.png': model(leftTeeth),
  'crossbite.png': model(frontTeeth, { overlap: 3, lowerInFront: true }),
  'deepBite.png': model(frontTeeth, { overlap: 5 }),
  'aligned.png': model(frontTeeth),

  'expander.png': product(drawings.plateWithScrew),
  'bitePlate.png': product(cut(place(plate, 3.5, 11.5, 8.5 / 7, 1.2) + 'M7.2 9.2h9.6l1.4 3.6H5.8zM12 9.2v3.6')),
  'tongueCrib.png': product(
    cut('M4.8 14V11.2C4.8 6.6 7.6 4 12 4s7.2 2.6 7.2 7.2V14M7.6 6v7.4q1.5 2 2.9 0V4.2M13.5 4.2v9.2q1.5 2 2.9 0V6') +
      piece(2.3, 14, 5, 6) +
      piece(16.7, 14, 5, 6),
  ),
  'rights.png': picture(
    375,
    164,
    right(40, 'user-check', '专人跟单', '一位技师从设计跟到发货') + right(124, 'bolt', '优先制作', '排在普通订单之前'),
  ),
  'guideFixed.png': product(guide(0)),
  'guideRemovable.png': product(guide(4)),
}
