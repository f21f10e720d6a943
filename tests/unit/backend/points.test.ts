// @vitest-environment node
import { expect, test } from 'vitest'
import { createBackend } from '../../../backend/app'
import { newToken } from '../../../backend/core/accounts'
import { enter } from '../../../backend/core/purse'
import { newSheet } from '../../../backend/core/sheets'
import { ask } from './ask'

test('an exchange that cannot be carried out costs nothing', async () => {
  const backend = createBackend()
  const { state } = backend
  const token = newToken(backend, 'u1', 'c1')
  const gift = Object.assign(state.gifts[0], { integration: 100, stock: 8, maxOrderNum: 5 })
  enter(backend, { clinicId: 'c1', purse: 'points', type: 6, tayuvon: false, amount: 450 })
  newSheet(backend, { clinicId: 'c1', choice: { useIntegration: 100 } })
  const addressOf = (clinicId: string) => state.addresses.find((one) => one.clinicId === clinicId)!.id

  const exchange = async (num: number, addressId = addressOf('c1')) => {
    const body = { productId: gift.id, num, message: '', addressId }
    return (await ask(backend, 'POST /tayuline-api/integrationProduct/createIntegrationOrder', { token, body })).message
  }
  expect(await exchange(6)).toBe('每次限兑5份')
  expect(await exchange(4)).toBe('积分不足')
  expect(await exchange(-1)).toBe('兑换数量有误')
  expect(await exchange(1, addressOf('c4'))).toBe('地址不存在')
  gift.stock = 2
  expect(await exchange(3)).toBe('库存不足')
  expect(await exchange(2)).toBe('')

  const { data } = await ask(backend, 'GET /tayuline-api/integration/myIntegration', { token })
  expect(data).toMatchObject({ point: 150, freezePoint: 100 })

  // Of another clinic, and twice.
  const cancel = `POST /tayuline-api/integrationProduct/cancelExchange/${state.exchanges.at(-1)!.id}`
  expect((await ask(backend, cancel, { token: newToken(backend, 'u4', 'c4') })).message).toBe('兑换订单不存在')
  await ask(backend, cancel, { token })
  expect((await ask(backend, cancel, { token })).message).toBe('订单状态已变更，请刷新后重试')
  expect(gift.stock).toBe(2)
})
