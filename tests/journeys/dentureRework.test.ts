import type { Page } from '@playwright/test'
import type { DentureRequirement } from '@/domain/records/requirement'
import type { Backend } from '../../backend/app'
import { type Order, draft, latest, move, newOrder, openStage } from '../../backend/orders'
import { sampleBridge } from '../../backend/samples/denture'
import { expect, test } from './fixture'

const API = '/tayuline-api/denture-order'
const delivered = 46

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last()
async function tap(page: Page, ...texts: string[]) {
  for (const text of texts) await page.getByText(text, { exact: true }).last().click()
}
const tell = (page: Page, text: string) => expect(page.getByRole('status').filter({ hasText: text })).toBeVisible()

/** What the app has sent to a path, in its order. */
const sent = ({ requests }: Backend, path: string) =>
  requests.filter((one) => one.method === 'POST' && one.path === path).map(({ body }) => body)

const implant = { position: '12', count: 1, implantSystem: 'Q1', adapterInfo: {} }

function dentureOrder(backend: Backend, ordered: object = {}): Order {
  const order = newOrder(backend, 'c3', 2)
  const requirement = { ...sampleBridge(), ...ordered } as DentureRequirement
  order.stages[0].images = { produceRequirement: JSON.stringify(requirement) }
  move(latest(backend, order), draft)
  return order
}

test.beforeEach(async ({ backend, page }) => {
  backend.clock.set('2026-05-06 10:30:00')
  await page.clock.install({ time: new Date('2026-05-06T10:30:00+08:00') })
  await backend.as('13800000002')
})

const noMailing = {
  ...{ postModel: false, expressType: null, expressStatus: null, expressNo: null, isCollect: null },
  ...{ expressStartTime: null, expressEndTime: null },
}

for (const { name, implants, taps, refusal, expected } of [
  { name: 'needs a choice', taps: [], refusal: '请完善模型信息' },
  { name: 'goes on from the earlier model', taps: ['原模型制作'], expected: { feedbackType: 0, imageInfo: {} } },
  {
    name: 'asks for the abutment of an implant back',
    implants: [implant],
    taps: ['原模型制作'],
    refusal: '请完善邮寄模型',
  },
  {
    name: 'goes on from a new scan',
    taps: ['新模型制作', '频泰口扫'],
    expected: {
      feedbackType: 1,
      imageInfo: { ...noMailing, modelChecked: [8], modelRework: null, scanOrderInfo: '{"scanType":6}' },
    },
  },
]) {
  test(`the answer to a try-in ${name}`, async ({ page, backend }) => {
    const order = dentureOrder(backend, { implants: implants ?? [] })
    const { id: stageId } = openStage(latest(backend, order), '试戴阶段', delivered)
    const { orderId } = order
    const path = `${API}/tryOn/feedback/${orderId}`
    await page.goto(`/#/order/detail/index?orderId=${orderId}&type=home`)
    await tap(page, '试戴反馈')
    await expect(page).toHaveURL(`/#/create/dentureTeeth/tryOnFeedback?orderId=${orderId}&stageId=${stageId}`)
    await page.getByLabel('生产说明').fill('邻接稍紧')
    await tap(page, ...taps)
    await button(page, '确定').dblclick()
    if (refusal) {
      await tell(page, refusal)
      return expect(sent(backend, path)).toEqual([])
    }
    await tell(page, '试戴反馈成功')
    await expect(page).toHaveURL(`/#/order/detail/index?orderId=${orderId}&type=home`)
    expect(sent(backend, path)).toEqual([
      {
        checkStatus: true,
        produceRemark: '邻接稍紧',
        ...expected,
        imageInfo: expect.objectContaining(expected!.imageInfo),
      },
    ])
    await page.getByRole('tab', { name: '试戴阶段' }).click()
    await expect(page.getByRole('listitem').first()).toContainText(taps[0])
  })
}
