import type { Hono } from 'hono'
import type { EventRemark } from '@/api/stage'
import type { Clock } from './clock'
import type { Account } from './core/accounts'
import type { Batch } from './core/batches'
import type { Clinic, Member } from './core/clinics'
import type { At, Order } from './core/orders'
import type { Plan } from './core/plans'
import type { Sheet } from './core/sheets'
import type { EndpointKey } from './endpoints'
import type { LoggedRequest } from './requests'
import type { Switches } from './switches'

/** What the back-end remembers. Each area adds its own records: `declare module '../area' { interface State { … } }`. */
export interface State {
  lastId: number
}

/** What the laboratory does, for tests and the desk. Areas add their actions as they add to `State`. */
export interface Lab {
  reset(): void
  /** Presses the desk's button of this name on a stage of the order, the last one unless another is named. */
  step(orderId: string, label: string, stageId?: number): void
}

/** The names between braces: `{orderId}` and `[/{stageId}]`. */
type PathParams<Path extends string> = Path extends `${string}{${infer Name}}${infer Rest}`
  ? Name | PathParams<Rest>
  : never

export interface Ask<Param extends string = string> {
  backend: Backend
  state: State
  /** Ids of the path, decoded; an optional id that was left out is ''. */
  params: Record<Param, string>
  query: Record<string, string>
  /** Parsed JSON, or the fields of a form. Nobody has checked it. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  body: any
  /** Where the app reached this back-end, for addresses in answers. */
  origin: string
  /** The bare token of the request, '' when there is none. */
  token: string
  /** The signed-in account; ends the request with 401 when there is none. */
  readonly account: Account
  /** The clinic that the sign-in is for, one of the account's own; ends the request when there is none. */
  readonly clinic: Clinic
  /** The account's place in that clinic; ends the request unless it runs the clinic. */
  readonly admin: Member
  /** Whether the sign-in, if there is one, is for the order's clinic. */
  owns(order: Order): boolean
}

/** Returns the answer's `data`, or a whole `Answer` from `reply`; throws by `refuse`. */
export type Handler<Param extends string = string> = (ask: Ask<Param>) => unknown

/** A button of the laboratory's desk. */
export interface Step {
  label: string
  act(at: At): void
  when?(at: At): boolean
}

/** What sets the orders of one type apart. Money in cents. */
export interface Kind {
  /** By status. */
  steps: Record<number, Step[]>
  /** Of an order that is paid when it is sent off. */
  price?(at: At): number
  /** The part of that price which nothing reduces. */
  deposit?(at: At): number
  /** What event and production record tell of a batch. */
  produce(at: At, batch: Batch): { remark: EventRemark; record: object }
  /** What follows a plan that the dentist has passed. */
  passed?(at: At, plan: Plan): void
  /** What follows a payment; else the order's data go on to the laboratory. */
  paid?(at: At, sheet: Sheet): void
}

/** A label, and what is told under it. */
export type Fact = [label: string, text: string]

export interface DeskEntry {
  title: string
  text?: string
  /** Read where somebody asks for more. */
  facts?: Fact[]
  /** `confirm`: asked before the button does anything. */
  buttons: { label: string; action: keyof Lab; args?: unknown[]; confirm?: string }[]
}

export interface Area {
  /** The area's sample data, made anew at each reset. Areas before it in `app.ts` have theirs already. */
  seed?: (backend: Backend) => Partial<State>
  handlers?: { [Key in EndpointKey]?: Handler<PathParams<Key>> }
  lab?: (backend: Backend) => Partial<Lab>
  /** What the laboratory's desk offers for this area, with its buttons. */
  desk?: (backend: Backend) => DeskEntry[]
  /** Plain Hono routes, for pages and files. */
  routes?: (app: Hono, backend: Backend) => void
}

export interface BackendOptions {
  /** The SMS code that everybody gets. */
  smsCode?: string
  /** Shared with the app, which signs its SMS requests with it. */
  smsSignKey?: string
}

export interface Backend {
  options: Required<BackendOptions>
  fetch: (request: Request, env?: object) => Promise<Response>
  state: State
  clock: Clock
  switches: Switches
  /** What the app asked for, oldest first. */
  requests: LoggedRequest[]
  /** "METHOD path" of requests that no table entry describes. */
  unknown: string[]
  lab: Lab
  areas: Area[]
  /** By order type. */
  kinds: Record<number, Kind | undefined>
  /** A new id for a record, as a number. */
  newId(): number
  /** Sample data, switches and logs as at the start; the clock stands at the given time, or runs. */
  reset(time?: string): void
}

export const defineArea = (area: Area) => area

export class Answer {
  constructor(readonly body: Record<string, unknown>) {}
}

export const reply = (data: unknown, extra: Record<string, unknown> | null = null) =>
  new Answer({ code: 200, data: data ?? null, message: '', extra })

export class Refusal extends Error {
  constructor(readonly body: Record<string, unknown>) {
    super(String(body.message))
  }
}

export function refuse(
  message: string,
  code = 500,
  more: { data?: unknown; extra?: Record<string, unknown> } = {},
): never {
  throw new Refusal({ code, data: null, message, extra: null, ...more })
}

/** One page of a list, by the paged query that the app sends; all rows when it names no page. */
export function page<Row>(rows: Row[], query: { pageNum?: unknown; pageSize?: unknown } = {}) {
  const size = Math.max(1, Number(query?.pageSize) || rows.length || 1)
  const pageNum = Math.max(1, Number(query?.pageNum) || 1)
  const pages = Math.ceil(rows.length / size)
  return {
    list: rows.slice((pageNum - 1) * size, pageNum * size),
    total: rows.length,
    pages,
    pageNum,
    pageSize: size,
    isLastPage: pageNum >= pages,
  }
}
