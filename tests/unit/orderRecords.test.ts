import { expect, test } from 'vitest'
import type { Batch } from '@/api/production'
import type { PaySheet } from '@/api/stage'
import { recordTitle, sheetActions, sheetRows } from '@/common/order/records/paySheet'
import { sheetContent } from '@/common/order/records/sheetContent'
import type { LabelRow } from '@/common/pay/LabelRows.vue'
import type { OrderType } from '@/domain/products'
import { pageOf } from '@/routes/order/detail/products'

const texts = (rows: LabelRow[]) =>
  rows.flatMap(({ label, text, amount }) => {
    const shown = amount === undefined ? [text ?? []].flat().join('|') : `￥${(amount / 100).toFixed(2)}`
    return shown ? label + shown : []
  })

const json = JSON.stringify
const sheet: PaySheet = { payInfoId: 1, orderId: '1', orderType: 5, status: 1, amount: 10000, icfTemplate: '<p></p>' }

test.each<[string, OrderType, Partial<PaySheet>, string, string]>([
  ['a denture', 2, {}, '固定义齿订单', '协议'],
  ['an unpaid difference', 9, { orderType: 9, status: 0 }, '差价单', '协议 支付'],
  ['a refunded order', 2, { status: 2, invoiceUrl: 'a.pdf' }, '固定义齿订单', '协议 查看发票 退款详情'],
  ['retainers by transfer', 5, { payType: 2, status: 0 }, '固定义齿订单', '协议 生产详情 汇款账户 支付'],
  ['a transfer that has arrived', 5, { payType: 2 }, '固定义齿订单', '协议 生产详情'],
  ['a saved price', 7, { status: 0, adjustPrice: true }, '固定义齿订单', '取消 协议 支付'],
  ["a child's plan", 8, { orderType: 1, doctorProgramName: '方案A', status: 0, payType: 5 }, '方案A', '取消 协议 支付'],
  ['an aligner plan', 1, { orderType: 1, doctorProgramName: '方案A', status: 0 }, '方案A', '协议 生产详情 支付'],
  [
    'its last instalment',
    1,
    { orderType: 1, isFinal: true, status: 0, payType: 5 },
    '方案付款（尾款）',
    '协议 生产详情 支付',
  ],
  ['a report', 1, { orderType: 1, stageName: '矫治计划确认单' }, '矫治计划确认单-方案付款', '协议'],
  ['extra aligners', 1, { orderType: 2, doctorProgramName: '方案A', status: 0 }, '附加生产', '取消 协议 生产详情 支付'],
  ['an expert', 1, { orderType: 9, status: 0 }, '支付单', '支付'],
  ['a settled restart', 1, { orderType: 3, icfTemplate: '', invoiceUrl: 'a.pdf' }, '阶段重启', ''],
  [
    'a restart that was paid by transfer',
    1,
    { orderType: 3, icfTemplate: '', invoiceUrl: 'a.pdf', payType: 2 },
    '阶段重启',
    '查看发票 生产详情',
  ],
])('what can be done with the pay sheet of %s', (_, orderType, fields, title, actions) => {
  const shown = { ...sheet, ...fields }
  expect(recordTitle(orderType, shown, '固定义齿')).toBe(title)
  expect(sheetActions(orderType, shown).join(' ')).toBe(actions)
})

test('a pay sheet sums up what was paid, parcel and package included', () => {
  expect(texts(sheetRows({ ...sheet, payAmount: '', expressPayAmount: 1500, equityPackagePayAmount: 0 }))).toEqual([
    '订单金额：￥100.00',
    '运费：￥15.00',
    '支付金额：￥115.00',
  ])
  const mixed = { payType: 5, balancePay: 1000, thirdPay: 7000, invoicing: true, invoiceType: 1 }
  expect(texts(sheetRows({ ...sheet, ...mixed, payAmount: 8000, equityPackagePayAmount: 500 }))).toEqual([
    '订单金额：￥100.00',
    '已减：￥20.00',
    '运费：￥0.00',
    '权益包：￥5.00',
    '支付方式：余额：10.00；支付宝：70.00',
    '发票类型：增值税专用发票',
    '支付金额：￥85.00',
  ])
})

const attached = {
  activeUp: { stepStart: 3, stepEnd: 5 },
  activeDown: { stepStart: '', stepEnd: '' },
  activeNum: 3,
  activeAUp: { stepStart: '', stepEnd: '' },
  retainerDown: 20,
  retainerNum: 1,
}

test.each<[string, OrderType, Partial<PaySheet>, string | undefined, string[]]>([
  ['retainers', 5, { upTotalSteps: 2, downTotalSteps: '' }, undefined, ['保持器：上颌：2个']],
  ['a plan', 1, { orderType: 1, upTotalSteps: -1, downTotalSteps: 20 }, undefined, ['上颌：无', '下颌：20步']],
  [
    'extra pieces',
    1,
    { orderType: 2, attachInfo: attached },
    undefined,
    ['矫治器：3个（上颌：第3步至5步）', '保持器：1个（下颌：第20步）'],
  ],
  [
    'extra pieces of two membranes',
    1,
    { orderType: 2, attachInfo: { ...attached, retainerDown: '' } },
    '极光版',
    ['矫治器-B/硬膜：3个（上颌：第3步至5步）'],
  ],
])('what is produced with the payment of %s', (_, orderType, fields, series, rows) =>
  expect(texts(sheetContent(orderType, { ...sheet, ...fields }, series))).toEqual(rows),
)

const pieces = (...numbers: unknown[]) => ({
  attachJson: json({ produceRequirement: json(numbers.map((number) => ({ number }))) }),
})
const positions = json({
  dentures: [{ position: '13-12-11' }],
  implants: [{ position: '36', analog: true }],
  postCore: [],
})
const restorations = [
  { missingToothPosition: [36, 37], baseToothPosition: [35] },
  { missingToothPosition: [16], teethColor: 'A2' },
]

test.each<[string, OrderType, Partial<Batch>, string[]]>([
  ['sports braces', 3, pieces(3, 1), ['产品：4个']],
  [
    'whitening braces',
    4,
    pieces({ upSteps: 3, downSteps: 0 }, { upSteps: 2, downSteps: 4 }),
    ['产品：上颌：5个;下颌：4个'],
  ],
  [
    'retainers for one jaw',
    5,
    { attachJson: json({ produceInfo: { upSteps: 0, downSteps: 2 } }) },
    ['产品：下颌：2个'],
  ],
  ['a denture', 2, { produceInfo: positions, produceInfoNew: positions }, ['基台：36/购买', '冠：13-12-11']],
  [
    'appliances',
    7,
    { produceInfo: json([{ name: '扩弓器', accessoryList: [{ name: '弹簧', num: 2 }] }, { name: '舌刺' }]) },
    ['扩弓器（配件：弹簧×2）|舌刺'],
  ],
  [
    'trainers',
    8,
    { produceInfo: json([{ color: '蓝', size: 'M', num: 2 }, { color: '粉' }]) },
    ['颜色：蓝；尺寸：M；数量：2|颜色：粉；数量：1'],
  ],
  ['trainers that are made once more', 8, { type: 2, attachInfo: { steps: [1, 3] } }, ['第1步、第3步']],
  [
    'a removable denture',
    9,
    { produceInfo: json({ trayDetail: { designRequire: 0 }, bracketDetails: restorations }) },
    ['个性化托盘：无设计要求', '全口义齿-上颌|下颌-修复体1：修复牙位:36、37 / 基牙:35'],
  ],
  ['a broken text', 7, { produceInfo: '{' }, []],
])('what a batch of %s is made of', (_, orderType, batch, rows) =>
  expect(texts(pageOf(orderType)!.batch({ id: 1, type: 1, status: 1, ...batch }, '产品'))).toEqual(rows),
)
