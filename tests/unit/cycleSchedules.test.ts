import { expect, it, vi } from 'vitest'
import type { CycleProduction } from '@/api/fullCycle'
import type { ProgressEvent } from '@/api/stage'
import type { Section } from '@/common/schedule/section'
import { PRODUCT } from '@/domain/products'
import { productLines, productionTitle } from '@/routes/order/invisiblePages/detail/cycleProduction'
import { correctiveSections } from '@/routes/order/invisiblePages/detail/schedule/correctiveSections'
import { cycleApplianceSections } from '@/routes/order/invisiblePages/detail/schedule/cycleApplianceSections'
import { event, scheduleTexts } from './scheduleTexts'

const plan = { programId: 9, doctorProgramName: '计划A', dataName: '初诊资料' }
/** As the laboratory sends it until the dentist has decided. */
const check = { modelQcResult: 2, defectList: [], qcResult: null as never }
const offered = (payStatus: number) => ({ programs: [{ programId: 9, doctorProgramName: '计划A', payStatus }] })

it.each<[string, Section[], ProgressEvent[], Record<string, string[]>]>([
  [
    'a plan that is offered though its models were refused',
    correctiveSections(false, vi.fn()),
    [
      event('planToProduce', offered(-1)),
      event('planPassed', plan),
      event('planToReview', { ...plan, ...check }),
      event('submitted', { dataName: '初诊资料' }),
    ],
    {
      付款生产: [
        '生产治疗方案 温馨提示：请选择下面其中一项治疗方案，进行用于患者矫正治疗 治疗方案：计划A [立即下单] [查看报告]',
      ],
      '矫治计划【计划A】': [
        '方案已通过（初诊资料） [查看报告]',
        '模型质检（【模型质检不合格】） [立即处理]',
        '方案待审核（初诊资料）',
      ],
      资料收集: ['待审核（初诊资料） [查看资料]'],
    },
  ],
  [
    'a paid plan: its check is read only, and tells how it was decided',
    correctiveSections(true, vi.fn()),
    [
      event('paid', { ...plan, payType: 0, mouthShape: '全颌' }),
      event('planToProduce', offered(1)),
      event('planToReview', { ...plan, ...check, qcStatus: 1, qcResult: 0 }),
    ],
    {
      付款生产: ['已付款（计划A） 治疗方案：计划A 支付方式：支付宝', '生产治疗方案 治疗方案：计划A [查看报告]'],
      '矫治计划【计划A】': [
        '模型质检（【模型质检已处理】） 处理结果：模型质检不合格-已处理（知晓风险，继续生产） [立即查看]',
        '方案待审核（初诊资料） [查看报告]',
      ],
    },
  ],
  [
    'a plan that is changed, with its reason told once',
    correctiveSections(false, vi.fn()),
    [
      event('planToChange', {
        ...plan,
        content: '先排齐下颌',
        reason: '需重新设计',
        expectProgramTime: '2026-05-08 10:00:00',
      }),
    ],
    {
      '矫治计划【计划A】': [
        '方案待调整（初诊资料） 预计出报告时间：2026-05-08 修改意见：先排齐下颌 原因说明：需重新设计 [查看报告]',
      ],
    },
  ],
  [
    'an appliance whose models are incomplete',
    cycleApplianceSections(vi.fn(), vi.fn()),
    [event('incomplete'), event('dataPassed', { dataName: '初诊资料' }), event('submitted')],
    { 资料收集: ['资料待完善 [完善资料]', '已通过（初诊资料） [查看资料]', '待审核'] },
  ],
  [
    'an appliance in production, whose products come as a list',
    cycleApplianceSections(vi.fn(), vi.fn()),
    [event('producing', { produceRequirement: [{ name: '扩弓器', accessoryList: [{ name: '弹簧', num: 2 }] }] })],
    { 生产下单: ['生产中（排产中） 生产内容：扩弓器（配件：弹簧×2）'] },
  ],
])('shows %s', (_, sections, events, shown) => {
  expect(scheduleTexts(sections, events)).toEqual(shown)
})

it.each<[Partial<CycleProduction>, string, string, string[]]>([
  [
    { orderType: PRODUCT.aligner, type: 1, stageName: '初诊阶段', beginStep: 0, endStep: 12 },
    '隐形正畸',
    '（初诊阶段：0-12）',
    [],
  ],
  [{ orderType: PRODUCT.aligner, type: 2, stageName: '初诊阶段', num: 3 }, '隐形正畸', '（初诊阶段：3个）', []],
  [{ orderType: PRODUCT.aligner, type: 4, stageName: '初诊阶段' }, '隐形正畸', '（初诊阶段）', []],
  [
    { orderType: PRODUCT.appliance, num: 1, produceContent: '[{"name":"扩弓器","productName":null}]' },
    '活动矫治器',
    '（1个）',
    ['扩弓器'],
  ],
  [{ orderType: PRODUCT.child, num: 2, produceContent: '不是JSON' }, '儿童早矫', '（2个）', []],
])('names the production %j', (production, type, content, products) => {
  expect(productionTitle(production as CycleProduction, type)).toBe(type + content)
  expect(productLines(production as CycleProduction, type)).toEqual(products.map((name) => `${type}（${name}）`))
})
