import { expect, test } from './fixture'

const SHOP = '/#/pages/mall/index'

test('a tag shows its own goods, whatever still arrives', async ({ page, backend }) => {
  await backend.as('13800000004', '丁门诊')
  await page.goto(SHOP)
  const wall = page.locator('.wall')
  await expect(wall.getByText('硅橡胶印模材料')).toBeVisible()
  await expect(page.getByRole('button', { name: '购物车' })).toHaveText('购物车 3')

  const asked = () => backend.requests.filter(({ path }) => path.endsWith('/recommend')).map(({ body }) => body)
  const release = backend.switches.hang(/home\/open\/recommend/, { times: 1 })
  await wall.getByRole('button').last().scrollIntoViewIfNeeded()
  await expect.poll(() => asked().at(-1)).toMatchObject({ pageNum: 2, recommendId: null, position: 2 })
  await page.getByRole('tab', { name: '诊室耗材' }).click()
  await expect(wall.getByText('一次性漱口杯 100只')).toBeVisible()
  const answered = page.waitForResponse(/home\/open\/recommend/)
  release()
  await answered
  await expect(wall.getByText('牙缝刷')).toHaveCount(0)

  backend.switches.disconnect(/home\/open\/recommend/, { times: 1 })
  await page.getByRole('tab', { name: '口腔护理' }).click()
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(wall.getByText('正畸护理漱口水')).toBeVisible()
})

test('the list waits for who comes straight back, and is new for who was in the cart', async ({ page, backend }) => {
  await backend.as('13800000004', '丁门诊')
  await page.goto(SHOP)
  const lists = () => backend.requests.filter(({ path }) => path.endsWith('/recommend')).length
  const fronts = () => backend.requests.filter(({ path }) => path.endsWith('/open/mall')).length
  await page.getByRole('button', { name: '牙套收纳盒' }).click()
  await expect(page.getByRole('heading', { name: '牙套收纳盒' })).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  await expect.poll(fronts).toBe(2)
  expect(lists()).toBe(1)

  await page.getByRole('button', { name: '牙套收纳盒' }).click()
  await page
    .locator('.footer')
    .getByRole('button', { name: /^购物车/ })
    .click()
  await expect(page).toHaveURL(/shoppingCart/)
  await page.goBack()
  await expect(page).toHaveURL(/productDetail/)
  await page.goBack()
  await expect.poll(lists).toBe(2)
})

test('goods load without the front of the shop', async ({ page, backend }) => {
  await backend.as('13800000002')
  backend.switches.refuse(/home\/open\/mall/)
  await page.goto(SHOP)
  await expect(page.locator('.wall').getByText('牙套收纳盒')).toBeVisible()
})

test('an account without a clinic sees all goods', async ({ page, backend }) => {
  await backend.as('13800000003')
  await page.goto(SHOP)
  const wall = page.locator('.wall')
  await expect(wall.getByText('牙套收纳盒')).toBeVisible()
  await wall.getByRole('button').last().scrollIntoViewIfNeeded()
  await expect(wall.getByText('牙缝刷')).toBeVisible()
})
