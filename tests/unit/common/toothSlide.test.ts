import { expect, it } from 'vitest'
import { useToothSlide } from '@/common/teeth/useToothSlide'

const TEETH = ['16', '15', '14', '13']
const WIDTH = 30

// Teeth stand side by side: 0.5 is the middle of 16, 1.1 the near edge of 15; "-" lies beside them all.
it.each([
  ['0.5', '16'],
  ['0.5 1.5 2.5', '16 15 14'],
  ['0.5 3.5', '16 15 14 13'],
  ['0.5 2.5 1.5', '16'],
  ['1.5 2.1 1.9 2.1 1.9', '15 14'],
  ['1.9 2.1', '15'],
  ['1.5 - 1.5', '15'],
  ['- 1.5', ''],
])('a finger that is reported at %s marks %s', (way, expected) => {
  document.body.innerHTML = TEETH.map((tooth) => `<b data-mark="selected" data-tooth="${tooth}"></b>`).join('')
  const cells = [...document.querySelectorAll('b')]
  document.elementFromPoint = (x, y) => (y ? document.body : cells[Math.floor(x / WIDTH)])
  const report = (place: string) => {
    const [clientX, clientY] = place === '-' ? [0, 100] : [Number(place) * WIDTH, 0]
    const target = document.elementFromPoint(clientX, clientY)
    const event = { isPrimary: true, button: 0, buttons: 1, currentTarget: document.body, target, clientX, clientY }
    return event as unknown as PointerEvent
  }

  const marked = new Set<string>()
  const { listeners } = useToothSlide((tooth) => marked.delete(tooth) || marked.add(tooth))
  const [start, ...moves] = way.split(' ')
  listeners.pointerdown(report(start))
  for (const place of moves) listeners.pointermove(report(place))
  expect([...marked].join(' ')).toBe(expected)
})
