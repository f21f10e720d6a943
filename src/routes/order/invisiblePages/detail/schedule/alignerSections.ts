import type { OfferedPlan } from '@/api/stage'
import { payTreatmentFirst } from '@/common/order/payTreatmentFirst'
import { showPlan } from '@/common/schedule/orderActions'
import type { Button, Cell, Line, ScheduleView, Section } from '@/common/schedule/section'
import { dataName, dataType, isCurrent, plan3d, reason } from '@/common/schedule/sections'
import { chosenPlan, offer, payPassed, planPayment, planReviews, plannedDesign } from '@/common/schedule/sharedSections'
import { STATUS } from '@/domain/order/orderStatus'
import { isStage } from '@/domain/order/stageKind'
import { batchStates } from '../treatment'
import type { UnpaidProduction } from '../useCaseOrder'
import { batchSection } from './batchSection'
import { type DataActions, dataSection } from './dataSection'
import { changeRequest, expectedPlan, payPlan } from './treatmentCells'

interface AlignerActions extends DataActions {
  /** Orders the next aligners. */
  place: () => unknown
  /** Opens the report on the whole treatment. */
  showReport?: () => unknown
}

// Payment

const payAligners = (showReport?: () => unknown) => async (view: ScheduleView, plan: OfferedPlan) => {
  if (!(await payTreatmentFirst(plan.programId, showReport))) await payPlan(view, plan)
}

/** Aligners that were not ordered with the payment of their plan. */
const produce =
  (place: () => unknown): Cell<Button> =>
  ({ step, view: { schedule } }) => {
    const [batch] = batchStates(schedule)
    const { end, totalSteps } = batch?.remark ?? {}
    const hasRest = end === undefined || end !== totalSteps
    const look = batch ? undefined : 'primary'
    const name = schedule.stage?.name
    const isFirst = !isStage('restart', name) && !isStage('end', name)
    return isFirst && step.status === STATUS.paid && hasRest && { text: '生产下单', look, run: place }
  }

const order = (place: () => unknown): Button => ({ text: '立即下单', look: 'primary', run: place })

/** Only a stage that begins the treatment anew comes to this status: it costs nothing more. */
const orderAgain =
  (place: () => unknown): Cell<Button> =>
  (at) =>
    at.step.status === STATUS.unpaid && isCurrent(at) && order(place)

/** The treatment's first plan is paid before its aligners can be ordered. */
const orderPassed =
  (place: () => unknown, pay: ReturnType<typeof payAligners>): Cell<Line | Button> =>
  (at) => {
    const { step, newest, remark, view } = at
    const { fullCycle, period, fullPay } = view.order
    const isPaid = isStage('restart', view.schedule.stage?.name) || (!fullCycle && (period || fullPay))
    if (!isPaid && remark.programId) return payPassed(pay)(at)
    return newest && step.status === STATUS.planPassed && isCurrent(at) && order(place)
  }

// Plans

const description: Cell<Line> = ({ remark }) => ({ label: '方案描述：', rich: remark.remark })

/** Whether a plan is a rough one tells the name that the dentist knows. */
const showAligners: Cell<Button> = (at) => {
  const { doctorProgramName, programName } = at.remark
  return plan3d()({ ...at, remark: { ...at.remark, programName: doctorProgramName || programName } })
}

/** The schedule of an aligner stage. */
export function alignerSections({ place, showReport, ...data }: AlignerActions, unpaid?: UnpaidProduction): Section[] {
  return [
    batchSection(place, unpaid),
    {
      ...planPayment,
      title: '生产下单',
      status: ({ step }) => (step.status === STATUS.unpaid ? '待下单' : undefined),
      items: [
        offer(payAligners(showReport), {
          text: '查看3D方案',
          run: (view, { programId, doctorProgramName }) =>
            showPlan(view, { programId, programName: doctorProgramName }),
        }),
        ...[chosenPlan, produce(place), orderAgain(place)],
      ],
    },
    {
      ...planReviews,
      beside: dataName,
      active: isCurrent,
      items: [
        ...[expectedPlan(), changeRequest, dataType, description, reason],
        orderPassed(place, payAligners(showReport)),
        showAligners,
      ],
    },
    plannedDesign,
    dataSection(data),
  ]
}
