import type { EndpointKey } from './endpoints'

/** An entry of the endpoint table, a path, "METHOD path", or a pattern for the latter. */
export type Where = EndpointKey | (string & {}) | RegExp

type Effect =
  | { kind: 'answer'; body: Record<string, unknown> }
  | { kind: 'status'; status: number }
  | { kind: 'disconnect' }
  | { kind: 'wait'; until: () => Promise<unknown> }

interface Switch {
  where: Where
  left: number
  effect: Effect
}

interface Options {
  /** For the next so many requests; without it until `clear`. */
  times?: number
}

interface Refused extends Options {
  message?: string
  code?: number
  data?: unknown
  extra?: Record<string, unknown>
}

/** Faults that a test turns on, by path. */
export class Switches {
  private list: Switch[] = []
  private releases = new Set<() => void>()

  refuse(where: Where, { times, ...body }: Refused = {}) {
    this.add(where, times, { kind: 'answer', body: { code: 500, data: null, message: '操作失败', extra: {}, ...body } })
  }

  status(where: Where, status: number, { times }: Options = {}) {
    this.add(where, times, { kind: 'status', status })
  }

  /** The connection ends without an answer. */
  disconnect(where: Where, { times }: Options = {}) {
    this.add(where, times, { kind: 'disconnect' })
  }

  delay(where: Where, milliseconds: number, { times }: Options = {}) {
    this.add(where, times, { kind: 'wait', until: () => new Promise((done) => setTimeout(done, milliseconds)) })
  }

  /** Requests wait, then go on as usual once the returned function is called. */
  hang(where: Where, { times }: Options = {}) {
    let release = () => {}
    const released = new Promise<void>((done) => (release = done))
    const effect: Effect = { kind: 'wait', until: () => released }
    this.add(where, times, effect)
    const free = () => {
      this.list = this.list.filter((entry) => entry.effect !== effect)
      this.releases.delete(free)
      release()
    }
    this.releases.add(free)
    return free
  }

  clear() {
    this.list = []
    for (const release of this.releases) release()
  }

  /** The effects that hold for this request, each counted as used. */
  take(method: string, path: string, endpoint?: string): Effect[] {
    const name = `${method} ${path}`
    const hit = this.list.filter(({ where }) =>
      where instanceof RegExp ? where.test(name) : where === endpoint || where === path || where === name,
    )
    for (const entry of hit) entry.left--
    this.list = this.list.filter((entry) => entry.left > 0)
    return hit.map((entry) => entry.effect)
  }

  private add(where: Where, times = Infinity, effect: Effect) {
    this.list.push({ where, left: times, effect })
  }
}
