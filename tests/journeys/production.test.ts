import type { Backend } from '../../backend/area'
import { writeMessage } from '../../backend/areas/messages'
import { expect, test } from './fixture'
import { addPhoto, loseAnswer } from './page'

const sent = ({ requests }: Backend, end: RegExp) => requests.filter(({ path }) => end.test(path))

/** What 丁门诊 has to answer about a case in production: whether it may be shipped, and a notice. */
function askTwice(backend: Backend) {
  const { patientId } = backend.state.patients.find(({ name }) => name === '示例患者丑')!
  const { orderId } = backend.state.orders.find(({ info }) => info.patientId === patientId)!
  writeMessage(backend, {
    id: 501,
    orderId,
    type: 4,
    remark: '切端偏薄，是否加厚？',
    createTime: '2027-01-01 10:00:00',
  })
  writeMessage(backend, { id: 502, orderId, type: 3, createTime: '2027-01-01 09:00:00' })
}

test('questions are answered and a parcel is received on the home tab', async ({ page, backend }) => {
  await backend.as('13800000004')
  askTwice(backend)
  const parcel = backend.state.batches.findLast(({ status }) => status === 2)!
  delete parcel.expressNo
  backend.state.batches = backend.state.batches.filter((batch) => batch.status === 1 || batch === parcel)

  await page.goto('/#/pages/home/home')
  const card = page.locator('section.card').filter({ hasText: '生产信息' })
  const tabs = card.getByRole('tab')
  const tap = (name: string) => card.getByRole('button', { name, exact: true }).click()
  await expect(tabs).toHaveText(['待确认(2)', '生产中(1)', '待收货(1)', '已签收'])

  // The photo is still on its way when the answer is sent.
  await tap('反馈生产')
  await page.getByPlaceholder('其他情况描述限制200字以内').fill('颜色改A2')
  const upload = backend.switches.hang(/sms-api\/upload/)
  await addPhoto(page, page.getByRole('button', { name: '照片' }))
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  upload()
  await expect(page.getByText('保存成功')).toBeVisible()
  await expect(tabs.first()).toHaveText('待确认(1)')

  await tap('确认')
  await expect(page.getByText('再次确认，我已知晓！')).toBeVisible()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('操作成功')).toBeVisible()
  expect(sent(backend, /\/feedback$/).map(({ body }) => body)).toEqual([
    { id: 501, content: '颜色改A2', feedbackImage: expect.stringMatching(/^[^;]+$/) },
    { id: 502 },
  ])
  await expect(card.getByRole('tab', { selected: true })).toHaveText('生产中(1)')

  const answer = backend.switches.hang(/list4Produce/, { times: 1 })
  await tabs.filter({ hasText: '已签收' }).click()
  await tabs.filter({ hasText: '待收货' }).click()
  await tap('查看物流')
  answer()
  await expect(page.getByText('暂无物流信息')).toBeVisible()
  await page.getByRole('button', { name: '确认收货' }).dblclick()
  await expect(page.getByText('收货成功')).toBeVisible()
  await expect(tabs.filter({ hasText: '待收货' })).toHaveText('待收货')
  await expect(card.getByText('暂无数据')).toBeVisible()
  expect(sent(backend, /confirmGoods/).map(({ path }) => path.split('/').at(-1))).toEqual([String(parcel.id)])
})

test('every parcel of a case is listed and received by itself', async ({ page, backend }) => {
  await backend.as('13800000004')
  const { batches } = backend.state
  const parcel = batches.findLast(({ status }) => status === 2)!
  const others = Array.from({ length: 14 }, (_, index) => ({ ...parcel, id: 9001 + index }))
  backend.state.batches = [...batches.filter(({ status }) => status === 1), ...others]

  await page.goto('/#/components/received/received')
  const tabs = page.getByRole('tab')
  await expect(tabs).toHaveText([/^生产中\s*1$/, '待确认', /^待收货\s*14$/, '已签收'])
  await tabs.filter({ hasText: '待收货' }).click()
  const cards = page.locator('article')
  await expect(cards).toHaveCount(10)
  await cards.last().scrollIntoViewIfNeeded()
  await expect(cards).toHaveCount(14)

  // The answer gets lost on its way back: what has become of the parcel is asked for.
  await loseAnswer(page, /confirmGoods/)
  await cards.first().getByRole('button', { name: '确认收货' }).click()
  await expect(tabs.filter({ hasText: '待收货' })).toHaveText(/13$/)
  await cards.first().getByRole('button', { name: '确认收货' }).click()
  await expect(page.getByText('收货成功')).toBeVisible()
  await expect(tabs.filter({ hasText: '待收货' })).toHaveText(/12$/)
  expect(backend.state.batches.filter(({ status }) => status === 3).map(({ id }) => id)).toHaveLength(2)

  await cards.first().getByText('示例患者').click()
  await expect(page).toHaveURL(/detail.*type=received/)
  await page.goBack()
  await expect(page).toHaveURL(/received\/received/)
  await expect(tabs.filter({ hasText: '待收货' })).toHaveAttribute('aria-selected', 'true')
})
