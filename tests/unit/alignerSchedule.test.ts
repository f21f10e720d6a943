import { expect, it, vi } from 'vitest'
import type { ProgressEvent } from '@/api/stage'
import { type Button, panelsOf } from '@/common/schedule/section'
import { STATUS } from '@/domain/order/orderStatus'
import { alignerSections } from '@/routes/order/invisiblePages/detail/schedule/alignerSections'
import { payPlan } from '@/routes/order/invisiblePages/detail/schedule/treatmentCells'
import { event, scheduleTexts, scheduleView } from './scheduleTexts'

const nothing = () => undefined
const actions = { complete: nothing, place: nothing, changeSeries: nothing, applyForScheme: nothing }
const unpaid = { beginStep: 21, endStep: 30, payId: 7, programId: 1 }

const batch = (produceId: number, begin: number, end: number) => ({ produceId, begin, end, totalSteps: 40 })
const plans = [
  { programId: 1, doctorProgramName: '方案A', upTotalSteps: 22, downTotalSteps: 30, payStatus: -1, orderPayId: 501 },
  { programId: 2, doctorProgramName: '方案B', payStatus: 0, orderPayId: 502, remark: '不拔牙' },
]
const notice = '温馨提示：请选择下面其中一项治疗方案，进行用于患者矫正治疗'
const rough = { generalScheme: true, dataId: 9, reason: '资料齐全' }

it.each<[string, ProgressEvent[], Record<string, string[]>]>([
  [
    'batches, the latest steps first, with what is still to be paid for',
    [
      event('shipped', { ...batch(1, 0, 10), expressType: '顺丰', expressNo: 'SF1' }),
      event('received', batch(2, 11, 20)),
      event('producing', { ...batch(1, 0, 10), expectDeliveryTime: '2026-05-11 10:30:00' }),
      event('paid', { doctorProgramName: '方案A', payType: 0 }),
    ],
    {
      '生产阶段（11步～20步）': [
        '已签收 21步到30步，待付款 [去支付>] [修改步数，重新下单] 治疗步数：40 生产内容：11步-20步',
      ],
      '生产阶段（0步～10步）': [
        '已发货 治疗步数：40 生产内容：0步-10步 物流信息：顺丰 SF1 [确认收货] [查看快递]',
        '生产中 治疗步数：40 生产内容：0步-10步',
      ],
      生产下单: ['已付款（方案A） 治疗方案：方案A 支付方式：支付宝 [生产下单]'],
    },
  ],
  [
    'a plan that was produced to its end',
    [event('received', batch(1, 0, 40)), event('paid', {})],
    {
      '生产阶段（0步～40步）': [expect.stringContaining('已签收')],
      生产下单: ['已付款 支付方式：'],
    } as Record<string, string[]>,
  ],
  [
    'plans to choose from, and those that were sent back',
    [
      event('planToProduce', { programs: plans }),
      event('planPassed', { programId: 2, doctorProgramName: '方案B', remark: '先排齐' }),
      event('planToChange', {
        programId: 1,
        doctorProgramName: '方案A',
        content: '再收一点',
        expectProgramTime: '2026-05-08 09:00',
      }),
      event('designUnderWay', { dataName: '初诊资料' }),
      event('designToStart'),
      event('toDesign'),
    ],
    {
      生产下单: [
        `生产治疗方案 ${notice} 治疗方案：方案A 治疗步数：30步 [立即下单] [查看3D方案] 治疗方案：方案B 方案备注：不拔牙 [立即下单] [查看3D方案]`,
      ],
      '方案审核【方案B】': ['方案已通过 方案描述：先排齐 [查看3D方案]'],
      '方案审核【方案A】': ['方案待调整 预计出方案时间：2026-05-08 修改意见：再收一点 [查看3D方案]'],
      方案设计: ['方案设计中（初诊资料）', '方案待设计'],
    },
  ],
  [
    'a restart whose aligners are ordered without a payment',
    [event('unpaid', {}), event('planPassed', { programId: 1, doctorProgramName: '方案A' })],
    { 生产下单: ['待下单 [立即下单]'], '方案审核【方案A】': ['方案已通过 [查看3D方案]'] },
  ],
  [
    'a rough design that may be applied for',
    [event('submitted', { ...rough, generalSchemeStatus: '待申请' }), event('incomplete', { docUrl: 'a.pdf' })],
    {
      资料收集: [
        '待审核 大致方案：待申请 温馨提示：大致设计方案不作为矫治生产设计方案 原因说明：资料齐全 [查看资料] [大致方案申请]',
        '资料待完善 [资料不合格说明]',
      ],
    },
  ],
  [
    'a rough design that was given up, and one that is done',
    [
      event('roughDone', { ...rough, generalSchemeDoctorName: '大致方案', generalSchemeDesignProgress: '设计完成' }),
      { ...event('submitted', { ...rough, generalSchemeStatus: '取消设计' }), status: STATUS.roughWanted },
    ],
    {
      资料收集: [
        '设计完成（大致方案） 温馨提示：大致设计方案不作为矫治生产设计方案 大致方案设计状态：已完成 原因说明：资料齐全 [完善资料] [查看3D方案]',
        '申请 大致方案：取消设计',
      ],
    },
  ],
  [
    'a risk for which another series is better',
    [
      event('riskToAssess', {
        assessmentSeries: 'TEEN版',
        assessmentRemark: '替牙期',
        assessmentUrl: 'a.png',
        reason: '内部',
      }),
    ],
    { 资料收集: ['风险评估 评估报告： 评估内容：替牙期 [更换系列]'] },
  ],
  [
    'a risk that the dentist decides on',
    [event('dataRefused', { lock: true })],
    { 资料收集: ['不通过 [我已知晓风险，继续正畸治疗] [放弃当前正畸治疗，病例存档]'] },
  ],
  [
    'a treatment that was given up',
    [event('dataRefused', { lock: true, giveUp: true })],
    { 资料收集: ['不通过 [放弃当前正畸治疗，病例存档]'] },
  ],
])('shows %s', (_, events, shown) => {
  expect(scheduleTexts(alignerSections(actions, unpaid), events)).toEqual(shown)
})

it('leads to the payment of what is due: a plan without a sheet names none', async () => {
  const view = scheduleView([event('received', batch(1, 0, 20))])
  const navigateTo = vi.spyOn(view.page, 'navigateTo').mockResolvedValue()
  for (const plan of plans) await payPlan(view, plan)
  const buttons = panelsOf(alignerSections(actions, unpaid), view)[0].steps[0].rows.flat() as Button[]
  await buttons.find(({ text }) => text === '去支付>')!.run()
  expect(navigateTo.mock.calls.map(([, query]) => query)).toEqual([
    { orderType: 'invisibleOrder', orderId: '5', programId: 1 },
    { orderType: 'invisibleOrder', orderId: '5', programId: 2, payInfoId: 502 },
    { orderType: 'invisibleExceedLimitStep', orderId: '5', programId: 1, payInfoId: 7 },
  ])
})
