import { expect, test } from 'vitest'
import {
  type UnpaidOrder,
  type UnpaidSheet,
  allSheets,
  sheetFee,
  sheetKind,
  sheetPayment,
  sheetTitle,
  sheetTotal,
  toggleSheet,
} from '@/domain/pay/sheets'
import type { OrderType } from '@/domain/products'

const sheet = (orderPayType: number, more: Partial<UnpaidSheet> = {}): UnpaidSheet => ({
  ...{ payInfoId: orderPayType, orderPayType, payAmount: 30000 },
  ...more,
})
const order = (orderType: OrderType, list: UnpaidSheet[]): UnpaidOrder => ({
  ...{ orderId: '5', patientName: '测试患者甲', orderType },
  list,
})

test.each<[OrderType, number, string, string]>([
  [1, 1, 'invisibleOrder', '方案付款'],
  [1, 2, 'additionalProduction', '附加生产'],
  [1, 3, 'invisibleRestart', '阶段重启'],
  [1, 9, 'expertServices', '差价单'],
  [1, 13, 'invisibleSeriesUpgrade', '系列升级'],
  [2, 5, 'dentureTeeth', '固定义齿订单'],
  [2, 9, 'priceDifference', '差价单'],
  [8, 1, 'childCorrect', '方案付款'],
  [8, 2, 'childAttachPlace', '附加生产'],
  [8, 9, 'priceDifference', '差价单'],
])('an order of type %i pays its sheet of kind %i as %s, called %s', (orderType, payKind, kind, title) => {
  expect(sheetKind(orderType, payKind)).toBe(kind)
  expect(sheetTitle(orderType, sheet(payKind), '固定义齿')).toBe(title)
})

test('a plan goes by its own name', () => {
  const plan = { doctorProgramName: '方案A' }
  expect([sheetTitle(1, sheet(1, plan)), sheetTitle(2, sheet(5, plan), '固定义齿')]).toEqual(['方案A', '固定义齿订单'])
})

test('a plan that its order names is paid', () => {
  expect(sheetPayment({ ...order(1, []), programId: 7 } as UnpaidOrder, sheet(1))).toMatchObject({ programId: 7 })
})

const area = {
  ...{ isStealth: true, stealthFee: 15, stealthPostFree: 500 },
  ...{ isDenture: true, dentureFee: 15, denturePostFree: 500 },
  ...{ isBrace: false, braceFee: 12 },
}
test.each<[string, OrderType, UnpaidSheet, number]>([
  ['a denture below the threshold', 2, sheet(5), 1500],
  ['a denture above it', 2, sheet(5, { payAmount: 60000 }), 0],
  ['braces without one', 3, sheet(5, { payAmount: 60000 }), 1200],
  ['a difference', 2, sheet(9), 0],
  ['a fee that the laboratory has set', 2, sheet(5, { adjustExpressPrice: true, expressPayAmount: 800 }), 800],
  ['the first payment of a cheap plan', 1, sheet(1, { firstPay: true, programAmount: 40000 }), 1500],
  ['a first instalment of a dear plan', 1, sheet(1, { firstPay: true, programAmount: 60000 }), 0],
  ['a later payment of a plan', 1, sheet(1, { programAmount: 40000 }), 0],
])('the parcel of %s', (_, orderType, one, fee) => {
  expect(sheetFee(orderType, one, area)).toBe(fee)
})

test('a sheet costs its amount, its parcel and its rights', () => {
  expect(sheetTotal(sheet(5, { payAmount: 12345, expressPayAmount: 1000, equityPackagePayAmount: 500 }))).toBe(13845)
  expect(sheetTotal(sheet(5, { payAmount: undefined, expressPayAmount: 1000 }))).toBe(1000)
})

test('of a treatment one sheet at a time is ticked, of other orders any', () => {
  const aligner = order(1, [sheet(1), sheet(2)])
  const denture = order(2, [sheet(5), sheet(9)])
  const ticked = () => [aligner, denture].map(({ list }) => list.map(({ check = false }) => check))

  for (const one of [aligner, denture]) for (const its of one.list) toggleSheet(one, its)
  expect(ticked()).toEqual([
    [false, true],
    [true, true],
  ])
  expect(allSheets([aligner, denture])).toEqual([aligner.list[1], ...denture.list])
  toggleSheet(aligner, aligner.list[1])
  expect(allSheets([aligner])).toEqual([aligner.list[0]])
})
