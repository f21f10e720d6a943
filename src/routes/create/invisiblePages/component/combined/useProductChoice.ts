import { ref } from 'vue'
import { showToast } from '@/host'
import { countOf } from './productLimit'

/** Picks from a copy of what `offer` was given; a picked product has the number 1. */
export function useProductChoice<Product extends { num?: number }>(limit: () => number) {
  const products = ref<Product[]>([])
  type Offered = (typeof products.value)[number]
  let before = 0

  /** `chosenBefore` counts what was picked earlier. */
  function offer(offered: readonly Product[], chosenBefore = 0): void {
    products.value = offered.map((product) => ({ ...product })) as Offered[]
    before = chosenBefore
  }

  function choose(product: Offered): void {
    if (product.num) return
    if (before + countOf(products.value) >= limit()) showToast(`当前最多可添加${limit()}个产品`)
    else product.num = 1
  }

  function toggle(product: Offered): void {
    if (product.num) product.num = 0
    else choose(product)
  }

  return { products, offer, choose, toggle }
}
