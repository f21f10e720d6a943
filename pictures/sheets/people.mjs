// Avatars by age and sex, and those shown when nothing is known.
import { picture } from '../brush.mjs'
import { bust, shadow } from '../people.mjs'

/**
 * `look` goes to `bust` as it is. The view of 96 is the frame in which busts are drawn, shown here
 * at two thirds in 64.
 */
const avatar = (look) => picture(64, 64, bust(look), { view: '0 0 96 96' })
/**
 * Same size and view as `avatar`, so either can stand in the same place; it takes two colours
 * instead of a look.
 */
const unknown = (ground, colour) => picture(64, 64, shadow(ground, colour), { view: '0 0 96 96' })

/**
 * `dress` names the garment and then its colour; 'coat' comes without one. Boys and the first
 * doctor give no `back`, the hair behind the head. The inner `look` is set just for the two
 * oldest, who wear glasses.
 */
export default {
  'gender/girl0_6.png': avatar({ ground: '#FFE5E7', style: 'buns', back: 'buns', dress: ['bib', '#FFC2C7'] }),
  'gender/girl7_15.png': avatar({ ground: '#FFEEDC', style: 'fringe', back: 'ponytail', dress: ['shirt', '#FFC27D'] }),
  'gender/girl16_30.png': avatar({ ground: '#FFE5E7', style: 'fringe', back: 'long', dress: ['shirt', '#FF9DA4'] }),
  'gender/girl31_50.png': avatar({ ground: '#ECE6FC', style: 'parted', back: 'bob', dress: ['shirt', '#B9A3F2'] }),
  'gender/girl51.png': avatar({
    ground: '#DBF4EF',
    style: 'waved',
    back: 'knot',
    look: 'glasses',
    dress: ['shirt', '#7CD8C6'],
  }),
  'gender/boy0_6.png': avatar({ ground: '#DFEEFC', style: 'tuft', dress: ['bib', '#A9D2F8'] }),
  'gender/boy7_15.png': avatar({ ground: '#E6F5D0', style: 'crop', dress: ['shirt', '#A7DB57'] }),
  'gender/boy16-30.png': avatar({ ground: '#DFEEFC', style: 'parted', dress: ['shirt', '#7DBBF5'] }),
  'gender/boy31_50.png': avatar({ ground: '#E6F5D0', style: 'parted', beard: true, dress: ['shirt', '#6FA4D8'] }),
  'gender/boy51.png': avatar({ ground: '#EEF1F5', style: 'thin', look: 'glasses', dress: ['shirt', '#9FB0C4'] }),
  'patient_avatar_deraut.png': unknown('#EAF3DA', '#B9DA85'),
  'default-avatar.png': unknown('#E8EEF5', '#B4C3D4'),
  'doctor_avatar_deraut.png': avatar({ ground: '#E6F5D0', style: 'parted', dress: ['coat'] }),
  'doctorIcon.png': avatar({ ground: '#DFEEFC', style: 'fringe', back: 'bob', dress: ['coat'] }),
}
