// Teeth: from the front, from above, and the jaw arch that they form.
import { at, ink, path, white } from './brush.mjs'

/** A molar from the front in a box of 24, crown up. */
const molar =
  'M12 5.5C10.93 4.91 9.42 4 8 4 5.9 4 4 5.25 4 9c0 4.9 1.06 8.41 2.67 10.54.57.75 1.97.52 2.57-.24q.6-.76 1.26-2.8c.29-.77.89-1.5 1.5-1.5.6 0 1.21.73 1.5 1.5q.67 2.04 1.26 2.8c.6.76 2 1 2.57.24C18.94 17.41 20 13.9 20 9c0-3.74-1.91-5-4-5-1.42 0-2.92.91-4 1.5Z'

export const tooth = ({ x = 0, y = 0, size = 24, fill = white, line = ink, width = 1.5, fold = true } = {}) =>
  at(
    x,
    y,
    path(molar, { fill, line, width: (width * 24) / size }) +
      (fold ? path('M12 5.5 14.6 7', { line, width: (width * 24) / size }) : ''),
    { scale: size / 24 },
  )

/** Where each tooth stands in a jaw seen from above, in a box of 640 × 600: left, top, width, height. */
export const places = {
  18: [32, 478, 99, 85],
  17: [44, 376, 105, 108],
  16: [70, 287, 104, 111],
  15: [94, 222, 84, 75],
  14: [120, 166, 79, 78],
  13: [156, 111, 70, 82],
  12: [208, 86, 53, 72],
  11: [246, 70, 73, 86],
  21: [316, 70, 71, 86],
  22: [376, 87, 54, 73],
  23: [410, 111, 70, 82],
  24: [436, 167, 78, 77],
  25: [460, 222, 84, 74],
  26: [466, 287, 105, 111],
  27: [494, 376, 105, 107],
  28: [504, 478, 100, 85],
  48: [32, 56, 100, 85],
  47: [40, 136, 105, 108],
  46: [65, 224, 104, 111],
  45: [94, 320, 84, 75],
  44: [122, 373, 79, 78],
  43: [159, 424, 70, 82],
  42: [208, 457, 53, 72],
  41: [249, 461, 73, 86],
  31: [322, 461, 71, 86],
  32: [381, 457, 54, 73],
  33: [414, 424, 70, 82],
  34: [442, 373, 78, 77],
  35: [465, 320, 84, 74],
  36: [473, 224, 105, 111],
  37: [499, 136, 105, 107],
  38: [511, 56, 100, 85],
}

const rows = {
  up: [18, 17, 16, 15, 14, 13, 12, 11, 21, 22, 23, 24, 25, 26, 27, 28],
  down: [48, 47, 46, 45, 44, 43, 42, 41, 31, 32, 33, 34, 35, 36, 37, 38],
}
export const jaw = (side) => rows[side]
export const jawOf = (fdi) => (fdi < 30 ? 'up' : 'down')

export const middle = (fdi) => {
  const [x, y, w, h] = places[fdi]
  return [x + w / 2, y + h / 2]
}

/** Direction along the arch at a tooth, from its two neighbours. */
function course(fdi) {
  const row = rows[jawOf(fdi)]
  const place = row.indexOf(fdi)
  const [x1, y1] = middle(row[Math.max(place - 1, 0)])
  const [x2, y2] = middle(row[Math.min(place + 1, 15)])
  return Math.atan2(y2 - y1, x2 - x1)
}

// Crowns from above: x runs along the arch, negative y points to the lips. Second entry: the folds.
const crowns = {
  1: ['M-42-20C-30-34 30-34 42-20 48-2 26 34 0 36-26 34-48-2-42-20Z', 'M-28-8Q0-20 28-8'],
  2: ['M-34-18C-24-32 24-32 34-18 40 0 20 34 0 36-20 34-40 0-34-18Z', 'M-20-8Q0-18 20-8'],
  3: ['M0-40C20-38 38-20 38-2 36 20 18 36 0 38-18 36-36 20-38-2-38-20-20-38 0-40Z', 'M-20-2Q0-22 20-2'],
  4: ['M0-44C26-44 36-28 34-8 32 18 22 42 0 42-22 42-32 18-34-8-36-28-26-44 0-44Z', 'M-18 0Q0 8 18 0'],
  6: [
    'M-40-36C-26-50-12-42 0-44 12-42 26-50 40-36 50-24 42-12 44 2 46 20 46 32 36 40 24 48 12 42 0 44-12 42-24 48-36 40-46 32-46 20-44 2-42-12-50-24-40-36Z',
    'M-26 2Q-12-6 0 2T26 2M-6-24Q2-12 0 2-4 14 6 26',
  ],
}
crowns[5] = crowns[4]
crowns[7] = crowns[6]
crowns[8] = crowns[6]

const numbers = /-?\d+(?:\.\d+)?/g

/** The tooth's points, turned along the arch; the shapes use only absolute curve commands. */
function turned(shape, angle) {
  const values = shape.match(numbers).map(Number)
  const points = []
  for (let i = 0; i < values.length; i += 2) {
    const [x, y] = [values[i], values[i + 1]]
    points.push([x * Math.cos(angle) - y * Math.sin(angle), x * Math.sin(angle) + y * Math.cos(angle)])
  }
  return points
}

function withPoints(shape, points) {
  let next = 0
  const flat = points.flat().map((value) => value.toFixed(1))
  return shape.replace(numbers, () => ` ${flat[next++]}`)
}

/** One crown from above that fills its box; the folds are left out where a number stands on the tooth. */
export function crown(fdi, { fill = white, line = ink, width = 3, folds = true, foldLine = line } = {}) {
  const [left, top, w, h] = places[fdi]
  const [shape, fold] = crowns[fdi % 10]
  const angle = course(fdi) + (jawOf(fdi) === 'up' ? 0 : Math.PI)
  const points = turned(shape, angle)
  const xs = points.map(([x]) => x)
  const ys = points.map(([, y]) => y)
  const [x0, x1, y0, y1] = [Math.min(...xs), Math.max(...xs), Math.min(...ys), Math.max(...ys)]
  const room = width + 2
  const fit = ([x, y]) => [
    left + room / 2 + ((x - x0) / (x1 - x0)) * (w - room),
    top + room / 2 + ((y - y0) / (y1 - y0)) * (h - room),
  ]
  return (
    path(withPoints(shape, points.map(fit)), { fill, line, width }) +
    (folds ? path(withPoints(fold, turned(fold, angle).map(fit)), { line: foldLine, width: width * 0.8 }) : '')
  )
}

export const arch = (side, look = () => ({})) =>
  jaw(side)
    .map((fdi) => crown(fdi, look(fdi)))
    .join('')
