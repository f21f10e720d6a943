// The bar at the bottom, the app's sign and the marks of the sign-in pages.
import { at, box, chosen, circle, glyph, green, ink, path, picture, shade, sparkle, white } from '../brush.mjs'
import { tooth } from '../teeth.mjs'

/**
 * The key becomes the start of the file name, the value is the name of the glyph.
 */
const tabs = { home: 'home', mall: 'shopping-bag', create: 'circle-plus', case: 'clipboard-text', user: 'user' }

/**
 * Yields pairs of file name and picture for `Object.fromEntries` below: `home` gives `home_0.png`,
 * plain, and `home_1.png`, chosen. The parameter `sign` is a glyph's name and hides the function
 * `sign`.
 */
const tabBar = Object.entries(tabs).flatMap(([name, sign]) => [
  [`${name}_0.png`, picture(24, 24, glyph(sign, { color: ink }))],
  [`${name}_1.png`, picture(24, 24, glyph(sign, { color: chosen, fill: '#D8F5D8' }))],
])

/**
 * The corner follows the size, 17.28 at 72, unless one is given; 0 counts as given and makes a
 * full square. The tooth keeps a margin of a tenth on all sides.
 */
const sign = (size, corner = size * 0.24) =>
  shade('ground', '#A5DE48', '#7CC41B') +
  box(0, 0, size, size, corner, { fill: 'url(#ground)' }) +
  tooth({ x: size * 0.1, y: size * 0.1, size: size * 0.8, fill: white, line: white, width: 0.5, fold: false })

/**
 * Its gradient needs another id than the one in `sign`, because `pexAuthTayue.png` holds both
 * drawings.
 */
const partner = (size) =>
  shade('sea', '#8CC6FA', '#4A9FEA') +
  circle(size / 2, size / 2, size / 2, { fill: 'url(#sea)' }) +
  glyph('heart-handshake', { x: size * 0.2, y: size * 0.2, size: size * 0.6, color: white, width: size * 0.04 })

/**
 * The sign is centred on the screen, at 92 67. The phone follows the monitor and covers its right
 * edge, from 146 to 162.
 */
const scanSignIn =
  `<ellipse cx="110" cy="158" rx="92" ry="8" fill="#EAF3DA"/>` +
  box(22, 20, 140, 94, 8, { fill: white, line: ink }) +
  box(32, 30, 120, 74, 3, { fill: '#F1F8E4' }) +
  path('M80 114H104L108 138H76Z', { fill: '#DDF0BD' }) +
  path('M64 139H120', { width: 4 }) +
  at(66, 41, sign(52)) +
  box(146, 66, 52, 90, 9, { fill: white, line: ink }) +
  path('M166 73H178', { width: 2 }) +
  glyph('scan', { x: 153, y: 90, size: 38, color: green, width: 2.4 }) +
  sparkle(186, 40, 8, '#CDE9A0')

/**
 * Keys are file names. In `pexAuthTayue.png` the two signs end at 96 and start at 184, which
 * leaves 8 units free at both ends of the dotted line, and the disc with the arrows covers its
 * middle at 140.
 */
export default {
  'pexlogo.png': picture(44, 44, partner(44)),
  'pexAuthTayue.png': picture(
    280,
    120,
    path('M104 60H176', { line: '#CDE9A0', width: 3, more: 'stroke-dasharray="1 8"' }) +
      circle(140, 60, 15, { fill: '#F1F8E4' }) +
      glyph('arrows-exchange', { x: 129, y: 49, size: 22, color: '#5F9A0C', width: 2 }) +
      at(24, 24, partner(72)) +
      at(184, 24, sign(72)),
  ),
  'Scanning.png': picture(220, 170, scanSignIn),
  ...Object.fromEntries(tabBar),
  'logo.png': picture(72, 72, sign(72), { scale: 4 }),
  // For the home screen: the phone rounds the corners itself.
  'appIcon.png': picture(512, 512, sign(512, 0), { scale: 1 }),
  'auth_icon.png': picture(72, 72, sign(72), { scale: 3 }),
  'back.png': picture(24, 24, path('M15 5 8 12 15 19', { line: green, width: 2 })),
}
