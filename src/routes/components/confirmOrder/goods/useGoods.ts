import { computed, reactive, shallowRef, watch } from 'vue'
import { showToast } from '@/host'
import { queryPayProductInfo, queryProductList } from '@/api/payInfo'
import type { Answer } from '@/api/requst'
import { useKept } from '@/utils/kept'
import { useLatest } from '@/utils/latest'
import { REQUEST_CODE3001, REQUEST_CODE3002 } from '@/utils/resultCodes'
import type { Id } from '@/utils/values'
import { type PricedPayment, hasBlock, idsOf } from '../pricedPayment'
import { type ChosenSpec, type Goods, type SavedGoods, type Spec, amountOf, toLines } from './goods'

/** Chosen goods that cannot be bought like this. */
export interface Shortage {
  offShelf: boolean
  specs: ChosenSpec[]
}

const same = (one: Id, other: Id) => String(one) === String(other)

/** Where there are none, a record may come in place of the list. */
const toList = <Row>(data: Row[]): Row[] => (Array.isArray(data) ? data : [])

/** A specification without a picture of its own shows its product's. */
const withPictures = (product: Goods): Goods => ({
  ...product,
  specList: product.specList?.map((spec) => ({ ...spec, image: spec.image || product.image })),
})

/** Goods that are bought along with an order. */
export function useGoods(payment: PricedPayment) {
  const products = shallowRef<Goods[]>([])
  const left: ChosenSpec[] | undefined = useKept('goods', (): ChosenSpec[] | undefined =>
    isOwn ? chosen.value : undefined,
  )
  const chosen = shallowRef(left ?? [])
  const shortage = shallowRef<Shortage>()
  /** What the user has chosen outlives a visit to the address book: a new record only brings its details up to date. */
  let isOwn: boolean = Boolean(left)

  const productOf = (id: Id) => products.value.find((product) => same(product.id, id))
  const specOf = (productId: Id, id: Id): Spec | undefined =>
    productOf(productId)?.specList?.find((spec) => same(spec.id, id))

  const savedChoice = ({ id, specId, price, spec, ...line }: SavedGoods): ChosenSpec => ({
    specName: spec,
    productName: productOf(line.productId)?.productName,
    ...line,
    ...specOf(line.productId, specId),
    id: specId,
    memberPrice: price,
    payId: id,
  })

  const { loading, failed, ask } = useLatest(
    () => {
      const { orderType, payInfoId } = idsOf(payment)
      return Promise.all([queryProductList(orderType, payInfoId), queryPayProductInfo(payInfoId)])
    },
    ([offered, bought]) => {
      products.value = toList<Goods>(offered.data).map(withPictures)
      const saved: SavedGoods[] = toList(bought.data)
      const own = () =>
        chosen.value.map((line) => ({
          ...line,
          ...specOf(line.productId, line.id),
          payId: saved.find(({ specId }) => same(specId, line.id))?.id ?? null,
        }))
      chosen.value = (isOwn ? own() : saved.map(savedChoice)).filter(({ productId }) => productOf(productId))
    },
  )

  watch(payment.record, (record) => {
    if (record && hasBlock(payment, 'goods')) void ask()
  })

  function choose(specs: ChosenSpec[]): void {
    isOwn = true
    chosen.value = specs.filter(({ num }) => num > 0)
  }

  return reactive({
    products,
    chosen,
    shortage,
    loading,
    failed,
    amount: computed(() => amountOf(chosen.value)),
    /** As they are saved. */
    lines: computed(() => toLines(chosen.value)),

    /** These in place of what was chosen of a product. */
    chooseOf(product: Goods, specs: ChosenSpec[]): void {
      choose([...chosen.value.filter(({ productId }) => !same(productId, product.id)), ...specs])
    },

    /** After a save that names goods as "id,name;…" in `msg`: the user is asked to take less, and saves again. */
    async refused({ code, msg = '' }: Answer): Promise<void> {
      if (code !== REQUEST_CODE3001 && code !== REQUEST_CODE3002) return
      const offShelf = code === REQUEST_CODE3001
      showToast(offShelf ? '存在已下架商品' : '存在库存不足商品')
      if (!offShelf) await ask().catch(() => {})
      const ids = msg.split(';').map((goods) => goods.split(',')[0])
      const specs = chosen.value.filter(({ id }) => ids.includes(String(id)))
      if (specs.length) shortage.value = { offShelf, specs }
    },

    /** What is left of the goods that fell short. */
    adjust(kept: ChosenSpec[]): void {
      const short = shortage.value?.specs ?? []
      choose(chosen.value.flatMap((line) => (short.includes(line) ? kept.filter(({ id }) => id === line.id) : line)))
    },
  })
}

export type GoodsChoice = ReturnType<typeof useGoods>
