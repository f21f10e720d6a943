import { getSystemInfo } from '@/host'
import { changed } from '@/api/sendOnce'
import type { Plan } from '@/api/stage'
import type { Button, Cell, Line, ScheduleView, Section } from '@/common/schedule/section'
import {
  acceptance,
  address,
  courier,
  designInfo,
  expected,
  parcel,
  paymentCreation,
  placeOrder,
  plan3d,
  receive,
  request,
} from '@/common/schedule/sections'
import { checkedData, planReviews } from '@/common/schedule/sharedSections'
import { STATUS } from '@/domain/order/orderStatus'
import { filterByStatus } from '@/domain/schedule'
import { pdfView } from '@/utils/phone/documents'
import { openWebPage } from '@/utils/webPage'

/** Opens the PDF that describes a treatment; on Android the phone has a viewer for it. */
async function showTreatment({ page, back }: ScheduleView, address: string): Promise<void> {
  if (getSystemInfo().osName === 'android') await pdfView(address)
  else await openWebPage(page, address, { pathPage: 'pdfFile', back })
  changed()
}

const treatment =
  (plans: Plan[]): Cell<Button> =>
  ({ newest, remark, view }) => {
    const plan = newest && plans.find(({ id }) => String(id) === String(remark.programId))
    const address = plan && plan.isRefrence && plan.refrenceUrl
    return address && { text: '矫治说明', run: () => showTreatment(view, address) }
  }

const production: Cell<Line> = ({ remark }) => [
  { label: '生产内容：', text: remark.produceRequirement as string },
  { label: '备注：', text: remark.content },
]

const DESIGN = [STATUS.toDesign, STATUS.toDesignAgain, STATUS.designToStart, STATUS.designUnderWay]

/** The schedule of a bracket guide, with the plans of the order. */
export const bracketGuideSections = (plans: Plan[]): Section[] => [
  acceptance,
  { ...placeOrder, items: [production, address, courier, receive(), parcel] },
  { ...planReviews, items: [expected, request, plan3d(), treatment(plans)] },
  // However often it began, the design counts from the first time.
  { ...designInfo, steps: (events) => [filterByStatus(events, DESIGN).slice(-1)] },
  checkedData,
  paymentCreation,
]
