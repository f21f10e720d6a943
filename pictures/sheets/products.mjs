// The kinds of work, as small signs on labels.
import { picture } from '../brush.mjs'
import { kinds, product } from '../products.mjs'

/**
 * The number is a key of `kinds`, the colour is that of the lines.
 */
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

export default Object.fromEntries(
  Object.entries(signs).map(([name, [type, line]]) => {
    // Motif and accent come from the shared kinds, so a change there shows here too; a number
    // without a kind throws.
    const { motif, accent } = kinds[type]
    return [name, picture(20, 20, product(motif, { accent, line, size: 20, width: 1.1 }))]
  }),
)
