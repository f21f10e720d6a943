import { expect, it } from 'vitest'
import { accountText, codeDigits, decimalOf, phoneDigits } from '@/utils/digits'

it.each([
  [phoneDigits, '+86 138 0000 1111', '13800001111'],
  [phoneDigits, '0086-13800001111', '13800001111'],
  [phoneDigits, '8613800001', '8613800001'],
  [phoneDigits, '861380000111', '861380000111'],
  [phoneDigits, '138000011112', '13800001111'],
  [accountText, '+86 138 0000 1111', '13800001111'],
  [accountText, 'drwang01', 'drwang01'],
  [accountText, '138000011112', '138000011112'],
  [codeDigits, '123 4567', '123456'],
  [codeDigits, '１３８', '138'],
  [decimalOf, '10。5', '10.5'],
  [decimalOf, '-１．5.3', '-1.5'],
  [decimalOf, '￥-', '-'],
])('%o keeps of %s: %s', (keep, typed, kept) => {
  expect(keep(typed)).toBe(kept)
})
