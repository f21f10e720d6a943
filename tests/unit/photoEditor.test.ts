import { expect, test } from 'vitest'
import { toHex, toHsl, toRgb } from '@/common/photoEditor/color'
import { type Edge, edgeAt, frameArea, moveEdge, newFrame } from '@/common/photoEditor/cropFrame'
import { followFingers } from '@/common/photoEditor/fingers'
import { type Point, fitted, pinched, turned } from '@/common/photoEditor/geometry'

const room = { width: 375, height: 560 }

test.each([
  ['a photo that lies', { width: 4000, height: 3000 }, 0, [0, 139.375, 375, 281.25]],
  ['the same, stood up', { width: 4000, height: 3000 }, 90, [0, 30, 375, 500]],
  ['upside down', { width: 4000, height: 3000 }, 180, [0, 139.375, 375, 281.25]],
  ['a small one is enlarged', { width: 60, height: 112 }, 270, [0, 179.5535714, 375, 200.8928571]],
])('%s fills the board in one direction and stands in its middle', (_, photo, degrees, [x, y, width, height]) => {
  const area = fitted(turned(photo, degrees), room)
  expect([area.x, area.y, area.width, area.height].map((one) => one.toFixed(4))).toEqual(
    [x, y, width, height].map((one) => one.toFixed(4)),
  )
})

test.each<[string, Point, Edge | undefined]>([
  ['left of the frame and far below it', { x: 10, y: 2000 }, 'left'],
  ['in a corner', { x: 25, y: 25 }, 'left'],
  ['near the lower edge', { x: 180, y: 558 }, 'bottom'],
  ['in the middle', { x: 180, y: 280 }, undefined],
])('a finger %s finds its edge', (_, point, edge) => {
  expect(edgeAt(newFrame(room), point)).toBe(edge)
})

test.each<[Edge, Point, number[]]>([
  ['left', { x: 100, y: 50 }, [120, 20, 235, 520]],
  ['left', { x: -100, y: 0 }, [0, 20, 355, 520]],
  ['left', { x: 1000, y: 0 }, [335, 20, 20, 520]],
  ['right', { x: -1000, y: 0 }, [20, 20, 20, 520]],
  ['right', { x: 1000, y: 0 }, [20, 20, 355, 520]],
  ['top', { x: 0, y: 1000 }, [20, 520, 335, 20]],
  ['bottom', { x: 0, y: -1000 }, [20, 20, 335, 20]],
  ['bottom', { x: 0, y: 1000 }, [20, 20, 335, 540]],
])('the %s edge moved by %o stays on the board and never closes the frame', (edge, by, area) => {
  expect(Object.values(frameArea(moveEdge(newFrame(room), edge, by, room)))).toEqual(area)
})

test.each([
  ['part a little: the picture follows their middle', [90, 210], { x: 10, y: 0, scale: 1 }],
  ['part widely: the picture grows', [60, 220], { x: 0, y: 0, scale: 1.06 }],
  ['close widely: it shrinks', [120, 145], { x: 0, y: 0, scale: 0.925 }],
])('fingers that %s', (_, [one, other], view) => {
  const start: [Point, Point] = [
    { x: 100, y: 0 },
    { x: 200, y: 0 },
  ]
  const before: [Point, Point] = [
    { x: 90, y: 0 },
    { x: 190, y: 0 },
  ]
  expect(
    pinched({ x: 0, y: 0, scale: 1 }, start, before, [
      { x: one, y: 0 },
      { x: other, y: 0 },
    ]),
  ).toEqual(view)
})

test('a pinch takes back what its first finger has begun, and the last finger to lift draws nothing', () => {
  const log: string[] = []
  const note = (what: string) => () => void log.push(what)
  const fingers = followFingers({
    ...{ press: note('press'), move: note('move'), release: note('release'), drop: note('drop') },
    ...{ canPinch: () => true, pinch: note('pinch'), endPinch: note('endPinch') },
  })
  const event = (pointerId: number, timeStamp = 0) =>
    ({ pointerId, timeStamp, offsetX: 0, offsetY: 0, currentTarget: { setPointerCapture() {} } }) as never
  fingers.pointerdown(event(1))
  fingers.pointermove(event(1))
  fingers.pointerdown(event(2))
  fingers.pointermove(event(1, 5))
  fingers.pointermove(event(2, 5))
  fingers.pointerup(event(1))
  fingers.pointermove(event(2, 9))
  fingers.pointerup(event(2))
  fingers.pointerdown(event(3))
  expect(log).toEqual(['press', 'move', 'drop', 'pinch', 'endPinch', 'press'])
})

test.each(['#ff0000', '#00aa00', '#0055ff', '#aa00ff', '#808080', '#000000', '#ffffff'])(
  '%s comes out of the picker as it went in',
  (color) => expect(toHex(toRgb(toHsl(color)))).toBe(color),
)
