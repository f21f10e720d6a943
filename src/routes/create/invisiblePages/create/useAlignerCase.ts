import { computed, ref, shallowRef } from 'vue'
import { getCurrentPages, setStorage, usePage } from '@/host'
import type { BaseInfo } from '@/api/caseCreation'
import { isRefusal, unlessRefused } from '@/api/requst'
import { fullCycleStages, getCyclePlaceInfo } from '@/api/fullCycle'
import { getStages } from '@/api/stage'
import { readQuickChoice } from '@/common/caseEntry/quickChoice'
import { rightsOf } from '@/common/series/brandRights'
import { dropReplaced, takeHandedSeries } from '@/common/series/handedSeries'
import { loadEndFirstStage } from '@/common/series/loadEndFirstStage'
import { goBackConfirmFun } from '@/common/wizard/leaveWizard'
import { toDetail } from '@/common/wizard/submitted'
import { useCasePage } from '@/common/wizard/useCasePage'
import { useOpenCase } from '@/common/wizard/useOpenCase'
import { rebuildInOrder } from '@/domain/diagnosis/jawRebuild'
import type { DiagnosisInfo } from '@/domain/diagnosis/record'
import { WHOLE_TREATMENT } from '@/domain/order/fullCycle'
import { PRODUCTS, PRODUCT } from '@/domain/products'
import type { SeriesCard } from '@/domain/series/childSeriesCards'
import { judgeInvisibleInChild } from '@/domain/series/seriesKind'
import { type Id, isEmpty } from '@/utils/values'
import type { Treatment } from '../component/missingData'
import { fitRecords, noteSeries } from './fitRecords'

/** Whether the plan of the whole treatment, with which a full-cycle case begins, lies in another stage. */
async function isPlannedBefore(orderId: Id, stageId: Id): Promise<boolean> {
  const treatments = (await unlessRefused(fullCycleStages(orderId)))?.data
  const plan = treatments?.find(({ orderType }) => orderType === WHOLE_TREATMENT)
  return Boolean(plan) && String(plan?.stageId) !== String(stageId)
}

/** An aligner case from its series to its submission, or a saved one that is taken up again. */
export function useAlignerCase() {
  const host = usePage()
  /** The child wizard has found that the case is one for aligners. */
  const childRoute = host.query.parent === 'child'
  const openCase = useOpenCase({ orderType: PRODUCT.aligner, recent: () => ({ orderTypeName: '隐形正畸' }) })
  const rights = computed(() => rightsOf(openCase.brand, openCase.series))
  /** The stage ends the order's first treatment. */
  const isEndFirst = ref(false)
  const rebuild = shallowRef<Treatment['rebuild']>()
  const caseKind = computed((): Treatment => ({
    isCycle: judgeInvisibleInChild(openCase.series, rights.value) === 'CYCLE',
    rights: rights.value,
    isEndFirst: isEndFirst.value,
    rebuild: rebuild.value,
  }))
  /** 2 for an order that has gone on to further stages. */
  let stageType = 1

  const page = useCasePage(openCase, {
    steps: () => [
      { name: 'series', text: '系列选择', save: saveSeries },
      { name: 'basics', text: '基本信息', save: saveBase },
      { name: 'diagnosis', text: '诊断设计', save: saveDiagnosis },
      { name: 'images', text: '影像资料', save: openCase.saveImages },
      { name: 'review', text: '预览提交' },
    ],
    first,
    submitted: () => toDetail(host, openCase),
    again: PRODUCTS[PRODUCT.aligner].wizard,
    leave: () => goBackConfirmFun(host, childRoute),
  })

  async function first() {
    const { orderId, stageId } = openCase
    if (!isEmpty(orderId)) {
      const [stages, isLast] = await Promise.all([
        // Those of a draft the laboratory need not know yet.
        unlessRefused(getStages({ orderId })),
        !isEmpty(stageId) && loadEndFirstStage(orderId, stageId),
      ])
      stageType = stages && stages.data.length > 1 ? 2 : 1
      isEndFirst.value = isLast
      const isFurther = openCase.order.fullCycle && !isEmpty(stageId) && !isLast
      const isOrdered = isFurther && (await isPlannedBefore(orderId, stageId))
      if (isOrdered) rebuild.value = rebuildInOrder((await getCyclePlaceInfo(orderId)).data.guideMandible)
      // What is refused now is with the laboratory already.
      await fitRecords(openCase).catch((error) => {
        if (!isRefusal(error)) throw error
      })
    }
    if (!childRoute) return
    const handed = takeHandedSeries()
    if (handed) openCase.chooseSeries(handed.brandId, handed.name)
    // The upload page leads back to the step that it was opened from.
    return isEmpty(host.query.stepNum) ? ('basics' as const) : undefined
  }

  async function saveBase(record: Partial<BaseInfo>): Promise<void> {
    const isNew = isEmpty(openCase.orderId)
    const lqgStatus = openCase.order.lqgStatus ?? Boolean(readQuickChoice()?.quickCreateLQG)
    await openCase.saveBase({ type: 1, stageType, lqgStatus, ...record })
    // The child's draft with which it began.
    if (isNew && host.query.replaces) void dropReplaced(host.query.replaces)
  }

  async function saveSeries(choice: { childOnly?: SeriesCard }) {
    if (choice.childOnly) return handBackToChild(choice.childOnly)
    noteSeries(openCase)
    await saveBase({})
    await fitRecords(openCase)
  }

  function handBackToChild({ brandId, name, id }: SeriesCard): false {
    setStorage('series', { brandId, name, id, draft: openCase.orderId })
    setStorage('childStepNum', 1)
    // After a reload the child wizard no longer lies below.
    void (getCurrentPages().length > 1 ? host.navigateBack() : host.redirectTo(PRODUCTS[PRODUCT.child].wizard))
    return false
  }

  const saveDiagnosis = (diagnosis: DiagnosisInfo) =>
    openCase.saveDiagnosis({ batch: '', diagnosisInfo: JSON.stringify(diagnosis) })

  return { openCase, page, caseKind, childRoute }
}
