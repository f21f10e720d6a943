import { expect, it, vi } from 'vitest'
import { type AlignerAction, type CaseFacts, rule } from '@/domain/order/alignerActions'
import { STATUS } from '@/domain/order/orderStatus'
import { actionsOf } from '@/routes/order/invisiblePages/detail/menu'

const first = { id: 1, name: '初诊阶段' }
const restarted = { id: 2, name: '阶段重启1' }
const ended = { id: 3, name: '结束治疗' }
const batch = (status: keyof typeof STATUS, remark = {}) => ({
  status: STATUS[status],
  remark: { end: 20, totalSteps: 40, ...remark },
})

/** A first treatment whose last aligners have arrived. */
const received: CaseFacts = {
  status: STATUS.received,
  stages: [first],
  shownStage: 1,
  paid: true,
  batches: [batch('received')],
}
const closed = { stages: [ended, first], shownStage: 3 }
const incomplete = { status: STATUS.incomplete, batches: [] }
const warranty = { warrantyTime: '2025-05-06 10:30:00', warranty: { days: 365, freeNum: 1 } }

it.each<[AlignerAction, string, Partial<CaseFacts>]>([
  // For several actions
  ['archive', 'resume', { status: STATUS.paused }],
  ['produce', 'resume', { status: STATUS.paused }],
  ['attach', 'resume', { status: STATUS.paused }],
  ['memo', 'run', { status: STATUS.paused }],
  ['restart', '暂无隐形矫治阶段可操作', { fullCycle: true, stages: [] }],
  ['produce', '请前往最新阶段操作', { stages: [restarted, first] }],
  ['questions', '请前往最新阶段操作', { stages: [restarted, first] }],
  ['attach', 'run', { stages: [restarted, first] }],
  ['questions', 'run', { stages: [restarted, first], fullCycle: true }],
  ['end', '请前往最新阶段操作', { stages: [], shownStage: undefined }],
  ['upgrade', '请解档后再操作', { status: STATUS.ignored }],
  ['archive', 'run', { status: STATUS.ignored }],

  ['produce', 'run', {}],
  ['produce', '结束治疗阶段不支持生产下单', closed],
  ['produce', '方案暂未付款', { paid: false }],
  ['produce', '方案暂未付款', { fullCycle: true, status: STATUS.planPassed, batches: [] }],
  ['produce', '方案暂未付款', { fullCycle: true, status: STATUS.planToProduce, batches: [] }],
  ['produce', 'run', { fullCycle: true, status: STATUS.planPassed, batches: [], stages: [restarted, first] }],
  ['produce', 'run', { paid: false, status: STATUS.stopped }],
  ['produce', '当前已有排产中订单，请勿重复下单', { batches: [batch('producing'), batch('received')] }],
  ['produce', '矫治步数暂未确认收货', { batches: [batch('shipped')] }],
  ['produce', '当前方案矫治步数已生产完成', { batches: [batch('received', { end: 40 })] }],
  ['produce', 'run', { batches: [batch('producing', { stop: true })] }],

  ['restart', 'run', {}],
  ['restart', 'complete', incomplete],
  ['restart', '当前有暂未签收的矫治器订单，无法重启', { batches: [batch('received'), batch('shipped')] }],
  ['restart', '当前暂无已签收矫治器订单，无法重启', { status: STATUS.planToReview, batches: [] }],
  ['restart', 'run', { ...closed, status: STATUS.done, warranty }],
  ['restart', '当前订单已无重启次数', { ...closed, warranty: { ...warranty, warranty: { days: 364, freeNum: 1 } } }],
  ['restart', '当前订单已无重启次数', { ...closed, warranty: { ...warranty, warranty: { days: 365, freeNum: 0 } } }],
  ['restart', '该病例已结束治疗，无法重启', { ...closed, status: STATUS.submitted, warranty }],

  ['end', 'run', {}],
  ['end', 'complete', { ...closed, status: STATUS.dataRefused }],
  ['end', '当前矫治器暂未收货，无法结束', { status: STATUS.shipped }],
  ['end', '当前矫治器暂未收货，无法结束', { status: STATUS.stopped }],
  [
    'end',
    '已开始阶段重启，完成后才能结束治疗；如需撤回请联系客服',
    { ...incomplete, stages: [restarted, first], shownStage: 2 },
  ],
  ['end', '当前矫治器暂未收货，无法结束', { status: STATUS.designUnderWay, batches: [] }],
  ['end', '当前病例已有结束治疗阶段，无法再次结束治疗', { ...closed, status: STATUS.submitted, batches: [] }],
  ['end', '当前病例已完成治疗', { status: STATUS.done }],

  ['attach', '暂无付款生产方案', { batches: [] }],
  ['attach', '当前阶段暂未生产', { ...incomplete, stages: [restarted, first] }],
  ['attach', '订单已终止，暂无可下单步数', { status: STATUS.stopped, batches: [batch('stopped')] }],
  ['attach', '暂无生产方案', { status: STATUS.paid }],
  ['attach', '已忽略订单', { status: STATUS.ignored }],
  ['attach', '结束治疗阶段无法附加生产下单', { ...closed, batches: [] }],

  ['upgrade', 'run', { canUpgradeSeries: true }],
  ['upgrade', 'complete', incomplete],
  ['upgrade', '请在完善资料时修改系列', { status: STATUS.riskToAssess }],
  ['upgrade', '暂无法升级系列，请联系客服', { status: STATUS.producing, canUpgradeSeries: true }],
  ['upgrade', '暂无法升级系列，请联系客服', {}],

  ['warranty', '当前病例暂无质保信息', {}],
  ['pause', '当前病例未开始治疗周期无需暂停', {}],
])('%s: %s', (action, expected, facts) => {
  vi.setSystemTime('2026-05-06T10:30:00+08:00')
  const ruling = rule(action, { ...received, ...facts })
  expect(typeof ruling === 'string' ? ruling : ruling.refusal).toBe(expected)
})

it.each([
  [false, 1, '忽略病例 生产下单 备忘录 阶段重启 结束治疗 生产沟通 附加生产 系列升级'],
  [true, 1, '忽略病例 生产下单 备忘录 阶段重启 结束治疗 生产沟通 附加生产 后续生产 暂停治疗'],
  [true, 7, '忽略病例 备忘录 生产沟通 售后返工 后续生产 暂停治疗'],
  [true, -1, '忽略病例 备忘录 生产沟通 后续生产 暂停治疗'],
])('offers, full cycle %s, treatment %i', (isFullCycle, treatment, texts) => {
  expect(actionsOf(isFullCycle, treatment).map(({ text }) => text)).toEqual(texts.split(' '))
})
