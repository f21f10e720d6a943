import { Refusal, defineArea } from '../area'
import { ownOrder, stageOf } from '../orders'
import { type Plan, decide, ownPlan } from '../plans'

const shown = ({ id, name, type, decision, createTime, stageId }: Plan, stageName: string) => ({
  id,
  programId: id,
  programPathId: String(id),
  programName: name,
  doctorProgramName: name,
  programType: type,
  doctorAuditStatus: decision,
  createTime,
  stageId,
  stageName,
})

export const planViews = defineArea({
  handlers: {
    // Newest first.
    'GET /tayuline-api/stealth-order/program-record/{orderId}[/{stageId}]': (ask) => {
      const order = ownOrder(ask, ask.params.orderId)
      const stages = ask.params.stageId ? [stageOf(order, ask.params.stageId)] : order.stages
      return stages
        .flatMap(({ id, name }) =>
          ask.state.plans.filter((plan) => plan.stageId === id).map((plan) => shown(plan, name)),
        )
        .reverse()
    },

    'GET /tayuline-api/stealth-order/programDetail': (ask) => ({
      produceJson: ownPlan(ask, ask.query.programId).produceJson,
    }),
  },

  // The buttons of the 3D viewer, whose key proves that the clinic has opened it.
  routes(app, backend) {
    app.post('/web/done/plan', async (c) => {
      const key = backend.state.planKeys.get(c.req.query('key') ?? '')
      if (!key) return c.text('方案链接已失效', 404)
      const { content } = await c.req.parseBody()
      try {
        decide(backend, Number(key.programId), c.req.query('passed') === 'true', {
          content: String(content ?? ''),
          images: '',
        })
      } catch (error) {
        if (error instanceof Refusal) return c.text(error.message, 409)
        throw error
      }
      return c.body(null, 204)
    })
  },
})
