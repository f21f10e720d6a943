import { expect, it, vi } from 'vitest'
import { getStorage } from '@/host'
import type { Plan, ProgressEvent } from '@/api/stage'
import { type Button, type Section, panelsOf } from '@/common/schedule/section'
import { STATUS } from '@/domain/order/orderStatus'
import { braces, retainer } from '@/routes/order/detail/schedule/bracesSections'
import { bracketGuideSections } from '@/routes/order/detail/schedule/bracketGuideSections'
import { event, scheduleTexts, scheduleView } from './scheduleTexts'

const ofPlan = (status: keyof typeof STATUS, programId: number) =>
  event(status, { programId, doctorProgramName: `方案${programId}` })
const described: Plan = { id: '2', programType: 1, isRefrence: true, refrenceUrl: 'https://files.test/2.pdf' }

it.each<[string, Section[], ProgressEvent[], Record<string, string[]>]>([
  [
    'sports braces on their way',
    braces,
    [
      event('shipped', { produceId: 1, expressType: '顺丰', expressNo: 'SF1' }),
      event('producing', { remark: '前牙加厚', content: '内部备注' }),
      event('dataPassed', { dataName: '初诊资料' }),
      event('dataRefused', { reason: '不清晰', docUrl: 'a.pdf' }),
      event('submitted'),
      event('paid'),
      event('unpaid'),
    ],
    {
      生产下单: ['已发货 物流信息：顺丰 SF1 [确认收货] [查看快递]', '生产中 【排产中】 备注：前牙加厚'],
      资料收集: ['已通过（初诊资料） [查看资料]', '不通过 原因说明：不清晰 [资料不合格说明]', '待审核'],
      付款创建: ['已付款', '待付款', '订单已创建'],
    },
  ],
  [
    'retainers, counted while they are made',
    retainer,
    [
      event('shipped', { produceInfo: { upSteps: 2 }, produceRequirement: '均包裹牙龈2mm;1mm' }),
      event('producing', { produceInfo: { upSteps: 2 }, produceRequirement: '均包裹牙龈2mm;1mm' }),
    ],
    {
      生产下单: ['已发货', '生产中 【排产中】 生产数量：上颌：2个，下颌：0个 生产制作要求：均包裹牙龈2mm;1mm'],
    },
  ],
  [
    'the plans of a bracket guide, and its design from the first time',
    bracketGuideSections([described]),
    [
      event('toAccept'),
      event('producing', { produceRequirement: '标品托槽', content: '加急' }),
      ofPlan('planPassed', 2),
      ofPlan('planToReview', 2),
      event('designToStart', { dataName: '第二次' }),
      ofPlan('planToChange', 1),
      event('toDesignAgain', { dataName: '第一次' }),
    ],
    {
      产品验收: ['待验收'],
      生产下单: ['生产中（排产中） 生产内容：标品托槽 备注：加急'],
      '方案审核【方案2】': ['方案已通过（方案2） [查看3D方案] [矫治说明]', '方案待审核（方案2）'],
      '方案审核【方案1】': ['方案待调整（方案1） 预计出方案时间： [查看3D方案]'],
      方案设计: ['方案设计中（第一次）'],
    },
  ],
])('shows %s', (_, sections, events, shown) => {
  expect(scheduleTexts(sections, events)).toEqual(shown)
})

it('describes the treatment of a guide in its PDF', async () => {
  const view = scheduleView([ofPlan('planToReview', 2)])
  view.page.navigateTo = vi.fn()
  const [review] = panelsOf(bracketGuideSections([described]), view)
  const buttons = review.steps[0].rows.flat() as Button[]
  await buttons.find(({ text }) => text === '矫治说明')!.run()
  expect([getStorage('pdfUrl'), getStorage('webviewurl')]).toEqual([described.refrenceUrl, 'back'])
})
