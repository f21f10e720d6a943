// The kinds of work: on the create tab, in lists, as small signs on labels and beside plans.
import { picture } from '../brush.mjs'
import { kinds, product } from '../products.mjs'

const entries = {
  'invisible.png': 1,
  'falsetooth.png': 2,
  'motion.png': 3,
  'aesthetics.png': 4,
  'maintain.png': 5,
  'regular.png': 6,
  'removeAppliance_icon_home.png': 7,
  'childCorrect_icon.png': 8,
  'removeDenture_icon_create.png': 9,
}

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

export default {
  ...map(entries, (type) => picture(56, 56, kind(type, { x: 2, y: 2, size: 52 }))),
  'orderType_denture_2.png': picture(56, 56, product('zirconia', { x: 2, y: 2, size: 52, accent: '#FFC94D' })),
  ...map(signs, ([type, line]) => picture(20, 20, kind(type, { size: 20, line, width: 1.1 }))),
}
