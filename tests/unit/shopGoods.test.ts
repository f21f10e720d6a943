import { describe, expect, it, test } from 'vitest'
import { type CheckoutLine, lineAmount, mergeLines, withNum } from '@/domain/shop/checkoutLine'
import type { OfferedService, Spec } from '@/domain/shop/goods'
import { cardOf, dealColumns } from '@/domain/shop/recommended'
import { type CheckedLine, readStockAnswer } from '@/domain/shop/stockAnswer'
import { mediaList } from '@/routes/shoppingMall/goods/mediaList'
import { useSpecChoice } from '@/routes/shoppingMall/goods/useSpecChoice'
import { config } from '@/utils/config'

describe('the wall', () => {
  const goods = (productName: string, more = {}) =>
    cardOf({ type: 1, productId: 1, product: { productName, image: 'a.png;b.png', memberPrice: 5, ...more } }, true)
  const sides = (cards: ReturnType<typeof goods>[], top?: number) =>
    dealColumns(cards, top).map((column) => column.map(({ name }) => name).join(' '))

  it.each([
    ['nothing', [], 0, ['', '']],
    ['equal cards', ['甲', '乙'], 0, ['甲', '乙']],
    ['banners above the left column', ['甲', '乙'], 496, ['乙', '甲']],
    [
      'a name of 12 letters, which takes two lines',
      ['一二三四五六七八九十一二', '乙', '丙'],
      0,
      ['一二三四五六七八九十一二', '乙 丙'],
    ],
    ['a name of 11 letters', ['一二三四五六七八九十一', '乙', '丙'], 0, ['一二三四五六七八九十一 丙', '乙']],
  ])('deals %s', (_, names, top, expected) => {
    expect(
      sides(
        names.map((name) => goods(name)),
        top,
      ),
    ).toEqual(expected)
  })

  it('names the first picture, and prices only what is sold', () => {
    expect(goods('甲', { memberPrice: 0, marketPrice: 8 })).toMatchObject({
      ...{ cover: `${config.imgUrl}a.png`, price: 0, unit: '￥', oldPrice: '8.00' },
    })
    const product = { productName: '冠', productPics: 'https://x.cn/c.png', memberPrice: 5 }
    const card = cardOf({ type: 2, productId: 1, brandProduct: product }, true)
    expect([card.cover, card.unit]).toEqual(['https://x.cn/c.png', undefined])
  })
})

const line = (num: number, services: [number, number, number?][] = [], more = {}): CheckoutLine => ({
  ...{ productId: 1, specId: 1, productName: '甲', price: 12.5, num },
  productMakes: services.map(([makeId, times, chargeType = 0]) => ({ makeId, amount: 3, num: times, chargeType })),
  ...more,
})

describe('goods on their way to the checkout', () => {
  it.each([
    ['a service for each piece', line(4, [[7, 4]]), 6200],
    ['a service for all', line(4, [[7, 1, 1]]), 5300],
    ['a price that binary fractions miss', line(100, [], { price: 4.35 }), 43_500],
  ])('cost as much as they are, with %s', (_, one, cents) => expect(lineAmount(one)).toBe(cents))

  it('become one line for one specification, and cost the same', () => {
    const lines = [line(2, [[7, 2]]), line(1, [], { specId: 2 }), line(3, [[7, 3]]), line(1, [], { productId: '1' })]
    const merged = mergeLines(lines)
    expect(merged.map(({ num }) => num)).toEqual([6, 1])
    const sum = (all: CheckoutLine[]) => all.reduce((total, one) => total + lineAmount(one), 0)
    expect(sum(merged)).toBe(sum(lines))
    expect(
      lineAmount(
        withNum(
          line(5, [
            [7, 5],
            [8, 1, 1],
          ]),
          3,
        ),
      ),
    ).toBe(3750 + 900 + 300)
  })

  it('are proposed as far as they can be ordered', () => {
    const asked = (num: number, usableStock: number, doorsill = 0): CheckedLine => ({
      ...{ productId: 1, productName: '甲', price: 1, num, usableStock, shelfStatus: true },
      productPayMakes: [{ makeId: 7, amount: 1, num, doorsill }],
    })
    const { able, fewer, unable } = readStockAnswer({
      useDetails: [asked(4, 50, 10)],
      details: [asked(5, 3), asked(5, 3, 4), asked(5, 0)],
      doorsillDetails: [asked(2, 50, 4)],
    })
    expect([able, fewer, unable].map((lines) => lines.map(({ num }) => num))).toEqual([[4], [3], [3, 0, 2]])
  })
})

describe('the choice of specifications', () => {
  const service = (id: number, isActive = false): OfferedService => ({ id, amount: 1, chargeType: 0, isActive })
  const spec = (id: number, more: Partial<Spec> = {}): Spec => ({ id, memberPrice: 10, usableStock: 7, ...more })
  const match = { matchId: 1, productId: 5, specId: 51, productName: '乙', memberPrice: 2, usableStock: 9 }
  const choose = (...productSpecs: Spec[]) => {
    const choice = useSpecChoice()
    choice.start({ productName: '甲', productSpecs }, 1)
    return choice
  }

  test('services keep to their number, and go with the last piece', () => {
    const choice = choose(
      spec(1, { makeNum: 2, productMakes: [service(1, true), service(2), service(3)], productMatchs: [match] }),
      spec(2),
    )
    const [one] = choice.specs.value
    choice.setNum(one, 2)
    for (const make of one.productMakes!) choice.toggleService(one, make)
    expect(one.services).toEqual([1, 2])
    one.matches[0].num = 3
    choice.chooseMatch(one.matches[0])
    expect(choice.count.value).toBe(5)

    choice.setNum(one, 0)
    expect([one.services, one.matches[0].num, choice.shown.value === one]).toEqual([[1], 0, true])
  })

  test('goods chosen under two specifications are one line', () => {
    const choice = choose(spec(1, { productMatchs: [match] }), spec(2, { productMatchs: [match] }))
    for (const one of choice.specs.value) {
      choice.setNum(one, 1)
      one.matches[0].num = 2
    }
    const lines = choice.lines(1, { productName: '甲' })
    expect(lines.map(({ specId, num }) => [specId, num])).toEqual([
      [1, 1],
      [51, 4],
      [2, 1],
    ])
  })

  test('the only specification is ordered once, one without stock not counted', () => {
    expect(choose(spec(1)).count.value).toBe(1)
    expect(choose(spec(1, { isRestriction: 1, maxOrderNum: 0 })).count.value).toBe(0)
  })
})

test('a video leads the pictures', () => {
  const goods = { productName: '甲', images: ['1', '2', '3'], videos: [] }
  const list = mediaList(goods, { id: 1, memberPrice: 1, usableStock: 1, images: ['4', '5'], videos: ['v.mp4'] })
  expect(list.map(({ type, url }) => [type, url.at(-1)])).toEqual([
    ['video', '2'],
    ...['1', '2', '3', '4', '5'].map((name) => ['image', name]),
  ])
  expect(list[0].videoUrl).toBe(`${config.videoServer}/v.mp4`)
})
