import { expect, it, vi } from 'vitest'
import { faultOf, maskAccount, readQualification, tidy } from '@/routes/components/invoiceQualification/qualification'

vi.hoisted(() => vi.stubEnv('VITE_IMAGE_HOST', 'https://images.example'))

const form = {
  name: '测试口腔',
  taxNo: '91AB12',
  address: '测试路8号',
  telephone: '0571-88888888',
  bank: '测试银行',
  account: '6222000011112222',
}

it.each([
  [{ ...form, taxNo: '' }, '请填写纳税人识别码'],
  [{ ...form, address: '路'.repeat(101), bank: '' }, '请按要求填写注册地址'],
  [form, undefined],
])('names the first faulty field: %#', (typed, fault) => {
  expect(faultOf(typed)).toBe(fault)
})

it('keeps of what is typed only what belongs there', () => {
  const typed = { ...form, name: ' 测试口腔 ', telephone: `  ${'1'.repeat(25)}`, account: `a ${'2'.repeat(31)}` }
  expect(tidy(typed)).toEqual({ ...form, telephone: '1'.repeat(20), account: '2'.repeat(30) })
})

it.each([
  [2, {}, 2],
  [{ status: '2' }, {}, 2],
  [1, { status: 0 }, 0],
  [5, {}, -1],
  [null, {}, -1],
])('reads the state of the audit from %o and %o', (state, known, status) => {
  expect(readQualification({}, state, known).status).toBe(status)
})

it('sends photos back as they came, below the image host without it', () => {
  const photos = 'a/1.jpg,https://images.example/upload/a/2.jpg,https://other.example/3.jpg'
  expect(readQualification({}, 0, { photos }).photos).toBe('a/1.jpg,a/2.jpg,https://other.example/3.jpg')
  const images = [{ path: 'a/1.jpg', url: 'https://images.example/upload/a/1.jpg' }, { base64: 'QUJD' }, {}]
  expect(readQualification({}, 0, { photos: '', images }).photos).toBe('a/1.jpg,QUJD')
})

it.each([
  ['1234567', '1234567'],
  ['12345678', '123 **** 5678'],
  ['6222000011112222', '622 **** **** **** 2222'],
])('hides the middle of account %s', (account, shown) => {
  expect(maskAccount(account)).toBe(shown)
})
