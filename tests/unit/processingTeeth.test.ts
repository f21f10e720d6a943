import { describe, expect, it } from 'vitest'
import { newCrown, newImplant, newPostCore } from '@/domain/denture/processingOrder/newRows'
import { type OrderedProduct, isSameProduct } from '@/domain/denture/processingOrder/rows'
import { confirmed } from '@/domain/denture/processingOrder/teeth/changes'
import type { Conflict, Placing } from '@/domain/denture/processingOrder/teeth/conflicts'
import { forbiddenSingles, tapLink, tapTooth } from '@/domain/denture/processingOrder/teeth/taps'
import type { CrownProduct } from '@/domain/records/brand'

const ANYWHERE = { single: { singleLimit: [1, 2] }, conjoined: { conjoinedLimit: [0], bothNum: 3 } }
const FRONT_BRIDGES = { conjoinedLimit: [1], frontNum: 4 }

const crown = (products: string, enableType: number[], limits: CrownProduct['limits'] = ANYWHERE) =>
  newCrown({ series: '经典版', texture: '高透', products, enableType, limits, hasPorcelain: true }, '')

const PRODUCTS: Record<string, OrderedProduct> = {
  crown: crown('全瓷冠', [1]),
  other: crown('玻璃陶瓷冠', [1]),
  single: crown('单颗冠', [1], { single: { singleLimit: [1, 2] } }),
  front: crown('前牙冠', [1], { single: { singleLimit: [1] } }),
  frontBridge: crown('前牙桥', [1], { single: { singleLimit: [1, 2] }, conjoined: FRONT_BRIDGES }),
  bridge: crown('桥', [1], { conjoined: { conjoinedLimit: [0], bothNum: 3 } }),
  onImplant: crown('种植冠', [2]),
  zirconia: crown('氧化锆冠', [1]),
  implant: newImplant({ type: '原厂', system: '示例系统' }),
  post: newPostCore({ material: '纤维', product: '纤维桩' }),
  onePiece: newPostCore({ material: '金属', product: '桩核一体冠' }),
}

const nameOf = (row: OrderedProduct) => Object.keys(PRODUCTS).find((name) => isSameProduct(PRODUCTS[name], row))

/** "crown 13-12, post 14": the first one is put on its teeth; "crown" alone has none yet. */
const read = (text: string): OrderedProduct[] =>
  text.split(', ').map((item, index) => {
    const [name, position = ''] = item.split(' ')
    return { ...PRODUCTS[name], uid: `${index}`, position }
  })
const write = (rows: OrderedProduct[]) => rows.map((row) => `${nameOf(row)} ${row.position}`.trim()).join(', ')

const placingOf = (text: string, offered = Object.values(PRODUCTS)): Placing => {
  const rows = read(text)
  return { product: rows[0], rows, offered }
}

/** "13 12 13=": taps on two teeth, and on the link from 13 to the next one. Ends with the first that is refused. */
function tapAll(placing: Placing, taps: string) {
  for (const tap of taps.split(' ')) {
    const outcome = tap.endsWith('=') ? tapLink(placing, tap.slice(0, 2)) : tapTooth(placing, tap)
    if (!outcome.rows) return { ...placing, ...outcome, rows: placing.rows }
    placing = { ...placing, rows: outcome.rows }
  }
  return placing
}

describe('a product on its teeth', () => {
  it.each([
    ['crown', '13 12 11', 'crown 13, crown 12, crown 11'],
    ['crown', '13 12 11 13= 12=', 'crown 13-12-11'],
    ['crown', '22 11 21 21= 11=', 'crown 11-21-22'],
    ['crown', '31 42 41 41= 42=', 'crown 42-41-31'],
    ['crown 11-12', '13 13=', 'crown 13-12-11'],
    ['crown 13-12-11', '12', 'crown 13, crown 11'],
    ['crown 13-12-11', '12=', 'crown 13-12, crown 11'],
    ['crown 13-12-11, other', '13', 'crown 12-11, other'],
    ['crown 36', '36 37', 'crown 37'],
    ['crown 36, other', '36', 'other'],
    ['crown', '36 36', 'crown'],
    ['frontBridge', '36', 'frontBridge 36'],
    ['implant', '36 37 36', 'implant 37'],
    ['implant', '36 37 36 37', 'implant'],
    ['crown, crown', '36 37 36', 'crown, crown 37'],
    ['implant, onImplant 35-36', '36', 'implant 36, onImplant 35-36'],
    ['implant, post 36', '36', 'implant, post 36'],
    ['post, implant 36', '36', 'post, implant 36'],
    ['post, zirconia 36', '36', 'post 36, zirconia 36'],
  ])('%s, after taps on %s: %s', (before, taps, after) => {
    const placing = placingOf(before)
    expect(write(confirmed(tapAll(placing, taps), placing.rows))).toBe(after)
  })

  it.each([
    ['crown 13-12-11', '21 11=', '此产品最多连冠上限3颗以内', 'crown 13-12-11, crown 21'],
    ['single', '11 12 12=', '此产品限制单冠', 'single 11, single 12'],
    ['front', '16', '当前产品仅支持前牙', 'front'],
    ['front, implant 36', '36', '当前产品仅支持前牙', 'front, implant 36'],
    ['frontBridge', '36 35 35=', '此产品最多仅前牙连冠上限4颗以内', 'frontBridge 36, frontBridge 35'],
    ['single, other 11-12', '11', '当前产品不支持连冠', 'single, other 11-12'],
    ['crown, other 14-13-12-11', '12', '当前产品支持连冠上限3颗', 'crown, other 14-13-12-11'],
  ])('%s refuses taps on %s: %s', (before, taps, refusal, after) => {
    const end = tapAll(placingOf(before), taps)
    expect(end).toMatchObject({ refusal })
    expect(write(end.rows)).toBe(after)
  })

  it('names the single teeth of a product that is made for bridges alone', () => {
    expect(forbiddenSingles(tapAll(placingOf('bridge, other 11'), '36 46 34 33 33='))).toEqual(['36', '46'])
    expect(forbiddenSingles(tapAll(placingOf('bridge'), '36 35 35='))).toEqual([])
  })

  it('keeps for each tooth what was chosen for it', () => {
    const [first, second] = read('onImplant 36, onImplant 35')
    const implantFor = (position: string) => ({ ...newImplant({ system: `系统${position}` }), position })
    const rows = [
      { ...first, positionColor: { 36: 'A1' }, porcelainTeeth: ['36'], implantChild: [implantFor('36')] },
      { ...second, positionColor: { 35: 'A2' }, porcelainTeeth: [], implantChild: [implantFor('35')] },
    ] as OrderedProduct[]
    const placing = { product: rows[0], rows, offered: [] }
    const [bridge] = tapAll(placing, '35=').rows
    expect(bridge).toMatchObject({
      position: '35-36',
      positionColor: { 35: 'A2', 36: 'A1' },
      porcelainTeeth: ['36'],
      implantChild: [{ position: '35' }, { position: '36' }],
    })
    expect(tapAll(placing, '35= 36').rows).toMatchObject([
      { position: '35', positionColor: { 35: 'A2' }, porcelainTeeth: [], implantChild: [{ implantSystem: '系统35' }] },
    ])
  })
})

/** Each way out of a conflict, with what the order then holds; "-" where it isn't possible. */
function waysOut(conflict: Conflict | undefined): string[] {
  if (!conflict) return []
  const choices = 'choices' in conflict ? conflict.choices : [{ rows: conflict.instead }, ...conflict.recommended]
  return choices.map(({ rows }) => (rows ? write(rows) : '-'))
}

describe('two products on one tooth', () => {
  it.each([
    ['crown, other 11', '11', ['crown, other 11', 'crown 11']],
    ['crown 21, other 12-11', '11', ['crown 21, other 12-11', 'crown 21, crown 12-11']],
    ['crown, onImplant 36, implant 36', '36', ['crown, onImplant 36, implant 36', 'crown 36']],
    ['zirconia, other 11, post 11', '11', ['zirconia, other 11, post 11', 'zirconia 11, post 11']],
    ['crown 11, other 12', '12=', ['crown 12-11', 'other 12-11']],
    ['crown 11, single 12', '12=', ['crown 12-11', '-']],
    ['crown 11, onImplant 12, implant 12', '12=', ['-', 'onImplant 12-11, implant 12']],
    ['crown, implant 36', '36', ['crown 36', 'onImplant 36, implant 36']],
    ['crown 11, implant 36', '36', ['crown 11, crown 36', 'crown 11, implant 36, onImplant 36']],
    ['crown, post 11', '11', ['crown 11', 'zirconia 11, post 11']],
    ['zirconia, onePiece 11', '11', ['zirconia 11']],
    ['implant 26, crown 36-37', '36', ['-', 'implant 26, onImplant 36-37, implant 36']],
    ['post, crown 11', '11', ['-', 'post 11, zirconia 11']],
    ['onePiece, zirconia 11', '11', ['-']],
  ])('%s, tap on %s: %j', (before, tap, ways) => {
    const end = tapAll(placingOf(before), tap)
    expect(waysOut('conflict' in end ? (end.conflict as Conflict) : undefined)).toEqual(ways)
  })

  it('recommends nothing that was not offered', () => {
    const end = tapTooth(placingOf('crown, implant 36', []), '36')
    expect(waysOut(end.conflict)).toEqual(['crown 36'])
  })
})
