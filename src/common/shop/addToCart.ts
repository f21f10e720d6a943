import { sendOnce } from '@/api/sendOnce'
import { type CartGoods, createMallCart, getMallCartList } from '@/api/shoppingMall'
import { goodsKey, goodsText } from '@/domain/shop/goodsText'
import type { Id } from '@/utils/values'

type AddedLine = Parameters<typeof createMallCart>[0][number]

const asGoods = ({ specId, num, makeParams }: AddedLine) => ({ specId, num, services: makeParams })

const isSame = (row: CartGoods, line: AddedLine) =>
  goodsKey({ specId: row.specId, services: row.productCartMakes }) === goodsKey(asGoods(line))

/** Puts goods into the cart once, and returns the ids of their rows there. */
export async function addToCart(lines: AddedLine[], done?: string): Promise<Id[]> {
  const { rows } = await sendOnce(`into the cart ${goodsText(lines.map(asGoods))}`, {
    async look() {
      const cart = (await getMallCartList()).data.inShelfProducts ?? []
      const pieces = (line: AddedLine) => cart.filter((row) => isSame(row, line)).reduce((sum, { num }) => sum + num, 0)
      // Rows grow: what is new is that all of it is there once more.
      const times = Math.min(...lines.map((line) => Math.floor(pieces(line) / line.num)))
      const rows = cart.filter((row) => lines.some((line) => isSame(row, line))).map(({ cartId }) => cartId)
      return Array.from({ length: times }, (_, id) => ({ id, rows }))
    },
    send: async () => ({ rows: (await createMallCart(lines)).data }),
    done,
  })
  return rows
}
