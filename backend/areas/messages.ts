import { defineArea } from '../area'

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
  answer?: { content: string; image: string; createTime: string }
}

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
    messages: Message[]
    memos: Memo[]
  }
}

export const messages = defineArea({
  seed: () => ({ messages: [], memos: [] }),
})
