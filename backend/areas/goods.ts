import { type State, defineArea } from '../area'

/** Prices in cents. */
export interface Goods {
  productId: number
  onShelf: boolean
  specs: Spec[]
}

export interface Spec {
  id: number
  price: number
  stock: number
  maxOrderNum?: number
  /** Services that can be ordered with it, each with its price. */
  makes: { id: number; name: string; price: number }[]
}

export interface CartLine {
  cartId: number
  clinicId: string
  specId: number
  num: number
  makes: { id: number; num: number }[]
}

declare module '../area' {
  interface State {
    goods: Goods[]
    cartLines: CartLine[]
  }
}

export const specOf = ({ goods }: State, specId: unknown): Spec | undefined =>
  goods.flatMap(({ specs }) => specs).find(({ id }) => id === Number(specId))

export const goods = defineArea({
  seed: () => ({ goods: [], cartLines: [] }),
})
