import { randomBytes } from 'node:crypto'
import { areaList } from '@vant/area-data'
import { html, raw } from 'hono/html'
import { toString as drawCode } from 'qrcode'
import { type Backend, Answer, defineArea, refuse } from '../area'
import { checkPassword, hashPassword, newAccount, newToken, samplePassword } from '../core/accounts'
import { clinicIds, clinicsOf } from '../core/clinics'
import { htmlPage } from '../page'

interface PartnerAccount {
  pexId: string
  /** Also the name for signing in. */
  phone: string
  password: string
  /** The account of this laboratory that it is linked to. */
  userId?: string
}

interface SignInCode {
  until: number
  /** As the app reports it: 1 scanned, 2 cancelled, 3 confirmed. */
  status?: number
  userId?: string
}

declare module '../area' {
  interface State {
    partnerAccounts: PartnerAccount[]
    /** Token of the partner's platform → account there. */
    partnerTokens: Map<string, string>
    /** Codes that another device shows for signing in, by connection id. */
    signInCodes: Map<string, SignInCode>
  }
  interface Lab {
    /** The token with which the partner's app opens this one. */
    partnerToken(phone: string): string
    /** A connection id for scan-to-login, good for five minutes. */
    showSignInCode(): string
  }
}

/** The partner's platform has a result code of its own where the laboratory has `code`. */
const partnerReply = (resultID: number, data: unknown, message = '') => new Answer({ resultID, data, message })

function partnerAccount({ state }: Backend, token: string) {
  const pexId = state.partnerTokens.get(token)
  return state.partnerAccounts.find((account) => account.pexId === pexId) ?? refuse('沛可可登录已过期，请重新登录')
}

function newPartnerToken({ state }: Backend, { pexId }: PartnerAccount) {
  const token = randomBytes(24).toString('hex')
  state.partnerTokens.set(token, pexId)
  return token
}

/** Divided into towns only, which are no districts. */
const WITHOUT_DISTRICTS = ['441900', '442000', '460400', '620200']

/** Codes are nested by their first two, four and all six digits. */
function regions() {
  const entries = (list: Record<string, string>, start: string) =>
    Object.entries(list)
      .filter(([code]) => code.startsWith(start))
      .map(([code, zh]) => ({ code, zh }))
  return entries(areaList.province_list, '').map((province) => ({
    ...province,
    cities: entries(areaList.city_list, province.code.slice(0, 2)).map((city) => ({
      ...city,
      districts: WITHOUT_DISTRICTS.includes(city.code) ? [] : entries(areaList.county_list, city.code.slice(0, 4)),
    })),
  }))
}

const decisions: Record<number, string> = { 1: '已扫码，请在手机上确认', 2: '已取消', 3: '已登录' }

let regionTree: ReturnType<typeof regions> | undefined

export const partner = defineArea({
  seed() {
    const password = samplePassword()
    return {
      partnerAccounts: [
        { pexId: 'x1', phone: '13900000001', password, userId: 'u2' },
        { pexId: 'x2', phone: '13800000002', password },
        { pexId: 'x9', phone: '13900000002', password },
      ],
      partnerTokens: new Map(),
      signInCodes: new Map(),
    }
  },

  handlers: {
    'POST /pex-api/api/login': ({ backend, state, body }) => {
      const account = state.partnerAccounts.find(({ phone }) => phone === body.userName)
      if (!account || !checkPassword(body.password, account.password)) return partnerReply(500, null, '账号或密码错误')
      return partnerReply(200, { token: newPartnerToken(backend, account) })
    },

    'POST /pex-api/api/getAddress': () => partnerReply(200, (regionTree ??= regions())),

    'POST /pex-api/api/qrcodeAction-ty': ({ backend, state, account, query, body }) => {
      const code = state.signInCodes.get(query.connectId)
      if (!code || code.until < backend.clock.now()) return partnerReply(500, null, '二维码已过期，请刷新后重试')
      Object.assign(code, { status: Number(body.status), userId: account.userId })
      return partnerReply(200, null)
    },

    'POST /tenant-api/account/pelidor-token': ({ backend, token }) => {
      const { pexId, phone, userId } = partnerAccount(backend, token)
      if (!userId) refuse('请授权登录', 40013, { data: { pexId, phone } })
      const ids = clinicIds(clinicsOf(backend, userId)[0])
      return { token: newToken(backend, userId, ids.clinicId), ...ids }
    },

    // The partner's phone number is proven there, so it finds or makes the account here.
    'POST /tenant-api/account/contact4mid': ({ backend, state, token, body }) => {
      const linked = partnerAccount(backend, token)
      if (linked.pexId !== body.pexId) refuse('沛可可账号不一致，请重新登录')
      let account = state.accounts.find(({ phone }) => phone === linked.phone)
      if (!account) {
        account = newAccount(`u${backend.newId()}`, linked.phone, hashPassword(randomBytes(16).toString('hex')))
        state.accounts.push(account)
      }
      linked.userId = account.userId
      const { clinicId } = clinicIds(clinicsOf(backend, account.userId)[0])
      return { token: newToken(backend, account.userId, clinicId), currentUserId: account.userId }
    },

    // The ids in the query prove nothing: both accounts must belong to one phone number.
    'POST /tenant-api/account/contact-with-pex': ({ backend, state, token, query }) => {
      const linked = partnerAccount(backend, token)
      const account = state.accounts.find(({ userId }) => userId === query.kUserId)
      if (!account || account.phone !== linked.phone) refuse('沛可可账号的手机号与当前账号不一致')
      linked.userId = account.userId
      return null
    },
  },

  routes(app, backend) {
    // A computer's sign-in page: it shows a code to scan, and what the phone has made of it.
    app.get('/web/partner/signIn', async (c) => {
      const connectId = c.req.query('connectId')
      const code = connectId && backend.state.signInCodes.get(connectId)
      if (!code) return c.redirect(`/web/partner/signIn?connectId=${backend.lab.showSignInCode()}`)
      const picture = await drawCode(c.req.url, { type: 'svg', width: 240 })
      return c.html(
        htmlPage(
          '沛可可电脑端登录',
          html`<meta http-equiv="refresh" content="2" />
            <section>${code.status ? decisions[code.status] : raw(picture)}</section>
            <a href="/web/partner/signIn">换一个二维码</a>`,
        ),
      )
    })
  },

  lab: (backend) => ({
    partnerToken(phone) {
      const account = backend.state.partnerAccounts.find((one) => one.phone === phone)
      if (!account) throw new Error(`沛可可没有账号 ${phone}`)
      return newPartnerToken(backend, account)
    },
    showSignInCode() {
      const connectId = randomBytes(8).toString('hex')
      backend.state.signInCodes.set(connectId, { until: backend.clock.now() + 300_000 })
      return connectId
    },
  }),
})
