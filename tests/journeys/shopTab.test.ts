import { expect, test } from './fixture'

const SHOP = '/#/pages/mall/index'

test('a tag shows its own goods, whatever still arrives', async ({ page, backend }) => {
  await backend.as('13800000004', '丁门诊')
  await page.goto(SHOP)
  const wall = page.locator('.wall')
  await expect(wall.getByText('硅橡胶印模材料')).toBeVisible()
  await expect(page.getByRole('button', { name: '购物车' })).toHaveText('购物车 3')

  const release = backend.switches.hang(/home\/open\/recommend/, { times: 1 })
  await page.mouse.wheel(0, 4000)
  await expect.poll(() => backend.requests.at(-1)!.body).toMatchObject({ pageNum: 2, recommendId: null, position: 2 })
  await page.getByRole('tab', { name: '诊室耗材' }).click()
  await expect(wall.getByText('一次性漱口杯 100只')).toBeVisible()
  const answered = page.waitForResponse(/home\/open\/recommend/)
  release()
  await answered
  await expect(wall.getByText('牙缝刷')).toHaveCount(0)
})
