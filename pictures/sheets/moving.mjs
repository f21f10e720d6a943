// Waiting. GIF knows no half-transparent pixel, so each frame brings the ground that it lies on.
import { at, box, circle, green, path, picture } from '../brush.mjs'
import { tooth } from '../teeth.mjs'

const turns = (count, draw) => Array.from({ length: count }, (_, i) => draw(i / count))
const wave = (part) => Math.sin(part * 2 * Math.PI)

const waiting = (part) =>
  picture(
    100,
    100,
    box(0, 0, 100, 100, 0, { fill: '#F5F5F5' }) +
      circle(50, 50, 38, { line: '#E3EFCF', width: 5 }) +
      at(50, 50, path('M0-38A38 38 0 0 1 38 0', { line: green, width: 5 }), { turn: part * 360 }) +
      tooth({ x: 26, y: 26 + 2 * wave(part), size: 48, width: 2 }),
    { scale: 2 },
  )

export default {
  'loading.gif': { frames: turns(16, waiting), delay: 60 },
}
