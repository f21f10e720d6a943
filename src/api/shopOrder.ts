import type { OrderedService } from '@/domain/shop/checkoutLine'
import type { formatMallOrderParams } from '@/domain/shop/mallOrder'
import { CHANGED } from '@/domain/shop/shopBill'
import { CLOSED, RECEIVED } from '@/domain/shop/shopOrder'
import type { Id } from '@/utils/values'
import type { Address } from './address'
import { path, tayuline } from './areas'
import type { ListedCoupon } from './coupon'
import type { PageQuery } from './lists'
import { sendOnce } from './sendOnce'

/** What a buyer adds to an order, and what it comes to; money is in yuan. */
export interface ShopOrderExtras {
  /** 0 without one. */
  couponId: Id
  discountAmount: number
  integrationAmount: number
  useIntegration: number
  invoicing: boolean
  isRegistration: boolean
  message: string
  /** Paths joined by ",". */
  image: string
  paymentAmount: number
  totalAmount: number
}

export interface NewShopOrder extends ShopOrderExtras {
  addressId?: Id
  orderDetailParams: ReturnType<typeof formatMallOrderParams>
}

export interface MadeShopOrder {
  orderPayId: Id
  orderId: Id
  orderNo: string
}

export const createMallOrder = (order: NewShopOrder) =>
  tayuline.post<MadeShopOrder | undefined>('/product/app/order/create', order, CHANGED)

export const updateMallOrder = (order: ShopOrderExtras & { orderId: Id }) =>
  tayuline.post('/product/app/order/update', order, CHANGED)

export interface ShopOrderLine {
  productId: Id
  specId: Id
  productName: string
  specCode?: string
  /** A path. */
  image?: string
  price: number
  num: number
  shelfStatus?: boolean
  productPayMakes?: OrderedService[]
}

export interface ShopOrderRecord {
  orderId: Id
  orderNo: string
  orderPayId: Id
  /** 1 to be paid, 2 to be shipped, 3 partly shipped, 4 on its way, 6 closed, 8 completed. */
  status: number
  createTime: string
  payTime?: string
  payType?: number
  /** Seconds left to pay. */
  residueTime?: number
  number?: number
  totalAmount?: number
  productOrderPayDetails?: ShopOrderLine[]
  productOrderVO?: Partial<ShopOrderExtras> & {
    isDefault?: number
    isMain?: number
    employeeName?: string
    phone?: string
    province?: string
    city?: string
    district?: string
    address?: string
    /** May come as a text. */
    platformDiscountAmount?: number | string
    invoiceUrl?: string
  }
}

export interface ShopOrderTabs {
  orderNumber?: { stayOrderNum?: number; staySendNum?: number; stayHarvestNum?: number }
}

export const getMallOrderList = (query: PageQuery & { status: number | null }) =>
  tayuline.postPage<ShopOrderRecord, ShopOrderTabs>('/product/app/find-order-list', query)
export const getMallOrderDetail = (orderNo: Id) =>
  tayuline.post<ShopOrderRecord>(path`/product/app/find-order/${orderNo}`)

interface OrderChange {
  /** What it changes, as it stands now. */
  read: (order: ShopOrderRecord) => Id
  wish: Id
  send: () => Promise<unknown>
  done: string
}

const changeOnce = (orderNo: string, action: string, { read, wish, send, done }: OrderChange) =>
  sendOnce(`shop order ${orderNo} ${action}`, {
    look: async () => [{ id: read((await getMallOrderDetail(orderNo)).data) }],
    isOurs: ({ id }) => id === wish,
    send,
    done,
  })

type ChangedOrder = Pick<ShopOrderRecord, 'orderId' | 'orderNo'>

export const cancelMallOrder = ({ orderId, orderNo }: ChangedOrder, remark: string) =>
  changeOnce(orderNo, 'cancel', {
    read: ({ status }) => status,
    wish: CLOSED,
    send: () => tayuline.post('/product/update-order-status', { orderId, remark }),
    done: '订单已取消',
  })

export const confirmMallReceipt = ({ orderId, orderNo }: ChangedOrder) =>
  changeOnce(orderNo, 'receive', {
    read: ({ status }) => status,
    wish: RECEIVED,
    send: () => tayuline.get(path`/product/app/order/affirm/${orderId}`),
    done: '收货成功',
  })

/** The order names its address by what stands on the parcel alone. */
const labelOf = (...lines: unknown[]) => lines.join()

export const sendMallOrderTo = ({ orderId, orderNo }: ChangedOrder, { id, name, phone, address }: Address) =>
  changeOnce(orderNo, 'address', {
    read: ({ productOrderVO: to }) => labelOf(to?.employeeName, to?.phone, to?.address),
    wish: labelOf(name, phone, address),
    send: () => tayuline.post('/product/update-address', { orderId, addressId: id }),
    done: '修改成功',
  })

export interface CouponChoice {
  availableCoupons?: ListedCoupon[]
  notAvailableCoupons?: ListedCoupon[]
}

export const getMallCoupons = (data: { totalAmount: number; orderPayInfoId?: Id }) =>
  tayuline.postRecord<CouponChoice>('/product/mall-order-coupon', data)

export interface ShopParcel {
  parcel: string
  num?: number
  expressNo?: string
  /** Newest first. */
  tracesVos?: { acceptTime: string; acceptStation: string }[]
  expressOrders?: (Omit<ShopOrderLine, 'image' | 'productPayMakes'> & {
    imageUrl?: string
    productMakes?: OrderedService[]
  })[]
}

export const getMallLogistics = (orderId: Id) => tayuline.getList<ShopParcel>(path`/product/express-detail/${orderId}`)
