import { createApp } from 'vue'
import { expect, it, vi } from 'vitest'
import CheckedBox from '@/common/ui/CheckedBox.vue'
import RadioComponent from '@/common/ui/RadioComponent.vue'

const list = [
  { text: '一', type: 1 },
  { text: '二', type: 2 },
  { text: '三', type: 3, disabled: true },
]

/** Shows a group of chips and taps them in turn; the parent keeps its value. */
function tap(group: typeof CheckedBox | typeof RadioComponent, props: object, ...texts: string[]) {
  const onChange = vi.fn()
  const root = document.createElement('div')
  createApp(group, { list, type: 'goal', onChange, ...props }).mount(root)
  const chips = [...root.querySelectorAll('button')]
  for (const text of texts) chips.find((chip) => chip.textContent?.trim() === text)!.click()
  return {
    changes: onChange.mock.calls,
    chosen: chips.filter((chip) => chip.getAttribute('aria-checked') === 'true').length,
  }
}

it.each([
  [
    'the chosen one again',
    { value: 1 },
    ['一', '二'],
    1,
    [
      [1, 'goal'],
      [2, 'goal'],
    ],
  ],
  ['a text for a number', { value: '1' }, [], 0, []],
  ['nothing while locked', { value: 1, disable: true }, ['二'], 1, []],
])('one choice: %s', (_, props, texts, chosen, changes) => {
  expect(tap(RadioComponent, props, ...texts)).toEqual({ chosen, changes })
})

it.each([
  ['adds at the end', { value: [2, 9] }, ['一'], [[[2, 9, 1], 'goal']]],
  ['removes only the tapped one', { value: [2, 9, 1] }, ['二'], [[[9, 1], 'goal']]],
  ['begins without a value', { value: null }, ['二'], [[[2], 'goal']]],
  ['leaves out what is not on offer', { value: [3] }, ['三'], []],
  ['changes nothing once it is settled', { value: [1], disable: true }, ['一', '二'], []],
])('several choices: %s', (_, props, texts, changes) => {
  expect(tap(CheckedBox, props, ...texts).changes).toEqual(changes)
})
