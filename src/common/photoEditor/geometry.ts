import type { Area } from '@/host'

export interface Point {
  x: number
  y: number
}

export interface Size {
  width: number
  height: number
}

/** As large as fits, in the middle. */
export function fitted({ width, height }: Size, room: Size): Area {
  const scale = Math.min(room.width / width, room.height / height)
  return {
    x: (room.width - width * scale) / 2,
    y: (room.height - height * scale) / 2,
    width: width * scale,
    height: height * scale,
  }
}

/** What a picture takes up after quarter turns. */
export const turned = ({ width, height }: Size, degrees: number): Size =>
  degrees % 180 ? { width: height, height: width } : { width, height }

/** How the board is looked at: shifted by px, and scaled about its middle. */
export interface View extends Point {
  scale: number
}

type Fingers = [Point, Point]

const distance = ([one, other]: Fingers) => Math.hypot(other.x - one.x, other.y - one.y)

/** Fingers that clearly part or close zoom, a step with each movement. Others carry the picture along. */
export function pinched(view: View, start: Fingers, before: Fingers, now: Fingers): View {
  const parted = distance(now) - distance(start)
  if (Math.abs(parted) > 50) return { ...view, scale: Math.min(10, Math.max(0.5, view.scale + parted * 0.001)) }
  const shift = (axis: 'x' | 'y') => (now[0][axis] + now[1][axis] - before[0][axis] - before[1][axis]) / 2
  return { ...view, x: view.x + shift('x'), y: view.y + shift('y') }
}
