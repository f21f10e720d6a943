import { expect, test } from 'vitest'
import type { ListedBatch } from '@/domain/production/listedBatch'
import { productionLines, productionTitle } from '@/domain/production/productionText'
import type { OrderType } from '@/domain/products'

const json = JSON.stringify
const steps = { stepStart: 3, stepEnd: 5 }
const attachInfo = {
  ...{ activeAUp: steps, activeADown: steps, activeANum: 6, activeUp: null, activeDown: steps, activeNum: 3 },
  ...{ retainerUp: '', retainerDown: 5, retainerNum: 1, templateUp: '', templateDown: '' },
}
const tryIn = (produceInfo: object) => ({ type: 4, tryProduceInfo: { produceInfo } })
const braces = (...numbers: unknown[]) => ({
  attachJson: json({ produceRequirement: json(numbers.map((number) => ({ number }))) }),
})

test.each<[string, OrderType, Partial<ListedBatch>, string[]]>([
  ['the steps of a plan', 1, { beginStep: 0, endStep: 20 }, ['矫治器：第0步至第20步']],
  ['extra pieces', 1, { type: 2, attachInfo }, ['矫治器：3个（下颌：第3步至5步）', '保持器：1个（下颌：第5步）']],
  [
    'extra pieces of two membranes',
    1,
    { type: 3, attachInfo: { ...attachInfo, retainerDown: '' }, brandSerie: '极光版' },
    ['矫治器-A/软膜：6个（上颌：第3步至5步下颌：第3步至5步）', '矫治器-B/硬膜：3个（下颌：第3步至5步）'],
  ],
  ['retainers to try in', 1, tryIn({ retainerUp: 1, retainerDown: '1' }), ['保持器:2个（上颌：1个下颌：1个）']],
  ['nothing to try in', 1, tryIn({ retainerUp: '', upSteps: 0, downSteps: 0 }), ['矫治器:0个']],
  [
    'last retainers by their steps',
    1,
    { type: 5, attachJson: json({ retainerUp: 12, retainerDown: '' }) },
    ['保持器：1个（上颌：第12步）'],
  ],
  [
    'last retainers by their number',
    1,
    { type: 5, attachJson: json({ retainerUp: 12, produceInfo: { upSteps: '', downSteps: 2 } }) },
    ['保持器：2个（下颌：2个）'],
  ],
  [
    'appliances of an aligner case',
    1,
    { type: 8, produceInfo: json([{ name: '扩弓器', accessoryNewList: [{ name: '弹簧', num: 2 }] }]) },
    ['扩弓器（新增配件：弹簧×2）'],
  ],
  [
    'trainers of an aligner case',
    1,
    { type: 9, produceInfo: json([{ productName: '训练器', specName: '中号', num: 1 }]) },
    ['（训练器）中号/1个'],
  ],
  [
    'a denture',
    2,
    { produceInfoNew: json({ postCore: [], implants: [{ position: '36' }], dentures: [{ position: '13-12' }] }) },
    ['基台：36/自寄', '冠：13-12'],
  ],
  ['sports braces', 3, braces(3, 1), ['4个']],
  ['whitening braces', 4, braces({ upSteps: 2 }, { upSteps: 1, downSteps: 4 }), ['上颌：3个 下颌：4个']],
  ['retainers', 5, { attachJson: json({ produceInfo: { upSteps: 0, downSteps: 2 } }) }, ['下颌：2个']],
  ['a bracket guide', 6, { produceInfo: '[]' }, []],
  ["a child's trainer", 8, { produceInfo: json({ size: 'M', color: '蓝', num: '' }) }, ['颜色：蓝；尺寸：M']],
  [
    'a removable denture',
    9,
    {
      orderAttr: '0',
      produceInfo: json({ bracketDetails: [{ missingToothPosition: [36, 37], baseToothPosition: [35] }] }),
    },
    ['下颌-修复体1：修复牙位:36、37 / 基牙:35'],
  ],
  ['a broken text', 7, { produceInfo: '{' }, []],
])('a production of %s tells what is made', (_, orderType, batch, lines) =>
  expect(productionLines({ type: 1, ...batch, orderType })).toEqual(lines),
)

test.each<[OrderType, number, string]>([
  [1, 4, '隐形正畸：试戴申请'],
  [1, 8, '活动矫治器：生产下单'],
  [6, 7, ''],
  [7, 8, '活动矫治器：生产下单'],
])('a production of order type %i and kind %i is called "%s"', (orderType, type, title) =>
  expect(productionTitle({ orderType, type }, { 1: '隐形正畸', 7: '活动矫治器', 8: '儿童早矫' })).toBe(title),
)
