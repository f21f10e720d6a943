import type { FactoryAddress } from '@/domain/order/factory'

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

/** Where an order is made, by its type, as long as its models are sent there. */
export const factories: Record<number, Factory | undefined> = { 2: zhuhai, 7: hangzhou, 9: hangzhou }
