import type { OrderNotice } from '@/api/patient'
import { PRODUCT } from '@/domain/products'
import type { Ask } from './area'
import { chosenPlan, orderedBatches, totalSteps } from './areas/aligner'
import { caseRow } from './areas/cases'

/** Treatments whose next aligners the clinic wanted to be reminded of by now, the latest day first. */
export function dueReminders({ backend, state, clinic }: Ask): OrderNotice[] {
  const today = backend.clock.date()
  return state.orders
    .filter(({ clinicId, orderType, aside }) => clinicId === clinic.clinicId && orderType === PRODUCT.aligner && !aside)
    .flatMap((order) => {
      const stage = order.stages.findLast(({ orderType }) => orderType === PRODUCT.aligner)
      const at = stage && { backend, order, stage }
      const last = at && orderedBatches(at).at(-1)
      const plan = at && chosenPlan(at)
      if (!plan || !last?.remindDate || last.remindDate > today) return []
      const steps = totalSteps(plan)
      const { end = 0, remindDate } = last
      return end < steps
        ? [{ order, stage, last, remindDate, context: `已生产至第${end}步，共${steps}步，即将佩戴完毕` }]
        : []
    })
    .sort((one, other) => other.remindDate.localeCompare(one.remindDate))
    .map(({ order, stage, last, context }) => {
      const { orderId, patientName = '', gender, birthday, age, avatar } = caseRow(backend, order)
      return {
        id: last.id,
        stageId: stage.id,
        orderId,
        patientName,
        gender,
        birthday,
        age: age ?? undefined,
        avatar,
        context,
      }
    })
}
