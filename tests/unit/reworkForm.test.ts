import { expect, it } from 'vitest'
import { reworkCharge } from '@/domain/order/reworkCharge'
import { reworkedGroups } from '@/routes/order/detail/reworkForm'

const fee = (amount: number) => JSON.stringify([{ id: 1, reason: '重新制作', amount }])

it('puts each reworked restoration to its jaw and its design, and charges for all of them', () => {
  const form = {
    removableReworkResult: [
      { missingToothPosition: [31, 32], baseToothPosition: [33], reworkNewItem: fee(10.1) },
      { missingToothPosition: [36, 21], reworkNewItem: fee(20.2) },
      { missingToothPosition: [47], reworkNewItem: fee(30.3) },
      { jawType: 1, reworkItem: 'broken' },
    ],
    imageInfo: {
      upRestoreDesignGroup: [{ missingWithRepair: [], abutmentTooth: [], teethColor: 'A2' }],
      downRestoreDesignGroup: [
        { missingWithRepair: [31], abutmentTooth: [32, 33], connector: 1 },
        { missingWithRepair: [31, 32], abutmentTooth: [33], connector: 2 },
      ],
    },
  }
  const groups = reworkedGroups(form)
  expect(
    groups.map(({ firstIndex, index, teethColor, connector, missingWithRepair }) => [
      ...[firstIndex, index, teethColor ?? connector, missingWithRepair],
    ]),
  ).toEqual([
    [0, 0, 'A2', []],
    [0, 1, 'A2', []],
    [1, 0, 2, [31, 32]],
    // Nothing like it was designed.
    [1, 1, undefined, [47]],
  ])
  expect(groups.reduce((sum, group) => sum + reworkCharge(group), 0)).toBe(6060)
})
