// Tooth charts and the guides of bracket cases.
import { at, box, circle, glyph, green, ink, path, picture, soft, white } from '../brush.mjs'
import { arch, crown, jaw, middle, places } from '../teeth.mjs'

const all = [...jaw('up'), ...jaw('down')]

/** A chart tooth bears a number, so its folds stay faint. */
const states = {
  '': { fill: white, line: '#7C8695', foldLine: '#E3E7EC' },
  '-sel': { fill: green, line: '#6FAE16', foldLine: '#A9DE5C' },
  '-red': { fill: '#FFB9B7', line: '#F0524F', foldLine: '#FFD3D2' },
  '-yellow': { fill: '#FFDD8A', line: '#E0A31E', foldLine: '#FFEBBB' },
  '-grey': { fill: '#D5DAE1', line: '#A4ABB6', foldLine: '#E6E9EE' },
}

const single = (fdi, look) => {
  const [x, y, w, h] = places[fdi]
  return picture(w / 2, h / 2, crown(fdi, look), { view: `${x} ${y} ${w} ${h}`, scale: 2.5 })
}

const chart = Object.fromEntries(
  all.flatMap((fdi) => [
    ...Object.entries(states).map(([state, look]) => [`teeth_icon/${fdi}${state}.png`, single(fdi, look)]),
    [`removeDenture/${fdi}.png`, single(fdi, { fill: '#FFFDF8', line: '#4A5361', foldLine: '#C9CFD8', width: 3 })],
  ]),
)

// After which digit of a quadrant a guide is cut; the front piece of some guides crosses the midline.
const guides = {
  '3-3': { cuts: [3], across: true },
  '1-1': { cuts: [1, 3], across: true },
  '1-2': { cuts: [2, 5] },
  '1-3': { cuts: [3, 5] },
  '1-3-4-7': { cuts: [3] },
}
const colours = ['#B4E168', '#FFC98A', '#9ACFF7']

function guide(side, { cuts, across }) {
  const shown = jaw(side).filter((fdi) => fdi % 10 < 8)
  const pieces = new Map()
  for (const fdi of shown) {
    const step = cuts.filter((cut) => fdi % 10 > cut).length
    const key = across && step === 0 ? 'front' : `${Math.floor(fdi / 10)}-${step}`
    pieces.set(key, { step, teeth: [...(pieces.get(key)?.teeth ?? []), fdi] })
  }
  return (
    shown.map((fdi) => crown(fdi, { line: '#4A5361', foldLine: '#C9CFD8', width: 4 })).join('') +
    [...pieces.values()]
      .map(({ step, teeth }) => {
        const line = `M${teeth.map((fdi) => middle(fdi).join(' ')).join('L')}`
        return path(line, { line: ink, width: 50 }) + path(line, { line: colours[step], width: 40 })
      })
      .join('') +
    shown.map((fdi) => circle(...middle(fdi), 9, { fill: white, line: ink, width: 4 })).join('')
  )
}

const guidePictures = Object.fromEntries(
  ['up', 'down'].flatMap((side) =>
    Object.entries(guides).map(([name, cuts]) => [
      `${side}-${name}.png`,
      picture(160, 132, guide(side, cuts), { view: side === 'up' ? '10 50 620 512' : '10 76 620 512' }),
    ]),
  ),
)

const screw = (fill, line) =>
  path('M8 2H16L15 7H9Z', { fill: white, line, width: 1.4 }) +
  path('M8.5 9H15.5L14 20Q12 23.5 10 20Z', { fill, line, width: 1.4 }) +
  path('M8.6 12.2H15.4M9 15.4H15M9.6 18.6H14.4', { line, width: 1.4 })
const post = (fill, line) =>
  path('M6.5 12C5 6 8 2.5 12 4 16 2.5 19 6 17.5 12Z', { fill, line, width: 1.4 }) +
  path('M10.4 12V20.5Q12 23 13.6 20.5V12Z', { fill, line, width: 1.4 })

const link = (closed) =>
  circle(10, 10, 9, { fill: closed ? green : white, line: closed ? '#6FAE16' : '#C3CAD3', width: 1.4 }) +
  (closed
    ? glyph('link', { x: 3.5, y: 3.5, size: 13, color: white, width: 1.6 })
    : glyph('unlink', { x: 3.5, y: 3.5, size: 13, color: soft, width: 1.4 }))

const noDesign = picture(
  100,
  80,
  box(0, 0, 100, 80, 8, { fill: '#F3FAE7' }) +
    at(
      16,
      4,
      arch('up', () => ({ fill: white, line: '#A9CF74', foldLine: '#DCEEC2', width: 11 })),
      { scale: 0.106 },
    ),
)

const mark = (sign) => picture(20, 20, sign)

export default {
  ...chart,
  ...guidePictures,
  'removeDenture/empty_data_green.png': noDesign,
  'empty_data_green.png': noDesign,
  'implant.png': picture(24, 24, screw('#A5D4F8', ink)),
  'teeth_icon/implant_sel.png': picture(24, 24, screw('#FFE08A', white)),
  'teeth_icon/postCore.png': picture(24, 24, post('#FFCF8F', ink)),
  'teeth_icon/postCore_sel.png': picture(24, 24, post('#FFCF8F', white)),
  'conjoin.png': mark(link(true)),
  'single.png': mark(link(false)),
  'teeth_icon/extraction.png': mark(path('M4 4 16 16M16 4 4 16', { line: '#F0524F', width: 2 })),
  'teeth_icon/not_movable.png': mark(
    glyph('lock', { x: 1, y: 1, size: 18, color: '#F2994A', width: 1.6, fill: '#FFEEDC' }),
  ),
  'teeth_icon/no_attachment.png': mark(
    circle(10, 10, 7.5, { line: '#4A9FEA', width: 1.8 }) + path('M4.8 4.8 15.2 15.2', { line: '#4A9FEA', width: 1.8 }),
  ),
}
