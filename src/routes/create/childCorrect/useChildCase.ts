import { watch } from 'vue'
import { getStorage, onShow, removeStorage, setStorage, usePage } from '@/host'
import type { BaseInfo } from '@/api/caseCreation'
import { type HandedSeries, dropReplaced, takeHandedSeries } from '@/common/series/handedSeries'
import { toDetail } from '@/common/wizard/submitted'
import { useCasePage } from '@/common/wizard/useCasePage'
import { useOpenCase } from '@/common/wizard/useOpenCase'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCTS, PRODUCT } from '@/domain/products'
import { refuse } from '@/utils/submit'
import { isEmpty } from '@/utils/values'
import { chosenSeries, isSeries, offeredSeries } from './chosenSeries'

/** A child's case from its series to its submission, or a saved one that is taken up again. */
export function useChildCase() {
  const host = usePage()
  const openCase = useOpenCase({
    orderType: PRODUCT.child,
    recent: () => ({ orderTypeName: '儿童矫治' }),
    seriesKey: (order) => offeredSeries(openCase).find((card) => isSeries(card, order))?.id,
  })

  /** An aligner case in whose place this one comes. */
  let replaced: string | null | undefined

  const page = useCasePage(openCase, {
    steps: () => [
      { name: 'series', text: '系列选择', save: saveSeries, quiet: true },
      { name: 'basics', text: '基本信息', save: saveBasics, quiet: true },
      { name: 'images', text: '影像资料', save: openCase.saveImages },
      { name: 'diagnosis', text: '诊断设计', save: openCase.saveDiagnosis },
      { name: 'models', text: '模型信息', save: openCase.saveImages },
      { name: 'review', text: '预览提交' },
    ],
    submitted: () => toDetail(host, openCase),
    again: PRODUCTS[PRODUCT.child].wizard,
  })

  /** The aligner wizard has handed a case back, which begins here with the series that was chosen there. */
  async function takeUpHanded(): Promise<void> {
    if (!page.step.value || isEmpty(getStorage('childStepNum'))) return
    removeStorage('childStepNum')
    const handed = takeHandedSeries()
    Object.assign(openCase, { orderId: null, stageId: null })
    await openCase.ready()
    if (handed) openCase.chooseSeries(handed.brandId, String(handed.id))
    replaced = handed?.draft
    page.show('basics')
  }
  onShow(takeUpHanded)
  // Who comes back from the aligner wizard begins anew where that has taken the place of this draft.
  onShow(() => {
    if (openCase.orderId && getStorage('replacedDraft') === openCase.orderId)
      void host.redirectTo(PRODUCTS[PRODUCT.child].wizard)
  })
  // After a reload this page no longer lies below the other wizard, but opens in its place.
  watch(page.step, takeUpHanded, { once: true })

  function saveSeries({ aligner }: { aligner?: HandedSeries }) {
    return aligner ? openAlignerWizard(aligner) : saveBasics({})
  }

  /** The aligner wizard begins a case of its own on top of this page. */
  async function openAlignerWizard(series: HandedSeries): Promise<false> {
    removeStorage('orderId')
    setStorage('series', series)
    const { orderId, order } = openCase
    const replaces = order.status === STATUS.incomplete ? orderId : undefined
    await host.navigateTo(PRODUCTS[PRODUCT.aligner].wizard, { parent: 'child', replaces })
    return false
  }

  async function saveBasics(basics: Partial<BaseInfo>): Promise<void> {
    const series = chosenSeries(openCase) ?? refuse('请先选择系列')
    await openCase.saveBase({ ...basics, brandSerie: String(series.id) })
    if (replaced) void dropReplaced(replaced)
    replaced = undefined
  }

  return { openCase, page }
}
