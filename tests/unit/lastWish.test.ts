import { expect, it, vi } from 'vitest'
import type { Address } from '@/api/address'
import { tayuline } from '@/api/areas'
import { sendExchangeTo, sendExchangeToPhone } from '@/api/points'
import { sendMallOrderTo } from '@/api/shopOrder'
import { upgradeSeriesOnce } from '@/api/stage'

const answer = (data: unknown) => ({ code: 200, data, extra: {} }) as never

/** What stands in the order, and what its first change still waits for. */
let now: string
let isFree: Promise<void> | undefined

vi.spyOn(tayuline, 'postPage').mockImplementation(async () =>
  answer({ list: [{ id: 5, phone: now, address: JSON.stringify({ id: now }) }] }),
)
vi.spyOn(tayuline, 'getRecord').mockImplementation(async () => answer({ brandSerie: now }))
vi.spyOn(tayuline, 'post').mockImplementation(async (address, body) => {
  if (address.includes('find-order')) return answer({ productOrderVO: { employeeName: now } })
  const wait = isFree
  isFree = undefined
  await wait
  now = ['first', 'last'].find((wish) => (address + JSON.stringify(body)).includes(wish))!
  return answer(null)
})

it.each([
  ['address of an exchange', (wish: string) => sendExchangeTo(5, wish)],
  ['phone of an exchange', (wish: string) => sendExchangeToPhone(5, wish)],
  [
    'address of a shop order',
    (wish: string) => sendMallOrderTo({ orderId: 5, orderNo: 'S5' }, { id: wish, name: wish } as Address),
  ],
  ['series of a case', (wish: string) => upgradeSeriesOnce('A5', wish)],
])('the %s is what was chosen last, though the change before took longer', async (_, change) => {
  now = 'before'
  let free = () => {}
  isFree = new Promise((resolve) => (free = resolve))
  const first = change('first')
  await vi.waitFor(() => expect(isFree).toBeUndefined())
  const last = change('last')
  setTimeout(free, 20)
  await Promise.all([first, last])
  expect(now).toBe('last')
})
