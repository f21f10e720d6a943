// Tools of the photo editor. They lie over photos of any brightness, so each brings its own dark ground.
import { circle, glyph, green, picture, white } from '../brush.mjs'

/**
 * The opacity applies to the disc alone, so the sign stays solid over the photo. Options left out
 * keep their defaults, which is how `idle` changes the sign and not the ground.
 */
const tool = (sign, { color = white, ground = '#1C222B' } = {}) =>
  picture(
    32,
    32,
    circle(16, 16, 16, { fill: ground, more: 'opacity="0.72"' }) +
      glyph(sign, { x: 6, y: 6, size: 20, color, width: 1.7 }),
  )
const idle = { color: '#8C96A5' }

/**
 * One drawing for both the plain and the `_active` name; the `_inactive` one is made separately
 * with `idle`.
 */
const redo = tool('arrow-forward-up')
const undo = tool('arrow-back-up')
const confirm = tool('check', { ground: green })
const pen = tool('brush')

/**
 * Keys are file names without folder and ending. The signs in the list at the end are numbered
 * from 1 by position, so `pencil` is `iconPathGraffiti-1` and their order matters.
 */
const drawings = {
  goForward: redo,
  goForward_active: redo,
  goForward_inactive: tool('arrow-forward-up', idle),
  retreat: undo,
  retreat_active: undo,
  retreat_inactive: tool('arrow-back-up', idle),
  reset: tool('photo'),
  positionReset: tool('maximize'),
  close: tool('x'),
  determine: confirm,
  confirm,
  graffiti: pen,
  pen,
  rubber: tool('eraser'),
  crop: tool('crop'),
  rotate: tool('rotate-clockwise'),
  ...Object.fromEntries(
    ['pencil', 'rectangle', 'circle', 'line', 'arrow-up-right', 'typography'].map((sign, i) => [
      `iconPathGraffiti-${i + 1}`,
      tool(sign),
    ]),
  ),
}

export default Object.fromEntries(Object.entries(drawings).map(([name, drawing]) => [`imgEdit/${name}.png`, drawing]))
