// Waiting and live broadcasts. GIF knows no half-transparent pixel, so each frame brings the ground that it lies on.
import { at, box, circle, green, ink, path, picture, shade, sparkle, white } from '../brush.mjs'
import { bust } from '../people.mjs'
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

const bars = (part) =>
  picture(
    18,
    14,
    box(0, 0, 18, 14, 0, { fill: white }) +
      [0, 0.3, 0.6]
        .map((shift, i) => path(`M${3.5 + i * 5.5} 12V${7 - 4 * wave(part + shift)}`, { line: green, width: 2.6 }))
        .join(''),
  )

const broadcast = (rings) =>
  picture(
    295,
    82,
    shade('air', '#FFFFFF', '#DDF2B8', { y2: 0 }) +
      box(0, 0, 295, 82, 0, { fill: 'url(#air)' }) +
      rings +
      box(150, 12, 92, 58, 7, { fill: white, line: ink }) +
      `<clipPath id="screen"><rect x="154" y="16" width="84" height="50" rx="4"/></clipPath><g clip-path="url(#screen)">` +
      box(154, 16, 84, 50, 0, { fill: '#E4F3FE' }) +
      at(168, 16, bust({ ground: '#E4F3FE', style: 'parted', dress: ['coat'] }).replaceAll('round', 'presenter'), {
        scale: 0.58,
      }) +
      '</g>' +
      path('M182 76H210', { width: 3 }) +
      tooth({ x: 250, y: 36, size: 34, width: 1.8 }) +
      sparkle(136, 22, 6, '#CDE9A0'),
    { scale: 2 },
  )

const onAir = (part) =>
  broadcast(
    [0, 1 / 3, 2 / 3]
      .map((shift) => {
        const grown = (part + shift) % 1
        return circle(196, 41, 50 + grown * 46, {
          line: green,
          width: 3,
          more: `opacity="${(0.55 * (1 - grown)).toFixed(2)}"`,
        })
      })
      .join(''),
  )

export default {
  'loading.gif': { frames: turns(16, waiting), delay: 60 },
  'live.gif': { frames: turns(8, bars), delay: 90 },
  'livegif.gif': { frames: turns(9, onAir), delay: 110 },
  'livebg.png': broadcast(''),
}
