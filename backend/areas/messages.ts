import { randomInt } from 'node:crypto'
import type { ProductionQuestion } from '@/api/orderRemark'
import type { FormCase } from '@/domain/records/order'
import { isEmpty } from '@/utils/values'
import { type Ask, type Backend, type DeskEntry, defineArea, page, refuse, reply } from '../area'
import { productionStatuses } from '../core/batches'
import { type Message, isConfirmed, shapeAndColour, waits } from '../core/messages'
import { type Order, type Stage, joined, lastStatus, ownOrder } from '../core/orders'

const isInProduction = (stage: Stage) => productionStatuses.some((status) => status === lastStatus(stage))

/** A note that only its writer sees. */
export interface Memo {
  id: number
  orderId: string
  userId: string
  remark: string
  createTime: string
}

declare module '../area' {
  interface State {
    memos: Memo[]
  }
  interface Lab {
    writeMessage(orderId: string, type: Message['type']): void
  }
}

const remarks: Record<Message['type'], string> = {
  1: '模型已收到，开始制作。',
  3: '对颌模型边缘有缺损，将按现有模型制作，请知晓。',
  4: '产品已完成，请确认形态和颜色。',
}

export function writeMessage({ state, clock }: Backend, message: Pick<Message, 'orderId' | 'type'> & Partial<Message>) {
  // Its number opens a page without sign-in.
  const id = randomInt(2 ** 48 - 1)
  state.messages.push({
    ...{ id, remark: remarks[message.type], image: '', video: '', createTime: clock.text() },
    ...message,
  })
}

const told = ({ id, type, remark, image, video, createTime, answer }: Message): ProductionQuestion => ({
  ...{ id, type, remark, image, video, createTime },
  isFeedback: answer ? 1 : 0,
  ...(answer && { content: answer.content, feedbackImage: answer.image, feedbackTime: answer.createTime }),
})

const threadStatus = (message: Message) => (isConfirmed(message) ? 3 : message.answer ? 2 : 1)

function find({ state }: Ask, id: unknown): { message: Message; order: Order } {
  const message = state.messages.find((one) => one.id === Number(id))
  const order = state.orders.find(({ orderId }) => orderId === message?.orderId)
  return message && order ? { message, order } : refuse('沟通记录不存在')
}

/** The case as anybody may see it who was sent a link to one of its forms. */
function formCase(ask: Ask, order: Order): FormCase {
  const { orderId, orderType, patientName, patientBirthday, patientGender } = joined(ask.backend, order)
  return { orderId, orderType, patientName, patientBirthday, patientGender, isControl: ask.owns(order) }
}

const ownMemos = ({ state, account }: Ask) => state.memos.filter(({ userId }) => userId === account.userId)

const answerText = (message: Message): string =>
  isConfirmed(message) ? '医生已确认' : (message.answer?.content ?? (waits(message) ? '等待医生回复' : '无需回复'))

const labels = { 1: '留言', 3: '提问', 4: '发货确认' } as const

export const messages = defineArea({
  seed: () => ({ messages: [], memos: [] }),

  handlers: {
    // Newest first.
    'POST /tayuline-api/tyOrderRemark/list': (ask) => {
      const { orderId } = ownOrder(ask, ask.body.orderId)
      const all = ask.state.messages.filter((one) => one.orderId === orderId).reverse()
      const groups = [all.filter(waits), all.filter(({ answer }) => answer)]
      const shown = isEmpty(ask.body.isFeedback) ? all : groups[Number(ask.body.isFeedback)]
      return reply(shown.map(told), { statusCount: { 0: groups[0].length, 1: groups[1].length } })
    },

    'GET /tayuline-api/tyOrderRemark/open/proComm/{commId}': (ask) => {
      const { order } = find(ask, ask.params.commId)
      const thread = ask.state.messages.filter(
        ({ orderId, type }) => orderId === order.orderId && type === shapeAndColour,
      )
      return {
        list: thread.reverse().map((message) => ({ ...told(message), status: threadStatus(message) })),
        orderInfoVO: formCase(ask, order),
      }
    },

    'POST /tayuline-api//tyOrderRemark/feedback': (ask) => {
      const { id, content = '', feedbackImage = '' } = ask.body
      const { message, order } = find(ask, id)
      if (!ask.owns(order)) refuse('沟通记录不存在')
      if (!waits(message)) refuse('该沟通已反馈，请勿重复提交')
      message.answer = { content, image: feedbackImage, createTime: ask.backend.clock.text() }
      return null
    },

    'POST /tayuline-api/order-remark/{orderId}': (ask) => {
      const { orderId } = ownOrder(ask, ask.params.orderId)
      return page(
        ownMemos(ask).filter((memo) => memo.orderId === orderId),
        ask.body,
      )
    },

    // With an id it changes that memo.
    'POST /tayuline-api/order-remark': (ask) => {
      const { backend, state, account, body } = ask
      const { orderId } = ownOrder(ask, body.orderId)
      const remark = String(body.remark ?? '')
      if (isEmpty(body.id)) {
        const id = backend.newId()
        state.memos.push({ id, orderId, userId: account.userId, remark, createTime: backend.clock.text() })
      } else {
        const memo = ownMemos(ask).find(({ id }) => id === Number(body.id)) ?? refuse('备忘录不存在')
        memo.remark = remark
      }
      return null
    },

    'DELETE /tayuline-api/order-remark/{id}': (ask) => {
      const memo = ownMemos(ask).find(({ id }) => id === Number(ask.params.id)) ?? refuse('备忘录不存在')
      ask.state.memos = ask.state.memos.filter((other) => other !== memo)
      return null
    },
  },

  lab: (backend) => ({
    writeMessage: (orderId, type) => writeMessage(backend, { orderId, type }),
  }),

  desk: (backend) =>
    backend.state.orders
      .filter((order) => !order.aside && order.stages.some(isInProduction))
      .slice(-50)
      .reverse()
      .map((order): DeskEntry => ({
        title: `生产沟通 ${order.orderId}`,
        text: joined(backend, order).patientName,
        facts: backend.state.messages
          .filter(({ orderId }) => orderId === order.orderId)
          .map((message) => [message.remark, answerText(message)]),
        buttons: ([1, 3, 4] as const).map((type) => ({
          label: labels[type],
          action: 'writeMessage',
          args: [order.orderId, type],
        })),
      })),
})
