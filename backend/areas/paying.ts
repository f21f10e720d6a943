import type { Context } from 'hono'
import { html } from 'hono/html'
import { randomBytes } from 'node:crypto'
import { PAY } from '@/domain/pay/payTypes'
import { toCents, toYuan, yuanText } from '@/utils/money'
import { isEmpty } from '@/utils/values'
import { type Ask, type Backend, Refusal, defineArea, refuse } from '../area'
import { day } from '../clock'
import { checkPassword, hashPassword } from '../core/accounts'
import { memberOf, payRights } from '../core/clinics'
import { ownOrder } from '../core/orders'
import { announcedSum, balancePart, checkUnpaid, choosePayType, pay, receiveLate } from '../core/payments'
import { enter } from '../core/purse'
import {
  type Sheet,
  draftSheet,
  ofSecondCompany,
  ownSheet,
  paidOrder,
  partsOf,
  spendable,
  sumsOf,
} from '../core/sheets'
import { htmlPage } from '../page'
import { receiveFund } from './funds'

/** Wrong pay passwords lock balance and quota. */
interface PayLock {
  clinicId: string
  /** Of the pay password. */
  hash: string
  tries: number
  until?: number
}

declare module '../area' {
  interface State {
    payLocks: PayLock[]
    /** Codes by which a new pay password may be set, by who asked for them. */
    payCodes: Map<string, { until: number; isAccepted: boolean }>
    /** Codes of links by which friends pay. */
    shareCodes: Map<string, { payInfoId: number; until: number }>
  }
  interface Lab {
    /** Money has come in for a pay sheet without the app: 2 by bank transfer, 7 from a friend. */
    receivePayment(payInfoId: number, payType: 2 | 7): void
  }
}

const withBalance: number[] = [PAY.balance, PAY.balanceAndAlipay, PAY.balanceAndWechat]

const minute = 60_000
const maxTries = 5
const lockTime = 30 * minute
const codeTime = 5 * minute
const orderTime = 30 * minute

let sampleHash: string | undefined

const lockOf = ({ state, clinic }: Ask) => state.payLocks.find(({ clinicId }) => clinicId === clinic.clinicId)

function checkPayPassword(ask: Ask) {
  const { clock } = ask.backend
  const lock = lockOf(ask) ?? refuse('请先设置支付密码')
  if ((lock.until ?? 0) > clock.now()) refuse('支付密码错误次数过多，请稍后再试')
  if (checkPassword(ask.body.password, lock.hash)) return void (lock.tries = 0)
  lock.tries++
  if (lock.tries < maxTries) refuse(`支付密码错误，还可以输入${maxTries - lock.tries}次`)
  Object.assign(lock, { tries: 0, until: clock.now() + lockTime })
  refuse('支付密码错误次数过多，请30分钟后再试')
}

const payer = ({ backend, account: { userId }, clinic: { clinicId } }: Ask) => memberOf(backend, { userId, clinicId })!

function checkRight(ask: Ask, payType: number) {
  const { hidePrice, balancePay, quotaPay } = payer(ask)
  if (hidePrice) refuse('您没有支付权限')
  if (payType === PAY.quota && !quotaPay) refuse('您没有账期支付权限')
  if (withBalance.includes(payType) && !balancePay) refuse('您没有余额支付权限')
}

/** The sheet that is to be paid now, by somebody who may. */
function sheetToPay(ask: Ask, payType: number): Sheet {
  const sheet = ownSheet(ask, ask.body.orderPayId)
  checkUnpaid(ask.backend, sheet)
  checkRight(ask, payType)
  return sheet
}

/** Returns what the provider's app takes, or a form that leads to the provider's own page. */
function handOver({ backend, account, body, origin }: Ask, sheet: Sheet, payType: number): string {
  const { payable } = sumsOf(backend, sheet)
  sheet.atProvider = undefined
  const fromBalance = balancePart(backend, sheet, payType, payable)
  const third = payable - fromBalance
  if (!third) refuse('账户余额充足，请使用余额支付')
  const key = randomBytes(16).toString('hex')
  const until = backend.clock.now() + orderTime
  sheet.atProvider = { key, payType, userId: account.userId, balance: fromBalance, third, until }
  const order = String(new URLSearchParams({ id: String(sheet.payInfoId), amount: yuanText(third), key }))
  if (body.type !== 2) return order
  return String(
    html`<form action="${origin}/web/payment/provider" method="post">
      <input type="hidden" name="order" value="${order}" />
    </form>`,
  )
}

function handedOver({ state }: Backend, order = ''): Sheet | undefined {
  const key = new URLSearchParams(order).get('key')
  return state.sheets.find(({ atProvider }) => atProvider?.key === key)
}

function receive(backend: Backend, order: string) {
  const sheet = handedOver(backend, order)
  if (!sheet?.atProvider || sheet.atProvider.until < backend.clock.now()) refuse('支付订单已失效，请重新支付')
  const { payType, userId, balance, third } = sheet.atProvider
  if (!sheet.paid && sumsOf(backend, sheet).payable !== balance + third) refuse('支付金额已变更，请重新支付')
  pay(backend, sheet, { payType, userId })
}

function sharedSheet({ state, clock }: Backend, code = ''): Sheet {
  const shared = state.shareCodes.get(code)
  const sheet = state.sheets.find(({ payInfoId }) => payInfoId === shared?.payInfoId)
  return sheet && shared!.until > clock.now() ? sheet : refuse('代付链接已失效')
}

const adminPhone = ({ state, clinic }: Ask) =>
  state.members.find(({ clinicId, admin, status }) => clinicId === clinic.clinicId && admin && status === 1)?.phone

const codeKey = ({ account, clinic }: Ask) => `${clinic.clinicId} ${account.userId}`

/** A page of its own on which somebody pays; the button does it by `done`. */
const payPage = (title: string, text: string, done: string) =>
  htmlPage(title, [
    html`<section>${text}</section>`,
    html`<p class="note">这是本地后端的示例页面。</p>
      <p class="fault"></p>
      <footer><button class="main" data-done="${done}">付款</button></footer>
      <script>
        const button = document.querySelector('button')
        button.onclick = async () => {
          button.disabled = true
          const answer = await fetch(button.dataset.done, { method: 'POST' })
          document.querySelector('.fault').textContent = answer.ok ? '' : await answer.text()
          button.textContent = answer.ok ? '付款成功，请返回' : '付款'
          button.disabled = answer.ok
        }
      </script>`,
  ])

/** The pages show the text of a refusal. */
function orRefusal(c: Context, act: () => Response | Promise<Response>) {
  try {
    return act()
  } catch (error) {
    if (error instanceof Refusal) return c.text(error.message, 409)
    throw error
  }
}

/** None where several orders are paid together. */
function orderName(backend: Backend, sheet: Sheet): string {
  const { orderId, patientName } = paidOrder(backend, sheet)
  return `${patientName} ${orderId}`.trim()
}

const deskRows = 20

export const paying = defineArea({
  seed(backend) {
    const paidIn = { purse: 'balance', type: 2 } as const
    // Before anything is spent of it.
    backend.clock.ago(25 * day, () => {
      enter(backend, { ...paidIn, clinicId: 'c4', tayuvon: false, amount: 1_000_000 })
      for (const clinicId of ['c3', 'c4']) enter(backend, { ...paidIn, clinicId, tayuvon: true, amount: 2_000_000 })
    })
    sampleHash ??= hashPassword('123456')
    return {
      payLocks: [{ clinicId: 'c4', hash: sampleHash, tries: 0 }],
      payCodes: new Map(),
      shareCodes: new Map(),
    }
  },

  handlers: {
    // Of what is paid together a part may be paid already: nobody can pay that sum.
    'GET /tayuline-api/pay/getPayAmount': (ask) => {
      const sheet = ownSheet(ask, ask.query.orderPayId)
      if (!sheet.paid) checkUnpaid(ask.backend, sheet)
      return toYuan(sumsOf(ask.backend, sheet).payable)
    },

    'GET /tayuline-api/pay/checkIsPay': (ask) => Boolean(ownSheet(ask, ask.query.orderPayId).paid),

    'POST /tayuline-api/pay/savePayType': (ask) => {
      const payType = Number(ask.body.payType)
      choosePayType(ask.backend, sheetToPay(ask, payType), payType)
      return null
    },

    'POST /tayuline-api/pay/alipay': (ask) => handOver(ask, sheetToPay(ask, PAY.alipay), PAY.alipay),
    'POST /tayuline-api/pay/wxpay': (ask) => handOver(ask, sheetToPay(ask, PAY.wechat), PAY.wechat),

    'GET /tayuline-api/order-pay-info/sharePay/{orderPayId}': (ask) => {
      const { backend, state, params } = ask
      const sheet = ownSheet(ask, params.orderPayId)
      checkUnpaid(backend, sheet)
      checkRight(ask, PAY.friend)
      const code = randomBytes(12).toString('hex')
      state.shareCodes.set(code, { payInfoId: sheet.payInfoId, until: backend.clock.now() + orderTime })
      return code
    },

    // In yuan, like all that the payment pages show.
    'POST /tayuline-api/clinic/checkPayInfo': (ask) => {
      const { backend, clinic, query } = ask
      const { clinicId } = clinic
      const sheet = query.payInfoId
        ? ownSheet(ask, query.payInfoId)
        : draftSheet({ clinicId, orderId: query.orderId && ownOrder(ask, query.orderId).orderId })
      const tayuvon = ofSecondCompany(backend, sheet)
      const { balancePay, quotaPay } = payRights(payer(ask))
      const lock = lockOf(ask)
      const isLocked = (lock?.until ?? 0) > backend.clock.now()
      const until = isLocked ? backend.clock.text(lock!.until! - backend.clock.now()) : ''
      return {
        amount: toYuan(spendable(backend, sheet, 'balance')),
        quotaAmount: toYuan(spendable(backend, sheet, 'quota')),
        isBalance: Boolean(balancePay),
        isQuota: Boolean(quotaPay && clinic.quota.total && clinic.quota.tayuvon === tayuvon),
        ...{ isBalanceLocked: isLocked, isBalanceLockedTime: until },
        ...{ isQuotaLocked: isLocked, isQuotaLockedTime: until },
        isSetPwd: lock && true,
        tayuvon,
      }
    },

    // Whoever pays has seen the sum: the balance where that falls short, else all that is due.
    'POST /tayuline-api/clinic/checkInfo': (ask) => {
      const { backend, body } = ask
      const payType = Number(body.payType)
      const sheet = sheetToPay(ask, payType)
      checkPayPassword(ask)
      const { payable } = sumsOf(backend, sheet)
      const left = spendable(backend, sheet, 'balance')
      if (payType === PAY.quota && spendable(backend, sheet, 'quota') < payable) refuse('账期额度不足')
      if (payType === PAY.balance && left < payable) refuse('当前账户余额不足')
      if (!isEmpty(body.amount) && toCents(body.amount) !== Math.min(left, payable)) {
        refuse('金额已变更，请确认后重新支付')
      }
      return null
    },

    'POST /tayuline-api/clinic/quotaPay': (ask) => {
      const sheet = sheetToPay(ask, PAY.quota)
      checkPayPassword(ask)
      pay(ask.backend, sheet, { payType: PAY.quota, userId: ask.account.userId })
      return null
    },

    // With a `type` a provider takes what the balance does not cover: the one that was saved before.
    'POST /tayuline-api/clinic/balancePay': (ask) => {
      const { backend, account, body } = ask
      const sheet = sheetToPay(ask, PAY.balance)
      checkPayPassword(ask)
      if (body.type) {
        if (sheet.members || ![5, 6].includes(sheet.choice.payType ?? 0)) refuse('该订单不能组合支付')
        return handOver(ask, sheet, sheet.choice.payType!)
      }
      if (spendable(backend, sheet, 'balance') < sumsOf(backend, sheet).payable) refuse('账户余额不足')
      pay(backend, sheet, { payType: PAY.balance, userId: account.userId })
      return { orderPayId: sheet.payInfoId, payTime: sheet.paid!.time, amount: toYuan(sheet.paid!.balance) }
    },

    'POST /tayuline-api/clinic/getAdminPhone': (ask) => adminPhone(ask),

    'POST /tayuline-api/clinic/sendSmsCaptcha': (ask) => {
      if (ask.query.phone !== adminPhone(ask)) refuse('验证码只能发送到门诊管理员的手机')
      ask.state.payCodes.set(codeKey(ask), { until: ask.backend.clock.now() + codeTime, isAccepted: false })
      return null
    },

    'POST /tayuline-api/clinic/verifySmsCaptcha': (ask) => {
      const { backend, state, body } = ask
      const code = state.payCodes.get(codeKey(ask))
      const isRight = body.mobile === adminPhone(ask) && String(body.smsCode) === backend.options.smsCode
      if (!code || code.until < backend.clock.now() || !isRight) refuse('验证码错误或已过期')
      code.isAccepted = true
      return null
    },

    'POST /tayuline-api/clinic/setPayPwd': (ask) => {
      const { backend, state, clinic, body } = ask
      const code = state.payCodes.get(codeKey(ask))
      if (!code?.isAccepted || code.until < backend.clock.now()) refuse('请先验证管理员手机')
      if (!/^\d{6}$/.test(body.password)) refuse('密码为6位数字')
      state.payCodes.delete(codeKey(ask))
      state.payLocks = [
        ...state.payLocks.filter(({ clinicId }) => clinicId !== clinic.clinicId),
        { clinicId: clinic.clinicId, hash: hashPassword(body.password), tries: 0 },
      ]
      return null
    },
  },

  routes(app, backend) {
    app.get('/web/fastPayment/paymentOther', (c) =>
      orRefusal(c, () => {
        const { shareCode = '' } = c.req.query()
        const sum = yuanText(sumsOf(backend, sharedSheet(backend, shareCode)).payable)
        const done = `/web/done/friend?code=${encodeURIComponent(shareCode)}`
        return c.html(payPage('好友代付', `代付金额：￥${sum}`, done))
      }),
    )

    app.post('/web/payment/provider', async (c) => {
      const order = String((await c.req.parseBody()).order)
      const amount = new URLSearchParams(order).get('amount')
      return c.html(payPage('在线支付', `￥${amount}`, `/web/done/pay?order=${encodeURIComponent(order)}`))
    })

    app.post('/web/done/pay', (c) =>
      orRefusal(c, () => {
        const order = c.req.query('order') ?? ''
        if (!receiveFund(backend, order)) receive(backend, order)
        return c.body(null, 204)
      }),
    )

    // What was set aside of the balance is free again.
    app.post('/web/done/refuse', (c) => {
      const sheet = handedOver(backend, c.req.query('order'))
      if (sheet) sheet.atProvider = undefined
      return c.body(null, 204)
    })

    app.post('/web/done/friend', (c) =>
      orRefusal(c, () => {
        pay(backend, sharedSheet(backend, c.req.query('code')), { payType: PAY.friend })
        return c.body(null, 204)
      }),
    )
  },

  lab: (backend) => ({
    receivePayment(payInfoId, payType) {
      const late = payType === PAY.transfer && backend.state.lateTransfers.find((one) => one.payInfoId === payInfoId)
      if (late) return receiveLate(backend, late)
      const sheet = backend.state.sheets.find((one) => one.payInfoId === payInfoId) ?? refuse('支付单不存在')
      pay(backend, sheet, { payType })
    },
  }),

  desk: (backend) => [
    ...backend.state.lateTransfers.map(({ payInfoId, orderId, amount }) => ({
      title: `汇款 ${payInfoId}`,
      text: `${orderId || '合并支付'}，￥${yuanText(amount)}，已无需支付，到账后转入门诊余额`,
      buttons: [{ label: '汇款已到', action: 'receivePayment' as const, args: [payInfoId, 2] }],
    })),
    ...backend.state.sheets
      // Of what was to be paid together a part may be paid already.
      .filter((sheet) => !partsOf(backend, sheet).some(({ paid }) => paid))
      .reverse()
      // However old it is: its money is on the way.
      .filter(({ announced }, index) => announced || index < deskRows)
      .map((sheet) => ({
        title: `支付单 ${sheet.payInfoId}`,
        text: [
          orderName(backend, sheet) || '合并支付',
          `￥${yuanText(sumsOf(backend, sheet).payable)}`,
          ...(sheet.announced ? [`汇款 ￥${yuanText(announcedSum(sheet)!)}`] : []),
        ].join('，'),
        buttons: [
          { label: '汇款已到', action: 'receivePayment' as const, args: [sheet.payInfoId, 2] },
          { label: '好友已付', action: 'receivePayment' as const, args: [sheet.payInfoId, 7] },
          ...(sheet.kind === 5 ? [{ label: '涨价', action: 'raisePrice' as const, args: [sheet.payInfoId] }] : []),
        ],
      })),
  ],
})
