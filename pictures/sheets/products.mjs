// The kinds of work: on the create tab, in lists, as small signs on labels and beside plans.
import { at, box, circle, glyph, ink, path, picture, white } from '../brush.mjs'
import { kinds, product } from '../products.mjs'

const signs = {
  'invisibleIcon.png': [1, '#00C5DA'],
  'dentureTeethIcon.png': [2, '#7433FF'],
  'sportsBracesIcon.png': [3, '#FE7919'],
  'whiteBracesIcon.png': [4, '#F026CB'],
  'retainerIcon.png': [5, '#08D40F'],
  'bracketGuideIcon.png': [6, '#59A80A'],
  'removeApplianceIcon.png': [7, '#2367FA'],
  'childCorrectIcon.png': [8, '#FEA124'],
  'removeDentureIcon.png': [9, '#1AA7FF'],
}

const map = (names, draw) => Object.fromEntries(Object.entries(names).map(([name, value]) => [name, draw(value)]))
const kind = (type, more) => product(kinds[type].motif, { accent: kinds[type].accent, ...more })

/** A plan opens in the 3D viewer: its kind with a small cube. */
const plan = (type) =>
  picture(
    64,
    64,
    kind(type, { x: 4, y: 3, size: 52 }) +
      circle(52, 51, 10.5, { fill: white }) +
      glyph('cube', { x: 43, y: 42, size: 18, color: '#4A9FEA', width: 1.6, fill: '#E4F3FE' }),
  )

const plans = {
  'viewing.png': 1,
  'viewingtooth.png': 2,
  'fixed.png': 6,
  'removeAppliance.png': 7,
  'childCorrect.png': 8,
  'removeDentureScheme.png': 9,
}

const report = at(
  11,
  5,
  path('M4 0H28L42 14V50Q42 54 38 54H4Q0 54 0 50V4Q0 0 4 0Z', { fill: white, width: 2 }) +
    path('M28 0V10Q28 14 32 14H42', { fill: '#FFDAD9', width: 2 }) +
    path('M8 20H24M8 27H34', { line: '#D5DAE1', width: 3 }) +
    box(-5, 33, 36, 15, 4, { fill: '#F0524F', line: ink }) +
    path(
      'M1 45V36.5H3.5Q6 36.5 6 39T3.5 41.5H1M10.5 36.5V45H12.5Q16 45 16 40.8T12.5 36.5ZM20.5 45V36.5H25.5M20.5 40.8H24.5',
      { line: white, width: 1.8 },
    ),
)

export default {
  'pdf-icon.png': picture(64, 64, report),
  ...map(plans, plan),
  ...map(signs, ([type, line]) => picture(20, 20, kind(type, { size: 20, line, width: 1.1 }))),
}
