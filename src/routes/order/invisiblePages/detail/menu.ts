import { getWarrantyInfo } from '@/api/stage'
import type { OrderAction, RecordEntry } from '@/common/order/orderMenu'
import type { Warranty } from '@/common/order/warranty/warranty'
import type { AlignerAction } from '@/domain/order/alignerActions'
import { WHOLE_TREATMENT } from '@/domain/order/fullCycle'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import * as actions from './caseActions'
import type { CaseView } from './caseActions'
import { placeProduction } from './treatment'

/*
 * What the page of an aligner case offers.
 */

export const RECORDS: RecordEntry[] = [
  { type: 'dataDetail', text: '资料详情', icon: 'icon-ziliao' },
  { type: 'productRecord', text: '生产信息', icon: 'icon-shengchan' },
  { type: 'warranty', text: '质保卡', icon: 'icon-zhibao' },
  { type: 'payRecord', text: '付款信息', icon: 'icon-zhichu1' },
]

/** What opens on the page itself. */
export interface CasePopups {
  /** Returns whether the last instalment is due, and asks for it. */
  finalPay: (type: 1 | 2, actionValue?: number) => Promise<boolean>
  pause: () => void
  warranty: (warranty: Warranty) => void
}

export interface CaseAction extends OrderAction {
  name: AlignerAction
  /** The last instalment must be paid before: the kind of the check, and the action's number in payments. */
  finalPay?: [type: 1 | 2, actionValue?: number]
  /** 0: in an ordinary case; else with these treatments of a full-cycle case. */
  offered?: number[]
  run: (view: CaseView, popups: CasePopups) => unknown
}

const ORDINARY = 0
const FULL_CYCLE = [WHOLE_TREATMENT, PRODUCT.aligner, PRODUCT.appliance, PRODUCT.child]

const openMemos = ({ page, order: { orderId } }: CaseView) => page.navigateTo('/order/detail/orderRemark', { orderId })

const openQuestions = ({ page, order: { orderId } }: CaseView) =>
  page.navigateTo('/order/detail/productCommunication', { orderId })

async function showWarranty({ order }: CaseView, popups: CasePopups): Promise<void> {
  const { orderId = '', warrantyEndTime } = order
  const { data } = await getWarrantyInfo({ orderId })
  popups.warranty({ ...data, warrantyEndTime })
}

const ACTIONS: CaseAction[] = [
  {
    name: 'archive',
    text: '忽略病例',
    icon: 'icon-hulue',
    recover: { status: STATUS.ignored, text: '恢复病例' },
    run: actions.archiveCase,
  },
  {
    name: 'produce',
    text: '生产下单',
    icon: 'icon-xiadan',
    finalPay: [1],
    offered: [ORDINARY, PRODUCT.aligner],
    run: placeProduction,
  },
  { name: 'memo', text: '备忘录', icon: 'icon-beiwanglu', run: openMemos },
  {
    name: 'restart',
    text: '阶段重启',
    icon: 'icon-chongqi',
    finalPay: [2, 3],
    offered: [ORDINARY, PRODUCT.aligner],
    run: actions.restart,
  },
  {
    name: 'end',
    text: '结束治疗',
    icon: 'icon-jieshu',
    finalPay: [2, 4],
    offered: [ORDINARY, PRODUCT.aligner],
    run: actions.endTreatment,
  },
  { name: 'questions', text: '生产沟通', icon: 'icon-xiaoxi', isShowBadge: true, run: openQuestions },
  {
    name: 'attach',
    text: '附加生产',
    icon: 'icon-fujia',
    finalPay: [2, 7],
    offered: [ORDINARY, PRODUCT.aligner],
    run: actions.attachProduction,
  },
  {
    name: 'rework',
    text: '售后返工',
    icon: 'icon-fangong',
    offered: [PRODUCT.appliance],
    run: (view) => actions.reworkAppliances(view),
  },
  { name: 'upgrade', text: '系列升级', icon: 'icon-shengji', offered: [ORDINARY], run: actions.upgradeSeries },
  { name: 'nextProduct', text: '后续生产', icon: 'icon-xiadan', offered: FULL_CYCLE, run: actions.placeNextProduct },
  {
    name: 'pause',
    text: '暂停治疗',
    icon: 'icon-zanting',
    recover: { status: STATUS.paused, text: '恢复治疗' },
    offered: FULL_CYCLE,
    run: (_, { pause }) => pause(),
  },
]

/** The warranty stands among the records, but follows the same rules. */
export const WARRANTY: CaseAction = { name: 'warranty', text: '质保卡', icon: 'icon-zhibao', run: showWarranty }

/** What can be done with a case, or with one treatment of a full-cycle case. */
export function actionsOf(isFullCycle: boolean, treatment: number = PRODUCT.aligner): CaseAction[] {
  const shown = isFullCycle ? treatment : ORDINARY
  return ACTIONS.filter(({ offered }) => !offered || offered.includes(shown))
}
