import type { Id } from '@/utils/values'

interface Goods {
  specId?: Id
  num: number
  services?: { makeId: Id }[]
}

/** Pieces are the same goods where they go with the same services. */
export const goodsKey = ({ specId, services }: Omit<Goods, 'num'>): string =>
  [specId, ...(services ?? []).map(({ makeId }) => makeId).sort()].join('+')

/** What is ordered and how many of it, in whatever order it is listed. */
export const goodsText = (goods: Goods[]): string =>
  goods
    .map((one) => `${goodsKey(one)}×${one.num}`)
    .sort()
    .join()
