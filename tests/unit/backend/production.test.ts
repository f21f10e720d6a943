// @vitest-environment node
import { expect, test } from 'vitest'
import { createBackend } from '../../../backend/app'
import { clinicOf } from './payOrder'

test('the laboratory tells what can be made next of a stage', async () => {
  const backend = createBackend()
  const { get } = clinicOf(backend)
  const orderOf = (name: string) => {
    const { patientId } = backend.state.patients.find((one) => one.name === name)!
    return backend.state.orders.find(({ info }) => info.patientId === patientId)!
  }
  const ask = ({ orderId, stages }: ReturnType<typeof orderOf>) =>
    get(`stealth-place-order/findInfo?orderId=${orderId}&stageId=${stages[0].id}`)

  const produced = await ask(orderOf('示例患者丁'))
  expect(produced).toMatchObject({
    ...{ alreadyStep: 20, beginStep: 21, totalStep: 40, activeTotal: 80 },
    upperAlreadySteps: { minStep: 1, maxStep: 20 },
  })
  expect(await get(`stealth-place-order/maxActiveStep?programId=${produced.programId}`)).toBe(40)
  expect(await ask(orderOf('示例患者丙'))).toMatchObject({ alreadyStep: 0, beginStep: 0 })
  expect(await ask(orderOf('示例患者甲'))).toEqual({})
})
