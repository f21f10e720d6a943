import { expect, it, vi } from 'vitest'
import type { ProgressEvent } from '@/api/stage'
import { applianceSections } from '@/common/schedule/applianceSections'
import { childSections } from '@/common/schedule/childSections'
import { type Section, panelsOf } from '@/common/schedule/section'
import { PRODUCT } from '@/domain/products'
import { removableSections } from '@/routes/order/detail/schedule/removableSections'
import { event, scheduleTexts, scheduleView } from './scheduleTexts'

const nothing = () => undefined
const appliance = applianceSections(nothing, nothing)
const child = childSections(nothing)
const removable = (events: ProgressEvent[]) => removableSections(scheduleView(events), nothing, nothing)

const expander = {
  name: '扩弓器',
  accessoryList: [{ name: '弹簧', num: 2 }],
  accessoryNewList: [{ name: '唇弓', num: 1 }],
}
const plans = [
  { programId: 1, doctorProgramName: '方案1', orderPayId: 501, payStatus: 0, remark: '先扩弓' },
  { programId: 2, doctorProgramName: '方案2', orderPayId: 502, payStatus: 0 },
]
const paid = [plans[0], { ...plans[1], payStatus: 1 }]
const notice = '温馨提示：请选择下面其中一项治疗方案，进行用于患者矫正治疗'

it.each<[string, Section[], ProgressEvent[], Record<string, string[]>]>([
  [
    'appliances with the accessories of a rework',
    appliance,
    [
      event('toAccept', { checkPassTip: '只对义齿' }),
      event('producing', { produceRequirement: JSON.stringify([expander, { name: '保持器' }]) }),
      event('designChecked'),
      event('toDesign', { dataName: '初诊资料' }),
      event('dataRefused', { refundOrderPayInfo: '1', docUrl: 'a.pdf' }),
    ],
    {
      产品验收: ['待验收 [验收合格] [返工]'],
      生产下单: ['生产中（排产中） 生产内容：扩弓器（配件：弹簧×2）（新增配件：唇弓×1）\n保持器'],
      方案设计: ['-', '方案设计中（初诊资料）'],
      资料收集: ['不通过 [完善资料] [资料不合格说明] [退款明细]'],
    },
  ],
  [
    'a child whose plan is to be chosen',
    child,
    [event('planToProduce', { programs: plans }), event('designUnderWay'), event('toDesign'), event('incomplete')],
    {
      付款生产: [
        `生产治疗方案 ${notice} 治疗方案：方案1 方案备注：先扩弓 [立即下单] [查看3D方案] 治疗方案：方案2 [立即下单] [查看3D方案]`,
      ],
      方案设计: ['方案设计中'],
      资料收集: ['资料待完善 [完善资料]'],
    },
  ],
  [
    'a child whose plan is paid and made',
    child,
    [
      event('toAccept'),
      event('producing', {
        produceRequirement: '[{"color":"蓝色","size":"M"},{"color":"粉色","num":2}]',
        content: '尽快',
      }),
      event('paid', { doctorProgramName: '方案2', payType: 0, invoiceType: 1 }),
      event('planToProduce', { programs: paid }),
      event('planChosen'),
      event('toDesign'),
    ],
    {
      产品验收: ['待验收'],
      生产下单: ['生产中（排产中） 生产内容：颜色：蓝色；尺寸：M；数量：1\n颜色：粉色；数量：2 备注：尽快'],
      付款生产: [
        '已付款（方案2） 治疗方案：方案2 支付方式：支付宝 发票：增值税专用发票',
        `生产治疗方案 治疗方案：方案1 方案备注：先扩弓 [查看3D方案] 治疗方案：方案2 [查看3D方案]`,
        '-',
      ],
      方案设计: ['方案设计中'],
    },
  ],
])('shows %s', (_, sections, events, shown) => {
  expect(scheduleTexts(sections, events)).toEqual(shown)
})

const trayBack = '已在模型邮寄列表为您创建邮寄任务，请在完成患者印模后立即寄回，以便进行下一步的支架设计。'
const tryBack = '已在模型邮寄列表为您创建邮寄任务，请立即寄回试戴产品，以便进行后续生产。'
const pieces = [{ missingToothPosition: [14], baseToothPosition: [13] }]
const result = JSON.stringify([{ ...pieces[0], isQualified: false }])

it.each<[string, ProgressEvent[], Record<string, string[]>]>([
  [
    'a tray that goes back with its impression',
    [
      event('trayReceived', { hasPost: true }),
      event('trayShipped', { produceId: 1 }),
      event('trayProducing', { produceRequirement: { designRequire: 0 } }),
    ],
    { 托盘生产: [`托盘-已签收 ${trayBack} [上门取件]`, '托盘-已发货', '托盘-排产中 生产内容：个性化托盘：无设计要求'] },
  ],
  [
    'a tray whose denture is being designed',
    [event('toDesign'), event('trayReceived', { hasPost: true })],
    { 方案设计: ['方案设计中'], 托盘生产: ['托盘-已签收'] },
  ],
  [
    'a try-in that did not fit',
    [
      event('tryInRejected', { tryId: 1, tryResult: result, reason: '翘动', hasPost: true }),
      event('tryInReceived', { tryId: 1 }),
      event('tryInProducing', { tryId: 1, produceRequirement: pieces }),
    ],
    {
      试戴验收: [`试戴-不合格 ${tryBack} 反馈结果：上颌-修复体1：不合格 返工原因：翘动 [上门取件]`],
      试戴生产: ['试戴-已签收', '试戴-排产中 生产内容：上颌-修复体1：修复牙位:14 / 基牙:13'],
    },
  ],
  [
    'a denture that is made after its try-in',
    [
      event('shipped', { produceId: 2 }),
      event('producing', { produceRequirement: pieces, remark: '尽快' }),
      event('tryInAccepted', { tryId: 1, hasPost: true }),
      event('tryInProducing', { tryId: 1 }),
    ],
    {
      生产下单: ['已发货 [确认收货]', '生产中 【排产中】 生产内容：上颌-修复体1：修复牙位:14 / 基牙:13 备注：尽快'],
      试戴验收: ['试戴-合格'],
      试戴生产: ['试戴-排产中'],
    },
  ],
])('shows %s', (_, events, shown) => {
  expect(scheduleTexts(removable(events), events)).toEqual(shown)
})

it.each([
  ['of a child is paid at once', { orderType: PRODUCT.child }, true, ['立即下单', '查看3D方案']],
  ['of a restart costs nothing', { orderType: PRODUCT.child }, false, ['查看3D方案']],
  ['of products in a full-cycle case costs nothing', { orderType: PRODUCT.aligner }, true, ['查看3D方案']],
])('a passed plan %s', (_, order, firstStage, buttons) => {
  const events = [event('planPassed', { programId: 1 }), event('planToReview', { programId: 1 })]
  const view = scheduleView(events, { order })
  const [{ steps }] = panelsOf(child, { ...view, schedule: { ...view.schedule, firstStage } })
  expect(steps[0].rows.flat().flatMap((item) => ('run' in item ? item.text : []))).toEqual(buttons)
})

it('lets only the newest try be judged', () => {
  const events = [
    ...(['tryInToAccept', 'tryInReceived', 'tryInProducing'] as const).map((status) => event(status, { tryId: 2 })),
    event('tryInToAccept', { tryId: 1 }),
    event('tryInProducing', { tryId: 1 }),
  ]
  const panels = panelsOf(removable(events), scheduleView(events))
  const buttons = panels.map(({ title, steps }) => [
    title,
    steps.flatMap(({ rows }) => rows.flat()).filter((item) => 'run' in item).length,
  ])
  expect(buttons).toEqual([
    ['试戴验收', 2],
    ['试戴生产', 0],
    ['试戴验收', 0],
    ['试戴生产', 0],
  ])
})

it('completes refused data of a rework on its own page, all others in the wizard', async () => {
  const askRework = vi.fn()
  const navigateTo = vi.fn()
  const finish = async (name: string) => {
    const view = scheduleView([event('dataRefused')])
    Object.assign(view.page, { navigateTo })
    view.schedule.stage = { id: 2, name }
    const [panel] = panelsOf(removableSections(view, askRework, nothing), { ...view, orderType: PRODUCT.removable })
    const [button] = panel.steps[0].rows.flat()
    if ('run' in button) await button.run()
  }
  await finish('返工阶段')
  await finish('初诊阶段')
  expect(askRework.mock.calls).toEqual([['complete']])
  expect(navigateTo.mock.calls).toEqual([['/createB/removeDenture/create', { orderId: '5', stageId: 2, brandId: '' }]])
})
