import { describe, expect, it, vi } from 'vitest'
import { getStorage, showToast } from '@/host'
import { addressText } from '@/domain/address'
import { formatAccessoryData, mergeSameAccessory } from '@/domain/denture/accessories'
import { analogText } from '@/domain/denture/analog'
import { confirmDeliveryFormat } from '@/domain/denture/confirmDelivery'
import { setDefaultColorType } from '@/domain/denture/defaultShadeGuide'
import { formatRetention } from '@/domain/denture/retention'
import { colorReset, colorSubmitFormat, getColorText, getColorType, oldColor } from '@/domain/denture/shadeText'
import { cycleJawPositionListFormat, getChildText, tayuBuckleTextFormart, teethJawText } from '@/domain/order/caseText'
import { formatFactoryData } from '@/domain/order/factory'
import { getGenderAvatarDefaults } from '@/domain/patient/avatar'
import { genderIcon } from '@/domain/patient/gender'
import { formatSuitType } from '@/domain/pay/couponScope'
import { remarkInvoiceTypeLabel } from '@/domain/pay/invoiceType'
import { formatMallOrderParams } from '@/domain/shop/mallOrder'
import { config } from '@/utils/config'
import { obsStyleUtils } from '@/utils/picture'

vi.mock('@/host', async (original) => ({ ...(await original<object>()), showToast: vi.fn() }))

describe('shades', () => {
  it.each([
    ['V29-2M2', 'V29-2M2'],
    ['V29-2M1/3M2', 'V29-颈:2M1/切:3M2'],
    ['V29-2M1/2M2/3M2', 'V29-颈:2M1/中:2M2/切:3M2'],
  ])('names the layers of %s and takes the names off again', (plain, named) => {
    expect(colorReset(plain)).toBe(named)
    expect(colorSubmitFormat({ 11: named })).toEqual({ 11: plain })
  })

  it('gives each position of stored products its shade', () => {
    const products = [
      { position: '11-12', color: 'V29-2M1/3M2', porcelainTeeth: [11] },
      { position: '21', color: { 21: 'Y20-A1' } },
      { position: '22', color: '' },
    ]
    expect(oldColor(products)).toBe(products)
    expect(products).toMatchObject([
      { positionColor: { 11: 'V29-颈:2M1/切:3M2', 12: 'V29-颈:2M1/切:3M2' }, porcelainTeeth: ['11'] },
      { positionColor: { 21: 'Y20-A1' } },
      { color: '' },
    ])
    expect(products[2]).not.toHaveProperty('positionColor')
    expect(oldColor(undefined)).toEqual([])
  })

  it('knows the guide', () => {
    const positionColor = { 11: 'Y20-A1' }
    expect([getColorType(positionColor), getColorType({})]).toEqual(['义获嘉 20色', ''])
    expect(getColorText('Y20-A1')).toBe('A1')
  })

  it('keeps the default guide', () => {
    expect(setDefaultColorType('')).toBe(false)
    expect(getStorage('defaultColorType')).toBeUndefined()
    setDefaultColorType('V29')
    expect(getStorage('defaultColorType')).toEqual({ value: 'V29', label: 'VITA 29色' })
    expect(showToast).toHaveBeenCalledExactlyOnceWith('"VITA 29色"比色板设置成功')
  })
})

it.each([
  [{ suitType: '2,1' }, '隐形正畸（非悦衡C3）、固定义齿'],
  [{ suitType: '1,11', suitSeries: '{"1":["悦衡C3","S"]}' }, '隐形正畸（悦衡C3、S）'],
  [{ suitType: '11' }, '隐形正畸（悦衡C3）'],
  [{ suitType: '2,11,1,98,99,', suitSeries: '' }, '隐形正畸（非悦衡C3）、隐形正畸（悦衡C3）、固定义齿、种植导板、99'],
  [{ suitType: null, suitSeries: '{"8":["甲"]}' }, '儿童早矫（甲）'],
  [{}, ''],
])('the coupon scope %o reads %s', (coupon, text) => {
  expect(formatSuitType(coupon, { 1: '正畸', 98: '种植导板' })).toBe(text)
})

it.each([
  [1, '专用'],
  ['1', '专用'],
  ['special', '专用'],
  ['other', '专用'],
  [0, '普通'],
  ['0', '普通'],
  ['ordinary', '普通'],
  ['', '普通'],
  [undefined, '普通'],
])('the invoice type %s is %s', (type, kind) => {
  expect(remarkInvoiceTypeLabel(type)).toContain(kind)
})

it.each([
  [16, '', 2, 'gender/boy16-30'],
  ['6', '', 1, 'gender/girl0_6'],
  [0, '', '0', 'gender/boy0_6'],
  [51, '', 1, 'gender/girl51'],
  ['', '1960-01-01', 0, 'gender/boy51'],
  [16, '', '', 'patient_avatar_deraut'],
  ['', '', 1, 'patient_avatar_deraut'],
])('at the age %s, born %s, of gender %s: the picture %s', (age, birth, gender, file) => {
  expect(getGenderAvatarDefaults(age, birth, gender)).toBe(`${config.appletImg}/static/${file}.png`)
})

it('tells where models are sent to', () => {
  const address = {
    name: '李',
    phone: '1',
    province: '浙江',
    city: '杭州',
    district: '滨江',
    address: '1号',
    cityCode: 'HZ',
  }
  const names = (factoryId: number, brand = '') => {
    const { factoryName, options } = formatFactoryData('S', factoryId, address, brand)
    return [factoryName, options?.length]
  }
  expect([names(12), names(7), names(12, 'vazu')]).toEqual([
    ['成都', 4],
    ['', 4],
    ['第三方', 4],
  ])
  expect(formatFactoryData('S', 1, address).options?.at(-1)).toEqual({
    label: '收件地址',
    text: '浙江杭州滨江1号',
  })
  expect(formatFactoryData('', 1, address)).toEqual({})
})

it('orders cart items with their add-ons and pictures by path', () => {
  const item = { cartId: 1, num: 2, price: 9.9, productId: 3, specId: 4, productName: '甲', specCode: 'c' }
  const productMakes = [{ makeId: 5, num: 1, amount: 2.5 }]
  expect(formatMallOrderParams([{ ...item, productMakes, image: `${config.imgUrl}a/b.png` }])).toEqual([
    { ...item, makeParams: [{ makeId: 5, num: 1, price: 2.5 }], image: 'a/b.png' },
  ])
})

it('merges accessories of one name', () => {
  expect(
    mergeSameAccessory([
      { name: '甲', num: 1 },
      { name: '乙', num: 1 },
      { name: '甲', num: '2' },
    ]),
  ).toEqual([
    { name: '甲', num: 3 },
    { name: '乙', num: 1 },
  ])
})

it.each([
  ['0', [], 1, 1],
  ['1', [], 1, 0],
  ['1', [{}], 1, 1],
  ['2', [], 6, 0],
  ['2:5', [], 7, 1],
  [3, [{}], 7, 0],
  [undefined, [{}], 7, 0],
])(
  'with preference %s, implants %o and a bridge of %d, photos are confirmed: %d',
  (answer, implants, length, expected) => {
    const form = { confirmDelivery: null }
    const bridge = { position: Array.from({ length }, (_, index) => 11 + index).join('-') }
    expect(confirmDeliveryFormat(form, { content: { 8: answer } }, '', [bridge], implants)).toBe(expected)
    expect(form.confirmDelivery).toBe(expected)
  },
)

it.each([
  [formatRetention('螺丝固位'), '螺丝固位（工厂粘冠）'],
  [formatRetention('粘接固位'), '粘接固位'],
  [
    formatAccessoryData('{"甲":2,"乙":1}'),
    [
      { label: '甲', num: 2 },
      { label: '乙', num: 1 },
    ],
  ],
  [formatAccessoryData(''), []],
  [teethJawText([11, '21']), '上颌'],
  [teethJawText([31, 21]), '下颌'],
  [teethJawText(['full']), ''],
  [
    getChildText(
      [2, 1],
      [
        { type: 1, text: '甲' },
        { type: 2, text: '乙' },
        { type: 3, text: '丙' },
      ],
    ),
    ' 甲 乙',
  ],
  [tayuBuckleTextFormart('甲；；乙'), ['甲', '', '乙']],
  [cycleJawPositionListFormat(1), '隐形平导装置'],
  [addressText({ id: 1, province: '浙江', city: '杭州', address: '1号' }), '浙江杭州1号'],
  [addressText({ province: '浙江' }), ''],
  [genderIcon(1), 'icon-nv'],
  [genderIcon(''), undefined],
  [analogText({ hasAnalog: true, analog: false }), '自寄基台'],
  [analogText({ implantType: '其他' }), '自寄基台'],
  [analogText({ implantType: '甲' }), '-'],
  [obsStyleUtils('a.png'), 'a.png?x-image-process=style/tayu100'],
  [obsStyleUtils('a.png?v=1'), 'a.png?v=1&x-image-process=style/tayu100'],
  [obsStyleUtils('a.png?x-image-process=b'), 'a.png?x-image-process=b'],
  [obsStyleUtils(null), ''],
])('gives %o', (result, expected) => {
  expect(result).toEqual(expected)
})
