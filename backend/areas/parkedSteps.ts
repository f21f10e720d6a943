import { randomBytes } from 'node:crypto'
import { type Ask, defineArea, refuse } from '../area'

interface ParkedStep {
  clinicId: string
  orderId: string
  /** The step's save body; web pages add to it. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  data: any
}

declare module '../area' {
  interface State {
    /** What a wizard's step held when it left for a web page, by code. */
    parkedSteps: Map<string, ParkedStep>
  }
}

function park({ state, clinic, body }: Ask, orderId: unknown) {
  const code = randomBytes(8).toString('hex')
  state.parkedSteps.set(code, { clinicId: clinic.clinicId, orderId: String(orderId), data: structuredClone(body) })
  return code
}

function fetchParked({ state, clinic, query }: Ask) {
  const step = state.parkedSteps.get(query.code)
  if (step?.clinicId !== clinic.clinicId || step.orderId !== query.orderId) refuse('暂存数据不存在')
  return step.data
}

export const parkedSteps = defineArea({
  seed: () => ({ parkedSteps: new Map() }),
  handlers: {
    'POST /tayuline-api/order/temp-s/{orderId}': (ask) => park(ask, ask.params.orderId),
    'GET /tayuline-api/order/temp-g': fetchParked,
    'POST /tayuline-api/removable/temp-s': (ask) => park(ask, ask.body.orderId),
    'GET /tayuline-api/removable/temp-g': fetchParked,
  },
})
