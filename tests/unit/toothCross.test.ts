import { expect, it } from 'vitest'
import { toothCross } from '@/domain/teeth/toothCross'

/** Quadrants as they are drawn, joined teeth with a line between them. */
const drawn = (entries: string[]) =>
  toothCross(entries).map((teeth) => teeth.map(({ digit, linked }) => digit + (linked ? '-' : ' ')).join(''))

it.each([
  [
    ['11-12-13', '21'],
    ['3-2-1 ', '1 ', '', ''],
  ],
  [['11-21'], ['1-', '1 ', '', '']],
  [
    ['42-41-31-32', '47', '36-37'],
    ['', '', '7 2-1-', '1-2 6-7 '],
  ],
  // Milk teeth have no place in the cross.
  [
    ['55', '16'],
    ['6 ', '', '', ''],
  ],
])('%j stand in the cross as %j', (entries, quadrants) => expect(drawn(entries)).toEqual(quadrants))
