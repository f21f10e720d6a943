import { expect, it } from 'vitest'
import { applianceTotal } from '@/domain/appliance'
import { readRequirement } from '@/domain/denture/requirement'
import { type RowLine, crownLines, postCoreLines, tryInLines } from '@/domain/denture/rowLines'
import { piecesTotal } from '@/domain/pieces'
import type { DesignGroup } from '@/domain/records/image'
import type { CrownRow, PostCoreRow } from '@/domain/records/requirement'
import { restorationLines } from '@/routes/components/confirmOrder/cards/restorationLines'

const bridge: CrownRow = {
  ...{ position: '13-12-11', texture: '臻瓷', textureType: '氧化锆全瓷冠', count: 3 },
  color: { 13: 'V29-2M1/3M2', 12: 'V29-2M1/3M2', 11: 'V29-1M1' },
  ...{ price: 205, implantAddPrice: 100, porcelainCost: 50, specification: '咬合：正常' },
  ...{ hasPorcelain: true, porcelainTeeth: [11, 13], hasOpaque: true, opaqueTeeth: [12] },
  ...{ tryIn: false, implantTeeth: [12] },
}

const post: PostCoreRow = {
  ...{ position: '21', texture: '锆', textureType: '纤维桩核', color: null, count: 1, specification: '' },
  ...{ price: 80, hasPorcelain: false, porcelainTeeth: [], porcelainCost: 50, isHandle: false },
}

/** Shown lines; amounts in cents. */
const read = (lines: RowLine[]) =>
  lines.flatMap(({ label, text, amount }) => {
    const value = amount ?? [text ?? []].flat().filter(Boolean).join('，')
    return value === '' ? [] : `${label}${value}`
  })

it('tells what each row of a fixed denture is made of and costs', () => {
  const { implants, markUp } = readRequirement(
    '{"implants":[{"position":"12"}],"markUp":{"markUpNum":2,"percentage":10}}',
  )
  expect(read(crownLines(bridge, markUp, implants))).toEqual([
    '牙位：13-12-11',
    '材料：臻瓷(氧化锆全瓷冠)',
    '牙色：VITA 29色，13：颈:2M1/切:3M2，12：颈:2M1/切:3M2，11：1M1',
    '设计要求：咬合：正常',
    '数量：3',
    '上瓷牙位：13、11',
    '上瓷费用：10000',
    '遮色牙位：12',
    '材料费用：78800',
    '总价：88800',
  ])
  // No surcharge for a long bridge that is only tried in; an old shade without its guide.
  expect(read(tryInLines({ ...bridge, color: 'A2' as never })).slice(2)).toEqual([
    '牙色：13：A2，12：A2，11：A2',
    '设计要求：咬合：正常',
    '数量：3',
    '总价：61500',
  ])
})

it.each<[Partial<PostCoreRow>, string[]]>([
  [{}, ['手柄：不需要', '数量：1', '材料费用：8000', '总价：8000']],
  [{ textureType: '桩核一体冠' }, ['数量：1', '材料费用：8000', '总价：8000']],
  [
    { textureType: '桩核一体冠', hasPorcelain: true, porcelainTeeth: ['21', '22'] },
    ['是否上瓷：上瓷', '数量：1', '上瓷费用：5000', '材料费用：8000', '总价：13000'],
  ],
  [{ textureType: '桩核一体冠', hasPorcelain: true }, ['是否上瓷：不上瓷', '数量：1', '材料费用：8000', '总价：8000']],
])('a post-core with %j reads %j', (more, lines) => {
  expect(read(postCoreLines({ ...post, ...more })).slice(2)).toEqual(lines)
})

const support = { type: '支架', specification: '钴铬合金', model: '标准' }
const restoration = (more: object): DesignGroup => ({ missingWithRepair: [14, 15], abutmentTooth: [], ...more })
const whole = (type: number) => ({ type, snapring: { 13: '三臂', 16: '', 24: '圈形', 26: '对半' } })

it.each<[object, string[]]>([
  [{ missingColor: { 14: 'A2', 15: 'A3' } }, []],
  [{ missingColor: { 14: 'B1', 15: 'A3' } }, ['牙色*1']],
  [{ teethColor: 'A1', material: { support: { ...support, productType: 1 } } }, ['支架-钴铬合金*1', '牙色 A1']],
  [
    {
      material: {
        support,
        artificialTooth: { brand: '甲牌', type: '树脂' },
        otherAccessory: [{ product: '网', num: 2 }],
      },
    },
    ['支架-钴铬合金-标准*1', '甲牌-树脂*2', '网*2'],
  ],
  [{ snapringDesign: { 13: { type: 5 }, 16: { type: 3 }, 26: { type: 5 } } }, ['铸造*1', '隐形*2']],
  [{ snapringDesign: whole(5) }, ['隐形*3']],
  [{ snapringDesign: whole(0) }, ['无卡环']],
])('a restoration with %j reads %j', (more, lines) => {
  expect(restorationLines(restoration(more), { 0: '无卡环', 3: '铸造', 5: '隐形' })).toEqual(lines)
})

it('counts accessories and pieces to the cent', () => {
  const accessoryList = [
    { name: '弹簧', price: 30, num: 2 },
    { name: '唇弓', price: 15.5, num: 1 },
  ]
  expect(applianceTotal({ price: 200, accessoryList })).toBe(27550)
  expect([piecesTotal(120, 3), piecesTotal(88.5, { upSteps: 1, downSteps: 1 }), piecesTotal(150)]).toEqual([
    36000, 17700, 0,
  ])
})
