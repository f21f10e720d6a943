import { PRODUCT } from '@/domain/products'
import type { ApplianceLine } from '@/domain/records/diagnosis'
import type { ReworkReason } from '@/domain/records/requirement'
import type { Backend } from '../area'
import { day } from '../clock'
import { judge } from '../core/acceptance'
import { latest } from '../core/orders'
import { decide } from '../core/plans'
import { press, receive } from './aligners'
import { drawing } from './brands'
import { paidOrder } from './paidOrder'

export const sampleExpander = (): ApplianceLine => ({
  ...{ id: 901, name: '扩弓器', price: 480, dental: [0, 1], dentalJaw: 0, designMethod: 1 },
  ...drawing('expander'),
  ...{ rubberTrayColor: { id: 1, name: '天蓝色' }, accessory: 2, accessoryList: [{ name: '弹簧', price: 30, num: 2 }] },
})

const reworkItem: ReworkReason[] = [{ id: 1, reason: '固位不良', amount: 50 }]

/** An expander that did not fit, with a price for its rework. */
export function sampleAppliance(backend: Backend) {
  const { clock, state } = backend
  clock.ago(20 * day, () => {
    const sample = { name: '示例患者巳', mobile: '13900000026', orderType: PRODUCT.appliance, brandSerie: '标准' }
    const at = paidOrder(backend, sample, {
      images: { imageInfoList: [], postModel: false, scanOrderInfo: '{"scanType":6}' },
      diagnosis: { applianceProduct: [sampleExpander()], programReview: 0 },
    })
    press(at, '通过', '设计', '送审')
    decide(backend, state.plans.at(-1)!.id, true)
    press(at, '排产')
    receive(at)
    clock.ago(-18 * day, () => {
      judge(at, false, {
        images: { imageInfoList: [], modelRework: 0 },
        diagnosis: {
          applianceProduct: [{ ...sampleExpander(), accessory: 0, reworkItem }],
          remark: '戴入后容易松动，进食时尤其明显',
        },
      })
      press(latest(backend, at.order), '返工报价')
    })
  })
}
