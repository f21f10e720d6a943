import { ref } from 'vue'
import { showToast } from '@/host'
import { countOf } from './productLimit'

/** Picks from a copy of `offered`; a picked product has the number 1. `before` counts what was picked earlier. */
export function useProductChoice<Product extends { num?: number }>(offered: Product[], limit: number, before = 0) {
  const products = ref(offered.map((product) => ({ ...product })))
  type Offered = (typeof products.value)[number]

  function choose(product: Offered): void {
    if (product.num) return
    if (before + countOf(products.value) >= limit) showToast(`当前最多可添加${limit}个产品`)
    else product.num = 1
  }

  function toggle(product: Offered): void {
    if (product.num) product.num = 0
    else choose(product)
  }

  return { products, choose, toggle }
}
