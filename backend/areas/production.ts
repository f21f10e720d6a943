import { defineArea } from '../area'
import { type Batch, ownBatch, receiveBatch } from '../batches'
import { latest, ownOrder, stageOf } from '../orders'

export const production = defineArea({
  handlers: {
    // Newest first.
    'GET /tayuline-api/stealth-place-order/record/{orderId}[/{stageId}]': (ask) => {
      const { backend, state, params } = ask
      const order = ownOrder(ask, params.orderId)
      const stages = params.stageId ? [stageOf(order, params.stageId)] : order.stages
      const shown = ({ id, type, status, createTime, expressNo, stageId }: Batch) => ({
        ...{ id, type, status, createTime, expressNo, products: [] },
        stageName: stages.find((stage) => stage.id === stageId)?.name,
      })
      return stages
        .flatMap((stage) =>
          state.batches
            .filter(({ stageId }) => stageId === stage.id)
            .map((batch) => ({
              ...shown(batch),
              ...backend.kinds[stage.orderType]?.produce({ ...latest(backend, order), stage }, batch).record,
            })),
        )
        .reverse()
    },

    'POST /tayuline-api/stealth-place-order/confirmGoods/{produceId}': (ask) => {
      receiveBatch(ask.backend, ownBatch(ask, ask.params.produceId).id)
      return null
    },
  },
})
