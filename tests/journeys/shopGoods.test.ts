import type { Page } from '@playwright/test'
import type { Backend } from '../../backend/area'
import type { Goods } from '../../backend/core/goods'
import { expect, test } from './fixture'
import { loseLine, tell } from './page'

const GOODS = '/#/shoppingMall/productDetail?productId=101'

/** Two specifications: 标准款 can be engraved, 加大款 is sold out. */
function seed({ state }: Backend): Goods {
  const spec = { unit: '件', price: 1250, maxOrderNum: 0 }
  const engraving = { id: 7, name: '刻字', price: 300, perPiece: true }
  const goods = {
    ...{ productId: 101, name: '测试商品', tag: '', image: 'static/goods/case.png', orderTypes: [], onShelf: true },
    specs: [
      { ...spec, id: 1, name: '标准款', stock: 20, makes: [engraving] },
      { ...spec, id: 2, name: '加大款', stock: 0, makes: [] },
    ],
  }
  state.goods.unshift(goods)
  return goods
}

const sheet = (page: Page) => page.getByRole('dialog', { name: '选择规格' })
const sent = (backend: Backend, path: RegExp) => backend.requests.filter((one) => path.test(one.path))
const message = (page: Page) => page.getByRole('status')

test('goods are bought at once, with a service for each piece', async ({ page, backend }) => {
  seed(backend)
  await backend.as('13800000002')
  await page.goto(GOODS)
  await expect(page.getByRole('button', { name: '共2种规格' })).toContainText('标准款')
  await page.getByRole('button', { name: '立即购买' }).click()
  const buy = sheet(page).getByRole('button', { name: '立即购买' })
  await buy.click()
  await expect(message(page)).toHaveText('请完善规格数量')

  await sheet(page).getByRole('button', { name: '增加' }).click({ clickCount: 2 })
  await sheet(page).getByRole('button', { name: '刻字' }).click()
  await expect(sheet(page).getByRole('tab', { name: '已选(2)' })).toBeVisible()

  backend.switches.refuse(/check-stock/, { times: 1, message: '系统繁忙' })
  await buy.click()
  await expect(message(page)).toHaveText('系统繁忙')
  await buy.dblclick()
  await expect(page).toHaveURL(/shoppingMall\/orderConfirm/)
  const checks = sent(backend, /check-stock/).map(({ body }) => body)
  expect(checks.slice(0, 2)).toEqual([checks[0], checks[0]])
  expect(checks[0]).toMatchObject([
    { productId: '101', specId: 1, num: 2, price: 12.5, makeParams: [{ makeId: 7, num: 2, price: 3 }] },
  ])
})

test('goods with a service are ordered though the user leaves right after the tap', async ({ page, backend }) => {
  seed(backend)
  await backend.as('13800000002')
  await page.goto(GOODS)
  await page.getByRole('button', { name: '立即购买' }).click()
  await sheet(page).getByRole('button', { name: '增加' }).click()
  await sheet(page).getByRole('button', { name: '刻字' }).click()
  await sheet(page).getByRole('button', { name: '立即购买' }).click()
  await expect(page.getByText('定制服务图片上传')).toBeVisible()
  const before = backend.state.shopOrders.length
  const answer = backend.switches.hang(/listAddress/)
  await page.getByRole('button', { name: '提交订单' }).click()
  await page.goBack()
  await expect(page).toHaveURL(/productDetail/)
  answer()
  await tell(page, '下单成功')
  expect(backend.state.shopOrders).toHaveLength(before + 1)
})

test('what sells out meanwhile is neither put in the cart nor offered any longer', async ({ page, backend }) => {
  const { specs } = seed(backend)
  await backend.as('13800000002')
  await page.goto(GOODS)
  await page.getByRole('button', { name: '加入购物车' }).click()
  await sheet(page).getByRole('button', { name: '增加' }).click({ clickCount: 3 })
  specs[0].stock = 1
  const add = sheet(page).getByRole('button', { name: '加入购物车' })
  await add.click()
  await expect(page.getByText('库存不足，剩余库存：1')).toBeVisible()
  await page.getByRole('button', { name: '重新选择' }).click()
  await expect(sheet(page)).toBeHidden()

  await page.getByRole('button', { name: '加入购物车' }).click()
  await sheet(page).getByRole('button', { name: '增加' }).click()
  await expect(sheet(page).getByRole('button', { name: '增加' })).toBeDisabled()
  await loseLine(page, /cart\/app\/create/)
  await add.click()
  await expect(message(page)).toHaveText('网络请求失败，请先检测网络！')
  await page.context().setOffline(false)
  await add.dblclick()
  await tell(page, '上次已提交成功，本次未重复提交')
  await expect(page.getByRole('button', { name: /^购物车/ })).toHaveText('购物车 1')
  expect(sent(backend, /cart\/app\/create/)).toHaveLength(1)

  backend.lab.sellOut(101)
  await page.reload()
  await expect(page.getByRole('button', { name: '缺货登记' })).toBeVisible()
  await expect(page.getByRole('button', { name: '立即购买' })).toHaveCount(0)
})

test('a clinic asks to be told of new stock', async ({ page, backend }) => {
  seed(backend)
  await backend.as('13800000002')
  await page.goto(GOODS)
  await page.getByRole('button', { name: '共2种规格' }).click()
  await sheet(page).getByRole('button', { name: '缺货登记' }).click()
  const panel = page.getByRole('dialog', { name: '缺货登记' })
  const register = panel.getByRole('button', { name: '提交登记' })
  await panel.getByPlaceholder('请输入期望数量').fill('0')
  await register.click()
  await expect(message(page)).toHaveText('请输入期望数量')
  await panel.getByPlaceholder('请输入期望数量').fill('2')
  backend.switches.refuse(/stock-register/, { times: 1 })
  await register.click()
  await expect(message(page)).toHaveText('操作失败')
  await register.click()
  await expect(message(page)).toHaveText('登记成功，补货后将通知您')
  await expect(panel).toBeHidden()
  expect(backend.state.stockWishes).toMatchObject([{ productId: 101, specId: 2, num: 2 }])

  await sheet(page).getByRole('button', { name: '缺货登记' }).click()
  backend.switches.disconnect(/stock-register/, { times: 1 })
  await register.click()
  await tell(page, '未收到回复，可能已提交')
  await expect(panel).toBeHidden()
})

test('a visitor signs in to buy, and comes back to the goods', async ({ page, backend }) => {
  seed(backend)
  await page.goto(GOODS)
  await page.getByRole('button', { name: '立即购买' }).click()
  await sheet(page).getByRole('button', { name: '立即购买' }).click()
  await expect(page).toHaveURL(/login\/login/)
  await page.getByText('账号密码登录').click()
  await page.getByPlaceholder('请输入棠岳云舟账号').fill('13800000002')
  await page.getByPlaceholder('请输入密码').fill('Abc12345')
  await page.getByText('登录代表您已同意').click()
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await expect(page).toHaveURL(/productDetail\?productId=101/)
})
