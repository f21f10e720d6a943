import { isStage } from '@/domain/order/stageKind'
import { type DateValue, labTime } from '@/utils/time/labTime'
import { type Id, isEmpty } from '@/utils/values'
import { ALIGNERS_OVER, DATA_DUE, STATUS } from './orderStatus'

export type AlignerAction =
  | 'archive'
  | 'produce'
  | 'memo'
  | 'restart'
  | 'end'
  | 'warranty'
  | 'questions'
  | 'attach'
  | 'upgrade'
  | 'nextProduct'
  | 'rework'
  | 'pause'

/** How a batch of aligners stands. */
interface BatchState {
  status: number
  remark?: { stop?: boolean; end?: number; totalSteps?: number }
}

/** What decides whether an action may run. */
export interface CaseFacts {
  /** Of the case; of a full-cycle one that of its newest aligner stage, unless the whole case is paused or ignored. */
  status?: number
  fullCycle?: boolean
  /** The aligner stages, newest first, and the one that the page shows. */
  stages: { id: Id; name: string }[]
  shownStage?: Id
  /** The treatment plan is paid. */
  paid?: boolean
  canUpgradeSeries?: boolean
  /** Of the shown stage, for extra pieces of the newest one; that with the latest steps first. */
  batches: BatchState[]
  warrantyEndTime?: string
  warranty?: { warrantyTime?: DateValue; warranty?: { days?: number; freeNum?: number } }
}

/** The action runs, or something else comes first: the data of the stage, the end of a pause; or it is refused. */
export type Ruling = 'run' | 'complete' | 'resume' | { refusal: string }

const FIRST_STAGE = '初诊阶段'
const LAST_STAGE = '结束治疗'

const refuse = (refusal: string): Ruling => ({ refusal })

/** The treatment has come to its last stage, at least. */
export const hasEnded = (stages: { name: string }[]) => stages.some(({ name }) => name === LAST_STAGE)

/** What holds for several actions; nothing when none of it applies. */
function common(action: AlignerAction, { status, fullCycle, stages, shownStage }: CaseFacts): Ruling | undefined {
  if (status === STATUS.paused && ['archive', 'produce', 'restart', 'end', 'nextProduct'].includes(action))
    return 'resume'
  if (fullCycle && !stages.length && ['produce', 'restart', 'end', 'attach', 'upgrade'].includes(action)) {
    return refuse('暂无隐形矫治阶段可操作')
  }
  if (['archive', 'memo', 'attach'].includes(action)) return
  if (!fullCycle && (!stages.length || shownStage !== stages[0].id)) return refuse('请前往最新阶段操作')
  if (status === STATUS.ignored) return refuse('请解档后再操作')
}

/** That of the whole treatment may be paid, but not yet that of its aligners. A restart costs nothing more. */
const isPlanUnpaid = ({ status, fullCycle, stages }: CaseFacts) =>
  fullCycle && !isStage('restart', stages[0]?.name) && (status === STATUS.planPassed || status === STATUS.planToProduce)

function produce(treated: CaseFacts): Ruling {
  const { status, stages, paid, batches } = treated
  if (stages[0]?.name === LAST_STAGE) return refuse('结束治疗阶段不支持生产下单')
  if (status === STATUS.stopped) return 'run'
  if (!paid || isPlanUnpaid(treated)) return refuse('方案暂未付款')
  const [newest] = batches
  if (!newest || newest.remark?.stop) return 'run'
  if (newest.status < STATUS.shipped) return refuse('当前已有排产中订单，请勿重复下单')
  if (newest.status < STATUS.received) return refuse('矫治步数暂未确认收货')
  const { end, totalSteps } = newest.remark ?? {}
  return !isEmpty(end) && end === totalSteps ? refuse('当前方案矫治步数已生产完成') : 'run'
}

/** A treatment begins anew at no cost as long as its warranty holds, so many times. */
export function hasFreeRestart({
  warrantyTime,
  warranty: { days = 0, freeNum = 0 } = {},
}: NonNullable<CaseFacts['warranty']>) {
  if (isEmpty(warrantyTime) || freeNum <= 0) return false
  const now = labTime()
  const start = labTime(warrantyTime)
  return !now.isBefore(start) && !now.isAfter(start.add(days, 'day'))
}

function restart({ status = 0, stages, batches, warranty }: CaseFacts): Ruling {
  const name = stages[0]?.name ?? ''
  if (DATA_DUE.includes(status) && (isStage('restart', name) || isStage('first', name))) return 'complete'
  if (hasEnded(stages)) {
    if (!ALIGNERS_OVER.includes(status)) return refuse('该病例已结束治疗，无法重启')
    return warranty && hasFreeRestart(warranty) ? 'run' : refuse('当前订单已无重启次数')
  }
  if (batches.some((batch) => batch.status < STATUS.received)) return refuse('当前有暂未签收的矫治器订单，无法重启')
  return batches.length || status === STATUS.stopped ? 'run' : refuse('当前暂无已签收矫治器订单，无法重启')
}

/** Nothing has been made since the treatment began anew. */
export const RESTART_BEGUN = '已开始阶段重启，完成后才能结束治疗；如需撤回请联系客服'

function end({ status = 0, stages, batches }: CaseFacts): Ruling {
  const name = stages[0]?.name ?? ''
  if (name === LAST_STAGE && DATA_DUE.includes(status)) return 'complete'
  if (hasEnded(stages)) return refuse('当前病例已有结束治疗阶段，无法再次结束治疗')
  if (isStage('restart', name) && !batches.length) return refuse(RESTART_BEGUN)
  if (status === STATUS.received) return 'run'
  return refuse(status === STATUS.done ? '当前病例已完成治疗' : '当前矫治器暂未收货，无法结束')
}

function attach({ status = 0, stages, batches }: CaseFacts): Ruling {
  const name = stages[0]?.name
  if (name === LAST_STAGE) return refuse('结束治疗阶段无法附加生产下单')
  if (!batches.length) return refuse(isStage('restart', name) ? '当前阶段暂未生产' : '暂无付款生产方案')
  if (batches.length === 1 && batches[0].status === STATUS.stopped) return refuse('订单已终止，暂无可下单步数')
  if (status === STATUS.paused) return 'resume'
  if (status < STATUS.producing || status > STATUS.rejected) return refuse('暂无生产方案')
  return status === STATUS.ignored ? refuse('已忽略订单') : 'run'
}

function upgrade({ status = 0, stages, canUpgradeSeries }: CaseFacts): Ruling {
  if (stages[0]?.name === FIRST_STAGE) {
    if (DATA_DUE.includes(status)) return 'complete'
    if (status === STATUS.riskToAssess) return refuse('请在完善资料时修改系列')
  }
  return status === STATUS.producing || !canUpgradeSeries ? refuse('暂无法升级系列，请联系客服') : 'run'
}

const ownRules: { [Action in AlignerAction]?: (treated: CaseFacts) => Ruling } = {
  produce,
  restart,
  end,
  attach,
  upgrade,
  warranty: ({ warrantyEndTime }) => (isEmpty(warrantyEndTime) ? refuse('当前病例暂无质保信息') : 'run'),
  pause: ({ warrantyEndTime }) => (isEmpty(warrantyEndTime) ? refuse('当前病例未开始治疗周期无需暂停') : 'run'),
}

/** Whether an action on an aligner case may run, and what comes first if not. */
export function rule(action: AlignerAction, treated: CaseFacts): Ruling {
  return common(action, treated) ?? ownRules[action]?.(treated) ?? 'run'
}
