import { computed, shallowRef } from 'vue'
import { getCurrentPages, usePage } from '@/host'
import { diagnosticDetail, orderSubmit } from '@/api/caseCreation'
import { fullCycleStages } from '@/api/fullCycle'
import { findInfo } from '@/api/production'
import { unlessRefused } from '@/api/requst'
import { getStages } from '@/api/stage'
import { payRestartFirst } from '@/common/pay/payRestartFirst'
import { rightsOf } from '@/common/series/brandRights'
import { toDetail } from '@/common/wizard/submitted'
import { useCasePage } from '@/common/wizard/useCasePage'
import { useOpenCase } from '@/common/wizard/useOpenCase'
import type { StoredFeedback } from '@/domain/diagnosis/stageFeedback'
import { PRODUCT } from '@/domain/products'
import { toRecord } from '@/utils/records'
import { Refused, refuse } from '@/utils/submit'
import { type Id, isEmpty } from '@/utils/values'
import type { Restart } from './restart'

const DRAFTS = 'components/stagingbox/stagingbox'

/** A stage with which an aligner treatment begins anew, from its feedback to its submission. */
export function useRestart() {
  const host = usePage()
  const openCase = useOpenCase({ orderType: PRODUCT.aligner })
  const rights = computed(() => rightsOf(openCase.brand, openCase.series))
  const earlier = shallowRef<Pick<Restart, 'placement' | 'former'>>({ placement: {} })

  const restart = computed((): Restart => ({
    ...earlier.value,
    endFirstStageId: host.query.endFirstStageId,
    isCycle: Number(host.query.isCycle) === 1 || Boolean(openCase.order.fullCycle),
    order: openCase.order,
    rights: rights.value,
  }))

  const page = useCasePage(openCase, {
    steps: () => [
      { name: 'feedback', text: '阶段反馈', save: saveFeedback },
      { name: 'images', text: '影像资料', save: openCase.saveImages },
      { name: 'review', text: '预览提交' },
    ],
    first,
    submit,
    submitted: () => toDetail(host, openCase),
    leave,
    draftType: 2,
  })

  async function first() {
    const { orderId } = openCase
    if (!isEmpty(orderId)) earlier.value = await loadEarlier(orderId)
    // The upload page leads back to the models.
    return isEmpty(host.query.code) ? undefined : ('images' as const)
  }

  async function stagesOf(orderId: Id): Promise<Id[]> {
    if (!restart.value.isCycle) return (await getStages({ orderId })).data.map(({ id }) => id)
    const treatments = (await fullCycleStages(orderId)).data
    const aligners = treatments.find(({ orderType }) => orderType === PRODUCT.aligner)
    return aligners?.stealthStage?.map(({ stageId }) => stageId) ?? []
  }

  /** What the stage before has left. Between the two may lie the one that ended the treatment. */
  async function loadEarlier(orderId: Id): Promise<Pick<Restart, 'placement' | 'former'>> {
    const { isCycle, endFirstStageId } = restart.value
    const stages = await stagesOf(orderId)
    const at = stages.findIndex((id) => Number(id) === Number(openCase.stageId))
    const stageId = stages[at - (isEmpty(endFirstStageId) ? 1 : 2)]
    if (isEmpty(stageId)) return { placement: {} }
    const [made, former] = await Promise.all([
      unlessRefused(findInfo({ orderId, stageId })),
      isCycle ? undefined : unlessRefused(diagnosticDetail({ orderId, stageId })),
    ])
    return { placement: made?.data ?? {}, former: toRecord(former?.data.diagnosisInfo) }
  }

  function saveFeedback(feedback: StoredFeedback): Promise<void> {
    return openCase.saveDiagnosis({ batch: '', diagnosisInfo: JSON.stringify(feedback) })
  }

  async function submit() {
    const { orderId, stageId } = openCase
    const fee = await payRestartFirst(host, orderId!)
    if (fee === 'due') throw new Refused()
    if (fee === 'awaited') refuse('汇款到账后即可提交')
    return orderSubmit({ orderId: orderId!, stageId, urgent: false })
  }

  async function leave(): Promise<void> {
    const fromDrafts = getCurrentPages().some(({ route }) => route === DRAFTS)
    await (fromDrafts ? host.redirectTo(`/${DRAFTS}`, { type: 2 }) : toDetail(host, openCase))
  }

  return { openCase, page, restart }
}
