import { expect, it } from 'vitest'
import type { Address } from '@/api/address'
import { addressOf } from '@/common/address/useDeliveryAddress'

const first = { id: 1, isDefault: 0, isMain: 0 } as Address
const main = { id: 2, isDefault: 0, isMain: 1 } as Address
const usual = { id: 3, isDefault: 1, isMain: 0 } as Address

it.each([
  ['the chosen one', '1', [first, main, usual], first],
  ['the default one when that is gone', 9, [first, main, usual], usual],
  ["the clinic's own one without a default", undefined, [first, main], main],
  ['any', undefined, [first], first],
  ['none', undefined, [], undefined],
])('sends a parcel to %s', (_, wanted, addresses, address) => {
  expect(addressOf(addresses, wanted)).toBe(address)
})
