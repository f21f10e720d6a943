import { expect, it } from 'vitest'
import { codeDigits, phoneDigits } from '@/utils/digits'

it.each([
  [phoneDigits, '+86 138 0000 1111', '13800001111'],
  [phoneDigits, '0086-13800001111', '13800001111'],
  [phoneDigits, '86138', '86138'],
  [phoneDigits, '138000011112', '13800001111'],
  [codeDigits, '123 4567', '123456'],
])('%o keeps of %s: %s', (keep, typed, kept) => {
  expect(keep(typed)).toBe(kept)
})
