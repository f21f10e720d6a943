import { expect, it } from 'vitest'
import { PWD_FLAG } from '@/common/signIn/passwordRule'

it.each([
  ['Abcdefg1', true],
  ['ABCD_123', true],
  ['abcd_123', true],
  ['Abcdefg_', true],
  ['密码abcd12', true],
  ['Ab1_'.repeat(5), true],
  ['abcdef12', false],
  ['ABCDEF12', false],
  ['ABCDefgh', false],
  ['abcdefg_', false],
  ['ABCDEFG_', false],
  ['1234567_', false],
  ['Ab1_xyz', false],
  ['Ab1_'.repeat(5) + 'x', false],
  ['Abc 1234', false],
  ['Abcd1234\n', false],
])('the password %j: %s', (password, passes) => {
  expect(PWD_FLAG.test(password)).toBe(passes)
})
