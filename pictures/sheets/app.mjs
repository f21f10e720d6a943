// The bar at the bottom, the app's sign and the marks of the sign-in pages.
import { box, chosen, glyph, green, ink, path, picture, shade, white } from '../brush.mjs'
import { tooth } from '../teeth.mjs'

const tabs = { home: 'home', mall: 'building-store', create: 'circle-plus', case: 'clipboard-text', user: 'user' }

const tabBar = Object.entries(tabs).flatMap(([name, sign]) => [
  [`${name}_0.png`, picture(24, 24, glyph(sign, { color: ink }))],
  [`${name}_1.png`, picture(24, 24, glyph(sign, { color: chosen, fill: sign === 'building-store' ? 'none' : '#E3F8E3' }))],
])

const sign = (size) =>
  shade('ground', '#A5DE48', '#7CC41B') +
  box(0, 0, size, size, size * 0.24, { fill: 'url(#ground)' }) +
  tooth({ x: size * 0.1, y: size * 0.1, size: size * 0.8, fill: white, line: white, width: 0.5, fold: false })

export default {
  ...Object.fromEntries(tabBar),
  'logo.png': picture(72, 72, sign(72), { scale: 4 }),
  'auth_icon.png': picture(72, 72, sign(72), { scale: 3 }),
  'back.png': picture(24, 24, path('M15 5 8 12 15 19', { line: green, width: 2 })),
}
