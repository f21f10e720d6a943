import type { ReworkForm } from '@/api/appliance'
import { type ReworkedProduct, reworkCharge } from '@/domain/order/reworkCharge'
import { type Ask, type Step, refuse } from '../area'
import { isRework } from './acceptance'
import { type At, joined } from './orders'
import { newSheet } from './sheets'

/*
 * The laboratory names the price of a rework, and the clinic agrees by paying it. Both read it in a form, which the
 * number of the rework's data opens.
 */

const difference = 9

export const quoteOf = ({ backend, stage }: At) =>
  backend.state.sheets.findLast(({ kind, stageId }) => kind === difference && stageId === stage.id)

/** Charges what stands on the products, or a flat fee. */
export const quoteRework = (productsOf: (at: At) => ReworkedProduct[]): Step => ({
  label: '返工报价',
  when: (at) => isRework(at.stage) && !quoteOf(at) && productsOf(at).length > 0,
  act(at) {
    const { backend, order, stage } = at
    const products = productsOf(at)
    if (!products.some(reworkCharge)) products[0].reworkNewItem = [{ reason: '重新制作', amount: 80.5 }]
    newSheet(backend, {
      ...{ kind: difference, orderId: order.orderId, clinicId: order.clinicId, stageId: stage.id },
      price: products.reduce((sum, product) => sum + reworkCharge(product), 0),
      remark: '返工费用',
    })
  },
})

function dataAt({ backend }: Ask, dataId: unknown): At {
  for (const order of backend.state.orders) {
    const stage = order.stages.find(({ events }) => events.some(({ remark }) => remark.dataId === Number(dataId)))
    if (stage) return { backend, order, stage }
  }
  refuse('返工确认单不存在')
}

/** Its number lets anybody read the form; only the clinic itself can pay. */
export function reworkFormOf(ask: Ask, dataId: unknown): At & { form: ReworkForm } {
  const at = dataAt(ask, dataId)
  const { payInfoId, paid, refundTime } = quoteOf(at) ?? refuse('返工确认单不存在')
  const { orderId, orderType, patientName, patientBirthday, patientGender } = joined(ask.backend, at.order)
  return {
    ...at,
    form: {
      verifyStatus: refundTime ? 0 : paid ? 2 : 1,
      payInfoId,
      orderInfo: { orderId, orderType, patientName, patientBirthday, patientGender, isControl: ask.owns(at.order) },
    },
  }
}
