import { expect, test } from 'vitest'
import { addressLines } from '@/routes/components/makePoster/posterPicture'

test.each([
  [0, [0]],
  [18, [18]],
  [19, [18, 1]],
  [60, [18, 23, 19]],
])("an address of %i signs leaves room for the clinic's logo in its first line", (length, lines) => {
  const address = Array.from({ length }, (_, index) => index % 10).join('')
  const wrapped = addressLines(address, (text) => text.length * 12)
  expect(wrapped.map((line) => line.length)).toEqual(lines)
  expect(wrapped.join('')).toBe(address)
})
