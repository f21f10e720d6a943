import type { FactoryAddress } from '@/domain/order/factory'
import { type OrderType, PRODUCT } from '@/domain/products'

interface Factory {
  id: number
  address: FactoryAddress
}

const receiver = { name: '收件组', phone: '13800000199' }

const hangzhou: Factory = {
  id: 1,
  address: {
    ...receiver,
    ...{ cityCode: '杭州厂区', province: '浙江省', city: '杭州市', district: '余杭区', address: '示例工业园1号' },
  },
}
const zhuhai: Factory = {
  id: 4,
  address: {
    ...receiver,
    ...{ cityCode: '珠海厂区', province: '广东省', city: '珠海市', district: '香洲区', address: '示例工业园4号' },
  },
}

/** Where the models of an order are sent. */
export const factories: Partial<Record<OrderType, Factory>> = {
  [PRODUCT.denture]: zhuhai,
  [PRODUCT.appliance]: hangzhou,
  [PRODUCT.removable]: hangzhou,
}
