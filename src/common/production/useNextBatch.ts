import { computed, ref, shallowRef, watch } from 'vue'
import { maxActiveStep } from '@/api/production'
import { unlessRefused } from '@/api/requst'
import { getStages, programDetail } from '@/api/stage'
import type { Production } from '@/domain/pay/planTerms'
import { diffNum, lowestEnd, remainingNum } from '@/domain/production/alignerLimit'
import { type NextBatch, batchEnd } from '@/domain/production/batchEnd'
import { productionDetail } from '@/domain/production/productionDetail'
import { useLatest } from '@/utils/latest'
import { toCents } from '@/utils/money'
import { DATE } from '@/utils/time/formats'
import { labTime } from '@/utils/time/labTime'
import type { Id } from '@/utils/values'

export interface NextBatchProps {
  next: NextBatch
  /** `stageId` is the stage that is produced. */
  orderInfo: { orderId: Id; stageId?: Id; brandSerie?: string }
  /** 1 while the first instalment is paid. */
  period?: number
  /** 0 for a case of which only that is paid; where given, it counts in place of `period`. */
  fullPay?: number
  /** In yuan: what the order costs whatever the number of aligners, and the discount that was granted on it. */
  tyButtonAmount?: number
  jawPositionAmount?: number
  adjustDiscountAmount?: number
  /** Urgent productions that the clinic has left. */
  urgentProduce?: number
}

/** The steps that are ordered next: what the dentist decides, within what the plan allows. */
export function useNextBatch(props: NextBatchProps) {
  const plan = shallowRef<{ produceJson: string; maxActiveStep?: number; stlPosition?: number }>()
  const { loading, ask: load } = useLatest(
    () => {
      const { programId } = props.next
      const lastActive = unlessRefused(maxActiveStep(programId))
      return Promise.all([programDetail(programId), lastActive, getStages(props.orderInfo)])
    },
    ([detail, lastActive, { data: stages }]) => {
      const stage = stages.find(({ id }) => String(id) === String(props.orderInfo.stageId))
      plan.value = {
        produceJson: detail.data.produceJson,
        maxActiveStep: lastActive?.data,
        stlPosition: stage?.stlPosition,
      }
    },
  )
  watch(
    () => props.next,
    () => {
      if (!plan.value) void load()
    },
    { immediate: true },
  )

  const begin = computed(() => props.next.beginStep ?? 0)
  const range = computed(() => batchEnd(props.next, !props.period, plan.value?.maxActiveStep))
  /** The first batch may follow from how the plan is made or paid. */
  const isFixed = computed(() => {
    const isPaidInPart = props.fullPay === undefined ? Boolean(props.period) : props.fullPay === 0
    return begin.value === 0 && (Boolean(props.next.produceWay) || isPaidInPart)
  })

  function contentTo(last: number) {
    const { give, device = false } = props.next
    const { produceJson, stlPosition } = plan.value ?? {}
    const steps = { begin: begin.value, end: last }
    const series = props.orderInfo.brandSerie
    return productionDetail(produceJson, { ...steps, retainers: !give, series, stlPosition, device }).content
  }
  function alignersTo(last: number): number {
    const { activeUpNum, activeDownNum } = contentTo(last)
    return activeUpNum + activeDownNum
  }

  const min = computed(() => {
    const { produceWay, product, activeTotal, activePrice } = props.next
    if (produceWay) return range.value.min
    return lowestEnd(range.value, alignersTo, {
      remaining: remainingNum(product, activeTotal),
      activePrice: toCents(activePrice),
      fixed: toCents(props.tyButtonAmount) + toCents(props.jawPositionAmount),
      discount: toCents(props.adjustDiscountAmount),
    })
  })

  // What the dentist has decided outlives a new record of the same plan.
  const chosenEnd = ref<number>()
  const end = computed({
    get() {
      if (isFixed.value) return props.next.produceWay ? range.value.end : range.value.min
      return Math.min(chosenEnd.value ?? range.value.end, range.value.max)
    },
    set(last) {
      // A number that is being typed begins too small.
      if (last >= min.value && last !== end.value) chosenEnd.value = last
    },
  })

  /** A date holds for its own end only. */
  const chosenDate = ref<{ end: number; date: string }>()
  const remindDate = computed({
    get() {
      const { endStep, remindDate: saved, wearCycle = 15 } = props.next
      const today = labTime()
      if (chosenDate.value?.end === end.value) return chosenDate.value.date
      if (saved && endStep === end.value && saved > today.format(DATE)) return saved
      const steps = end.value - begin.value
      return steps > 0 ? today.add(steps * wearCycle, 'day').format(DATE) : ''
    },
    set(date) {
      chosenDate.value = { end: end.value, date }
    },
  })

  const remark = ref(props.next.remark ?? '')
  const produceUrgent = ref(props.next.produceUrgent ?? false)

  /** None until the plan has come. */
  const production = computed<Production | undefined>(
    () =>
      plan.value && {
        begin: begin.value,
        end: end.value,
        remark: remark.value,
        remindDate: remindDate.value,
        produceUrgent: Boolean(props.urgentProduce) && produceUrgent.value,
        diffNum: diffNum(alignersTo(end.value), props.next.product, props.next.activeTotal),
      },
  )

  return {
    loading,
    load,
    isFixed,
    min,
    end,
    remindDate,
    remark,
    produceUrgent,
    production,
    max: computed(() => range.value.max),
    content: computed(() => contentTo(end.value)),
    /** The plan has steps beyond this batch. */
    isPart: computed(() => end.value < (props.next.totalStep ?? 0)),
  }
}
