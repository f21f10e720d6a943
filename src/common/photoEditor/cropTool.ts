import type { Layer } from 'konva/lib/Layer'
import { Shape } from 'konva/lib/Shape'
import { type CropFrame, type Edge, edgeAt, frameArea, handles, moveEdge, newFrame } from './cropFrame'
import type { FingerTool } from './fingers'
import type { Point, Size } from './geometry'

/** The frame whose edges are dragged to what shall stay of the picture. */
export function createCropTool(layer: Layer, room: Size, color: string) {
  let frame = newFrame(room)
  let grip: { edge: Edge; from: Point; before: CropFrame } | undefined

  layer.add(
    new Shape({
      stroke: color,
      strokeWidth: 5,
      sceneFunc(path, shape) {
        const { x, y, width, height } = frameArea(frame)
        path.beginPath()
        path.rect(x, y, width, height)
        for (const [[startX, startY], ...others] of handles(frame)) {
          path.moveTo(startX, startY)
          for (const [toX, toY] of others) path.lineTo(toX, toY)
        }
        path.strokeShape(shape)
      },
    }),
  )
  layer.hide()

  const finger: FingerTool = {
    press(point) {
      const edge = edgeAt(frame, point)
      grip = edge && { edge, from: point, before: frame }
    },
    move(point) {
      if (!grip) return
      const { edge, from, before } = grip
      frame = moveEdge(before, edge, { x: point.x - from.x, y: point.y - from.y }, room)
      layer.batchDraw()
    },
    release: () => (grip = undefined),
    drop: () => (grip = undefined),
  }

  return {
    ...finger,
    /** Shows the frame anew, or puts it away. */
    use(used: boolean) {
      if (used) frame = newFrame(room)
      layer.visible(used)
      layer.batchDraw()
    },
    area: () => frameArea(frame),
  }
}
