import { PRODUCT } from '@/domain/products'
import type { Backend } from '../../../backend/area'
import { newToken } from '../../../backend/core/accounts'
import { latest, newOrder } from '../../../backend/core/orders'
import { ask } from './ask'

const crown = { position: '13-12-11', price: 205, porcelainTeeth: [] }

/** Somebody of 丁门诊, which has money in every purse. */
export function clinicOf(backend: Backend, userId = 'u4', clinicId = 'c4') {
  const token = newToken(backend, userId, clinicId)
  const get = async (path: string) => (await ask(backend, `GET /tayuline-api/${path}`, { token })).data
  const post = (path: string, body: unknown = {}) => ask(backend, `POST /tayuline-api/${path}`, { token, body })
  const addressId = backend.state.addresses.find((one) => one.clinicId === clinicId)!.id
  return {
    token,
    get,
    post,
    addressId,

    /** A bridge for ￥678.00, sent off and not paid. */
    async sendDenture(): Promise<string> {
      const order = newOrder(backend, clinicId, PRODUCT.denture, userId)
      order.info = { orderType: PRODUCT.denture, brandId: 3, brandSerie: '经典版' }
      const produceRequirement = JSON.stringify({ dentures: [crown], markUp: { markUpNum: 2, percentage: 10 } })
      latest(backend, order).stage.images = { produceRequirement }
      await post('order/save', { orderId: order.orderId })
      await post(`order/submit/${order.orderId}`)
      return order.orderId
    },

    saveDenture: (orderId: string, choice: object = {}) =>
      post('order-pay-info/denture/save', { orderId, addressId, couponUserId: 0, productData: [], ...choice }),
  }
}
