import type { Layer } from 'konva/lib/Layer'
import { Shape } from 'konva/lib/Shape'
import { Text } from 'konva/lib/shapes/Text'
import type { FingerTool } from './fingers'
import type { Point, Size } from './geometry'
import type { Brush } from './tools'

const PROMPT = '点击输入文字'
const MARGIN = 10
const BADGE = 10
/** On a photo that is narrower still, a line would hold no letter. */
const NARROWEST = 120
/** The badge is small; what can be tapped reaches further, away from the text. */
const BADGE_REACH = 26
/** A finger that moves less has only tapped. */
const TREMBLE = 5

const frameOf = (box: Text) => ({
  x: box.x() - box.width() / 2 - MARGIN,
  y: box.y() - box.height() / 2 - MARGIN,
  width: box.width() + 2 * MARGIN,
  height: box.height() + 2 * MARGIN,
})

function isInside(box: Text, point: Point): boolean {
  const { x, y, width, height } = frameOf(box)
  return point.x >= x && point.x <= x + width && point.y >= y && point.y <= y + height
}

function isOnBadge(box: Text, point: Point): boolean {
  const { x, y } = frameOf(box)
  return [point.x - x, point.y - y].every((distance) => distance >= -BADGE_REACH && distance <= BADGE)
}

/** Around the chosen text, with the badge that takes it away. */
const newFrame = (chosen: () => Text | undefined) =>
  new Shape({
    sceneFunc(path) {
      const box = chosen()
      if (!box) return
      const { x, y, width, height } = frameOf(box)
      path.setAttr('strokeStyle', '#fff')
      path.strokeRect(x, y, width, height)
      path.beginPath()
      path.arc(x, y, BADGE, 0, 2 * Math.PI)
      path.setAttr('fillStyle', '#EEEEEE')
      path.fill()
      path.beginPath()
      for (const side of [-5, 5]) {
        path.moveTo(x + side, y - 5)
        path.lineTo(x - side, y + 5)
      }
      path.setAttr('strokeStyle', '#000')
      path.stroke()
    },
  })

/** Texts on the photo. The chosen one can be moved, written anew and taken away. */
export function createTextBoxes(
  layer: Layer,
  room: Size,
  photoWidth: () => number,
  brush: Brush,
  edit: (text: string, isPrompt: boolean) => void,
) {
  /** Newest first. */
  let boxes: Text[] = []
  let active: Text | undefined
  let grip: { from: Point; at: Point; tapped: boolean } | undefined
  const frame = newFrame(() => active)
  layer.add(frame)

  function remove(box: Text): void {
    boxes = boxes.filter((one) => one !== box)
    box.destroy()
  }

  function choose(box?: Text): void {
    if (active && active !== box && !active.text()) remove(active)
    active = box
    layer.batchDraw()
  }

  function change(attributes: { text?: string; fontSize?: number; fill?: string }): void {
    if (!active) return
    active.setAttrs({ ...attributes, width: undefined })
    // A longer text goes on in the next line: what lies beside the photo is cut off.
    const widest = Math.max(NARROWEST, photoWidth() - 2 * (MARGIN + BADGE))
    if (active.width() > widest) active.width(widest)
    active.offset({ x: active.width() / 2, y: active.height() / 2 })
    layer.batchDraw()
  }

  const finger: FingerTool = {
    press(point) {
      grip = undefined
      const box = boxes.find((one) => isInside(one, point) || (one === active && isOnBadge(one, point)))
      if (box && box === active && isOnBadge(box, point)) {
        remove(box)
        return choose()
      }
      if (box) grip = { from: point, at: point, tapped: box === active }
      choose(box)
    },
    move(point) {
      if (!grip) return
      active?.move({ x: point.x - grip.at.x, y: point.y - grip.at.y })
      grip.at = point
      grip.tapped &&= Math.hypot(point.x - grip.from.x, point.y - grip.from.y) < TREMBLE
      layer.batchDraw()
    },
    release() {},
    drop: () => (grip = undefined),
  }

  return {
    ...finger,
    tap: () => grip?.tapped && active && edit(active.text(), active.text() === PROMPT),
    add() {
      const box = new Text({ x: room.width / 2, y: room.height / 2, fontFamily: 'sans-serif', lineHeight: 1.2 })
      boxes.unshift(box)
      layer.add(box)
      frame.moveToTop()
      choose(box)
      change({ text: PROMPT, fontSize: brush.textSize, fill: brush.color })
    },
    change,
    leave: () => choose(),
    clear() {
      boxes.forEach(remove)
      choose()
    },
  }
}
