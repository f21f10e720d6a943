import { html } from 'hono/html'
import { randomBytes } from 'node:crypto'
import { ORDER_KINDS, orderKind } from '@/domain/order/orderKinds'
import { type OrderType, PRODUCT, PRODUCTS, productOf } from '@/domain/products'
import { type Backend, defineArea, refuse } from '../area'
import { lastSteps } from '../core/alignerPlan'
import { memberOf } from '../core/clinics'
import { storeFile } from '../core/files'
import { ownOrder } from '../core/orders'
import { type Plan, isPaidBefore, ownPlan, planAt } from '../core/plans'
import { htmlPage } from '../page'
import { type Choice, type Subject, back, standIn } from '../standIn'
import { waitingPlans } from './planViews'

declare module '../area' {
  interface State {
    /** Access key of a 3D viewer → the plan that it opens. */
    planKeys: Map<string, { programId: string; orderId: string }>
  }
}

type Query = Record<string, string | undefined>

interface ShownPlan {
  /** The dentist has answered it, or need not. */
  isSettled: boolean
  /** It costs nothing more. */
  isPaidBefore: boolean
}

interface WebPage {
  title: string
  text: string
  /** Shows a plan without having a key of it: whoever is signed in opens one of his clinic. */
  bySignIn?: true
  choices?: (query: Query, plan: ShownPlan) => Choice[]
  /** Shown by its drawing; without one it is that of the order in the query. */
  orderType?: OrderType
}

const toDetail = (label: string, { orderId, type, orderType }: Query): Choice => ({
  label,
  message: { backType: 'detail', orderType: Number(type) || orderKind(orderType)?.orderType, orderId },
})

const toCode = (label: string, backType: string, code?: string, before?: string): Choice => ({
  label,
  message: { backType, code },
  before,
})

/** A 3D viewer; where a plan is paid for when it is approved, `kind` names the payment. */
const viewer = (orderType: OrderType, kind?: keyof typeof ORDER_KINDS): WebPage => ({
  title: `${PRODUCTS[orderType].name}3D方案`,
  orderType,
  text: '正式环境在此显示可旋转的三维方案。',
  choices({ orderId, programId, key }, { isSettled, isPaidBefore }) {
    if (isSettled) return [back]
    const detail = { backType: 'detail', orderType, orderId }
    const payment = { orderType: kind, orderId, programId, payInfoId: '', platform: 'APP-PLUS' }
    const decide = (passed: boolean) =>
      key ? `/web/done/plan?key=${encodeURIComponent(key)}&passed=${passed}` : undefined
    return [
      { label: '确认方案', message: kind && !isPaidBefore ? payment : detail, before: decide(true) },
      { label: '调整方案', message: detail, before: decide(false), asks: '修改意见' },
      back,
    ]
  },
})

const agreement = (title: string): WebPage => ({ title, text: `正式环境在此显示技工所发布的《${title}》。` })

/** Small pages in place of the laboratory's web sites, by their path below `/web`. */
const pages: Record<string, WebPage> = {
  '/payment/confirmPay': {
    title: '确认付款',
    text: '正式环境在此核对金额并付款。',
    choices: (query) => [
      toDetail('付款完成', query),
      { label: '合并支付', message: { backType: 'mergePay' } },
      toDetail('稍后付款', query),
      back,
    ],
  },
  '/payment/submitPay': {
    title: '支付方式',
    text: '正式环境在此选择支付方式并付款。',
    choices(query) {
      const kind = query.orderTypeKey
      if (kind !== 'shoppingMall' && kind !== 'mergePay') return [toDetail('付款完成', query), back]
      return [{ label: '付款完成', message: { backType: kind } }, back]
    },
  },
  '/payment/balancePay': {
    title: '余额充值',
    text: '正式环境在此为门诊余额充值。',
    choices: ({ payType = 1, amount = 100, id = 1 }) => [
      { label: '充值完成', message: { isBack: true } },
      { label: '前往小程序支付', message: { tayuvon: 1, payType, amount, id } },
      back,
    ],
  },
  '/payment/quota': {
    title: '账期还款',
    text: '正式环境在此偿还账期额度。',
    choices: ({ payType = 1, id }) => [
      { label: '还款完成', message: { isBack: true } },
      { label: '前往小程序支付', message: { tayuvon: 1, payType, id } },
      back,
    ],
  },

  '': viewer(PRODUCT.aligner, 'invisibleOrder'),
  '/viewer/denture': viewer(PRODUCT.denture),
  '/viewer/bracket/bracketViewPhone': viewer(PRODUCT.bracketGuide),
  '/viewer/appliance/activePhone': viewer(PRODUCT.appliance),
  '/viewer/child/childPhone': viewer(PRODUCT.child, 'childCorrect'),
  '/viewer/removeDenture/phone': viewer(PRODUCT.removable),
  '/share': {
    title: '3D方案分享',
    text: '正式环境在此展示分享的三维方案。',
    orderType: PRODUCT.aligner,
    choices: () => [back],
  },
  '/fullCycle/index': {
    ...viewer(PRODUCT.aligner, 'invisibleOrder'),
    bySignIn: true,
    title: '全周期矫正报告',
    text: '正式环境在此展示全周期病例的矫正报告。',
  },

  '/modelUpload': {
    title: '上传模型',
    text: '正式环境在此从手机中选择口扫模型文件。',
    choices: ({ code, modeGMF, modelTarget }) => [
      toCode('上传上下颌模型', 'modelUpload', code, `/web/modelUpload?code=${code}&modeGMF=${modeGMF}`),
      ...(modelTarget === '1'
        ? [toCode('上传目标颌位模型', 'modelUpload', code, `/web/modelUpload?code=${code}&target=1`)]
        : []),
      toCode('不上传，返回', 'modelUpload', code),
    ],
  },
  '/snapDesign/accessory': {
    title: '卡环设计',
    text: '正式环境在此设计活动义齿的卡环与支架。',
    choices: ({ orderInfo, prefix }) => [
      toCode('完成设计', 'snapDesign', orderInfo, `/web/snapDesign?code=${orderInfo}&jaw=${prefix}`),
      back,
    ],
  },
  '/pictureAnalysis': { title: '测量分析', text: '正式环境在此测量和分析患者的照片。', choices: () => [back] },
  '/warranty/': { title: '质保查询', text: '正式环境在此显示质保卡的生产信息。', choices: () => [back] },

  '/agreements/useragreement.html': agreement('用户协议'),
  '/agreements/privacypolicy.html': agreement('隐私政策'),
  '/agreements/productPrivacypolicy.html': agreement('产品协议'),
  '/partner/userAuthAgreement.html': agreement('授权协议'),
}

/** The last step of each jaw, for products that are made in steps. */
function stepsOf(plan: Plan): string {
  const { upTotalSteps, downTotalSteps } = lastSteps(plan)
  const jaws = { 上颌: upTotalSteps, 下颌: downTotalSteps }
  return Object.entries(jaws)
    .flatMap(([jaw, steps]) => (steps > 0 ? `${jaw}${steps}步` : []))
    .join('，')
}

function shownPlan(backend: Backend, plan?: Plan): ShownPlan {
  if (!plan) return { isSettled: false, isPaidBefore: false }
  const at = planAt(backend, plan.id)
  return { isSettled: !waitingPlans(backend, at.order).includes(plan), isPaidBefore: isPaidBefore(at) }
}

const openedPlan = ({ state }: Backend, { key = '' }: Query) =>
  state.plans.find(({ id }) => String(id) === state.planKeys.get(key)?.programId)

function subjectOf(backend: Backend, page: WebPage, query: Query): Subject | undefined {
  const { state } = backend
  const order = state.orders.find((one) => one.orderId === query.orderId)
  const product = productOf(page.orderType ?? order?.orderType)
  const plan = openedPlan(backend, query)
  const demo = state.demoCases.find((one) => one.orderId === state.planKeys.get(query.key ?? '')?.orderId)
  return product && { ...product, plan: plan?.name ?? demo?.name, steps: plan && stepsOf(plan) }
}

const models = [
  { photoName: 'fileMaxilla', initName: '上颌.stl' },
  { photoName: 'fileMandible', initName: '下颌.stl' },
]

const named = (files: typeof models, suffix: string) =>
  files.map(({ photoName, initName }) => ({ photoName: photoName + suffix, initName }))
const rebuiltModels = named(models, '_GMF')
const targetModels = named([...models, { photoName: 'fileOcclusion', initName: '咬合.stl' }], '_Target')

/** Leaves sample models with the data that a wizard has parked. */
function uploadModels(backend: Backend, code: string, wanted: typeof models): boolean {
  const step = backend.state.parkedSteps.get(code)
  if (!step) return false
  step.data.imageInfoList = [
    ...(step.data.imageInfoList ?? []).filter((file: { photoName: string }) =>
      wanted.every(({ photoName }) => photoName !== file.photoName),
    ),
    ...wanted.map(({ photoName, initName }) => {
      const url = `tayuline/model/${step.orderId}/${photoName}.stl`
      const bytes = new TextEncoder().encode(`solid ${photoName}\nendsolid ${photoName}\n`)
      return { photoName, initName, url, version: storeFile(backend, `obs/${url}`, bytes, initName) }
    }),
  ]
  return true
}

function newPlanKey({ state }: Backend, plan: { programId: string; orderId: string }) {
  const accessKey = randomBytes(12).toString('hex')
  state.planKeys.set(accessKey, plan)
  return { accessKey, token: randomBytes(12).toString('hex') }
}

function ownPlanKey(backend: Backend, { token = '', programId = '' }: Query): string | undefined {
  const { signIns, plans, orders } = backend.state
  const plan = plans.find(({ id }) => String(id) === programId)
  const order = orders.find(({ orderId }) => orderId === plan?.orderId)
  const signIn = signIns.get(token)
  const isOwn = order && signIn?.clinicId === order.clinicId && memberOf(backend, signIn)
  return isOwn ? newPlanKey(backend, { programId, orderId: order.orderId }).accessKey : undefined
}

export const webPages = defineArea({
  seed: () => ({ planKeys: new Map() }),

  handlers: {
    'POST /tayuline-api/stealth-order/get-access-key/{orderId}/{programId}': (ask) => {
      const { backend, state, params } = ask
      const isDemo = state.demoCases.some(
        (demo) => demo.orderId === params.orderId && String(demo.programId) === params.programId,
      )
      if (isDemo) return newPlanKey(backend, params)
      const { orderId } = ownOrder(ask, params.orderId)
      const plan = ownPlan(ask, ask.params.programId)
      if (plan.orderId !== orderId) refuse('方案不存在')
      return newPlanKey(ask.backend, { programId: String(plan.id), orderId })
    },
    'POST /tayuline-api/wechat/getAccessKey': (ask) => {
      const { id, orderId } = ownPlan(ask, ask.query.programId)
      return { ...newPlanKey(ask.backend, { programId: String(id), orderId }), schemeType: 'treatScheme' }
    },
  },

  routes(app, backend) {
    for (const [path, page] of Object.entries(pages)) {
      app.get(`/web${path}`, (c) => {
        const asked: Query = c.req.query()
        const key = page.bySignIn ? ownPlanKey(backend, asked) : asked.key
        const query = { ...backend.state.planKeys.get(key ?? ''), ...asked, key }
        const choices = page.choices?.(query, shownPlan(backend, openedPlan(backend, query)))
        return c.html(standIn(page.title, page.text, choices, subjectOf(backend, page, query)))
      })
    }

    app.post('/web/modelUpload', (c) => {
      const { code = '', modeGMF, target } = c.req.query()
      const wanted = modeGMF === '1' ? [...models, ...rebuiltModels] : models
      return uploadModels(backend, code, target ? targetModels : wanted) ? c.body(null, 204) : c.notFound()
    })

    app.get('/web/web/viewer.html', (c) => {
      const file = c.req.query('file') ?? ''
      const shown = /^https?:/.test(file) ? html`<iframe src="${file}" title="文件"></iframe>` : '没有文件'
      return c.html(htmlPage('文件预览', html`${shown}`))
    })

    // Plays the payment app: it answers the host of the phone, not the app.
    app.get('/web/cashier', (c) => {
      const { provider, order = '' } = c.req.query()
      const done = (end: 'pay' | 'refuse') => `/web/done/${end}?order=${encodeURIComponent(order)}`
      const choices = [
        { label: '支付成功', message: { paid: true, message: '' }, before: done('pay') },
        { label: '支付失败', message: { paid: false, message: '支付失败' }, before: done('refuse') },
      ]
      const title = provider === 'wxpay' ? '微信支付' : '支付宝'
      return c.html(standIn(title, '正式环境在此打开支付应用。', choices))
    })
  },
})
