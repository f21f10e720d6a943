import { expect, it } from 'vitest'
import {
  grindCostPrice,
  postCorePrice,
  tablePrice,
  getImplantAddPrice,
  getMarkPrice,
} from '@/domain/denture/denturePrice'
import { chargeableColorNum, fullDentureColorText } from '@/domain/removable/fullDentureColor'
import { dentureGroupTotal, fullDentureToothNum, snapPrice } from '@/domain/removable/fullDenturePrice'

const bridge = { position: '11-12-13', price: 100 }
const markUp = { markUpNum: 2, percentage: 10 }
const implants = [{ position: 11 }, { position: '13' }, { position: 21 }]

it.each([
  [{ ...bridge }, markUp, [], '330.00'],
  [{ ...bridge }, { markUpNum: 3, percentage: 10 }, [], '300.00'],
  [{ ...bridge }, {}, undefined, '300.00'],
  [{ ...bridge, implantAddPrice: 200, porcelainCost: 50, porcelainTeeth: ['11'] }, markUp, implants, '820.00'],
  [{ ...bridge, price: '0.1' }, markUp, [], '0.30'],
  [{ ...bridge, price: 19.99, porcelainCost: 1.15, porcelainTeeth: [11, 12, 13] }, {}, [], '63.42'],
  // Half a yuan of surcharge goes up.
  [{ ...bridge, price: 105 }, markUp, [], '348.00'],
  [{ position: 11, price: 0 }, markUp, [], '0.00'],
  [{ position: '11', price: '' }, markUp, [], 0],
])('%o with %o and implants %o costs %s', (row, rule, onImplants, price) => {
  expect(tablePrice(row, rule, onImplants)).toBe(price)
})

it('raises the unit price of long bridges only', () => {
  const row = { position: '11-12-13-14', price: 100 }
  const price = (markUpNum: number, perTooth?: boolean) => getMarkPrice(row, { markUpNum, percentage: 15 }, perTooth)
  expect([price(3), price(3, true), price(4), price(4, true)]).toEqual([115, 460, 100, 400])
  expect(getMarkPrice({ position: '11' }, markUp)).toBe(0)
  expect(getImplantAddPrice({ ...bridge, implantAddPrice: 200 }, {}, implants)).toBe(400)
})

it.each([
  [{ price: 80, count: 2, hasPorcelain: true, porcelainCost: 50, porcelainTeeth: [11, 12] }, '210.00'],
  [{ price: 80, count: 2, hasPorcelain: false, porcelainCost: 50, porcelainTeeth: [11] }, '160.00'],
  [{ price: 80.1, count: 3, hasPorcelain: true, porcelainCost: 50, porcelainTeeth: [] }, '240.30'],
  [{ count: 2 }, 0],
])('the post-core %o costs %s', (row, price) => {
  expect(postCorePrice(row)).toBe(price)
})

it.each([
  [{ hasAnalog: true, analog: true, analogPrice: 300, grindCost: 20 }, true, 50, '300.00'],
  [{ hasAnalog: false, analog: true, analogPrice: 300, grindCost: 20 }, false, '50', '70.00'],
  [{ grindCost: 0 }, false, 50, '50.00'],
  [{ grindCost: 20 }, null, 50, '20.00'],
  [{}, false, '', '0.00'],
])('the abutment of %o, own substitute %s, deposit %s, costs %s', (row, sendsSubstitute, deposit, price) => {
  expect(grindCostPrice(row, sendsSubstitute, deposit)).toBe(price)
})

const denture = (more: object) => ({
  material: {
    support: { price: 500 },
    artificialTooth: { teethNum: 14, price: 12 },
    otherAccessory: [{ price: 15, num: 2 }],
  },
  snapringDesign: { 14: { snapPrice: 30 }, 24: { snapPrice: 20 }, 25: {} },
  ...more,
})

it.each([
  [denture({ teethColor: 'B1' }), 818],
  [denture({ teethColor: 'A2' }), 748],
  [denture({ teethColor: '{"A2":10,"B1":4}' }), 768],
  [denture({ missingColor: { 11: 'A2', 12: 'B1', 21: 'B1', 22: '' } }), 758],
  [denture({ material: { otherAccessory: [{ price: 0.1, num: 3 }], support: { price: 0.2 } } }), 50.5],
  [denture({ material: { otherAccessory: { price: 15 } } }), 0],
])('the denture %o costs %d with charged colours at 5', (group, total) => {
  expect(dentureGroupTotal(group, 5)).toBe(total)
})

it.each([
  [{ teethColor: 'A3' }, 0, 'A3'],
  [{ teethColor: 'B1' }, 14, 'B1'],
  [{ teethColor: { A2: 4, B1: 3, C2: '2' } }, 5, 'A2*4、B1*3、C2*2'],
  [{ missingColor: { 11: 'A2', 12: 'B1', 21: 'B1' } }, 2, 'A2*1、B1*2'],
  [undefined, 0, ''],
])('of %o %d teeth are charged; it reads %s', (group, count, text) => {
  expect(chargeableColorNum(group, 14)).toBe(count)
  expect(fullDentureColorText(group)).toBe(text)
})

it('counts the teeth of a denture, and prices what is absent at nothing', () => {
  expect(
    fullDentureToothNum({ missingWithRepair: [11, 12, 13], material: { artificialTooth: { teethNum: 10 } } }),
  ).toBe(3)
  expect(fullDentureToothNum({ missingWithRepair: [], material: { artificialTooth: { teethNum: 10 } } })).toBe(10)
  expect(fullDentureToothNum({})).toBe(14)
  expect(snapPrice({ snapringDesign: null })).toBe(0)
})
