import { beforeEach, expect, it, vi } from 'vitest'
import { RequestFailed } from '@/api/requst'
import * as shop from '@/api/shoppingMall'
import { addToCart } from '@/common/shop/addToCart'

vi.mock('@/api/shoppingMall')

const LOST = () => Promise.reject(new RequestFailed('lost'))

/** Five pieces, and as many with a service that nobody asks for. */
let cart: Pick<shop.CartGoods, 'cartId' | 'specId' | 'num' | 'productCartMakes'>[]
const answer = <Data>(data: Data) => ({ code: 200, data, extra: {} })

const add = () => addToCart([{ productId: 1, specId: 7, num: 3, price: 1, makeParams: [] }])

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  cart = [
    { cartId: 1, specId: 7, num: 5 },
    { cartId: 2, specId: 7, num: 5, productCartMakes: [{ makeId: 4, amount: 1, num: 5 }] },
  ]
  vi.mocked(shop.getMallCartList).mockImplementation(async () =>
    answer({ inShelfProducts: structuredClone(cart) as shop.CartGoods[] }),
  )
  vi.mocked(shop.createMallCart)
    .mockReset()
    .mockResolvedValue(answer([1]))
})

it.each([
  ['is not sent again where it has arrived', 3, 0, 1],
  ['is sent again where there is less of it than before', -1, 0, 2],
  ['is sent again where another row has grown', 3, 1, 2],
])('what was added without an answer %s', async (_, pieces, row, requests) => {
  vi.mocked(shop.createMallCart).mockImplementationOnce(() => {
    vi.mocked(shop.getMallCartList).mockImplementationOnce(LOST)
    return LOST()
  })
  await expect(add()).rejects.toThrow('lost')
  cart[row].num += pieces
  const again = add()
  // It may still arrive for a while.
  await vi.runAllTimersAsync()
  expect(await again).toEqual([1])
  expect(shop.createMallCart).toHaveBeenCalledTimes(requests)
})
