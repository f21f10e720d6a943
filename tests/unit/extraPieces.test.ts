import { expect, test } from 'vitest'
import {
  type Piece,
  type Pieces,
  fromStep,
  newPieces,
  orderedPieces,
  piecesFault,
  toStep,
} from '@/routes/order/invisiblePages/create/extraPieces'

const bothJaws = newPieces({ upTotalSteps: 40, downTotalSteps: 40 })
const lowerJaw = newPieces({ upTotalSteps: -1, downTotalSteps: 40 })

test('the ends of a range follow each other, and an emptied one stays empty', () => {
  const none: Piece = { off: true }
  const one = fromStep(none, 5)
  expect(one).toEqual({ first: 5, last: 5, off: false })
  expect(toStep(one, 9)).toEqual({ first: 5, last: 9, off: false })
  expect(fromStep({ first: 5, last: 9, off: false }, 7)).toEqual({ first: 7, last: 9, off: false })
  expect(toStep(none, 3)).toEqual({ first: 0, last: 3, off: false })
  expect(toStep(one, undefined)).toEqual({ first: 5, last: undefined, off: false })
})

const on = { off: false }
const cases: [string, Pieces, string, string | undefined][] = [
  ['nothing is made', bothJaws, '极光版', '附加生产至少选择一项下单'],
  ['no step is named', { ...bothJaws, activeUp: on }, 'TEEN版', '生产项不能全为空'],
  ['no step of the only jaw is named', lowerJaw, 'TEEN版', '生产项不能全为空'],
  [
    'a soft aligner lacks an end',
    { ...bothJaws, activeADown: { ...on, first: 3 } },
    '极光版',
    '下颌矫治器-A/软膜缺少步数',
  ],
  [
    'a hard aligner lacks an end',
    { ...bothJaws, activeDown: { ...on, last: 3 } },
    '极光版',
    '下颌矫治器-B/硬膜缺少步数',
  ],
  ['an aligner lacks an end', { ...bothJaws, activeUp: { ...on, first: 0 } }, 'TEEN版', '上颌矫治器缺少步数'],
  ['one template of step 0', { ...bothJaws, templateUp: { ...on, first: 0 } }, 'TEEN版', undefined],
]

test.each(cases)('%s', (_, pieces, series, fault) => {
  expect(piecesFault(pieces, series)).toBe(fault)
})

test('what is not made goes out as an empty text, in the order in which the laboratory reads it', () => {
  const pieces = { ...lowerJaw, activeDown: { ...on, first: 0, last: 4 }, retainerDown: { ...on, first: 20 } }
  expect(JSON.stringify(orderedPieces(pieces))).toBe(
    '{"activeDown":{"stepStart":0,"stepEnd":4},"activeUp":{"stepStart":"","stepEnd":""},' +
      '"activeADown":{"stepStart":"","stepEnd":""},"activeAUp":{"stepStart":"","stepEnd":""},' +
      '"templateUp":"","templateDown":"","retainerUp":"","retainerDown":20}',
  )
})
