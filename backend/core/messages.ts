/** What the laboratory writes about a production. */
export interface Message {
  id: number
  orderId: string
  /** 1 a remark, 3 a question, 4 asks whether shape and colour are right before the shipping. */
  type: 1 | 3 | 4
  remark: string
  image: string
  video: string
  createTime: string
  /** Without a text it confirms. */
  answer?: { content: string; image: string; createTime: string }
}

declare module '../area' {
  interface State {
    messages: Message[]
  }
}

export const shapeAndColour = 4

export const waits = ({ type, answer }: Message) => type !== 1 && !answer
export const isConfirmed = ({ type, answer }: Message) => type === shapeAndColour && answer?.content === ''
