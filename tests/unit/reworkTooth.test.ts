import { createApp, nextTick } from 'vue'
import { expect, it } from 'vitest'
import ReworkTooth from '@/routes/create/dentureTeeth/component/ReworkTooth.vue'
import type { ReworkPositions } from '@/routes/create/dentureTeeth/component/reworkPositions'

const words = (text = '') => text.split(' ').filter(Boolean)

// Positions of crowns, implants and post-cores; "12i" is a tap on the implant of 12, "12p" on its post-core.
it.each([
  [['13-12-11'], '', ['13-12-11']],
  [['13-12-11'], '12', []],
  [['13-12-11'], '12 13', ['13-12-11']],
  [['11', '', '21'], '', []],
  [['13-12-11 21', '12'], '12i 13 21', ['13-12-11 21', '12']],
  [['13-12-11', '12'], '12i 12i', ['13-12-11']],
  [['13-12-11', '12'], '12i 12i 11', []],
  [['13-12-11', '12', '11'], '12i 11p 12i 13', ['13-12-11', '', '11']],
  [['', '24'], '24', ['', '24']],
])('of the order %j, taps on "%s" choose %j', async (order, taps, expected) => {
  const positions = ([dentures, implants, postCore]: string[]): ReworkPositions => ({
    dentures: words(dentures),
    implants: words(implants),
    postCore: words(postCore),
  })
  let chosen: ReworkPositions | undefined
  const root = document.createElement('div')
  createApp(ReworkTooth, {
    toothPosition: positions(order),
    'onUpdate:modelValue': (now: ReworkPositions) => (chosen = now),
  }).mount(root)
  for (const tap of words(taps)) {
    const mark = { i: 'isExplant', p: 'isPostCore' }[tap[2]] ?? 'selected'
    root.querySelector<HTMLElement>(`[data-tooth="${tap.slice(0, 2)}"][data-mark="${mark}"]`)!.click()
    await nextTick()
  }
  expect(chosen).toEqual(positions(expected))
})
