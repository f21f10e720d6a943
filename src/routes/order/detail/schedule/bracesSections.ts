import type { Cell, Line, Section } from '@/common/schedule/section'
import { address, courier, parcel, paymentCreation, receive } from '@/common/schedule/sections'
import { checkedData, markedProduction } from '@/common/schedule/sharedSections'
import { STATUS } from '@/domain/order/orderStatus'

/** Braces and retainers are made without a plan. */
const course = (production: Section['items']): Section[] => [
  { ...markedProduction, items: production },
  checkedData,
  paymentCreation,
]

const note: Cell<Line> = ({ remark }) => ({ label: '备注：', text: remark.remark })

const retainers: Cell<Line> = ({ step, remark: { produceInfo, produceRequirement } }) => {
  if (step.status !== STATUS.producing) return
  const { upSteps = 0, downSteps = 0 } = produceInfo ?? {}
  return [
    { label: '生产数量：', text: produceInfo && `上颌：${upSteps}个，下颌：${downSteps}个` },
    { label: '生产制作要求：', text: produceRequirement as string },
  ]
}

export const braces = course([note, address, courier, receive(), parcel])
export const retainer = course([retainers, note, address, courier, receive(), parcel])
