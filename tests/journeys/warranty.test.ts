import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { type OrderType, PRODUCT } from '@/domain/products'
import type { Backend } from '../../backend/area'
import { latest, move, newOrder } from '../../backend/core/orders'
import { expect, stillPage, test } from './fixture'
import { loseLine, press } from './page'

function ordered(backend: Backend, orderType: OrderType, statuses: number[] = [STATUS.submitted]): string {
  const { state } = backend
  const order = newOrder(backend, 'c3', orderType, 'u2')
  const { patientId } = state.patients.find(({ clinicId }) => clinicId === 'c3')!
  const [{ id: brandId }] = state.brands[orderType]
  order.info = { orderType, patientId, brandId, brandSerie: '经典版', doctorName: '测试医生乙' }
  for (const status of statuses) move(latest(backend, order), status)
  return order.orderId
}

const setClock = async (page: Page, backend: Backend, time: string) => {
  backend.clock.set(`${time}:00`)
  await page.clock.setFixedTime(new Date(`${time.replace(' ', 'T')}:00+08:00`))
}

const open = (page: Page, orderId: string) => page.goto(`/#/order/detail/index?orderId=${orderId}&type=home`)
const told = (page: Page) => page.getByRole('status')
const booked = ({ requests }: Backend) =>
  requests.filter(({ path }) => path.endsWith('/modelSend/delivery')).map(({ body }) => body)

const time = (page: Page) => page.getByRole('button', { name: '取件时间' })
const slots = (page: Page) => page.locator('.van-picker-column').last().getByRole('button')

test.beforeEach(async ({ page, backend }) => {
  await setClock(page, backend, '2026-05-06 10:30')
  await backend.as('13800000002')
})

test("a courier is called for an order's models", async ({ page, backend, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  const orderId = ordered(backend, PRODUCT.denture)
  await open(page, orderId)
  await expect(page.getByText('订单在珠海厂区')).toBeVisible()
  await press(page, '邮寄地址')
  await press(page, '复制')
  await expect(told(page)).toHaveText('复制成功')
  const copied = await page.evaluate(() => navigator.clipboard.readText())
  expect(copied).toMatch(/^收件厂区：珠海厂区\n收件人：.+\n收件电话：.+\n收件地址：广东省珠海市.+\n$/)

  await press(page, '立即寄送')
  await expect(told(page)).toHaveText('请选择取件时间')
  await time(page).click()
  await expect(slots(page)).toHaveText(['一小时内', '11:00-12:00', ...Array(7).fill(/:00$/)])
  await press(page, '确 定')
  await press(page, '立即寄送')
  await expect(told(page)).toHaveText('邮寄成功')
  expect(booked(backend)).toMatchObject([
    {
      accessory: null,
      expressStartTime: '2026-05-06 10:30:00',
      expressEndTime: '2026-05-06 11:30:00',
      list: [{ name: '测试医生乙', orderType: PRODUCT.denture, orderId }],
    },
  ])
  await expect(page.getByText('订单在珠海厂区，已预约05-06 10:30上门取件')).toBeVisible()

  await press(page, '邮寄地址')
  await expect(time(page)).toContainText('请选择取件时间')
  await press(page, '立即寄送')
  await expect(told(page)).toHaveText('已预约05-06 10:30上门取件')
})

test('an appliance is fetched from the usual address unless another is chosen, until seven in the evening', async ({
  page,
  backend,
}) => {
  await setClock(page, backend, '2026-05-06 18:30')
  const [own] = backend.state.addresses.filter(({ clinicId }) => clinicId === 'c3')
  const personal = { ...own, isMain: 0 }
  backend.state.addresses.push({ ...personal, id: 901, name: '乙医生', isDefault: 0 }, { ...personal, id: 902 })
  own.isDefault = 0
  const orderId = ordered(backend, PRODUCT.appliance)
  await open(page, orderId)
  await expect(page.getByText('订单在杭州厂区')).toBeVisible()
  await press(page, '邮寄地址')
  await expect(page.getByRole('button', { name: '默认地址' })).toBeVisible()

  await time(page).click()
  await expect(slots(page)).toHaveText(['一小时内'])
  await press(page, '确 定')
  await page.getByRole('button', { name: '默认地址' }).click()
  await page.getByRole('button', { name: '乙医生' }).click()
  await expect(page.getByRole('button', { name: '个人地址 乙医生' })).toBeVisible()
  await setClock(page, backend, '2026-05-06 19:05')
  await press(page, '立即寄送')
  await expect(told(page)).toHaveText('预约取件时间不能超过19点')
  expect(booked(backend)).toEqual([])

  // The booking arrives, its answer does not.
  await setClock(page, backend, '2026-05-06 18:50')
  await loseLine(page, /modelSend\/delivery/)
  await press(page, '立即寄送')
  await expect(told(page)).toHaveText('网络请求失败，请先检测网络！')
  await page.context().setOffline(false)
  await setClock(page, backend, '2026-05-06 18:52')
  await press(page, '立即寄送')
  await expect(told(page)).toHaveText('已预约05-06 18:50上门取件')
  expect(booked(backend)).toMatchObject([
    { addressId: 901, list: [{ orderType: PRODUCT.appliance, orderId }], photo: '' },
  ])
})

test("a denture's warranty is read, traced and given to the patient", async ({ page, backend, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  backend.clock.set('2021-05-21 00:00:00')
  const orderId = ordered(backend, PRODUCT.denture, [STATUS.submitted, STATUS.shipped, STATUS.received])
  backend.clock.set('2026-05-06 10:30:00')
  await open(page, orderId)
  await expect(page.getByText('服务到期日：2026-05-20')).toBeVisible()
  await expect(page.getByText('临期')).toBeVisible()

  await press(page, '质保卡')
  const card = page.getByRole('dialog', { name: '质保卡' })
  await expect(card).toContainText('剩余质保时间15天')
  await expect(card).toContainText('2026-05-20')
  await press(page, '质保说明')
  await expect(page.getByText('由技工所免费处理')).toBeVisible()
  await page.getByRole('dialog', { name: '质保说明' }).getByRole('button', { name: '返回' }).click()
  await press(page, '查看更多详情')
  await expect(page.frameLocator('iframe').getByText(`cId：W${orderId}`)).toBeAttached()
  await stillPage(page)
  await page.goBack()

  let lost = 0
  await page.route(/warrantyCanvasCover/, (route) => (lost++ < 2 ? route.abort() : route.fallback()))
  await press(page, '生成分享质保卡')
  await expect(told(page)).toHaveText('获取海报信息失败')
  await press(page, '质保卡')
  await press(page, '生成分享质保卡')
  await expect(page.getByRole('img', { name: '质保卡' })).toBeVisible()
  await press(page, '复制链接')
  await expect(told(page)).toHaveText('复制成功')
  const copied = await page.evaluate(() => navigator.clipboard.readText())
  expect(copied).toMatch(new RegExp(`^点击链接查看质保卡：【http.+\\?cId=W${orderId}】$`))
  await press(page, '微信分享')
  await expect(told(page)).toHaveText('微信客户端未安装')
  const download = page.waitForEvent('download')
  await press(page, '保存图片')
  expect((await download).suggestedFilename()).toBe('质保卡.png')
  await expect(page.getByText('质保卡已成功保存到相册，请前往相册查看')).toBeVisible()
})
