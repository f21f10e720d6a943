import type { Point, Size } from '@/common/photoEditor/geometry'

/** Of a picture under the crop square: its corner, seen from the square's, and its px for each of its own. */
export interface Placement extends Point {
  scale: number
}

const MOST_ENLARGED = 2.5

/** How a picture can lie under a square of this side, in the middle of the room: never smaller than the square. */
export function placementsOf(picture: Size, room: Size, side: number) {
  const least = side / Math.min(picture.width, picture.height)
  const fitting = Math.max(least, Math.min(room.width / picture.width, room.height / picture.height))

  const within = (start: number, length: number) => Math.min(0, Math.max(side - length, start))
  const covering = ({ x, y, scale }: Placement): Placement => ({
    x: within(x, picture.width * scale),
    y: within(y, picture.height * scale),
    scale,
  })

  return {
    start: covering({
      x: (side - picture.width * fitting) / 2,
      y: (side - picture.height * fitting) / 2,
      scale: fitting,
    }),
    moved: ({ x, y, scale }: Placement, by: Point) => covering({ x: x + by.x, y: y + by.y, scale }),
    /** What lies under the point stays there. */
    zoomed({ x, y, scale }: Placement, factor: number, at: Point): Placement {
      const next = Math.min(fitting * MOST_ENLARGED, Math.max(least, scale * factor))
      const ratio = next / scale
      return covering({ x: at.x - (at.x - x) * ratio, y: at.y - (at.y - y) * ratio, scale: next })
    },
  }
}
