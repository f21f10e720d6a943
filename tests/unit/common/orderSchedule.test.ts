import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import * as host from '@/host'
import { cancelOrder } from '@/api/order'
import type { PaySheet, Progress, ProgressEvent, Stage } from '@/api/stage'
import { caseStages } from '@/common/order/caseStages'
import { getAccessKey } from '@/common/order/programAccesKey'
import * as actions from '@/common/schedule/orderActions'
import { type Panel, type ScheduleView, panelsOf } from '@/common/schedule/section'
import { reworkForm } from '@/common/schedule/sections'
import * as traces from '@/common/schedule/traces'
import { type Schedule, useSchedule } from '@/common/schedule/useSchedule'
import { WHOLE_TREATMENT } from '@/domain/order/fullCycle'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { dentureSections } from '@/routes/order/detail/schedule/dentureSections'
import { useUserStore } from '@/store/user'

const opened = vi.hoisted(() => {
  vi.stubEnv('VITE_WEB_ROOT', 'https://lab.example')
  vi.stubEnv('VITE_DENTURE_VIEWER', 'https://denture.example')
  return vi.fn()
})

vi.mock('@/host', async (original) => ({
  ...(await original<typeof host>()),
  showToast: vi.fn(),
  showModal: vi.fn(async () => true),
}))

const page = {
  ...host,
  isShown: () => true,
  navigateTo: async (address: string, query?: host.QueryInput) => opened(host.buildAddress(address, query)),
}

/** Requests that wait for their answer, by path. */
let waiting: Record<string, { answer: (body: object) => void; lose: () => void }>

async function waitingFor(path: string) {
  await vi.waitFor(() => expect(Object.keys(waiting)).toContain(path))
  const request = waiting[path]
  delete waiting[path]
  return request
}

const settled = () => new Promise((resolve) => setTimeout(resolve))

async function answer(path: string, data: unknown, code = 200) {
  ;(await waitingFor(path)).answer({ code, data, message: 'no' })
  await settled()
}

beforeEach(() => {
  vi.clearAllMocks()
  sessionStorage.clear()
  setActivePinia(createPinia())
  waiting = {}
  vi.stubGlobal('fetch', (url: string) => {
    const path = url.replace('/tayuline-api', '')
    return new Promise((resolve, reject) => {
      waiting[path] = {
        answer: (body) => resolve(new Response(JSON.stringify(body))),
        lose: () => reject(new TypeError('lost')),
      }
    })
  })
})

const first = { id: 1, name: '初诊阶段' }
const rework = { id: 2, name: '返工阶段' }

const progress = (...statuses: number[]): Partial<Progress> => {
  const [current, ...earlier] = statuses.map((status) => ({ status, createTime: '', remark: {} }))
  return { ...current, states: earlier.reverse() }
}
const statuses = ({ events }: Schedule) => events?.map(({ status }) => status)

describe('the schedule of an order', () => {
  it('shows the newest stage with its current state on top, and no late answer of another stage', async () => {
    const schedule = useSchedule(() => 5)
    void schedule.load()
    await answer('/stealth-order/stages/5', [first, rework])
    expect([schedule.stages, schedule.stage, schedule.firstStage]).toEqual([[rework, first], rework, false])

    void schedule.select(first)
    await answer('/order/progress/5/1', progress(21, 2, 1))
    await answer('/order/progress/5/2', progress(4))
    expect([schedule.firstStage, statuses(schedule), schedule.state]).toEqual([true, [21, 2, 1], 'ready'])

    void schedule.reload()
    expect([schedule.events, schedule.detail, schedule.state]).toEqual([undefined, undefined, 'loading'])
  })

  it('stays where the dentist went while the stages came', async () => {
    const schedule = useSchedule(() => 5)
    void schedule.load()
    await answer('/stealth-order/stages/5', [first, rework])
    await answer('/order/progress/5/2', progress(4))

    void schedule.load()
    void schedule.select(first)
    await answer('/stealth-order/stages/5', [first, rework, { id: 3, name: '返工阶段2' }])
    await answer('/order/progress/5/1', progress(47))
    expect([schedule.stages.length, schedule.stage, statuses(schedule)]).toEqual([3, first, [47]])
  })

  it('keeps the selected stage until another one comes', async () => {
    const schedule = useSchedule(() => 5)
    void schedule.load()
    await answer('/stealth-order/stages/5', [first, rework])
    void schedule.select(first)
    await answer('/order/progress/5/1', progress(24))

    void schedule.load()
    await answer('/stealth-order/stages/5', [first, { ...rework, imagePathId: 'p' }])
    await answer('/order/progress/5/1', progress(25))
    expect([schedule.stage, statuses(schedule)]).toEqual([first, [25]])

    void schedule.load()
    const newest = { id: 3, name: '返工阶段2' }
    await answer('/stealth-order/stages/5', [first, rework, newest])
    await answer('/order/progress/5/3', progress(2))
    expect([schedule.stage, statuses(schedule)]).toEqual([newest, [2]])

    // The laboratory has withdrawn it.
    void schedule.load()
    await answer('/stealth-order/stages/5', [first, rework])
    await answer('/order/progress/5/2', progress(24))
    expect([schedule.stage, statuses(schedule)]).toEqual([rework, [24]])
  })

  it('asks for the stages of an aligner case while its order is still on the way', async () => {
    void caseStages(() => new Promise(() => {})).list(5)
    await waitingFor('/stealth-order/stages/5')
  })

  it('opens where a case of several treatments stands, and stays there until another stage comes', async () => {
    const order = { fullCycle: true, stageId: 2 }
    const schedule = useSchedule(
      () => 5,
      caseStages(async () => order),
    )
    vi.spyOn(useUserStore(), 'needAccount').mockResolvedValue(undefined as never)
    const named = (...ids: number[]) => ids.map((stageId) => ({ stageId, name: '初诊阶段' }))
    async function load(aligners: number[]): Promise<number | undefined> {
      void schedule.load()
      await answer(
        '/stealth-order/stages/5',
        [1, 2, 3, ...aligners].map((id) => ({ id, name: '初诊阶段' })),
      )
      await answer('/stealth-order/fullCycleStages/5', [
        {
          orderType: PRODUCT.appliance,
          stageId: 1,
          applianceProduct: [{ productName: '', applianceStage: named(1, 2, 3) }],
        },
        ...(aligners.length ? [{ orderType: PRODUCT.aligner, stageId: 4, stealthStage: named(...aligners) }] : []),
      ])
      return schedule.stage?.id
    }
    expect(await load([])).toBe(2)
    order.stageId = 1
    expect(await load([])).toBe(2)
    expect(await load([4])).toBe(4)
    expect(await load([4, 5])).toBe(5)
    // Withdrawn.
    expect(await load([4])).toBe(4)
    expect(await load([])).toBe(1)
  })

  it('asks again for what has failed', async () => {
    const schedule = useSchedule(() => 5)
    const lost = schedule.load()
    ;(await waitingFor('/stealth-order/stages/5')).lose()
    await expect(lost).rejects.toThrow()
    expect(schedule.state).toBe('failed')

    const refused = expect(schedule.reload()).rejects.toThrow('no')
    await answer('/stealth-order/stages/5', [first])
    await answer('/order/progress/5/1', null, 500)
    await refused
    expect(schedule.state).toBe('failed')
    void schedule.reload()
    await answer('/order/progress/5/1', progress(2))
    expect(statuses(schedule)).toEqual([2])
  })
})

const refresh = vi.fn(async () => {})

/** A view of events, newest first. */
function viewOf(events: Partial<ProgressEvent>[], stage: Stage = first, more: Partial<ScheduleView> = {}) {
  const detail = { ...events[0], states: [], isVerify: true }
  const schedule = { events, detail, stage, stages: [rework, first], firstStage: stage === first, state: 'ready' }
  return {
    page,
    refresh,
    orderType: PRODUCT.denture,
    order: { orderId: '5', orderType: PRODUCT.denture },
    schedule,
    tayuvon: false,
    back: '',
    ...more,
  } as unknown as ScheduleView
}

/** "status（beside） label：text [button]" */
const texts = ({ steps }: Panel) =>
  steps.map(({ status, beside, rows }) => {
    const items = rows
      .flat()
      .map((item) => ('run' in item ? `[${item.text}]` : `${item.label ?? ''}${item.text ?? item.rich ?? ''}`))
    return [status + beside.map(({ text }) => `（${text}）`).join(''), ...items].join(' ')
  })

const event = (status: keyof typeof STATUS, remark: ProgressEvent['remark'] = {}) => ({
  status: STATUS[status],
  remark,
})
const ofPlan = (status: keyof typeof STATUS, programId: number, name = '方案') =>
  event(status, { programId, programName: name, doctorProgramName: name })

const denture = (view: ScheduleView) =>
  panelsOf(dentureSections(view, { openRefunds: vi.fn(), openCancel: vi.fn() }), view)

it.each<[string, Partial<ProgressEvent>[], Stage, Record<string, string[]>]>([
  [
    'an order that waits for its payment',
    [event('unpaid')],
    first,
    { 付款创建: ['待付款 [立即付款] [修改资料]', '订单已创建'] },
  ],
  [
    'its later stage',
    [event('submitted'), event('unpaid')],
    rework,
    { 资料收集: ['待审核 [查看资料]'], 付款创建: ['待付款'] },
  ],
  [
    'data that were refused once',
    [
      {
        ...event('dataRefused', { docUrl: 'a.pdf', reason: '不清晰', refundOrderPayInfo: '1,2' }),
        existNoPay: true,
      },
      event('dataPassed'),
      event('submitted', { dataId: 7 }),
    ],
    first,
    {
      资料收集: [
        '不通过 原因说明：不清晰 [立即付款] [完善资料] [退款明细] [资料不合格说明]',
        '已通过 [查看资料]',
        '待审核',
      ],
    },
  ],
  [
    'data that are looked at',
    [event('submitted', { dataId: 7 })],
    first,
    { 资料收集: ['待审核 [查看资料] [取消订单]'] },
  ],
  [
    'plans, of which one was never laid before the dentist',
    [
      event('toDesignAgain', { dataName: '返工资料' }),
      event('planToChange', { programId: 1, conversation: { createTime: '5-2', content: '收一点' } }),
      ofPlan('planPassed', 2),
      ofPlan('planToReview', 1),
      event('toDesign'),
    ],
    first,
    {
      方案审核: ['方案待调整 预计出方案时间： 提交时间：5-2 修改意见：收一点 [查看3D方案]', '方案待审核（方案）'],
      方案设计: ['方案设计中（返工资料）'],
    },
  ],
  [
    'posts, which are made before the crowns',
    [
      event('postProducing', { produceRequirement: '{"postCore":[{"position":"11"}]}' }),
      ofPlan('planPassed', 1, '桩核A'),
      ofPlan('postToReview', 1, '桩核A'),
      event('designToStart'),
    ],
    first,
    {
      桩核生产下单: ['生产中（排产中） 桩核：11'],
      桩核方案审核: ['桩核已通过（桩核A） [查看3D方案]', '方案待审核（桩核A）'],
      桩核方案设计: ['方案设计中'],
    },
  ],
  [
    'abutments',
    [
      event('abutmentToConfirm', { dataId: 7 }),
      event('abutmentFeedback', { feedbackReason: '太长' }),
      event('abutmentChoosing'),
    ],
    first,
    { 基台确认: ['待确认 [查看基台型号]', '反馈 反馈意见：太长', '基台选型中'] },
  ],
  ['an abutment that is being chosen', [event('abutmentChoosing')], first, { 基台确认: ['基台选型中'] }],
  [
    'what is produced and shipped',
    [
      event('shipped', { produceId: 1, expressType: '顺丰', expressNo: 'SF1' }),
      event('producing', {
        produceRequirement: [{ position: '13-12' }, { position: '36', implantSystem: 'x', analog: true }],
        expectDeliveryTime: '2024-05-02 10:00:00',
        content: '轻一点',
      }),
    ],
    first,
    {
      生产下单: [
        '已发货 物流信息：顺丰 SF1 [确认收货] [查看快递]',
        '生产中（排产中） 冠：13-12 基台：36/购买 备注：轻一点',
      ],
    },
  ],
  [
    'a product that has arrived',
    [event('toAccept', { checkPassTip: '先试戴' })],
    first,
    { 产品验收: ['待验收 [验收合格] [返工] 先试戴'] },
  ],
  [
    'a try-in',
    [event('toAccept'), event('accepted', { feedbackType: 0 }), event('rejected')],
    { id: 3, name: '试戴阶段' },
    { 试戴反馈: ['待反馈 [试戴反馈]', '原模型制作', ''] },
  ],
])('a denture shows %s', (_, events, stage, shown) => {
  const panels = denture(viewOf(events, stage))
  expect(Object.fromEntries(panels.map((panel) => [panel.title, texts(panel)]))).toEqual(shown)
})

const transfer = { payInfoId: 9 } as PaySheet

it('tells that a transfer is awaited, and takes another payment all the same', () => {
  const [panel] = denture(viewOf([event('unpaid')], first, { transfers: [transfer], showAccount: vi.fn() }))
  expect(texts(panel)[0]).toBe('等待汇款到账 [立即付款] [汇款账户] [修改资料]')
})

it.each<[string, Partial<ProgressEvent>[], Partial<ScheduleView>, string[]]>([
  ['a price', [event('unpaid')], {}, ['付款创建']],
  ['a price that is transferred', [event('unpaid')], { transfers: [transfer], showAccount: vi.fn() }, []],
  ['a plan', [ofPlan('planToReview', 1), event('toDesign')], {}, ['方案审核']],
  ['a plan that is made already', [event('producing'), ofPlan('planToReview', 1)], {}, []],
  ['an abutment', [event('abutmentToConfirm', { dataId: 7 })], {}, ['基台确认']],
  ['an abutment that is confirmed', [event('abutmentConfirmed', { dataId: 7 })], {}, []],
])('marks where the clinic must act: %s', (_, events, more, due) => {
  const panels = denture(viewOf(events, first, more))
  expect(panels.filter(({ steps }) => steps[0].due).map(({ title }) => title)).toEqual(due)
})

it('keeps the panels of one section apart, the same one under the same name when a new one comes', () => {
  const steps = (events: ProgressEvent[]) => events.map((one) => [one])
  const ids = (...events: Partial<ProgressEvent>[]) =>
    panelsOf([{ key: 'batch', title: '', steps }], viewOf(events)).map(({ id, urgent }) => `${id} ${urgent}`)
  expect(ids(event('producing', { produceUrgent: true }))).toEqual(['batch_1 true'])
  expect(ids(event('producing'), event('producing', { produceUrgent: true }))).toEqual([
    'batch_2 false',
    'batch_1 true',
  ])
})

it('offers the price form of the newest data only', () => {
  const data = [event('submitted', { dataId: 8 }), event('submitted', { dataId: 7 })]
  const section = { key: 'data', title: '', steps: [STATUS.submitted], items: [reworkForm] }
  expect(panelsOf([section], viewOf(data)).flatMap(texts)).toEqual(['待审核 [返工确认单]', '待审核'])
  const refused = viewOf([event('dataRefused'), ...data])
  expect(panelsOf([section], refused).flatMap(texts)).toEqual(['待审核', '待审核'])
})

describe('what a dentist does', () => {
  const child = (stage: Stage) =>
    viewOf([], stage, { orderType: PRODUCT.child, order: { orderId: '5', orderType: PRODUCT.child, brandId: 4 } })
  const inAligner = viewOf([], first, {
    orderType: PRODUCT.appliance,
    order: { orderId: '5', orderType: PRODUCT.aligner, brandSerie: '极光版' },
  })

  it.each<[string, () => unknown]>([
    ['/components/confirmOrder/index?orderType=dentureTeeth&orderId=5', () => actions.pay(viewOf([]))],
    [
      '/components/confirmOrder/index?orderType=childCorrect&orderId=5&programId=3&payInfoId=4',
      () => actions.pay(child(first), { programId: 3, orderPayId: 4 }),
    ],
    ['/create/dentureTeeth/overAgain?orderId=5&stageId=2&isReworkStage=true', () => actions.edit(viewOf([], rework))],
    ['/create/dentureTeeth/create?orderId=5&stageId=1&brandId=', () => actions.edit(viewOf([]))],
    ['/create/childCorrect/create?orderId=5&stageId=2&brandId=4', () => actions.edit(child(rework))],
    ['/create/childCorrect/restartCreate?orderId=5&stageId=3', () => actions.edit(child({ id: 3, name: '阶段重启1' }))],
    [
      '/order/detail/detailInfo?detailType=dataDetail&orderId=5&stageId=1&orderType=2',
      () => actions.showRecords(viewOf([])),
    ],
    [
      '/order/invisiblePages/detail/detailInfo?detailType=dataDetail&orderId=5&stageId=1&brand=%E6%9E%81%E5%85%89%E7%89%88',
      () => actions.showRecords(inAligner),
    ],
  ])('leads to %s', async (address, act) => {
    await act()
    expect(opened.mock.calls).toEqual([[address]])
  })

  it.each([
    ['in the wizard', {}, 'brandId='],
    ['by photo', { paperProduct: 'sheet.png' }, 'createType=quick'],
  ])('corrects a refused denture where it was ordered: %s', async (_, images, form) => {
    const edited = actions.edit(viewOf([event('dataRefused', { dataType: '上颌模型' })]))
    await answer('/image/image/5/1', images)
    await edited
    expect(opened.mock.calls).toEqual([[`/create/dentureTeeth/create?orderId=5&stageId=1&step=models&${form}`]])
  })

  it.each([
    ['has none', 200],
    ['refuses to tell', 500],
  ])('pays a refused order without a pay sheet: the laboratory %s', async (_, code) => {
    const paid = actions.payRest(viewOf([]))
    await answer('/stealth-order/list-pay-info/5', [], code)
    await answer('/order/progress/5/1', { existNoPay: true })
    await paid
    expect(opened.mock.calls).toEqual([['/components/confirmOrder/index?orderType=dentureTeeth&orderId=5']])
  })

  it('takes a change whose answer was lost for done once the schedule tells of it', async () => {
    const now = '/order/progress/5/1'
    const send = () => cancelOrder({ dataId: 7, reason: 'x' })
    const done = actions.change(viewOf([]), { makes: traces.event(STATUS.cancelled), send, done: 'ok' })
    await answer(now, progress(STATUS.submitted))
    ;(await waitingFor('/order/cancelOrder')).lose()
    await answer(now, progress(STATUS.submitted, STATUS.cancelled))
    await done
    expect(host.showToast).toHaveBeenCalledWith('ok')
  })
})

it.each([
  [1, { id: 7, doctorProgramName: '大致方案' }, { key: 'K', t: 'V', platform: 'APP-PLUS', schemeType: 'roughScheme' }],
  [2, { programId: 7, programType: 3 }, { key: 'K', t: 'V', platform: 'APP-PLUS', orderId: 5, programType: 3 }],
])('opens a plan of type %i once in its viewer', async (orderType, plan, params) => {
  void getAccessKey(page, plan, orderType, undefined, { orderId: 5 })
  void getAccessKey(page, plan, orderType, undefined, { orderId: 5 })
  await answer('/stealth-order/get-access-key/5/7', { accessKey: 'K', token: 'V' })
  expect(opened).toHaveBeenCalledOnce()
  expect(host.getStorage('modelViewParams')).toEqual(params)
})

it('opens the report on the plan of a whole treatment', async () => {
  await getAccessKey(page, { id: 7 }, WHOLE_TREATMENT, undefined, { orderId: 5 })
  expect(host.getStorage('modelViewParams')).toMatchObject({ orderId: 5, programId: 7 })
})
