import { expect, test } from 'vitest'
import { genderText, maskPhone, readAccount } from '@/routes/components/accountSetting/personalData'
import { faultOf } from '@/routes/components/modifypass/password'
import { placementsOf } from '@/routes/components/uni-img-cropper/placement'

test.each([
  ['13812345678', '138****5678'],
  ['1234567', '123****4567'],
  ['+8613812345678', '+8613812345678'],
  ['123456', '123456'],
  [undefined, ''],
])('phone number %s', (phone, shown) => expect(maskPhone(phone)).toBe(shown))

test.each([
  [0, '男'],
  [1, '女'],
  [2, '男'],
  [3, '-'],
  [undefined, ''],
])('gender %s', (gender, shown) => expect(genderText(readAccount({ gender }).gender)).toBe(shown))

test.each([
  ['', 'Abcdefg1', 'Abcdefg1', '请输入原始密码'],
  ['abc', 'abc', '', '旧密码不能与新密码相同'],
  ['Abc12345', '', '', '新密码由8-20位包含数字、大小写字母、特殊字符中的至少3种组成'],
  ['Abc12345', 'Abcdefg1', '', '新密码与确认密码不一致'],
  ['Abc12345', 'Abcdefg1', 'Abcdefg1', undefined],
])('password "%s" to "%s", again "%s"', (oldPass, pass, checkPass, fault) =>
  expect(faultOf({ oldPass, pass, checkPass })).toBe(fault),
)

test('however a picture is moved and zoomed, it fills the crop square', () => {
  const [side, picture] = [200, { width: 300, height: 900 }]
  const ways = placementsOf(picture, { width: 375, height: 700 }, side)
  const away = { x: 5000, y: -5000 }
  const small = ways.zoomed(ways.start, 0.01, { x: 0, y: 0 })
  for (const { x, y, scale } of [ways.start, small, ways.moved(small, away), ways.zoomed(ways.start, 100, away)]) {
    expect(Math.max(x, y)).toBeLessThanOrEqual(0)
    expect(x + picture.width * scale).toBeGreaterThanOrEqual(side - 1e-9)
    expect(y + picture.height * scale).toBeGreaterThanOrEqual(side - 1e-9)
  }
  expect(ways.zoomed(ways.start, 100, away).scale).toBeCloseTo(ways.start.scale * 2.5)
})
