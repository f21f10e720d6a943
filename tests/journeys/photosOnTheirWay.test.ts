import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import type { Backend } from '../../backend/area'
import { type Order, latest, move, newOrder } from '../../backend/core/orders'
import { expect, test } from './fixture'
import { addPhoto, button, press, storedFiles, tap, tell } from './page'
import { VIEWS, pickPhotos } from './pickPhotos'

const FIVE = VIEWS.slice(0, 5)
const STAGING = '/#/components/stagingbox/stagingbox'

let order: Order

const uploads = ({ requests }: Backend) =>
  requests
    .filter(({ path }) => path.includes('/stealth-order/uploadFile'))
    .map(({ body }) => (body as { file: string }).file)
const photos = (page: Page) =>
  page.locator('[data-drop="imagePool"]').getByRole('button', { name: '照片', exact: true })
const storedCount = () => order.stages[0].images?.imageInfoList?.length

test.beforeEach(async ({ page, backend }) => {
  await backend.as('13800000002')
  order = newOrder(backend, 'c3', PRODUCT.aligner)
  Object.assign(order.info, { brandId: 2, brandSerie: '极光版' })
  move(latest(backend, order), STATUS.incomplete)
  await page.goto(STAGING)
  await press(page, '编辑')
  await page.getByRole('navigation').getByText('影像资料').click()
})

test('who leaves a case while its photos travel finds them there again, and they go on', async ({ page, backend }) => {
  const arrive = backend.switches.hang(/uploadFile/)
  await pickPhotos(page, FIVE)
  await tap(page, '暂 存')
  await expect(page.getByText('照片上传中，请稍后...')).toBeVisible()
  await page.goBack()
  await expect(page.getByText('照片仍在上传，离开后将在下次打开该病例时继续上传')).toBeVisible()
  await press(page, '继续上传')
  await expect(page.getByText('照片上传中，请稍后...')).toBeVisible()
  await page.goBack()
  await press(page, '离开')
  await expect(page).toHaveURL(STAGING)
  arrive()

  await press(page, '编辑')
  await expect(photos(page)).toHaveCount(5)
  await tap(page, '暂 存')
  await expect.poll(storedCount).toBe(5)
})

test('photos wait for who goes back before his case has loaded, and where a part of it fails', async ({
  page,
  backend,
}) => {
  const arrive = backend.switches.hang(/uploadFile/)
  await pickPhotos(page, FIVE)
  await tap(page, '暂 存')
  await page.goBack()
  await press(page, '离开')
  // The phone's key before the first step is known, then the arrow before its photos are.
  for (const [late, leave] of [
    [/GET .*brand/, () => page.goBack()],
    [/GET .*image/, () => press(page, '返回')],
  ] as const) {
    const asked = page.waitForRequest((request) => late.test(`${request.method()} ${request.url()}`))
    const load = backend.switches.hang(late)
    await press(page, '编辑')
    await asked
    await expect(page).toHaveURL(/create\/create/)
    await leave()
    await expect(page).toHaveURL(STAGING)
    load()
  }
  backend.switches.refuse(/GET .*diagnosis/, { times: 1 })
  await press(page, '编辑')
  await expect(page.getByText('资料加载失败，已填写的内容不会丢失')).toBeVisible()
  arrive()
  await page.reload()
  await expect(photos(page)).toHaveCount(5)
  await tap(page, '暂 存')
  await expect.poll(storedCount).toBe(5)
})

test('photos go on after the phone has ended the page, and none is sent twice', async ({ page, backend }) => {
  const arrive = backend.switches.hang(/uploadFile/, { times: 1 })
  await pickPhotos(page, FIVE)
  await expect(page.getByText('等待上传')).toHaveCount(4)
  await expect.poll(() => uploads(backend)).toHaveLength(1)
  await expect.poll(() => storedFiles(page)).toBe(FIVE.length)
  // The camera covers the app; a photo arrives meanwhile, and then the phone needs its memory.
  await page.evaluate(() => {
    Object.defineProperty(document, 'hidden', { value: true, configurable: true })
    document.dispatchEvent(new Event('visibilitychange'))
  })
  const hold = backend.switches.hang(/uploadFile/)
  arrive()
  await expect.poll(() => uploads(backend)).toHaveLength(2)
  await page.reload()
  await expect(photos(page)).toHaveCount(5)
  hold()
  await tap(page, '暂 存')
  await expect.poll(storedCount).toBe(5)
  expect(uploads(backend).filter((file) => file === `${FIVE[0]}.png`)).toHaveLength(1)
})

test('a new order by photo that is left while its photo travels is not sent, and the next one begins empty', async ({
  page,
  backend,
}) => {
  await page.goto('/#/create/dentureTeeth/create?createType=quick')
  await page.reload()
  const arrive = backend.switches.hang('POST /sms-api/upload')
  await addPhoto(page, button(page, '拍照上传'))
  await page.getByPlaceholder('请输入补充说明').fill('邻接稍紧')
  // It survives a reload as well.
  await expect.poll(() => storedFiles(page)).toBe(1)
  await page.reload()
  await expect(page.getByLabel('删除')).toBeVisible()
  await tap(page, '频泰口扫')
  await press(page, '提交')
  await page.goBack()
  await expect(page.getByText('照片仍在上传，现在离开将不会提交')).toBeVisible()
  await press(page, '离开')
  await expect(page).not.toHaveURL(/createType/)
  arrive()
  await page.goto('/#/create/dentureTeeth/create?createType=quick')
  await expect(page.getByPlaceholder('请输入补充说明')).toHaveValue('')
  await expect(page.getByLabel('删除')).toHaveCount(0)
  expect(backend.requests.filter(({ path }) => path.endsWith('/quickOrder'))).toEqual([])
})

test('a photo that is demanded is asked for at once, and one that is taken back lets the next one go', async ({
  page,
  backend,
}) => {
  const arrive = backend.switches.hang(/uploadFile/, { times: 1 })
  await pickPhotos(page, FIVE.slice(0, 2))
  await tap(page, '下一步')
  await tell(page, '请上传正面微笑照图片')
  await expect.poll(() => uploads(backend)).toHaveLength(1)
  await page.locator('[data-drop="imagePool"]').getByLabel('删除').first().click()
  await expect.poll(() => uploads(backend)).toHaveLength(2)
  await expect(photos(page)).toHaveCount(1)
  arrive()
})
