// Tooth charts and the guides of bracket cases.
import { at, box, circle, green, ink, path, picture, white } from '../brush.mjs'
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

/**
 * A crown is drawn at its place in the jaw, so the view cuts out just its box: tooth 18 is seen
 * through "32 478 99 85".
 */
const single = (fdi, look) => {
  const [x, y, w, h] = places[fdi]
  return picture(w / 2, h / 2, crown(fdi, look), { view: `${x} ${y} ${w} ${h}`, scale: 2.5 })
}

/**
 * Six pictures for each tooth; the empty state gives teeth_icon/18.png beside
 * teeth_icon/18-sel.png.
 */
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
/**
 * Indexed by step, so a guide may have two cuts at most.
 */
const colours = ['#B4E168', '#FFC98A', '#9ACFF7']

/**
 * A tooth's step counts the cuts before its digit: with [3, 5], digits 1 to 3 give 0, 4 and 5 give
 * 1, 6 and 7 give 2. With across, step 0 of both quadrants shares one key and becomes one piece.
 */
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
        // The teeth keep the jaw's order, so the line follows the arch. The wider ink below leaves
        // a rim of 5 on each side. A piece needs two teeth, as a lone point draws no line.
        const line = `M${teeth.map((fdi) => middle(fdi).join(' ')).join('L')}`
        return path(line, { line: ink, width: 50 }) + path(line, { line: colours[step], width: 40 })
      })
      .join('') +
    shown.map((fdi) => circle(...middle(fdi), 9, { fill: white, line: ink, width: 4 })).join('')
  )
}

/**
 * Both views are 620 by 512, close to the shape of 160 by 132; only their top differs, as the jaws
 * lie at different heights.
 */
const guidePictures = Object.fromEntries(
  ['up', 'down'].flatMap((side) =>
    Object.entries(guides).map(([name, cuts]) => [
      `${side}-${name}.png`,
      picture(160, 132, guide(side, cuts), { view: side === 'up' ? '10 50 620 512' : '10 76 620 512' }),
    ]),
  ),
)

/**
 * At 0.106 the arch's 640 become about 68, centred from 16, and its lines of 11 about 1.2.
 */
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

export default {
  ...chart,
  ...guidePictures,
  'empty_data_green.png': noDesign,
}
