import type { Point } from './geometry'

export type Fingers = [Point, Point]

/** What one finger does. */
export interface FingerTool {
  press: (point: Point) => void
  move: (point: Point) => void
  release: () => void
  /** A second finger has come: the first one meant nothing. */
  drop: () => void
}

interface Board extends FingerTool {
  canPinch: () => boolean
  pinch: (start: Fingers, before: Fingers, now: Fingers) => void
  endPinch: () => void
}

/** Listeners for the element under the fingers. After a pinch both have to lift before one draws again. */
export function followFingers(board: Board) {
  const down = new Map<number, Point>()
  let drawing: number | undefined
  let pinch: { start: Fingers; before: Fingers; at: number } | undefined

  const pair = () => [...down.values()] as Fingers

  function pointerdown({ pointerId, offsetX: x, offsetY: y, currentTarget }: PointerEvent): void {
    if (down.size === 2 || (down.size && !board.canPinch())) return
    ;(currentTarget as Element).setPointerCapture(pointerId)
    down.set(pointerId, { x, y })
    if (down.size === 1) {
      drawing = pointerId
      board.press({ x, y })
    } else {
      if (drawing !== undefined) board.drop()
      drawing = undefined
      pinch = { start: pair(), before: pair(), at: 0 }
    }
  }

  function pointermove({ pointerId, offsetX: x, offsetY: y, timeStamp }: PointerEvent): void {
    if (!down.has(pointerId)) return
    down.set(pointerId, { x, y })
    if (pointerId === drawing) board.move({ x, y })
    // Two fingers that move together are told of one after the other.
    if (!pinch || pinch.at === timeStamp) return
    const now = pair()
    board.pinch(pinch.start, pinch.before, now)
    Object.assign(pinch, { before: now, at: timeStamp })
  }

  function lift({ pointerId }: PointerEvent): void {
    if (!down.delete(pointerId)) return
    if (pointerId === drawing) board.release()
    if (pinch) board.endPinch()
    drawing = pinch = undefined
  }

  return { pointerdown, pointermove, pointerup: lift, pointercancel: lift }
}
