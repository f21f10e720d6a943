import { PRODUCT } from '@/domain/products'
import type { Backend } from '../area'
import { placeTreatment } from '../areas/fullCycle'
import { day } from '../clock'
import { alignerPlan } from '../core/alignerPlan'
import { latest } from '../core/orders'
import { decide, sendPlan } from '../core/plans'
import { beginFullCycle } from '../core/treatments'
import { press, sendCase } from './aligners'
import { sampleExpander } from './appliance'

/** A case that combines aligners with an appliance, before the plan of the whole treatment is paid. */
export function sampleFullCycle(backend: Backend) {
  const { clock } = backend
  clock.ago(30 * day, () => {
    const at = sendCase(backend, 'c4', '示例患者庚', '13900000018')
    at.order.info.brandSerie = '全周期版'
    beginFullCycle(at)
    press(at, '通过', '待设计', '设计中', '模型质检')
    decide(backend, backend.state.plans.at(-1)!.id, true)
    press(at, '提供方案')

    clock.ago(-10 * day, () => {
      placeTreatment(at, { orderType: PRODUCT.appliance, applianceProduct: [sampleExpander()], programReview: 1 })
      press(at, '通过', '设计', '送审', '排产', '发货')
    })
    clock.ago(-15 * day, () => {
      placeTreatment(at, { orderType: PRODUCT.aligner })
      press(at, '通过', '待设计', '设计中')
      decide(backend, sendPlan(latest(backend, at.order), alignerPlan(40)).id, true)
      press(at, '提供方案')
    })
  })
}
