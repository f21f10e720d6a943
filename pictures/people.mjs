// Faces and busts, in a box of 96.
import { at, box, circle, gum, ink, path, red, skin, white } from './brush.mjs'

/**
 * Exported so that other pictures can match the lips drawn in `mouths`.
 */
export const lip = '#F28C8C'
const tongue = '#FF9BA3'
const throat = '#A34A4F'
/**
 * Shared by the hair of `child` and by several bust styles, so a change here recolours both kinds
 * of head.
 */
const brown = '#6B4A3A'
const silver = '#C3CAD3'

/**
 * Pairs of eyes around their own centre, so one drawing serves two heads: `child` sets it at 48 47
 * in full size, `bust` shrinks it to 0.72. The lenses of `glasses` have their centres at 12 and a
 * radius of 8, which puts their inner edges at -4 and 4, just where the bridge begins and ends.
 * Neither head has a fallback for `look`, so it must be a key of this object.
 */
const eyes = {
  open: circle(-13, 0, 3, { fill: ink }) + circle(13, 0, 3, { fill: ink }),
  asleep: path('M-18 0Q-13 5-8 0M8 0Q13 5 18 0', { width: 2.4 }),
  tired: path('M-18-2H-8M8-2H18', { width: 2.4 }) + path('M-16-1Q-13 5-10-1ZM10-1Q13 5 16-1Z', { fill: ink, width: 1 }),
  glasses:
    circle(-12, 0, 2.2, { fill: ink }) +
    circle(12, 0, 2.2, { fill: ink }) +
    circle(-12, 0, 8, { line: ink, width: 1.8 }) +
    circle(12, 0, 8, { line: ink, width: 1.8 }) +
    path('M-4-1Q0-3 4-1', { width: 1.8 }),
}

/**
 * Used three times: as the default mouth of `child`, as an entry of `mouths`, and at 0.8 of its
 * size in `bust`. A change here alters all three.
 */
const smile = path('M-8 0Q0 8 8 0', { width: 2.4 })

/** A child's head that fills the box; `mouth` is drawn around its own centre, `over` lies above everything. */
export const child = ({
  look = 'open',
  mouth = smile,
  over = '',
  nose = path('M-2 0Q0 2 2 0', { width: 2 }),
  cheeks = true,
} = {}) =>
  circle(13, 52, 6, { fill: skin, line: ink }) +
  circle(83, 52, 6, { fill: skin, line: ink }) +
  path('M14 48C14 25 28 13 48 13S82 25 82 48C82 74 68 89 48 89S14 74 14 48Z', { fill: skin }) +
  path(
    'M14 46C10 20 28 8 46 8 43 4 47 1 51 3 50 5 51 7 53 8 72 9 87 24 82 46 77 42 74 36 72 29 62 33 48 33 38 27 34 35 24 38 14 46Z',
    { fill: brown },
  ) +
  at(48, 47, eyes[look]) +
  at(48, 56, nose) +
  (cheeks
    ? circle(25, 60, 4.5, { fill: gum, more: 'opacity="0.7"' }) +
      circle(71, 60, 4.5, { fill: gum, more: 'opacity="0.7"' })
    : '') +
  at(48, 70, mouth) +
  over

/**
 * Draws one white block and cuts it into teeth with upright lines. `reach` is half the width, so
 * the block runs from -reach to reach, and `teeth` teeth need one line fewer: the defaults 12 and
 * 4 give lines at -6, 0 and 6. The lower edge bows by 0.75 in the middle, half of the 1.5 by which
 * its control point is lowered, and the extra 0.8 lets the lines reach it.
 */
const teethRow = (y, height, reach = 12, teeth = 4) =>
  path(`M${-reach} ${y}H${reach}V${y + height}Q0 ${y + height + 1.5} ${-reach} ${y + height}Z`, {
    fill: white,
    width: 1.6,
  }) +
  Array.from({ length: teeth - 1 }, (_, i) => -reach + ((i + 1) * 2 * reach) / teeth)
    .map((x) => path(`M${x} ${y}V${y + height + 0.8}`, { width: 1.3 }))
    .join('')

/** The upper teeth stand over the lower lip. */
const bitten =
  path('M-14-1Q-13 13 0 13T14-1Q0 3-14-1Z', { fill: lip }) +
  teethRow(-5, 11, 6.5, 2) +
  path('M-16-1Q-8-13 0-9 8-13 16-1 0-6-16-1Z', { fill: lip })

/**
 * Mouths for the `mouth` option of `child`, drawn around 0 0 because the head moves them into
 * place. Later parts cover earlier ones, so the throat comes first, then teeth, then tongue.
 * `biteUpper` is `bitten` upside down: the flip comes before the shift, so y becomes 4 - y, and
 * teeth that ran from -5 to 6 now run from -2 to 9, over the upper lip. The strings are built
 * while the module loads, so `teethRow` and `bitten` must stay above.
 */
export const mouths = {
  smile,
  open:
    path('M0-8C8-8 10-3 10 2 10 9 6 12 0 12S-10 9-10 2C-10-3-8-8 0-8Z', { fill: throat }) +
    path('M-7 8Q0 2 7 8 4 12 0 12T-7 8Z', { fill: tongue, line: 'none' }),
  small: circle(0, 1, 4.5, { fill: throat, line: ink }),
  lickTeeth:
    path('M-16-8Q0-13 16-8 15 13 0 13T-16-8Z', { fill: throat }) +
    teethRow(-8, 7, 13) +
    path('M-8 9C-8-2-5-4 0-4S8-2 8 9Q0 14-8 9Z', { fill: tongue, width: 1.8 }),
  tongueOut:
    path('M-14-6Q0-2 14-6', { width: 2.4 }) +
    path('M-8-4V6A8 8 0 0 0 8 6V-4Q0-2-8-4Z', { fill: tongue }) +
    path('M0-2V5', { width: 1.6 }),
  lickLip:
    path('M-14 2Q0 10 14 2 8-6 0-3-8-6-14 2Z', { fill: lip }) +
    path('M-13 2H13', { width: 2 }) +
    path('M1 2C1-9 5-13 10-12 15-11 16-5 12 2Z', { fill: tongue }),
  biteUpper: `<g transform="translate(0 4) scale(1 -1)">${bitten}</g>`,
  biteLower: bitten,
  lipsApart:
    path('M-17-4Q-8-13 0-10 8-13 17-4 12 12 0 12T-17-4Z', { fill: lip }) +
    path('M-13-3Q0-7 13-3 9 7 0 7T-13-3Z', { fill: throat, width: 1.6 }) +
    teethRow(-4.6, 8, 8, 2),
  suckedIn:
    path('M-11 1Q0-3 11 1', { width: 2.6 }) + path('M-6-6 -4-2M0-7V-3M6-6 4-2M-6 7 -4 3M0 8V4M6 7 4 3', { width: 1.8 }),
  suckTongue:
    path('M-12 0Q0-9 12 0 8 10 0 10T-12 0Z', { fill: lip }) +
    path('M-7 0Q0-4 7 0 6 7 0 7T-7 0Z', { fill: tongue, width: 1.8 }) +
    path('M0 0V4', { width: 1.5 }),
  clenched:
    path('M-15-5Q0-8 15-5V5Q0 8-15 5Z', { fill: white }) + path('M-15 0H15M-9-6V6M-3-7V7M3-7V7M9-6V6', { width: 1.5 }),
  tongueW:
    path('M-16-7Q0-3 16-7', { width: 2.4 }) +
    path('M-13-5V5C-13 13-5 13-4 6-3 3 3 3 4 6 5 13 13 13 13 5V-5Q0-2-13-5Z', { fill: tongue }),
  chewing: path('M-4 2Q4-4 14 0', { width: 2.4 }),
}

/** A fist in front of the face, seen from the child's own side; the thumb points up to the left. */
export const fist =
  path('M-4 0C-8-10-4-14 0-13 4-12 5-8 5-3H16C22-3 24 1 24 6V14C24 20 20 23 14 23H2C-4 23-6 18-6 12Z', { fill: skin }) +
  path('M7 4H14M7 10H14M7 16H13', { width: 1.7 })

/**
 * Hair in front of a bust's face, in the coordinates of its head, which spans 27 to 69 across with
 * its top at 17; it doesn't fit the larger head of `child`. It goes on after the beard and before
 * the eyes. A `style` that isn't listed gives a bald head, while `thin` draws the two sides and
 * leaves the crown bare.
 */
const hair = {
  tuft:
    path('M28 36C28 22 38 15 48 15S68 22 68 36Q58 30 50 21 46 30 28 36Z', { fill: brown, width: 1.8 }) +
    path('M48 16C44 10 50 6 53 10', { width: 2 }),
  buns: path('M27 40C25 23 36 14 48 14S71 23 69 40Q56 34 48 22 40 34 27 40Z', { fill: brown, width: 1.8 }),
  crop: path('M27 39C24 20 36 13 50 13 64 13 73 24 69 40 67 34 65 30 62 27 52 31 38 31 33 27Q29 32 27 39Z', {
    fill: brown,
    width: 1.8,
  }),
  parted: path('M27 40C23 18 38 11 50 12 66 12 74 24 69 40 67 33 64 28 58 24 48 30 38 28 34 25Q29 32 27 40Z', {
    fill: '#3D3A42',
    width: 1.8,
  }),
  fringe: path('M27 42C24 20 37 13 48 13S72 20 69 42Q66 32 60 26 48 32 36 26 30 32 27 42Z', {
    fill: brown,
    width: 1.8,
  }),
  thin: path('M27 42C24 36 25 28 30 24 31 30 30 36 27 42ZM69 42C72 36 71 28 66 24 65 30 66 36 69 42Z', {
    fill: silver,
    width: 1.8,
  }),
  waved: path('M27 42C23 20 38 12 50 13 66 13 74 24 69 42 66 30 58 26 50 23 42 30 32 32 27 42Z', {
    fill: silver,
    width: 1.8,
  }),
}

/**
 * The part of the hair that `bust` draws first, so that neck, clothes and head cover its middle
 * and what shows is what sticks out past them. It is chosen by `back`, apart from `style`: `buns`
 * needs the same word in both to get the front hair and the two balls. The default `back` is empty
 * and draws nothing.
 */
const behind = {
  buns:
    circle(27, 22, 8, { fill: brown, line: ink, width: 1.8 }) +
    circle(69, 22, 8, { fill: brown, line: ink, width: 1.8 }),
  ponytail:
    path('M66 26C84 24 86 44 78 60 74 52 72 46 66 42Z', { fill: brown, width: 1.8 }) +
    circle(69, 27, 3.4, { fill: '#FF9097', line: ink, width: 1.6 }),
  long: path('M26 38C20 18 36 10 48 10S76 18 70 38C70 50 74 60 76 70H20C22 60 26 50 26 38Z', {
    fill: brown,
    width: 1.8,
  }),
  bob: path('M24 38C20 18 36 10 48 10S76 18 72 38C73 48 73 54 70 60H26C23 54 23 48 24 38Z', {
    fill: '#3D3A42',
    width: 1.8,
  }),
  knot: circle(48, 11, 8, { fill: silver, line: ink, width: 1.8 }),
}

/**
 * Functions, since the colour comes from the caller: `bust` takes the pair `dress`, looks up the
 * first item here and calls it with the second. An unknown name throws, as there is nothing to
 * call. The clothes lie over the neck and under the head, and their flat lower edge at 96 is cut
 * off by the round clip.
 */
const clothes = {
  bib: (colour) =>
    path('M22 96C22 76 34 70 48 70S74 76 74 96Z', { fill: colour, width: 1.8 }) +
    path('M38 71Q48 84 58 71', { fill: white, width: 1.8 }),
  shirt: (colour) =>
    path('M16 96C16 77 32 71 48 71S80 77 80 96Z', { fill: colour, width: 1.8 }) +
    path('M38 72 48 82 58 72', { fill: white, width: 1.8 }),
  // Takes no colour: the second item of `dress` is ignored for a coat. The lapels come last, over
  // the green triangle at the neck.
  coat: () =>
    path('M14 96C14 77 32 71 48 71S82 77 82 96Z', { fill: white, width: 1.8 }) +
    path('M39 72 48 88 57 72Z', { fill: '#CDEB9B', width: 1.8 }) +
    path('M39 72 34 82 42 86 48 96 54 86 62 82 57 72', { width: 1.8 }),
}

/** Head and shoulders on a round ground. */
export const bust = ({ ground, style, back = '', look = 'open', dress = ['shirt', '#BFE08A'], beard = false }) =>
  `<clipPath id="round"><circle cx="48" cy="48" r="48"/></clipPath><g clip-path="url(#round)">` +
  box(0, 0, 96, 96, 0, { fill: ground }) +
  at(
    48,
    51,
    at(
      -48,
      -48,
      (behind[back] ?? '') +
        path('M41 58V74Q48 80 55 74V58Z', { fill: skin, width: 1.8 }) +
        clothes[dress[0]](dress[1]) +
        circle(27, 44, 4, { fill: skin, line: ink, width: 1.8 }) +
        circle(69, 44, 4, { fill: skin, line: ink, width: 1.8 }) +
        path('M27 40C27 24 36 17 48 17S69 24 69 40C69 56 60 66 48 66S27 56 27 40Z', { fill: skin, width: 1.8 }) +
        (beard
          ? path('M29 46C32 50 36 50 40 49Q48 46 56 49C60 50 64 50 67 46 67 58 59 66 48 66S29 58 29 46Z', {
              fill: '#8A7F7A',
              line: 'none',
              more: 'opacity="0.35"',
            })
          : '') +
        (hair[style] ?? '') +
        at(48, 43, at(0, 0, eyes[look], { scale: 0.72 })) +
        circle(34, 51, 3, { fill: gum, more: 'opacity="0.7"' }) +
        circle(62, 51, 3, { fill: gum, more: 'opacity="0.7"' }) +
        at(48, 54, at(0, 0, smile, { scale: 0.8 })),
    ),
  ) +
  '</g>'

/** Nobody in particular. */
export const shadow = (ground, colour) =>
  circle(48, 48, 48, { fill: ground }) +
  circle(48, 38, 16, { fill: colour }) +
  path('M18 85C20 67 32 60 48 60S76 67 78 85A48 48 0 0 1 18 85Z', { fill: colour, line: 'none' })

/**
 * A second name for the brush's red, which follows any change made there.
 */
export const sore = red
