import type { Area } from '@/host'
import type { Point, Size } from './geometry'

/** Where its four edges lie. */
export type CropFrame = Record<Edge, number>
export type Edge = 'left' | 'right' | 'top' | 'bottom'

const INSET = 20
/** A finger this near to an edge's line takes hold of it. */
const REACH = 20
const LEAST = 20

const edges: Edge[] = ['left', 'right', 'top', 'bottom']
const axis = (edge: Edge) => (edge === 'left' || edge === 'right' ? 'x' : 'y')

export const newFrame = ({ width, height }: Size): CropFrame => ({
  left: INSET,
  top: INSET,
  right: width - INSET,
  bottom: height - INSET,
})

export const edgeAt = (frame: CropFrame, point: Point) =>
  edges.find((edge) => Math.abs(point[axis(edge)] - frame[edge]) < REACH)

/** The frame stays inside the room and never closes. */
export function moveEdge(frame: CropFrame, edge: Edge, by: Point, { width, height }: Size): CropFrame {
  const { left, right, top, bottom } = frame
  const [least, most] = {
    left: [0, right - LEAST],
    right: [left + LEAST, width],
    top: [0, bottom - LEAST],
    bottom: [top + LEAST, height],
  }[edge]
  return { ...frame, [edge]: Math.min(most, Math.max(least, frame[edge] + by[axis(edge)])) }
}

export const frameArea = ({ left, right, top, bottom }: CropFrame): Area => ({
  x: left,
  y: top,
  width: right - left,
  height: bottom - top,
})

/** Marks around the frame that invite to drag: its corners and the middles of its edges. */
export function handles({ left, right, top, bottom }: CropFrame): [x: number, y: number][][] {
  const middle = (left + right) / 2
  const centre = (top + bottom) / 2
  // Outside the frame, and how far they reach along it.
  const [l, t, r, b] = [left - 7, top - 7, right + 7, bottom + 7]
  const long = 20
  return [
    [
      [left + long, t],
      [l, t],
      [l, top + long],
    ],
    [
      [right - long, t],
      [r, t],
      [r, top + long],
    ],
    [
      [right - long, b],
      [r, b],
      [r, bottom - long],
    ],
    [
      [left + long, b],
      [l, b],
      [l, bottom - long],
    ],
    [
      [middle - long, t],
      [middle + long, t],
    ],
    [
      [middle - long, b],
      [middle + long, b],
    ],
    [
      [l, centre - long],
      [l, centre + long],
    ],
    [
      [r, centre - long],
      [r, centre + long],
    ],
  ]
}
