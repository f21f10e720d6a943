/*
 * The icons that no open set has: lines on a 24 × 24 grid. Shapes that several icons share are written with
 * relative commands (no arcs), so that `place` can move, scale and mirror them without changing the line's width.
 */

const round = (value: number) => String(Math.round(value * 100) / 100).replace(/^(-?)0\./, '$1.')

/** Draws a shape from the point (x, y); a negative factor mirrors it. */
export function place(shape: string, x: number, y: number, scaleX = 1, scaleY = scaleX): string {
  // Only lower-case commands are matched, so a shape must be relative throughout; an absolute
  // command would keep its numbers unscaled. A `z` has no numbers and comes out as it is.
  const moved = shape.replace(/([a-z])([^a-z]*)/g, (_, command: string, list: string) => {
    // Numbers may be packed without separators: `-2.4.3` is read as -2.4 and .3. In `c`, `s`, `l`
    // and `m` they alternate between x and y, while `h` and `v` have one axis each.
    const numbers = (list.match(/-?(?:\d*\.\d+|\d+)/g) ?? []).map((text, index) => {
      const vertical = command === 'v' || (command !== 'h' && index % 2 === 1)
      return round(Number(text) * (vertical ? scaleY : scaleX))
    })
    return command + numbers.join(' ').replace(/ -/g, '-')
  })
  // The absolute `M` makes each placed shape independent of where the one before it ended, so
  // results can simply be joined.
  return `M${round(x)} ${round(y)}${moved}`
}

/**
 * All strings become one path element, so each must begin with its own absolute `M`.
 */
const path = (...data: string[]) => `<path d="${data.join('')}"/>`
const solid = (...data: string[]) => `<path fill="#000" d="${data.join('')}"/>`
/**
 * A line of almost no length, which shows as a dot through the round line ends set on the whole
 * sheet.
 */
const dot = (x: number, y: number) => `M${x} ${y}v.01`

/** The same shape on both sides of the grid's middle. */
const both = (shape: string, x: number, y: number) => place(shape, x, y) + place(shape, 24 - x, y, -1, 1)

// Teeth
const tooth =
  'c-1.6-.8-2.8-1.3-4.1-1.3-2.6 0-3.9 2-3.9 4.8 0 2 .8 3.3 1.2 5.2.5 2.7.8 6.8 2.6 6.8 2 0 1.4-5.5 4.2-5.5s2.2 5.5 4.2 5.5c1.8 0 2.1-4.1 2.6-6.8.4-1.9 1.2-3.2 1.2-5.2 0-2.8-1.3-4.8-3.9-4.8-1.3 0-2.5.5-4.1 1.3z'
/**
 * Starts at the left side, 4 wide, reaching from 2 above the start to 4.5 below it. The rows of
 * teeth further down count on these measures.
 */
const frontTooth = 'c0-1.3.8-2 2-2s2 .7 2 2v3.5c0 .7-.4 1-1 1h-2c-.6 0-1-.3-1-1z'

// Jaws, seen from above with the front teeth at the top
const tray =
  'c0-4.9 3.9-8.8 8.8-8.8s8.8 3.9 8.8 8.8v7.3c0 .9-.6 1.5-1.5 1.5h-1.6c-.9 0-1.5-.6-1.5-1.5v-7.3c0-2.3-1.9-4.2-4.2-4.2s-4.2 1.9-4.2 4.2v7.3c0 .9-.6 1.5-1.5 1.5h-1.6c-.9 0-1.5-.6-1.5-1.5z'
/**
 * 14 wide from its starting point, so x = 5 centres it on the grid. Widened by 8.5 / 7 it measures
 * 17 and starts at 3.5.
 */
export const plate =
  'c0-4 3.1-7 7-7s7 3 7 7v5.5c0 1.3-1.6 1.7-2.3.6-1.1-1.8-2.7-2.8-4.7-2.8s-3.6 1-4.7 2.8c-.7 1.1-2.3.7-2.3-.6z'

// Faces and bodies; profiles look to the left
const face = 'c3.9 0 6.2 2.6 6.2 6.4 0 5.2-2.6 9.6-6.2 9.6s-6.2-4.4-6.2-9.6c0-3.8 2.3-6.4 6.2-6.4z'
/**
 * Two lines in one shape: the first runs down the face to the neck, then `m3.2-19` returns exactly
 * to the crown for the back of the head. Changing a step of the first line means adapting that
 * move.
 */
const profile =
  'c-3.6 0-6.5 2.4-6.8 5.6l-1.9 3.2c-.3.6 0 .9 1.3 1l-.3 1.5.6.8-.3 1.2c.2 1.7.5 3 2.2 3h2v2.7m3.2-19c4.4 0 7.5 3 7.5 7 0 4.2-3 5.6-3 8.4v3.6'

/**
 * Four curves around a circle of radius 1, scaled by r and begun at its top. An arc command would
 * not survive `place`, which would scale its flags like coordinates.
 */
const circle = (x: number, y: number, r: number) =>
  place('c.55 0 1 .45 1 1s-.45 1-1 1-1-.45-1-1 .45-1 1-1z', x, y - r, r)

/**
 * Centre and radius of the left half's teeth, from the front to the back. The arches mirror x as
 * 24 - x, and the lower one also y: 4.6 becomes 19.4.
 */
const archTeeth = [
  [10.3, 4.6, 1.6],
  [7.2, 6.3, 1.5],
  [5.1, 9, 1.7],
  [4, 12.6, 1.9],
  [3.6, 16.9, 2.2],
]
const upperArch = archTeeth.map(([x, y, r]) => circle(x, y, r) + circle(24 - x, y, r)).join('')
const lowerArch = archTeeth.map(([x, y, r]) => circle(x, 24 - y, r) + circle(24 - x, 24 - y, r)).join('')

/**
 * The cusps reach 3 below the straight side, so the upper half ends at 12 - gap / 2 and its mirror
 * image at 12 + gap / 2. A gap of 3 gives side 5 and cusps at 10.5 and 13.5.
 */
function occlusalGap(gap: number) {
  const side = round(6.5 - gap / 2)
  const half = `v${side}c0 1.8 1.2 3 2.9 3 1.6 0 2.6-1 4.1-1s2.5 1 4.1 1c1.7 0 2.9-1.2 2.9-3v-${side}`
  return path(place(half, 5, 2.5), place(half, 5, 21.5, 1, -1))
}

/**
 * The stump is 16 wide and 18.5 high before scaling. Moving it by the gap and shrinking it leaves
 * that gap on both sides: with 2.3 it spans 6.3 to 17.7 inside a cap from 4 to 20.
 */
function copingGap(gap: number) {
  const stump = 'v-11c0-4.3 3.4-7.5 8-7.5s8 3.2 8 7.5v11z'
  return path(
    'M4 18.5V10c0-4.3 3.4-7.5 8-7.5s8 3.2 8 7.5v8.5',
    place(stump, 4 + gap, 21.5, 1 - gap / 8, 1 - gap / 18.5),
  )
}

/** Two neighbours from above; the rounder they are, the less they touch. */
function contact(rounding: number) {
  // Each tooth stays 10 × 11, and the two meet at x = 12 along a straight edge of 11 - 2 ×
  // rounding: 8.4 for 1.3, but 1 for 5. Above 5 the width turns negative and `h-` would get a
  // second minus sign.
  const [r, near, far] = [rounding, rounding * 0.45, rounding * 0.55].map(round)
  const [width, height] = [10 - 2 * rounding, 11 - 2 * rounding].map(round)
  const outline = `h${width}c${far} 0 ${r} ${near} ${r} ${r}v${height}c0 ${far}-${near} ${r}-${r} ${r}h-${width}c-${far} 0-${r}-${near}-${r}-${r}v-${height}c0-${far} ${near}-${r} ${r}-${r}z`
  return path(both(outline, 2 + rounding, 6.5), both('l1.7 1.7 1.7-1.7m-1.7 1.7v2.2', 5.3, 10))
}

const ridge = 'M2.5 21.5h1.5c3.5 0 4-5 8-5s4.5 5 8 5h1.5'
/**
 * The upper outline ends at (18.5, 7.5). `bottom` continues from there with relative commands and
 * has to come out 13 further left at the same height, where `z` closes it.
 */
const pontic = (bottom: string) =>
  path(`M5.5 7.5c0-3 1.6-5 3.8-5 1 0 1.7.6 2.7.6s1.7-.6 2.7-.6c2.2 0 3.8 2 3.8 5${bottom}z`, ridge)

/**
 * `height` is that of the open triangle between the teeth. With 4 they touch from y = 4 down to
 * 14, and a filled triangle reaches from there to 18; with 0 they touch all the way and no
 * triangle is drawn.
 */
function gapClosure(height: number) {
  const contactEnd = 18 - height
  const side = contactEnd - 4
  const incisor = `v${side}l-1.5 ${height}h-5c-1-4-2-7.5-2-11 0-2 .8-3 2.3-3z`
  return (
    path(place(incisor, 12, 4), place(incisor, 12, 4, -1, 1), 'M2.5 21h19') +
    (height ? solid(`M12 ${contactEnd}l1.5 ${height}h-3z`) : '')
  )
}

/**
 * Written with absolute commands, so it cannot go through `place`; `sideways` is relative because
 * it is needed in both directions.
 */
const upright = 'M9.5 8.7h5c1.2 0 2 .8 2 2v4.8h-2v6h-5v-6h-2v-4.8c0-1.2.8-2 2-2zM12 15.5v6'
const sideways = 'c1.5 0 2.4 1 2.4 2.5v4.3h-.6v6h-4.3c0-1 .5-1.5 1.4-1.6v-4.4h-1.3v-4.3c0-1.5.9-2.5 2.4-2.5z'

/**
 * Mirroring takes two steps that belong together: `x` reflects the starting point about 12, and
 * the negative width makes the tooth grow the other way. Each left edge is the previous one plus 4
 * × width, as in 5.9 + 3.4 = 9.3.
 */
const lateral = (mirror: 1 | -1) => {
  const x = (value: number) => 12 + mirror * (value - 12)
  const teeth = [
    [3, 0.72, 0.9],
    [5.9, 0.85, 1.05],
    [9.3, 1.05, 1.05],
    [13.5, 1.35, 0.95],
  ]
  return path(
    ...teeth.map(([left, width, height]) => place(frontTooth, x(left), 7.3, mirror * width, height)),
    ...teeth.map(([left, width, height]) => place(frontTooth, x(left), 16.7, mirror * width, -height)),
    place('c1.6 1.6 2.4 4 2.4 7s-.8 5.4-2.4 7', x(20), 5, mirror, 1),
  )
}

/**
 * A direction of -1 turns the teeth upwards. Rows at 7.5 and 16.5 meet at 12, as a tooth reaches
 * 4.5 from its start; rows at 4.8 and 19.2 leave 5.4 between them.
 */
const frontRow = (y: number, direction: 1 | -1) =>
  [
    [12, 1],
    [16, 0.8],
  ]
    .map(([x, width]) => place(frontTooth, x, y, width, direction) + place(frontTooth, 24 - x, y, -width, direction))
    .join('')
const cheeks = both('c-1.2 1.7-1.8 3.8-1.8 6.5s.6 4.8 1.8 6.5', 3.6, 5.5)

const ear = 'c-1.7-.5-2.4.3-2.1 1.7.3 1.3 1.2 1.9 2.6 1.7'
/**
 * Every starting point goes through `x` and every shape gets `mirror`; the dots need only the
 * point, having no direction.
 */
const threeQuarters = (mirror: 1 | -1) => {
  const x = (value: number) => 12 + mirror * (value - 12)
  return path(
    place(
      'c-4.5 0-7.3 2.6-7.3 6.6 0 1 .4 1.6.2 2.6-.5 3.2.2 9.8 5.1 9.8 3.8 0 6.6-2.6 7.6-6.6 1.5-.4 2.2-2 1.7-3.8.3-5-2.6-8.6-7.3-8.6z',
      x(12.8),
      2.5,
      mirror,
      1,
    ),
    place('c4.3.3 7.6-.9 9-3.6.3 2.2 1.3 3.8 4 4.6', x(5.5), 9.3, mirror, 1),
    dot(x(8), 12.7),
    dot(x(12.4), 12.7),
    place('h2.8', x(8.6), 17.4, mirror, 1),
  )
}
const frontFace = place(face, 12, 2.5, 1.05, 1.15) + both(ear, 5.8, 11)
const fringe = 'M5.6 9.6c3.3 0 5.4-1.1 6.4-3 1 1.9 3.1 3 6.4 3'

const yuan = 'l2.5 3 2.5-3m-2.5 3v4.5m-2-2.5h4'

/**
 * The keys are the names that `bodyOf` looks up for sources without the `tabler:` prefix. Values
 * are bare elements that take line width, colour and the empty fill from the sheet around them,
 * and `satisfies` keeps the keys known to the type checker.
 */
export const drawings = {
  // What a clinic orders
  aligner: path(
    place(tray, 3.2, 12),
    'M12 3.2v4.6M5.8 5.8 9 9M18.2 5.8 15 9M3.2 13h4.6M3.2 17h4.6M16.2 13h4.6M16.2 17h4.6',
  ),
  crown: path(
    'M12 4.4c-1.5-.7-2.6-1.1-3.9-1.1C5.4 3.3 4 5.2 4 7.8c0 1.7.5 3.1 1 4.7h14c.5-1.6 1-3 1-4.7 0-2.6-1.4-4.5-4.1-4.5-1.3 0-2.4.4-3.9 1.1z',
    'M7.3 15.5c.4 2.5.9 5.5 2.3 5.5 1.6 0 .8-3.5 2.4-3.5s.8 3.5 2.4 3.5c1.4 0 1.9-3 2.3-5.5z',
  ),
  sportsGuard: path(place(tray, 3.2, 12), 'M13.2 11.2l-2.7 4.4h3L10.8 20'),
  whitening: path(
    place(tooth, 10.2, 7.6, 0.88),
    'M19.5 1.8c.3 2 .9 2.7 2.8 3-1.9.3-2.5 1-2.8 3-.3-2-.9-2.7-2.8-3 1.9-.3 2.5-1 2.8-3z',
  ),
  retainer: path(
    place(plate, 5, 13.5),
    'M5 15.5H3.7c-.8 0-1.4-.6-1.4-1.4v-1.9c0-5.4 4.3-9.7 9.7-9.7s9.7 4.3 9.7 9.7v1.9c0 .8-.6 1.4-1.4 1.4H19',
  ),
  braces: path(place(tooth, 12, 4.9), 'M9 6.8h6v5.7H9zM1.5 9.7H9M15 9.7h7.5'),
  plateWithScrew: path(place(plate, 3.5, 11.5, 8.5 / 7, 1.2), 'M8.7 8.5h6.6V12H8.7zM12 3.2v5.3M12 12v2.8'),
  childBraces: path(
    circle(12, 13, 8.5),
    'M12 4.5c-.2-1.6.8-2.6 2.5-2.5',
    dot(9, 11),
    dot(15, 11),
    'M7.8 14.3h8.4c-.3 2.4-2 4-4.2 4s-3.9-1.6-4.2-4zM12 14.3v4',
  ),
  denture: path(
    'M3 11.5v-2C3 6 7 4.3 12 4.3s9 1.7 9 5.2v2z',
    ...[3, 7.5, 12, 16.5].map((x) => place('v5.2c0 1.5 1 2.5 2.25 2.5s2.25-1 2.25-2.5v-5.2', x, 11.5)),
  ),

  // How a denture is to fit
  biteTight: occlusalGap(0),
  biteNormal: occlusalGap(3),
  biteLoose: occlusalGap(6.5),
  copingTight: copingGap(2.3),
  copingNormal: copingGap(3.7),
  copingLoose: copingGap(5.2),
  contactFace: contact(1.3),
  contactSmallFace: contact(3.4),
  contactPoint: contact(5),
  ponticRidgeLap: pontic('c0 2.8-.4 5.3-1.2 7.5-1.5-1.1-3.1-1.6-5.3-1.6-2.8 0-3.9 2.4-5.1 4.8-.9-2.2-1.4-6-1.4-10.7'),
  ponticOneSided: pontic('c0 2.6-1.4 4.2-3.9 5.2-2.6 1-3.9 2.6-5.3 4.3-.7.8-1.3.7-1.7-.1-1.3-2.4-2.1-5.6-2.1-9.4'),
  ponticBullet: pontic('c0 4-3.6 6.9-6.5 6.9s-6.5-2.9-6.5-6.9'),
  ponticHygienic: pontic('c0 2.6-2.6 3.5-6.5 3.5s-6.5-.9-6.5-3.5'),
  gapNormal: gapClosure(4),
  gapPartial: gapClosure(8),
  gapClosed: gapClosure(0),

  implant: path('M8 3h8M9.5 3v3.5h5V3M9 6.5h6l-1.2 12L12 21l-1.8-2.5zM8.2 10h7.6M8.6 13.2h6.8M9 16.4h6'),
  post: path('M12 3v9M9.5 3h5M6.5 21c-.6-5.5.8-9 5.5-9s6.1 3.5 5.5 9L15 17H9z'),

  // Photos and X-rays
  bodyFront: path(circle(12, 4.4, 2.4), upright),
  bodyLeft: path(circle(12, 4.4, 2.4), 'M9.6 4.9h-.9', place(sideways, 12, 8.7)),
  bodyRight: path(circle(12, 4.4, 2.4), 'M14.4 4.9h.9', place(sideways, 12, 8.7, -1, 1)),
  faceFront: path(frontFace, fringe, dot(9.4, 12.8), dot(14.6, 12.8), 'M10.3 17.3h3.4'),
  faceSmile: path(frontFace, fringe, dot(9.4, 12.3), dot(14.6, 12.3), 'M8.8 15h6.4c-.2 2-1.5 3.2-3.2 3.2S9 17 8.8 15z'),
  faceThreeQuartersLeft: threeQuarters(1),
  faceThreeQuartersRight: threeQuarters(-1),
  faceProfile: path(place(profile, 13, 2.5), dot(9.3, 9.8), 'M14.5 10.2c1.7-.6 2.6.4 2.3 1.6-.2 1-1 1.5-2 1.5'),
  upperJaw: path(upperArch, 'M12 9.5v9M9.5 12.5l2.5-1 2.5 1M9.5 16l2.5-1 2.5 1'),
  lowerJaw: path(lowerArch, 'M8.5 5v6.5c0 2.2 1.5 3.7 3.5 3.7s3.5-1.5 3.5-3.7V5M12 5v5.5'),
  biteOpen: path(frontRow(4.8, 1), frontRow(19.2, -1), cheeks),
  biteFront: path(frontRow(7.5, 1), frontRow(16.5, -1), cheeks),
  biteLeft: lateral(1),
  biteRight: lateral(-1),
  panorama: path(
    'M4 5h16c1.1 0 2 .9 2 2v10c0 1.1-.9 2-2 2H4c-1.1 0-2-.9-2-2V7c0-1.1.9-2 2-2z',
    'M5 10.2c4 2.7 10 2.7 14 0M8.3 8.8v6M12 9.3v6M15.7 8.8v6',
  ),
  lateralXray: path(
    'M5 3h14c1.1 0 2 .9 2 2v14c0 1.1-.9 2-2 2H5c-1.1 0-2-.9-2-2V5c0-1.1.9-2 2-2z',
    place(profile, 12.6, 5.8, 0.7),
  ),

  // Analyses
  cephalometry:
    path(place(profile, 13, 2.5), 'M9.2 9.5h7.6l-6.6 7') +
    solid(circle(9.2, 9.5, 0.6), circle(16.8, 9.5, 0.6), circle(10.2, 16.5, 0.6)),
  treatmentForecast: path(place(profile, 14.8, 2.5, 0.85, 1), 'M2.5 2.5v19M2.5 11.3h2.2M2.5 15h3.7M2.5 18.8h4.5'),
  faceProportions: path(
    place(face, 14.8, 2.8, 1, 1.13),
    dot(12.5, 11),
    dot(17.1, 11),
    'M13.3 16.5h3M2.5 2.8v18M2.5 2.8h3M2.5 8.8h3M2.5 14.8h3M2.5 20.8h3',
  ),

  removeSolid: `<path fill="#000" stroke="none" fill-rule="evenodd" d="${circle(12, 12, 10)}M8 11h8v2H8z"/>`,

  // Payment
  payLater: path(
    'M6 5h12c1.1 0 2 .9 2 2v12c0 1.1-.9 2-2 2H6c-1.1 0-2-.9-2-2V7c0-1.1.9-2 2-2zM8 3v4M16 3v4',
    place(yuan, 9.5, 10.5),
  ),
  payByFriend: path(circle(10.5, 7, 4), 'M4 21v-1.5C4 17 6 15 8.5 15h3', place(yuan, 15.5, 13.5)),
} satisfies Record<string, string>
