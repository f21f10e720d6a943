import { expect, it } from 'vitest'
import type { LabelRow } from '@/common/pay/LabelRows.vue'
import { orderedBraces, pieceRows } from '@/common/products/orderedPieces'
import { childText } from '@/domain/diagnosis/childText'
import { guideTeeth } from '@/domain/diagnosis/guideAnswers'
import { readTargetBite } from '@/domain/models/targetBite'
import type { Charge } from '@/domain/records/brand'
import type { DesignGroup, ImageRecord } from '@/domain/records/image'
import { priceLines } from '@/domain/removable/priceLines'
import { readRetainer } from '@/domain/retainerAnswers'
import { dentureSections } from '@/routes/order/detail/records/dentureSections'
import { earlierDesign, isEarlierDesign } from '@/routes/order/detail/records/earlierDesign'

/** Shown lines; amounts in cents. */
const read = (rows: LabelRow[] = []) =>
  rows.flatMap(({ label, text, amount }) => {
    const value = amount ?? [text ?? []].flat().join('，')
    return value === '' ? [] : `${label}${value}`
  })

const crown = (position: string) => ({ position, texture: '臻瓷', textureType: '全瓷冠', count: 1, price: 100 })
const implant = { position: '36', implantSystem: '甲牌', implantType: '骨水平', retention: '', hasAnalog: true }
const section = (record: ImageRecord, title: string, firstStage = true) =>
  dentureSections(record, firstStage).find((one) => one.title === title)

it('prices long bridges and implants with a deposit', () => {
  const record = {
    postSubs: false,
    produceRequirement: JSON.stringify({
      dentures: [crown('14-13-12-11'), crown('23-22-21')],
      implants: [{ ...implant, grindCost: 200 }],
      ...{ subsDeposit: 50, markUp: { markUpNum: 3, percentage: 10 } },
    }),
  }
  expect(section(record, '设计单详情')?.rows?.map((lines) => read(lines).at(-1))).toEqual([
    '总价：44000',
    '总价：30000',
  ])
  expect(read(section(record, '种植系统')?.rows?.[0]).at(-1)).toBe('总价：25000')
})

it('says by the stage who decides on a new design', () => {
  const record = { dentureProgramDecision: false }
  expect(section(record, '义齿设计方案')?.chosen).toEqual(['确认3D方案后再生产'])
  expect(section(record, '义齿设计方案', false)?.chosen).toEqual(['如需重新设计，我确认后再生产'])
  expect(dentureSections({}, true)).toEqual([])
})

it('lists what of a fixed denture is made again, also from older orders and without prices', () => {
  const post = { ...crown('15'), texture: '钴铬', textureType: '桩核', isHandle: true }
  const reworkPosition = JSON.stringify({ dentures: [crown('11')], implants: [implant], postCore: [post] })
  const titlesOf = (record: ImageRecord) => dentureSections(record, false).map(({ title }) => title)
  expect(titlesOf({ reworkPosition, reworkReason: '崩瓷●返工设计要求：加厚' })).toEqual([
    '返工原因',
    '返工设计要求',
    '返工牙冠',
    '种植系统',
    '桩核详情',
  ])
  expect(read(section({ reworkPosition }, '种植系统')?.rows?.[0]).slice(0, 2)).toEqual([
    '牙位：36',
    '植体品牌：甲牌(骨水平)',
  ])
  expect(read(section({ reworkPosition }, '桩核详情')?.rows?.[0])).toEqual(['牙位：15', '材料：钴铬(桩核)', '数量：1'])
  const older = { reworkPosition: JSON.stringify([crown('11')]) }
  expect(titlesOf(older)).toEqual(['返工牙冠'])
  expect(read(section(older, '返工牙冠')?.rows?.[0])).toEqual(['牙位：11', '材料：臻瓷(全瓷冠)', '数量：1'])
})

it('counts and prices braces by jaw', () => {
  const rowsOf = (row: object) => orderedBraces(JSON.stringify([row])).flatMap((one) => read(pieceRows(one, true)))
  expect(rowsOf({ price: 120, number: 3 })).toEqual(['上颌数量：x3', '数量：3', '单价/个：12000', '总价：36000'])
  expect(rowsOf({ price: 15.5, number: { upSteps: 0, downSteps: 2 } })).toEqual([
    '下颌数量：x2',
    '数量：2',
    '单价/个：1550',
    '总价：3100',
  ])
  expect(orderedBraces('[{"price"')).toEqual([])
})

it.each([
  ['均短于牙冠高度-龈上2mm;0.75mm', { edge: '均短于临床牙冠2mm', thickness: '0.75mm' }],
  ['均包裹牙龈2mm', { edge: '均包裹牙龈2mm', thickness: '1mm（推荐）' }],
  ['', {}],
])('reads the retainer "%s"', (stored, answers) => expect(readRetainer(stored)).toEqual(answers))

it('gives the teeth of a guide the stored statuses and no others', () => {
  const teeth = guideTeeth('{"missing":["28"],"noStick":["75"]}').flat()
  const withStatus = teeth.filter((tooth) => tooth.missingTooth || tooth.noStickTooth)
  expect(withStatus.map(({ fdi }) => fdi)).toEqual(['28', '75'])
})

it("tells what a child's finding was narrowed down to", () => {
  expect(childText('TMJAbnormal', 3, { openType: 3 })).toBe('开口型异常：闪电状')
  expect(childText('softTissueAbnormal', 4, { tonsil: null })).toBe('')
})

it.each([
  [{ scanOrderInfo_Target: '{"scanType":1,"scanPluginType":10}' }, [12]],
  [
    {
      imageInfoList: [
        { photoName: 'modelZip_Target', url: '' },
        { photoName: 'modelZip', url: '' },
      ],
    },
    [1],
  ],
  [{ scanOrderInfo_Target: '{' }, []],
])('finds how the target bite was supplied: %j', (record, kinds) => expect(readTargetBite(record).kinds).toEqual(kinds))

const charges: Charge[] = [
  { id: 4, project: '卡环设计', charge: '冷弯卡环', price: 40 },
  { id: 6, project: '缺失牙牙色选泽', charge: '特殊牙色', price: 30 },
]
const partial: DesignGroup = {
  missingWithRepair: [14, 15, 24],
  abutmentTooth: [13],
  missingColor: { 14: 'B1', 15: 'B1', 24: 'A2' },
  snapringDesign: { 13: { type: 4, snapring: '三臂卡', snapPrice: 50 }, 16: { type: 3 } },
  material: {
    support: { type: '支架', specification: '钴铬', model: 'M1', price: 500 },
    artificialTooth: { brand: '甲牌', type: '树脂' },
    otherAccessory: [{ id: 1, product: '加强网', price: 15, num: 2 }],
  },
}
const full: DesignGroup = {
  missingWithRepair: [],
  abutmentTooth: [],
  teethColor: '{"A1":7,"A2":7}',
  material: { support: { productType: 1 }, artificialTooth: { brand: '甲牌', type: '树脂', price: 12 } },
}

it.each([
  ['partial denture', partial, ['13：(冷弯)三臂卡 4000', '支架-钴铬-M1 50000', '14、15-B1 3000x2', '加强网 1500x2']],
  ['full denture', full, ['甲牌-树脂*14 1200x14', '牙色：A1*7、A2*7 3000x7']],
  ['full denture in a free shade', { ...full, teethColor: 'A2' }, ['甲牌-树脂*14 1200x14']],
])('itemises a %s', (_, group, lines) =>
  expect(priceLines(group, charges).map(({ text, price, num }) => `${text} ${price}${num ? `x${num}` : ''}`)).toEqual(
    lines,
  ),
)

it('tells restorations apart by colour where there is no drawing', () => {
  const one = (tooth: number): DesignGroup => ({ missingWithRepair: [tooth], abutmentTooth: [tooth + 1] })
  const record: ImageRecord = {
    upRestoreDesignGroup: [one(11), one(13), one(15), one(17)],
    ...{ allMissingTooth: [13, 17, 21, 36], allAbutmentTooth: [14] },
  }
  const [upper, ...others] = earlierDesign(record, [])
  // The fourth restoration has no colour, a tooth of none the first one; a jaw without abutments is left out.
  expect(upper.missing).toEqual([{ tooth: 13, mark: 'yellow' }, { tooth: 17 }, { tooth: 21, mark: 'blue' }])
  expect(others).toEqual([])
  expect(isEarlierDesign(record)).toBe(true)
  expect(isEarlierDesign({ ...record, upRestoreDesignGroup: [{ ...one(11), image: 'a.png' }] })).toBe(false)
})
