import type { FormCase } from '@/domain/records/order'
import { type Id, isEmpty } from '@/utils/values'
import { path, tayuline } from './areas'
import type { PageQuery } from './lists'
import { sendOnce } from './sendOnce'

/** A memo that only its writer sees. */
export interface Memo {
  /** Empty for a new one. */
  id: Id
  remark: string
  createTime?: string
}

export const addRemark = ({ createTime, id, orderId, remark, userId }: Memo & { orderId: Id; userId?: Id }) =>
  tayuline.post('/order-remark', { createTime, id, orderId, remark, userId })

export const remarkList = ({
  orderId,
  isAsc,
  orderByColumn,
  pageNum,
  pageSize,
  whetherPage,
}: PageQuery & { orderId: Id }) =>
  tayuline.postPage<Memo>(path`/order-remark/${orderId}`, { isAsc, orderByColumn, pageNum, pageSize, whetherPage })

export const delRemark = ({ id }: { id: Id }) => tayuline.delete(path`/order-remark/${id}`)

/** A question of the laboratory about a production, with the answer. Pictures are joined by ";". */
export interface ProductionQuestion {
  id: Id
  createTime?: string
  remark?: string
  image?: string
  video?: string
  content?: string
  feedbackImage?: string
  feedbackTime?: string
  /** 4 asks whether shape and colour are right. */
  type?: number
  /** 1: answered. */
  isFeedback?: number
}

export interface QuestionQuery extends PageQuery {
  orderId: Id
  /** 0 waiting, 1 answered, null all. */
  isFeedback: number | null
}

export const queryTyOrderRemarkList = (query: QuestionQuery) =>
  tayuline.postList<ProductionQuestion, { statusCount?: { 0?: number; 1?: number } }>('/tyOrderRemark/list', query)

export interface QuestionThread {
  /** Newest first; status 1 waits, 2 has an answer, 3 is confirmed. */
  list: (ProductionQuestion & { status: number })[]
  orderInfoVO: FormCase
}

/** Open to people who are not signed in. */
export async function getProdCommDetail(commId: Id): Promise<{ data: QuestionThread }> {
  const { data } = await tayuline.get<QuestionThread>(path`/tyOrderRemark/open/proComm/${commId}`)
  return { data: { ...data, list: data?.list ?? [] } }
}

interface QuestionAnswer {
  id: Id
  content?: string
  feedbackImage?: string
}

/** The id alone confirms. The back-end knows this path with two slashes. */
export const saveFeedback = (data: QuestionAnswer) => tayuline.post('//tyOrderRemark/feedback', data)

const WAITING = 1

/** A question that is to be answered. Who came by a link is not told its order by the question. */
export interface AskedQuestion {
  id: Id
  orderId?: Id
  type?: number
}

async function answeredWith({ id, orderId }: AskedQuestion): Promise<ProductionQuestion[]> {
  if (isEmpty(orderId)) return (await getProdCommDetail(id)).data.list.filter(({ status }) => status !== WAITING)
  return (await queryTyOrderRemarkList({ whetherPage: false, orderId, isFeedback: 1 })).data
}

export const answerOnce = (asked: AskedQuestion, answer: Omit<QuestionAnswer, 'id'>, done: string) =>
  sendOnce(`question ${asked.id}`, {
    wish: answer,
    look: async () => (await answeredWith(asked)).filter(({ id }) => id === asked.id),
    send: () => saveFeedback({ id: asked.id, ...answer }),
    isFinal: true,
    done,
  })
