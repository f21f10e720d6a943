import { pay } from '../../backend/core/payments'
import { expect, test } from './fixture'
import { tell } from './page'

test.beforeEach(async ({ backend }) => {
  await backend.as('13800000004')
})

const check = /stealth-place-order\/checkFinalPay/

test('from a reminder the next aligners are ordered, after the agreement and the last instalment', async ({
  page,
  backend,
}) => {
  const { state, requests } = backend
  state.orderTypes.remindTypes = [1]
  const checks = () => requests.filter(({ path }) => check.test(path)).map(({ path }) => path.split('type=')[1])
  await page.goto('/#/components/untreated/untreated')
  const card = page.locator('.card', { hasText: '示例患者戊' })
  const button = page.getByRole('button', { name: '下单后续步数' })

  await card.getByText('示例患者戊').click()
  const agree = page.getByRole('button', { name: '我已知晓并同意' })
  await agree.click()
  await expect(agree).toBeHidden()
  expect(checks()).toEqual([])

  backend.switches.status(check, 500, { times: 1 })
  await button.click()
  await tell(page, '服务器错误')
  expect(checks()).toEqual(['2'])
  await button.click()
  await expect(page.getByText('尾款金额：￥7500.00')).toBeVisible()
  await page.getByRole('button', { name: '去付款' }).click()
  const sheet = state.sheets.find(({ kind, paid, clinicId }) => kind === 1 && !paid && clinicId === 'c4')!
  await expect(page).toHaveURL(new RegExp(`confirmOrder/index\\?.*payInfoId=${sheet.payInfoId}`))

  pay(backend, sheet, { payType: 0 })
  await page.goBack()
  await button.click()
  await expect(page).toHaveURL(
    new RegExp(`/placeProduction\\?orderId=${sheet.orderId}&stageId=${sheet.stageId}&type=untreated`),
  )
})

test('the home tab reminds of them, and the case opens without the agreement', async ({ page, backend }) => {
  backend.state.orderTypes.remindTypes = [1]
  await page.goto('/#/pages/home/home')
  await page.getByRole('button', { name: '下单后续步数' }).click()
  await page.getByRole('button', { name: '我已知晓并同意' }).click()
  await page.getByRole('button', { name: '下单后续步数' }).click()
  await expect(page.getByText('尾款金额：￥7500.00')).toBeVisible()
  expect(backend.requests.findLast(({ path }) => check.test(path))?.path).toContain('type=1')
  // Its mask closes it.
  await page.mouse.click(10, 100)
  await expect(page.getByText('尾款金额')).toBeHidden()
  await page.getByText('示例患者戊').click()
  await expect(page).toHaveURL(/detail\/detail\?orderId=\d+&type=homepage/)
})
