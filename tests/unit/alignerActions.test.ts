import { expect, it, vi } from 'vitest'
import { type AlignerAction, type CaseFacts, rule } from '@/domain/order/alignerActions'
import { actionsOf } from '@/routes/order/invisiblePages/detail/menu'

const first = { id: 1, name: '初诊阶段' }
const restarted = { id: 2, name: '阶段重启1' }
const ended = { id: 3, name: '结束治疗' }
const batch = (status: number, remark = {}) => ({ status, remark: { end: 20, totalSteps: 40, ...remark } })

/** A first treatment whose last aligners have arrived. */
const received: CaseFacts = { status: 25, stages: [first], shownStage: 1, paid: true, batches: [batch(25)] }
const closed = { stages: [ended, first], shownStage: 3 }
const incomplete = { status: 1, batches: [] }
const warranty = { warrantyTime: '2025-05-06 10:30:00', warranty: { days: 365, freeNum: 1 } }

it.each<[AlignerAction, string, Partial<CaseFacts>]>([
  // For several actions
  ['archive', 'resume', { status: 59 }],
  ['produce', 'resume', { status: 59 }],
  ['memo', 'run', { status: 59 }],
  ['restart', '暂无隐形矫治阶段可操作', { fullCycle: true, stages: [] }],
  ['produce', '请前往最新阶段操作', { stages: [restarted, first] }],
  ['questions', '请前往最新阶段操作', { stages: [restarted, first] }],
  ['attach', 'run', { stages: [restarted, first] }],
  ['questions', 'run', { stages: [restarted, first], fullCycle: true }],
  ['end', '请前往最新阶段操作', { stages: [], shownStage: undefined }],
  ['upgrade', '请解档后再操作', { status: 29 }],
  ['archive', 'run', { status: 29 }],

  ['produce', 'run', {}],
  ['produce', '结束治疗阶段不支持生产下单', closed],
  ['produce', '方案暂未付款', { paid: false }],
  ['produce', 'run', { paid: false, status: 27 }],
  ['produce', '当前已有排产中订单，请勿重复下单', { batches: [batch(23), batch(25)] }],
  ['produce', '矫治步数暂未确认收货', { batches: [batch(24)] }],
  ['produce', '当前方案矫治步数已生产完成', { batches: [batch(25, { end: 40 })] }],
  ['produce', 'run', { batches: [batch(23, { stop: true })] }],

  ['restart', 'run', {}],
  ['restart', 'complete', incomplete],
  ['restart', '当前有暂未签收的矫治器订单，无法重启', { batches: [batch(25), batch(24)] }],
  ['restart', '当前暂无已签收矫治器订单，无法重启', { status: 13, batches: [] }],
  ['restart', 'run', { ...closed, status: 26, warranty }],
  ['restart', '当前订单已无重启次数', { ...closed, warranty: { ...warranty, warranty: { days: 364, freeNum: 1 } } }],
  ['restart', '当前订单已无重启次数', { ...closed, warranty: { ...warranty, warranty: { days: 365, freeNum: 0 } } }],
  ['restart', '该病例已结束治疗，无法重启', { ...closed, status: 2, warranty }],

  ['end', 'run', {}],
  ['end', 'complete', { ...closed, status: 5 }],
  ['end', '当前矫治器暂未收货，无法结束', { status: 24 }],
  ['end', '当前矫治器暂未收货，无法结束', { status: 27 }],
  ['end', '当前病例已有结束治疗阶段，无法再次结束治疗', closed],
  ['end', '', { status: 26 }],

  ['attach', '暂无付款生产方案', { batches: [] }],
  ['attach', '订单已终止，暂无可下单步数', { status: 27, batches: [batch(27)] }],
  ['attach', '暂无生产方案', { status: 22 }],
  ['attach', '已忽略订单', { status: 29 }],
  ['attach', '结束治疗阶段无法附加生产下单', closed],

  ['upgrade', 'run', { canUpgradeSeries: true }],
  ['upgrade', 'complete', incomplete],
  ['upgrade', '请在完善资料时修改系列', { status: 58 }],
  ['upgrade', '暂无法升级系列，请联系客服', { status: 23, canUpgradeSeries: true }],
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
