import { describe, expect, it } from 'vitest'
import { formatProduceRemark } from '@/domain/order/caseText'
import { getPayType } from '@/domain/pay/payText'
import { snapringTypeAbbr } from '@/domain/removable/snapringText'
import { getLastIndex } from '@/domain/teeth/toothRow'
import { splitImages } from '@/utils/imageList'
import { sliceNumber } from '@/utils/money'
import { buildUrl } from '@/utils/query'
import * as values from '@/utils/values'

const { deepClone, splitText } = values

describe('values', () => {
  it.each([
    ['isEmpty', [null, undefined, '', 'null', 'undefined'], [0, false, ' ', [], {}]],
    ['objIsEmpty', [{}], [[], 0, '', null, { a: 1 }]],
    ['isPhoneNumber', ['13800000000', '19900000000'], ['12800000000', '1380000000', '138000000000', ' 13800000000']],
  ] as const)('%s', (name, yes, no) => {
    const test = values[name] as (value: unknown) => boolean
    expect(yes.map(test)).toEqual(yes.map(() => true))
    expect(no.map(test)).toEqual(no.map(() => false))
  })

  it.each([
    ['', 0, '00'],
    [12.5, 12, '50'],
    ['0.07', 0, '07'],
    [1.15 * 100, 115, '00'],
    [1.005, 1, '01'],
    [0.999, 1, '00'],
  ])('shows the price %s as %i.%s', (value, integer, decimal) => {
    expect(sliceNumber(value)).toEqual({ integer, decimal })
  })

  it.each([
    [buildUrl('/a', {}), '/a'],
    [buildUrl('/a', { a: 1, b: undefined, c: '' }), '/a?a=1&c='],
    [splitText('a； b；；'), ['a', 'b']],
    [splitImages('', ',', 0), []],
    [getPayType({ payType: 5, balancePay: 1200, thirdPay: 350 }), '余额：12.00；支付宝：3.50'],
    [getPayType({ payType: 4 }), '余额支付'],
    [formatProduceRemark('A●扫描杆品牌：B●', 1), 'B'],
    [formatProduceRemark('A', 1), ''],
    [getLastIndex(9, 'top'), 3],
    [getLastIndex(0, 'bottom'), 4],
    [snapringTypeAbbr(3), '铸造'],
  ])('gives %o', (result, expected) => {
    expect(result).toEqual(expected)
  })

  it('copies deeply', () => {
    const value = { list: [{ a: 1 }], none: null }
    const copy = deepClone(value)
    copy.list[0].a = 2
    expect(value).toEqual({ list: [{ a: 1 }], none: null })
  })
})
