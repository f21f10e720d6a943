import { Konva } from 'konva/lib/Global'
import { Layer } from 'konva/lib/Layer'
import { Image as Picture } from 'konva/lib/shapes/Image'
import { Stage } from 'konva/lib/Stage'
import type { Area } from '@/host'
import { createCropTool } from './cropTool'
import { type FingerTool, followFingers } from './fingers'
import { type Point, type View, fitted, pinched, turned } from './geometry'
import { createMarks } from './marks'
import { createTextBoxes } from './textBoxes'
import type { Brush, ToolName } from './tools'

// A growing mark is drawn alone, without its layer; so each change says itself what it draws.
Konva.autoDrawEnabled = false

/** Px of the longer side that an upload keeps; more would only be slower. */
const LONGEST = 2560

interface BoardEvents {
  /** A mark is done; `scale` is how much it was enlarged on the screen. */
  drawn: (from: Point, to: Point, scale: number) => void
  /** The chosen text was tapped. */
  edit: (text: string, isPrompt: boolean) => void
}

/** The photo with everything that is drawn and written on it, in the room that the element has. */
export function createBoard(
  element: HTMLDivElement,
  picture: HTMLImageElement,
  brush: Brush,
  frameColor: string,
  events: BoardEvents,
) {
  const room = { width: element.clientWidth, height: element.clientHeight }
  const centre = { x: room.width / 2, y: room.height / 2 }
  const stage = new Stage({ container: element, ...room, offset: centre, listening: false })
  const addLayer = () => {
    const layer = new Layer({ listening: false })
    stage.add(layer)
    return layer
  }
  const [photoLayer, done, live, textLayer, cropLayer] = Array.from({ length: 5 }, addLayer)

  const photo = new Picture({ image: undefined, ...centre })
  photoLayer.add(photo)
  const marks = createMarks(done, live, brush, (from, to) => events.drawn(from, to, view.scale))
  const texts = createTextBoxes(textLayer, room, () => photoArea().width, brush, events.edit)
  const crop = createCropTool(cropLayer, room, frameColor)

  let view: View

  function look(at: View): void {
    view = at
    stage.setAttrs({ x: centre.x + at.x, y: centre.y + at.y, scaleX: at.scale, scaleY: at.scale })
    // The others are empty as long as the view can change.
    for (const layer of [photoLayer, done, textLayer]) layer.batchDraw()
  }
  const resetView = () => look({ x: 0, y: 0, scale: 1 })

  const photoArea = () => fitted(turned(photo.size(), photo.rotation()), room)

  function place(rotation: number): void {
    photo.rotation(rotation)
    const scale = photoArea().width / turned(photo.size(), rotation).width
    photo.offset({ x: photo.width() / 2, y: photo.height() / 2 })
    photo.scale({ x: scale, y: scale })
    resetView()
  }

  function show(picture: HTMLCanvasElement): void {
    photo.setAttrs({ image: picture, width: picture.width, height: picture.height })
    place(0)
  }

  /** With the photo's own pixels, and marks as sharp as on the screen. */
  function compose(area: Area): HTMLCanvasElement {
    texts.leave()
    resetView()
    const density = Math.max(1 / photo.scaleX(), photoLayer.getCanvas().getPixelRatio())
    return stage.toCanvas({ ...area, pixelRatio: Math.min(density, LONGEST / Math.max(area.width, area.height)) })
  }

  const pixelRatio = Math.min(1, LONGEST / Math.max(picture.width, picture.height))
  show(new Picture({ image: picture }).toCanvas({ pixelRatio }))

  let tool: FingerTool = marks
  const onBoard = ({ x, y }: Point): Point => ({
    x: (x - centre.x - view.x) / view.scale + centre.x,
    y: (y - centre.y - view.y) / view.scale + centre.y,
  })

  const fingers = followFingers({
    press(point) {
      tool = brush.tool === 'crop' ? crop : brush.tool === 'text' && !brush.erasing ? texts : marks
      tool.press(onBoard(point))
    },
    move: (point) => tool.move(onBoard(point)),
    release: () => tool.release(),
    drop: () => tool.drop(),
    canPinch: () => brush.tool !== 'crop',
    pinch(start, before, now) {
      // One picture of all marks moves faster than the marks.
      if (!done.isCached()) done.cache({ x: 0, y: 0, ...room })
      look(pinched(view, start, before, now))
    },
    endPinch() {
      done.clearCache()
      done.batchDraw()
    },
  })

  return {
    /** For the element. A text is written anew on a click: a phone opens its keyboard only then. */
    listeners: { ...fingers, click: () => tool === texts && texts.tap() },
    marks,
    texts,
    resetView,
    /** Makes the tool that was chosen ready. */
    take(tool: ToolName) {
      if (tool === 'text') texts.add()
      else texts.leave()
      if (tool === 'crop') resetView()
      crop.use(tool === 'crop')
    },
    turn: () => place((photo.rotation() + 90) % 360),
    /** Only what lies in the crop frame stays; marks and texts become part of the picture. */
    cut() {
      crop.use(false)
      const picture = compose(crop.area())
      marks.clear()
      texts.clear()
      show(picture)
    },
    /** All of the board, or only the picture on it. */
    picture: (whole: boolean) => compose(whole ? { x: 0, y: 0, ...room } : photoArea()),
    close: () => stage.destroy(),
  }
}
