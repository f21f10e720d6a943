/** Titles of the pages that are still to come; an entry goes when its page arrives. */
export const upcoming: Record<string, string> = {
  'create/removeAppliance/overAgain': '返工',
  'shoppingMall/productCreate/index': '加工下单',
  'shoppingMall/productDetail/productDetail': '产品详情',
  'shoppingMall/productList': '产品列表',
  'shoppingMall/productDetail': '商品详情',
  'shoppingMall/orderConfirm': '确认订单',
  'shoppingMall/orderList': '商城订单',
  'shoppingMall/orderDetail': '订单详情',
  'shoppingMall/logisticsDetail': '物流信息',
  'shoppingMall/shoppingCart': '购物车',
}
