import type { IncomingMessage } from 'node:http'
import { type Context, Hono } from 'hono'
import { cors } from 'hono/cors'
import {
  Answer,
  type Area,
  type Ask,
  type Backend,
  type BackendOptions,
  type Handler,
  type Lab,
  Refusal,
  type State,
  refuse,
  reply,
} from './area'
import { account } from './areas/account'
import { accountSummary } from './areas/accountSummary'
import { addresses } from './areas/addresses'
import { aligner } from './areas/aligner'
import { appliance } from './areas/appliance'
import { articles } from './areas/articles'
import { braces } from './areas/braces'
import { bracketGuide } from './areas/bracketGuide'
import { caseRecords } from './areas/caseRecords'
import { cases } from './areas/cases'
import { catalogue } from './areas/catalogue'
import { certification } from './areas/certification'
import { child } from './areas/child'
import { clinics } from './areas/clinics'
import { coupons } from './areas/coupons'
import { denture } from './areas/denture'
import { employees } from './areas/employees'
import { files } from './areas/files'
import { fullCycle } from './areas/fullCycle'
import { funds } from './areas/funds'
import { goods } from './areas/goods'
import { home } from './areas/home'
import { invoices } from './areas/invoices'
import { labProducts } from './areas/labProducts'
import { messages } from './areas/messages'
import { modelSend } from './areas/modelSend'
import { parkedSteps } from './areas/parkedSteps'
import { partner } from './areas/partner'
import { patients } from './areas/patients'
import { paying } from './areas/paying'
import { paySheets } from './areas/paySheets'
import { planViews } from './areas/planViews'
import { points } from './areas/points'
import { preferences } from './areas/preferences'
import { production } from './areas/production'
import { productionLists } from './areas/productionLists'
import { progress } from './areas/progress'
import { removable } from './areas/removable'
import { scanners } from './areas/scanners'
import { session } from './areas/session'
import { shopOrders } from './areas/shopOrders'
import { vipRights } from './areas/vipRights'
import { webPages } from './areas/webPages'
import { Clock } from './clock'
import { signedIn } from './core/accounts'
import { chosenClinic, clinicsOf, memberOf } from './core/clinics'
import { endPauses } from './core/pause'
import { desk } from './desk'
import { emptyAnswer, endpoints, findEndpoint, isOpen } from './endpoints'
import { kinds } from './kinds'
import { type LoggedRequest, forgetFiles, log } from './requests'
import { Switches } from './switches'

/** In this order their sample data is made. */
const areas: Area[] = [
  session,
  clinics,
  partner,
  catalogue,
  files,
  parkedSteps,
  webPages,
  addresses,
  patients,
  vipRights,
  preferences,
  scanners,
  modelSend,
  cases,
  caseRecords,
  progress,
  planViews,
  production,
  productionLists,
  messages,
  paySheets,
  paying,
  invoices,
  funds,
  coupons,
  points,
  goods,
  shopOrders,
  labProducts,
  certification,
  employees,
  account,
  accountSummary,
  home,
  articles,
  aligner,
  fullCycle,
  denture,
  braces,
  bracketGuide,
  appliance,
  child,
  removable,
]

const apiRoots = [
  '/tayuline-api',
  '/tenant-api',
  '/platform-patient-api',
  '/platform-admin-api',
  '/emr-api',
  '/sms-api',
  '/pex-api',
]

/** Everything under these paths is the back-end's; the rest of the origin is the app's. */
export const roots = [...apiRoots, '/files', '/lab', '/web']

export function createBackend(options: BackendOptions = {}): Backend {
  const app = new Hono()
  const backend: Backend = {
    options: {
      smsCode: options.smsCode || '123456',
      smsSignKey: options.smsSignKey || 'Tangyue2027SmsSignKeyDevelopment',
    },
    async fetch(request, env) {
      const answer = await app.fetch(request, env)
      if (answer.headers.has(hungUp) && !env) throw new TypeError('fetch failed')
      return answer
    },
    state: {} as State,
    clock: new Clock(),
    switches: new Switches(),
    requests: [],
    unknown: [],
    lab: {
      // Whoever tries the app stays signed in.
      reset() {
        const { signIns } = backend.state
        backend.reset()
        backend.state.signIns = signIns
      },
    } as Lab,
    areas,
    kinds,
    newId: () => ++backend.state.lastId,
    reset(time) {
      backend.clock.set(time)
      backend.switches.clear()
      backend.requests.length = 0
      backend.unknown.length = 0
      // These every area may add to, whichever comes first.
      const records = { orders: [], plans: [], batches: [], sheets: [], lateTransfers: [], entries: [] }
      backend.state = { lastId: 1000, ...records } as unknown as State
      for (const area of areas) Object.assign(backend.state, area.seed?.(backend))
    },
  }
  const handlers = new Map<string, Handler>()
  for (const area of areas) {
    for (const [key, handler] of Object.entries(area.handlers ?? {})) {
      if (handlers.has(key)) throw new Error(`Two areas answer ${key}`)
      handlers.set(key, handler as Handler)
    }
    Object.assign(backend.lab, area.lab?.(backend))
  }
  backend.reset()

  // The app may be served elsewhere; it signs in by header, never by cookie.
  const openToApps = cors({
    origin: '*',
    allowMethods: ['GET', 'HEAD', 'POST', 'DELETE'],
    allowHeaders: ['Authorization', 'x-tag', 'platform', 'Access-Control-Allow-Origin', 'Content-Type', 'Range'],
    exposeHeaders: ['Content-Length', 'Content-Range'],
    maxAge: 600,
  })
  for (const root of [...apiRoots, '/files']) app.use(`${root}/*`, openToApps)

  app.use('*', async (c, next) => {
    endPauses(backend)
    const url = new URL(c.req.url)
    // A proxy before this server may speak https, and pages load nothing over less than they came by.
    if (c.req.header('x-forwarded-proto') === 'https') url.protocol = 'https:'
    const found = findEndpoint(c.req.method, url.pathname)
    const entry = apiRoots.some((root) => url.pathname.startsWith(`${root}/`))
      ? await log(backend.requests, c.req)
      : undefined
    let answer: Response | undefined
    for (const effect of backend.switches.take(c.req.method, url.pathname, found?.key)) {
      if (effect.kind === 'wait') await effect.until()
      if (effect.kind === 'answer') answer = c.json(effect.body)
      if (effect.kind === 'status') answer = c.body(null, effect.status as 500)
      if (effect.kind === 'disconnect') return hangUp(c)
    }
    if (answer) c.res = answer
    else if (entry) c.res = await answerRequest(backend, handlers, entry, url, found)
    else await next()
    if (entry) {
      forgetFiles(entry)
      entry.status = c.res.status
      if (c.res.headers.get('content-type')?.includes('json')) {
        const body = await c.res.clone().json()
        entry.code = body.code ?? body.resultID
      }
    }
  })

  for (const area of areas) area.routes?.(app, backend)
  desk(app, backend)
  app.notFound((c) => {
    if (!c.req.path.startsWith('/files/')) backend.unknown.push(`${c.req.method} ${c.req.path}`)
    return c.text('没有这个页面', 404)
  })
  return backend
}

/** The answers of a form come back as they were saved. */
const forms = ['diagnosisInfo', 'trayRequire']

/** The laboratory's servers write null for what a record lacks, for a list without entries too. */
function written(value: unknown): unknown {
  if (Array.isArray(value)) return value.length ? value.map(written) : null
  if (value === null || typeof value !== 'object') return value ?? null
  return Object.fromEntries(
    Object.entries(value).map(([key, item]) => [key, forms.includes(key) ? item : written(item)]),
  )
}

async function answerRequest(
  backend: Backend,
  handlers: Map<string, Handler>,
  request: LoggedRequest,
  url: URL,
  found: ReturnType<typeof findEndpoint>,
): Promise<Response> {
  if (!found) {
    backend.unknown.push(`${request.method} ${url.pathname}`)
    return Response.json(
      { code: 404, data: null, message: `没有这个接口：${url.pathname}`, extra: {} },
      { status: 404 },
    )
  }
  const { key, params } = found
  const token = request.headers.authorization ?? ''
  const ask: Ask = {
    backend,
    state: backend.state,
    params,
    query: Object.fromEntries(url.searchParams),
    body: request.body ?? {},
    origin: url.origin,
    token,
    get account() {
      return signedIn(backend, token).account
    },
    get clinic() {
      return chosenClinic(backend, signedIn(backend, token))
    },
    get admin() {
      const member = memberOf(backend, signedIn(backend, token))
      return member?.admin ? member : refuse('仅门诊管理员可以操作')
    },
    owns({ clinicId }) {
      const signIn = backend.state.signIns.get(token)
      return signIn?.clinicId === clinicId && clinicsOf(backend, signIn.userId).some((own) => own.clinicId === clinicId)
    },
  }
  try {
    if (!isOpen(key)) signedIn(backend, token)
    const handler = handlers.get(key)
    if (!handler && endpoints[key] === 'write') refuse(`本地后端尚未实现：${key}`)
    const result = handler ? await handler(ask) : emptyAnswer(key)
    if (result instanceof Response) return result
    return Response.json(written((result instanceof Answer ? result : reply(result)).body))
  } catch (error) {
    if (error instanceof Refusal) return Response.json(error.body)
    console.error(`${key}:`, error)
    return Response.json({ code: 500, data: null, message: '服务器错误', extra: {} }, { status: 500 })
  }
}

/** Tells the server under Hono that there is nothing to send. */
const hungUp = 'x-hono-already-sent'

/**
 * Browsers silently repeat a request whose kept-alive connection closed without a byte, so the
 * connection ends in one that no browser takes for an answer.
 */
function hangUp(c: Context): Response {
  const { incoming } = (c.env ?? {}) as { incoming?: IncomingMessage }
  incoming?.socket.end('\0')
  return new Response(null, { headers: { [hungUp]: 'true' } })
}
