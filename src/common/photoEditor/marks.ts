import type { Context } from 'konva/lib/Context'
import type { Layer } from 'konva/lib/Layer'
import { Shape } from 'konva/lib/Shape'
import { Circle } from 'konva/lib/shapes/Circle'
import { reactive } from 'vue'
import type { FingerTool } from './fingers'
import type { Point } from './geometry'
import type { Brush, ToolName } from './tools'

const ARROW_HEAD = 20

type Draw = (path: Context, from: Point, to: Point) => void

const line: Draw = (path, from, to) => {
  path.moveTo(from.x, from.y)
  path.lineTo(to.x, to.y)
}

const shapes: { [name in ToolName]?: Draw } = {
  line,
  rectangle: (path, from, to) => path.rect(from.x, from.y, to.x - from.x, to.y - from.y),
  circle(path, from, to) {
    const radius = Math.max(Math.abs(to.x - from.x), Math.abs(to.y - from.y)) / 2
    path.arc((from.x + to.x) / 2, (from.y + to.y) / 2, radius, 0, 2 * Math.PI)
  },
  arrow(path, from, to) {
    line(path, from, to)
    const angle = Math.atan2(to.y - from.y, to.x - from.x)
    for (const side of [angle - Math.PI / 6, angle + Math.PI / 6]) {
      line(path, to, { x: to.x - ARROW_HEAD * Math.cos(side), y: to.y - ARROW_HEAD * Math.sin(side) })
    }
  },
}

/** A stroke through all points, or the tool's shape from the first to the last. */
function newMark({ tool, erasing, color, size }: Brush, points: Point[]): Shape {
  const shape = erasing ? undefined : shapes[tool]
  return new Shape({
    stroke: erasing ? '#000' : color,
    strokeWidth: size,
    lineCap: 'round',
    lineJoin: 'round',
    globalCompositeOperation: erasing ? 'destination-out' : 'source-over',
    sceneFunc(path, mark) {
      path.beginPath()
      if (shape) shape(path, points[0], points.at(-1)!)
      else {
        // A tap alone leaves a dot.
        line(path, points[0], { x: points[0].x + 0.01, y: points[0].y })
        for (const { x, y } of points) path.lineTo(x, y)
      }
      path.strokeShape(mark)
    },
  })
}

/**
 * What is drawn, and the way back through it: `done` holds all marks, those taken back hidden. While a mark grows,
 * only it is drawn anew, so that it follows the finger however many there are.
 */
export function createMarks(done: Layer, live: Layer, brush: Brush, drawn: (from: Point, to: Point) => void) {
  const history = reactive({ shown: 0, length: 0 })
  let mark: Shape | undefined
  let points: Point[] = []
  /** Shows where the eraser is. */
  let dot: Circle | undefined

  function show(count: number): void {
    done.getChildren().forEach((one, i) => one.visible(i < count))
    done.draw()
    history.shown = count
  }

  function draw(point: Point): void {
    if (dot) mark?.draw()
    dot?.position(point)
    live.batchDraw()
  }

  function end(): void {
    mark = dot = undefined
    live.destroyChildren()
    live.batchDraw()
  }

  const finger: FingerTool = {
    press(point) {
      points = [point]
      mark = newMark(brush, points)
      if (brush.erasing) {
        done.add(mark)
        live.add((dot = new Circle({ radius: brush.size / 2, fill: '#fff' })))
      } else live.add(mark)
      draw(point)
    },
    move(point) {
      points.push(point)
      draw(point)
    },
    release() {
      if (!mark) return
      for (const undone of done.getChildren().slice(history.shown)) if (undone !== mark) undone.destroy()
      if (!dot) {
        mark.moveTo(done)
        mark.draw()
        drawn(points[0], points.at(-1)!)
      }
      history.shown = history.length = done.getChildren().length
      end()
    },
    drop() {
      mark?.destroy()
      if (dot) done.draw()
      end()
    },
  }

  return {
    ...finger,
    history,
    undo: () => show(Math.max(0, history.shown - 1)),
    redo: () => show(Math.min(history.length, history.shown + 1)),
    /** Nothing but the photo, and everything again. */
    toggle: () => show(history.shown ? 0 : history.length),
    clear() {
      done.destroyChildren()
      done.draw()
      history.shown = history.length = 0
    },
  }
}
