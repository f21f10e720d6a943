// @vitest-environment node
import { expect, test } from 'vitest'
import { PRODUCT } from '@/domain/products'
import { createBackend } from '../../../backend/app'
import { writeMessage } from '../../../backend/areas/messages'
import { newToken } from '../../../backend/core/accounts'
import { newOrder } from '../../../backend/core/orders'
import { ask } from './ask'

test('only the clinic answers, once; a memo is its writer’s alone', async () => {
  const backend = createBackend()
  const { orderId } = newOrder(backend, 'c4', PRODUCT.denture, 'u4')
  const [owner, colleague, stranger] = [
    newToken(backend, 'u4', 'c4'),
    newToken(backend, 'u5', 'c4'),
    newToken(backend, 'u2', 'c3'),
  ]
  const post = (token: string, path: string, body: object) =>
    ask(backend, `POST /tayuline-api/${path}`, { token, body })

  writeMessage(backend, { id: 7, orderId, type: 4 })
  const answer = { id: 7, content: '偏黄', feedbackImage: '' }
  expect((await post(stranger, '/tyOrderRemark/feedback', answer)).code).toBe(500)
  expect((await post(owner, '/tyOrderRemark/feedback', answer)).code).toBe(200)
  expect((await post(colleague, '/tyOrderRemark/feedback', { id: 7 })).code).toBe(500)
  const { data, extra } = await post(colleague, 'tyOrderRemark/list', { orderId, isFeedback: null })
  expect(data).toMatchObject([{ id: 7, content: '偏黄', isFeedback: 1 }])
  expect(extra.statusCount).toEqual({ 0: 0, 1: 1 })

  await post(owner, 'order-remark', { id: '', orderId, remark: '金属过敏', createTime: '' })
  const memosOf = async (token: string) => (await post(token, `order-remark/${orderId}`, {})).data.list
  const [{ id }] = await memosOf(owner)
  expect(await memosOf(colleague)).toBeNull()
  expect((await post(colleague, 'order-remark', { id, orderId, remark: '' })).code).toBe(500)
})
