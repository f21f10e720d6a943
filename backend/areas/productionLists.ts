import type { ProductionRow } from '@/api/patient'
import { STATUS } from '@/domain/order/orderStatus'
import { type Ask, defineArea, page, reply } from '../area'
import { type Batch, batchAt, madeIn } from '../core/batches'
import { type Message, waits } from '../core/messages'
import { joined } from '../core/orders'

/** The lists that follow a production, by the status under which they are asked for. */
const questions = 10
const producing = 1
const shipped = 2
const received = 3

const lastEvent = ({ stage, batch }: ReturnType<typeof batchAt>) =>
  stage.events.findLast(({ remark }) => remark.produceId === batch.id)

function ownRows<Row extends { orderId: string }>({ state, clinic }: Ask, rows: Row[]): Row[] {
  const own = state.orders.filter(({ clinicId }) => clinicId === clinic.clinicId)
  const ids = new Set(own.map(({ orderId }) => orderId))
  return rows.filter(({ orderId }) => ids.has(orderId))
}

/** The clinic's productions of one status. */
const batchesOf = (ask: Ask, status: number): Batch[] =>
  ownRows(
    ask,
    ask.state.batches.filter((batch) => batch.status === status),
  ).filter(({ id }) => lastEvent(batchAt(ask.backend, id))?.status !== STATUS.stopped)

export const inProduction = (ask: Ask) => batchesOf(ask, producing)

function batchRow({ backend }: Ask, batch: Batch): ProductionRow {
  const { id, type, createTime, expressNo } = batch
  const at = batchAt(backend, id)
  const { orderId, orderType, brandSerie, patientName = '', ...patient } = joined(backend, at.order)
  return {
    ...{ id, orderId, orderType, type, createTime, expressNo, brandSerie, patientName, avatar: patient.avatar },
    ...{ gender: patient.patientGender, birthday: patient.patientBirthday, age: patient.patientAge ?? undefined },
    exceptProduceDate: lastEvent(at)?.remark.expectDeliveryTime,
    ...madeIn(at, batch),
  }
}

function questionRow({ backend, state }: Ask, message: Message): ProductionRow {
  const { id, type, remark, image, video, createTime } = message
  const order = state.orders.find(({ orderId }) => orderId === message.orderId)!
  const { orderId, orderType, patientName = '', patientGender, patientBirthday, ...patient } = joined(backend, order)
  return {
    ...{ id, orderId, orderType, type, remark, image, video, createTime, patientName, patientGender, patientBirthday },
    ...{ age: patient.patientAge ?? undefined, patientAvatar: patient.avatar },
  }
}

/** One page by the time of each; only its rows are joined with their cases. */
function rowsOf<One extends { createTime: string }>(
  ask: Ask,
  all: One[],
  rowOf: (ask: Ask, one: One) => ProductionRow,
) {
  const sorted = all.toSorted((a, b) => a.createTime.localeCompare(b.createTime))
  const { list, ...paging } = page(ask.body.isAsc === 'asc' ? sorted : sorted.reverse(), ask.body)
  return { records: list.map((one) => rowOf(ask, one)), ...paging }
}

export const productionLists = defineArea({
  handlers: {
    // Each list tells how long the others are.
    'POST /tayuline-api/order/list4Produce': (ask) => {
      const status = Number(ask.body.status)
      const asked = ownRows(ask, ask.state.messages.filter(waits))
      return reply(
        status === questions ? rowsOf(ask, asked, questionRow) : rowsOf(ask, batchesOf(ask, status), batchRow),
        {
          confirmingCount: asked.length,
          producing: inProduction(ask).length,
          waitReceivedCount: batchesOf(ask, shipped).length,
          receivedCount: batchesOf(ask, received).length,
        },
      )
    },
  },
})
