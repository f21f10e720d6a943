import { type Component, createApp, h, nextTick, reactive } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import InputNumber from '@/common/ui/InputNumber.vue'
import UNumberBox from '@/common/ui/UNumberBox.vue'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** A number input whose parent stores what it reports; `log` holds every event. */
function show(box: Component, props: { value?: unknown; min?: number; max?: number; disabled?: boolean }) {
  const parent = reactive({ ...props })
  const log: unknown[] = []
  const root = document.createElement('div')
  createApp(() =>
    h(box, {
      ...parent,
      'onUpdate:value': (value: unknown) => (parent.value = value),
      onInput: (value: number) => log.push(value),
      onChange: (change: { value: number }) => log.push(change),
      onAdd: () => log.push('add'),
      onMinus: () => log.push('minus'),
    }),
  ).mount(root)
  const field = root.querySelector('input')!
  const [minus, plus] = root.querySelectorAll('button')
  return {
    parent,
    field,
    minus,
    plus,
    news: () => log.splice(0),
    async type(text: string) {
      field.value = text
      field.dispatchEvent(new Event('input'))
      await nextTick()
      await nextTick()
    },
    async leave() {
      field.dispatchEvent(new FocusEvent('blur'))
      await nextTick()
    },
  }
}

const press = (button: HTMLElement) => button.dispatchEvent(new Event('pointerdown'))
function release(button: HTMLElement) {
  button.dispatchEvent(new Event('pointerup'))
  button.click()
}

it('steps once for a tap, and every 200 ms while held, up to the bound', async () => {
  const { plus, minus, parent, news } = show(InputNumber, { value: 97, min: 1, max: 99 })
  expect(news()).toEqual([97])
  press(plus)
  await vi.advanceTimersByTimeAsync(199)
  expect(news()).toEqual([])
  await vi.advanceTimersByTimeAsync(2000)
  release(plus)
  expect(news()).toEqual([98, 'add', 99, 'add'])
  press(minus)
  release(minus)
  await vi.advanceTimersByTimeAsync(1000)
  expect(news()).toEqual([98, 'minus'])
  expect(parent.value).toBe(98)
})

it('lets only one button repeat at a time', async () => {
  const [one, other] = [show(InputNumber, { value: 5 }), show(InputNumber, { value: 5 })]
  press(one.plus)
  press(other.plus)
  await vi.advanceTimersByTimeAsync(400)
  expect([one.parent.value, other.parent.value]).toEqual([5, 7])
})

it.each([
  // value, min, max, typed, reported while typing, shown, after leaving
  [5, 1, 99, '', 0, '', 1],
  [5, 1, 99, '0', 0, '0', 1],
  [5, 1, 99, '120', 99, '99', 99],
  [99, 1, 99, '999', 99, '99', 99],
  [5, undefined, undefined, '-3', 0, '0', 0],
  [1, 1, 0, '1', 0, '0', 0],
])('from %s between %s and %s, typing "%s" counts as %s', async (value, min, max, text, counted, shown, left) => {
  const { parent, field, type, leave } = show(InputNumber, { value, min, max })
  await type(text)
  expect([parent.value, field.value]).toEqual([counted, shown])
  await leave()
  expect([parent.value, field.value]).toEqual([left, String(left)])
})

it('starts at the lower bound without a value, and does nothing while disabled', async () => {
  expect(show(InputNumber, { min: 2 }).parent.value).toBe(2)
  const { plus, minus, field, news } = show(InputNumber, { value: 3, disabled: true })
  news()
  press(plus)
  await vi.advanceTimersByTimeAsync(1000)
  release(minus)
  expect(news()).toEqual([])
  expect(field.disabled).toBe(true)
})

it('the number box never reports a half-typed or forbidden number', async () => {
  const { parent, field, type, leave, news } = show(UNumberBox, { value: 12, min: 10, max: 16 })
  await type('')
  await type('1')
  expect([parent.value, field.value]).toEqual([12, '1'])
  await type('15')
  await type('155')
  expect(news()).toEqual([{ value: 15 }, { value: 16 }])
  await type('')
  await leave()
  expect([parent.value, field.value]).toEqual([16, '16'])
  await type('3')
  await leave()
  expect(parent.value).toBe(10)
})

it('the number box may have no number yet', async () => {
  const { parent, field, plus, leave, news } = show(UNumberBox, { value: null, min: 0 })
  await leave()
  expect([parent.value, field.value, news()]).toEqual([null, '', []])
  plus.click()
  expect(parent.value).toBe(1)
})
