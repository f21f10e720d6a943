/*
 * Builds the two menus of an order's page, its records and its actions, and holds what each entry
 * does. Both lists go through one filter, which compares an entry's `offer` with what the
 * product's page lists. An action receives the schedule view when it runs; it either navigates
 * with the order's id or hands `change` a question, a request and the text for success. Actions
 * that need the newest stage wait for `settled` first and then take the first of the schedule's
 * stages.
 */
import { setStorage, showToast } from '@/host'
import { archive, unarchive } from '@/api/order'
import { type Stage, type WarrantyCard, newRestartStage } from '@/api/stage'
import type { OrderAction, RecordEntry } from '@/common/order/orderMenu'
import { restartQuestion } from '@/common/order/restartQuestion'
import { change } from '@/common/schedule/orderActions'
import type { ScheduleView } from '@/common/schedule/section'
import { newStage, aside } from '@/common/schedule/traces'
import { ALIGNERS_OVER, DATA_DUE, STATUS } from '@/domain/order/orderStatus'
import { isStage } from '@/domain/order/stageKind'
import { CHILD_RESTART_URL } from '@/domain/order/stageWizards'
import { type OrderType, PRODUCT } from '@/domain/products'
import { type Offer, pageOf } from './products'
import { afterSaleRework } from './rework'
import { settled } from './settled'
import { loadWarranty } from './warranty'

/*
 * What the page of an order offers.
 */

declare module '@/host/storage' {
  interface StorageKeys {
    /** The style of the open bracket guide, which decides how the records show its plans. */
    orderAttr: string
  }
}

/** Without `offer` for every product. */
interface Offered {
  offer?: Offer
}

const RECORDS: (RecordEntry & Offered)[] = [
  { type: 'dataDetail', text: '资料详情', icon: 'icon-ziliao' },
  { type: 'productRecord', text: '生产信息', icon: 'icon-shengchan', offer: 'productRecord' },
  { type: 'programRecord', text: '3D方案', icon: 'icon-lifangti', offer: 'programRecord' },
  { type: 'payRecord', text: '付款信息', icon: 'icon-zhichu1' },
]

export function openRecords({ page, orderType, order, schedule }: ScheduleView, { type }: RecordEntry): Promise<void> {
  const { orderId, orderAttr } = order
  // Stored ahead of the navigation, so that the records page finds it when it opens. For other
  // order types nothing is written, and an earlier value stays.
  if (orderType === PRODUCT.bracketGuide) setStorage('orderAttr', orderAttr)
  // Productions are counted for the whole order, so the selected stage may have none.
  const stageId = type === 'productRecord' ? undefined : schedule.stage?.id
  const query = { detailType: type, orderId, stageId, orderType }
  return page.navigateTo('/order/detail/detailInfo', query)
}

export interface PageAction extends OrderAction, Offered {
  run: (view: ScheduleView) => unknown
}

/** Takes a case out of the clinic's lists, or back in. */
function archiveOrder(view: ScheduleView) {
  const orderId = view.order.orderId!
  // Read once, so that the question, the request and the success text agree even if the status
  // changes while the question is open. An ignored order gets 恢复病例 and `unarchive`, any other 忽略病例
  // and `archive`.
  const isIgnored = view.order.status === STATUS.ignored
  const name = isIgnored ? '恢复病例' : '忽略病例'
  return change(view, {
    ask: `确认对病例【${orderId}】进行${name}处理吗？`,
    makes: aside(isIgnored ? undefined : STATUS.ignored),
    send: () => (isIgnored ? unarchive : archive)({ orderId }),
    done: `${name}成功`,
  })
}

const openMemos = ({ page, order: { orderId } }: ScheduleView) =>
  page.navigateTo('/order/detail/orderRemark', { orderId })

const openQuestions = ({ page, order: { orderId } }: ScheduleView) =>
  page.navigateTo('/order/detail/productCommunication', { orderId })

/** The product of a stage has arrived, or there will be none. */
const DELIVERED = [...ALIGNERS_OVER, STATUS.toAccept, STATUS.accepted]

/** A new stage for a child, whose data are then asked for; those of one that has begun come first. */
async function restart(view: ScheduleView): Promise<void> {
  const { orderId = '', status = 0, stageName } = view.order
  if (status === STATUS.ignored) return showToast('请解档后再操作')
  // A restart whose data are still due is continued instead of creating another stage. This must
  // stand before the check on `DELIVERED`, which would either refuse the order or let a second
  // restart through.
  if (isStage('restart', stageName) && DATA_DUE.includes(status)) {
    await settled(view)
    const [newest] = view.schedule.stages as Stage[]
    return view.page.navigateTo(CHILD_RESTART_URL, { orderId, stageId: newest?.id })
  }
  if (!DELIVERED.includes(status)) return showToast('当前阶段暂未签收，无法重启')
  const stage = await change(view, {
    ask: restartQuestion(view.order),
    makes: newStage('restart'),
    // The answer's `data` is the id of the new stage; it is wrapped in an object because
    // `stage.id` is read below.
    send: async () => ({ id: (await newRestartStage(orderId)).data }),
    done: '阶段重启已创建',
  })
  // Without a stage from `change` the user stays on the page.
  if (stage) await view.page.navigateTo(CHILD_RESTART_URL, { orderId, stageId: stage.id })
}

/** Further pieces of a child's treatment that has been shipped before. */
async function attachProduction(view: ScheduleView): Promise<void> {
  const { orderId, status = 0 } = view.order
  // Relies on status numbers that rise with progress: `producing` itself and everything numbered
  // below it are refused, and a missing status counts as 0.
  if (status <= STATUS.producing) return showToast('请最新阶段生产下单发货后再附加生产')
  await settled(view)
  // Read only after the wait, and taken from the whole list, since the selected stage may be an
  // older one. Without any stage no page opens.
  const [newest] = view.schedule.stages as Stage[]
  if (newest) await view.page.navigateTo('/order/childCorrect/attachProduction', { orderId, stageId: newest.id })
}

/**
 * A function and not a constant, because the warranty entry needs the caller's way to show the
 * card. The filter keeps this order.
 */
const actions = (showWarranty: (warranty: WarrantyCard) => void): PageAction[] => [
  { text: '忽略病例', icon: 'icon-hulue', recover: { status: STATUS.ignored, text: '恢复病例' }, run: archiveOrder },
  { text: '备忘录', icon: 'icon-beiwanglu', run: openMemos },
  {
    text: '质保卡',
    icon: 'icon-zhibao',
    offer: 'warranty',
    async run(view) {
      const warranty = await loadWarranty(view)
      if (warranty) showWarranty(warranty)
    },
  },
  { text: '售后返工', icon: 'icon-fangong', run: afterSaleRework, offer: 'afterSaleRework' },
  { text: '生产沟通', icon: 'icon-xiaoxi', isShowBadge: true, run: openQuestions },
  { text: '阶段重启', icon: 'icon-chongqi', run: restart, offer: 'restart' },
  { text: '附加生产', icon: 'icon-fujia', run: attachProduction, offer: 'attachProduction' },
]

/**
 * An aligner case has no page, so only entries without `offer` are left: 资料详情 and 付款信息 among the
 * records. A retainer offers `productRecord` and so gets 生产信息 as well.
 */
const offered = <Item extends Offered>(items: Item[], orderType: OrderType) =>
  items.filter(({ offer }) => !offer || pageOf(orderType)?.offers.includes(offer))

export const recordsOf = (orderType: OrderType) => offered(RECORDS, orderType)
export const actionsOf = (orderType: OrderType, showWarranty: (warranty: WarrantyCard) => void) =>
  offered(actions(showWarranty), orderType)
