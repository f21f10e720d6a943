import { hideLoading, setStorage, showLoading, showToast } from '@/host'
import { getApplianceReworkProdInfo } from '@/api/appliance'
import { type CyclePlacement, type CycleTreatment, getCyclePlaceInfo } from '@/api/fullCycle'
import { archive, unarchive } from '@/api/order'
import { unlessRefused } from '@/api/requst'
import { getWarrantyInfo, newRestartStage, saveEndTreatment, seriesUpgrade } from '@/api/stage'
import { type CaseStage, alignerStages } from '@/common/order/caseStages'
import { restartQuestion } from '@/common/order/restartQuestion'
import { payOrder } from '@/common/pay/payOrder'
import { change } from '@/common/schedule/orderActions'
import type { ScheduleView } from '@/common/schedule/section'
import { newStage, aside } from '@/common/schedule/traces'
import type { Schedule } from '@/common/schedule/useSchedule'
import { hasFreeRestart } from '@/domain/order/alignerActions'
import { STATUS } from '@/domain/order/orderStatus'
import { END_URL } from '@/domain/order/stageWizards'
import type { OrderExtra } from '@/domain/records/order'
import { completeStage } from './treatment'

/*
 * What a dentist does with an aligner case from its page, once the rules allow it.
 */

declare module '@/host/storage' {
  interface StorageKeys {
    /** What the open full-cycle case offers for its next production, and what is left of its treatments. */
    cyclePlaceInfo: CyclePlacement
    cycleServiceContent: CycleTreatment[]
  }
}

export interface CaseView extends ScheduleView {
  schedule: Schedule<CaseStage>
  extra: OrderExtra
  /** What is left of the treatments of a full-cycle case. */
  serviceContent: CycleTreatment[]
}

/** So the laboratory names a stage that begins the treatment anew, with a number behind it. */
const RESTART = '阶段重启'

const newestStage = ({ schedule }: CaseView) => alignerStages(schedule.stages).at(0)

/** Takes the case out of the clinic's lists, or back in. */
export function archiveCase(view: CaseView) {
  const { orderId = '', status } = view.order
  const isIgnored = status === STATUS.ignored
  const name = isIgnored ? '恢复' : '忽略'
  return change(view, {
    ask: `确认对病例【${orderId}】进行${name}处理吗？`,
    makes: aside(isIgnored ? undefined : STATUS.ignored),
    send: () => (isIgnored ? unarchive : archive)({ orderId }),
    done: `${name}病例成功`,
  })
}

/** A new stage, whose data are asked for at once; first its payment, where it costs something. */
export async function restart(view: CaseView): Promise<void> {
  const { page, tayuvon } = view
  const { orderId = '' } = view.order
  const stageId = newestStage(view)?.id
  // It only tells the question whether it may cost something.
  const warranty = (await unlessRefused(getWarrantyInfo({ orderId })))?.data ?? {}
  if (!page.isShown()) return
  const made = await change(view, {
    ask: restartQuestion(view.order, !hasFreeRestart(warranty)),
    makes: newStage('restart'),
    async send() {
      const { data: id, extra } = await newRestartStage(orderId)
      return { id, needPay: extra?.needPay }
    },
    done: '阶段重启已创建',
  })
  if (!made) return
  // Its pay sheet may not be listed yet.
  if ('needPay' in made && made.needPay) {
    return payOrder(page, { orderType: 'invisibleRestart', orderId, stageId }, { tayuvon })
  }
  await completeStage(view, { id: Number(made.id), name: RESTART })
}

export async function endTreatment(view: CaseView): Promise<void> {
  const { page, order, schedule } = view
  const { orderId = '' } = order
  const made = await change(view, {
    ask: { title: '确认结束治疗', content: '此操作将结束 【当前病例】服务, 是否继续?' },
    makes: newStage('end'),
    send: async () => ({ id: (await saveEndTreatment({ orderId, stageId: schedule.stage?.id })).data }),
    done: '结束治疗已创建',
  })
  if (made?.id) await page.redirectTo(END_URL, { orderId, stageId: made.id })
}

export const attachProduction = (view: CaseView) =>
  view.page.navigateTo('/order/invisiblePages/create/attachProduction', {
    orderId: view.order.orderId,
    stageId: newestStage(view)?.id,
    series: view.order.brandSerie,
  })

export async function upgradeSeries({ page, order, tayuvon }: CaseView): Promise<void> {
  const { orderId = '', status, brandId, brandSerie } = order
  const { data } = await seriesUpgrade(orderId)
  if (!data.upgradeSeriesList?.length) return showToast('暂时无法升级系列')
  await page.navigateTo('/order/invisiblePages/detail/seriesUpgrade', {
    orderId,
    status,
    brandId,
    brandSerie,
    ...(tayuvon && { tayuvon: 1 }),
  })
}

/** The next production of a full-cycle case, whichever of its treatments it is for. */
export async function placeNextProduct({ page, order, serviceContent }: CaseView): Promise<void> {
  const { orderId = '' } = order
  const { data } = await getCyclePlaceInfo(orderId)
  if (!page.isShown()) return
  setStorage('cyclePlaceInfo', data)
  setStorage('cycleServiceContent', serviceContent)
  await page.navigateTo('/order/invisiblePages/detail/cycle/placeOrder', { orderId })
}

/** Of the appliances of a full-cycle case: after they were accepted, unless a kind says otherwise. */
export async function reworkAppliances({ page, order, schedule }: ScheduleView, kind = ''): Promise<void> {
  const { orderId } = order
  const stageId = schedule.stage?.id
  if (!orderId) return
  showLoading('加载中...')
  const { data } = await getApplianceReworkProdInfo(orderId, stageId, !kind).finally(hideLoading)
  const products = data.applianceProduct ?? []
  if (!page.isShown()) return
  if (!products.length) return showToast('当前没有可返工的产品')
  setStorage(
    'applianceReworkProduct',
    products.map((one) => ({ ...one, checked: true, accessory: null, reworkItem: [] })),
  )
  await page.navigateTo('/create/removeAppliance/overAgain', { orderId, stageId, reworkType: kind, fullCycle: 1 })
}
