import type { Page } from '@playwright/test'
import { PRODUCT } from '@/domain/products'
import { expect, test } from './fixture'

/** A crown for 680, and 120 more on an implant. */
const CROWN = '/#/shoppingMall/productDetail/productDetail?id=1'

const stored = (page: Page, key: string) =>
  page.evaluate((name) => JSON.parse(sessionStorage.getItem(name) ?? 'null'), key)
const order = (page: Page) => page.getByRole('button', { name: '立即下单' })

test('a product is found by group and name, and the way back keeps the choice', async ({ page, backend }) => {
  await backend.as('13800000002')
  await page.goto('/#/shoppingMall/productList')
  const titles = page.getByRole('heading', { level: 2 })
  const products = page.getByRole('article')
  await expect(titles).toHaveText(['全瓷冠桥', '种植修复', '桩核', '隐形矫治', '保持器', '运动护齿', '美白牙托'])

  const parent = page.getByRole('tab', { name: '固定义齿' })
  await parent.click()
  await page.getByRole('button', { name: '展开' }).click()
  await page.getByRole('radio', { name: '全瓷冠桥' }).click()
  await expect(page.getByRole('radio')).toHaveCount(0)
  await parent.click()
  await expect(titles).toHaveText(['全瓷冠桥'])
  await page.getByPlaceholder('请输入您要搜索的内容').fill('纤维')
  await expect(page.getByText('暂无数据')).toBeVisible()
  await page.getByPlaceholder('请输入您要搜索的内容').fill('全瓷冠')
  await expect(products).toHaveText([/氧化锆全瓷冠.*棠岳.*￥680\.00.*种植另加￥120/, /氧化锆全瓷冠.*vazu.*￥880\.00/])

  await products.first().getByText('氧化锆全瓷冠').click()
  await expect(order(page)).toBeVisible()
  await expect(page.getByText('￥680.00').filter({ visible: true })).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  await expect(products).toHaveCount(2)

  await page.getByPlaceholder('请输入您要搜索的内容').fill('')
  await page.getByRole('tab', { name: '正畸产品' }).click()
  await expect(titles).toHaveText(['隐形矫治', '保持器'])
  await products.getByText('TEEN版').click()
  await expect(page).toHaveURL(/quickGuide\?orderType=1$/)
  expect(await stored(page, 'quickSeries')).toEqual({ brandId: 2, series: 'TEEN版' })
})

test('an order begins with the product, also while the clinics are still on their way', async ({ page, backend }) => {
  await backend.as('13800000002')
  const answer = backend.switches.hang(/switch-clinic/)
  await page.goto(CROWN)
  await page.evaluate(() => sessionStorage.setItem('orderId', '"5"'))
  await order(page).dblclick()
  await expect(order(page)).toHaveAttribute('aria-busy', 'true')
  answer()
  await expect(page).toHaveURL(/shoppingMall\/productCreate\/index$/)
  await expect.poll(() => stored(page, 'orderId')).not.toBe('5')
  expect(await stored(page, 'product')).toMatchObject({
    brandId: 3,
    orderType: PRODUCT.denture,
    detailId: 301,
    detailType: 1,
  })
  await page.goBack()
  await expect(page.getByText('￥680.00')).toBeVisible()
})

test('who has no clinic is led to one, in place of the product', async ({ page, backend }) => {
  await backend.as('13800000003')
  await page.goto('/#/shoppingMall/productList')
  await page.getByRole('article').first().getByText('氧化锆全瓷冠').click()
  await order(page).click()
  await expect(page).toHaveURL(/components\/myclinic\/myclinic/)
  await page.goBack()
  await expect(page).toHaveURL(/shoppingMall\/productList$/)
})

test('a visitor sees the product, and signs in to order it', async ({ page, backend }) => {
  await page.goto('/#/pages/home/home')
  await page.goto(CROWN)
  await order(page).click()
  await expect(page).toHaveURL(/login\/login/)
  expect(backend.requests.some(({ path }) => path.endsWith('/brand-product/open/detail/1'))).toBe(true)
})

test('an order leads to the sign-in too when another tab has found it expired', async ({ page, backend }) => {
  await backend.as('13800000002')
  await page.goto(CROWN)
  await expect(page.getByText('￥680.00')).toBeVisible()
  await page.evaluate(() => localStorage.removeItem('token'))
  await order(page).click()
  await expect(page).toHaveURL(/login\/login/)
})
