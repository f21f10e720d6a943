import { STATUS } from '@/domain/order/orderStatus'
import { type Ask, defineArea, refuse } from '../area'
import { isRework, recordOf } from '../core/acceptance'
import { findFile } from '../core/files'
import { type At, checkOpen, move, ownOrder, stageOf } from '../core/orders'

function parse(text: unknown) {
  if (typeof text !== 'string') return text
  try {
    return JSON.parse(text) as unknown
  } catch {
    refuse('诊断信息格式错误')
  }
}

/** The stage whose records a request replaces. */
function openAt(ask: Ask): At {
  const order = ownOrder(ask, ask.body.orderId)
  const stage = stageOf(order, ask.body.stageId)
  checkOpen([stage])
  return { backend: ask.backend, order, stage }
}

export const caseRecords = defineArea({
  handlers: {
    'POST /tayuline-api/stealth-order/diagnosis/save': (ask) => {
      const { orderId: _, stageId: __, ...record } = ask.body
      const { stage } = openAt(ask)
      if ('diagnosisInfo' in record) record.diagnosisInfo = parse(record.diagnosisInfo)
      stage.diagnosis = record
      return null
    },

    'GET /tayuline-api/stealth-order/diagnosis/{orderId}[/{stageId}]': (ask) => {
      const { orderId, stageId } = ask.params
      const { id, diagnosis } = stageOf(ownOrder(ask, orderId), stageId)
      return diagnosis ? { ...diagnosis, orderId, stageId: id } : {}
    },

    'POST /tayuline-api/image/image/save': (ask) => {
      const at = openAt(ask)
      const { order, stage } = at
      stage.images = recordOf(ask, ask.body)
      // A rework has no wizard: its data are sent off as they are saved.
      if (isRework(stage) && stage.events.at(-1)!.status === STATUS.dataRefused) move(at, STATUS.submitted)
      return { ...stage.images, orderId: order.orderId, stageId: stage.id }
    },

    'GET /tayuline-api/image/image/{orderId}[/{stageId}]': (ask) => {
      const { orderId, stageId } = ask.params
      const { id, images } = stageOf(ownOrder(ask, orderId), stageId)
      return images ? { ...images, orderId, stageId: id } : {}
    },

    // In place of looking at a photo: "faceSmile.jpg" shows a smile.
    'POST /tayuline-api/image/smart-sorting': ({ backend, body }) =>
      (Array.isArray(body) ? body : []).flatMap(({ url, version }) => {
        const path = decodeURIComponent(new URL(url, 'http://localhost').pathname).replace('/files/', '')
        const name = findFile(backend, path, version)?.name.replace(/\.\w+$/, '')
        return name ? [{ type: name, score: 0.9, version }] : []
      }),
  },
})
