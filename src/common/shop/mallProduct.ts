import { type PageNavigation, showToast } from '@/host'
import { getMallProdStatus } from '@/api/shoppingMall'
import type { Id } from '@/utils/values'

/** Opens a product of the shop, above the visible page or in its place, while it is on sale. */
export async function goMallProductDetail(page: PageNavigation, productId: Id, push = true): Promise<void> {
  const { data: onSale } = await getMallProdStatus(productId)
  if (!onSale) return showToast('商品已下架，目前暂无详情可查看，敬请谅解~')
  await (push ? page.navigateTo : page.redirectTo)('/shoppingMall/productDetail', { productId })
}
