import type { Locator, Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import type { Backend } from '../../backend/area'
import { type Order, latest, move, newOrder } from '../../backend/core/orders'
import { expect, test } from './fixture'
import { VIEWS, pickPhotos } from './pickPhotos'

let order: Order

test.beforeEach(async ({ page, backend }) => {
  await backend.as('13800000002')
  order = newOrder(backend, 'c3', PRODUCT.aligner)
  move(latest(backend, order), STATUS.incomplete)
  await openPhotos(page)
})

const openPhotos = (page: Page) =>
  page.goto(`/#/create/invisiblePages/create/create?stepNum=3&orderId=${order.orderId}`)

const uploads = ({ requests }: Backend) => requests.filter(({ path }) => path.includes('/stealth-order/uploadFile'))
const stored = () => order.stages[0].images?.imageInfoList?.map(({ photoName }) => photoName)
const inPool = (page: Page) => page.locator('[data-drop="imagePool"] [data-photo]')

test('ten photos go one after the other, and find their places by themselves', async ({ page, backend }) => {
  const release = backend.switches.hang('POST /tayuline-api/stealth-order/uploadFile', { times: 1 })
  await pickPhotos(page, VIEWS)
  await expect(page.getByText('等待上传')).toHaveCount(9)
  await expect.poll(() => uploads(backend)).toHaveLength(1)
  // Nobody has to wait for the last photo.
  await page.getByText('一键分类').click()
  release()
  await expect.poll(() => uploads(backend)).toHaveLength(10)
  await expect(inPool(page)).toHaveCount(0)
  expect(uploads(backend).map(({ path }) => path)).toEqual(
    Array(10).fill(expect.stringMatching(`\\?objectKey=tayuline/image/${order.orderId}/\\w{16}/image/\\w{16}.png$`)),
  )
  await page.getByText('暂 存').click()
  await expect.poll(stored).toEqual(VIEWS)
  await openPhotos(page)
  await expect(page.getByLabel('删除')).toHaveCount(10)
})

test('a lost connection keeps what has arrived, and the rest to be sent again', async ({ page, backend }) => {
  let count = 0
  await page.route(/uploadFile/, (route) => (++count === 3 ? route.abort() : route.continue()))
  await pickPhotos(page, VIEWS.slice(0, 5))
  await expect(page.getByRole('status')).toHaveText('上传失败')
  await expect(inPool(page)).toHaveCount(2)
  expect(uploads(backend)).toHaveLength(2)

  await page.getByText('暂 存').click()
  await expect(page.getByRole('status')).toHaveText('有照片未上传成功，请重新上传或删除')
  expect(stored()).toBeUndefined()

  await page.getByText('重新上传').first().click()
  await page.getByText('暂 存').click()
  await expect.poll(stored).toEqual(Array(5).fill('imagePool'))
  expect(uploads(backend).map(({ body }) => body)).toEqual(VIEWS.slice(0, 5).map((name) => ({ file: `${name}.png` })))
})

test('a finger carries a photo from the pool to its slot; taken away there, it is back in the pool', async ({
  page,
}) => {
  const finger = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints })
  const middle = async (place: Locator) => {
    const { x, y, width, height } = (await place.boundingBox())!
    return { x: x + width / 2, y: y + height / 2 }
  }
  await pickPhotos(page, ['maxilla', 'mandible'])
  await expect(inPool(page)).toHaveCount(2)

  const slot = page.locator('[data-drop="maxilla"]')
  await touch('touchStart', await middle(inPool(page).first()))
  await expect(page.locator('.lifted')).toBeVisible()
  await touch('touchMove', await middle(slot))
  await touch('touchEnd')
  await expect(inPool(page)).toHaveCount(1)
  await slot.getByLabel('删除').click()
  await expect(inPool(page)).toHaveCount(2)

  await inPool(page).first().getByLabel('删除').click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(inPool(page)).toHaveCount(1)
})
