import type { Page } from '@playwright/test'
import sharp from 'sharp'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import type { Backend } from '../../backend/area'
import { latest, move, newOrder } from '../../backend/core/orders'
import { expect, test } from './fixture'

const corners = ['#ffffff', '#ffff00', '#0000ff', '#00ff00']

/** 1200 × 900, each quarter of another colour: white and yellow above, blue and green below. */
const photo = await sharp(
  Buffer.from(
    `<svg width="1200" height="900">${corners
      .map((color, i) => `<rect x="${(i % 2) * 600}" y="${i > 1 ? 450 : 0}" width="600" height="450" fill="${color}"/>`)
      .join('')}</svg>`,
  ),
)
  .png()
  .toBuffer()

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const board = (page: Page) => page.getByRole('dialog', { name: '编辑图片' }).locator('.area')

test.beforeEach(async ({ page, backend }) => {
  await backend.as('13800000002')
  const order = newOrder(backend, 'c3', PRODUCT.denture)
  move(latest(backend, order), STATUS.incomplete)
  await page.goto(`/#/create/dentureTeeth/overAgain?orderId=${order.orderId}&isRework=true`)
  const chooser = page.waitForEvent('filechooser')
  await button(page, '照片').click()
  await page.getByText('相册', { exact: true }).click()
  await (await chooser).setFiles({ name: 'photo.png', mimeType: 'image/png', buffer: photo })
  await openPhoto(page)
})

async function openPhoto(page: Page) {
  await button(page, '照片')
    .filter({ has: page.locator('img[src*="version="]') })
    .click()
  await expect(board(page).locator('canvas')).toHaveCount(5)
}

/** Places on the board are given in px from its middle. */
async function drag(page: Page, from: [x: number, y: number], to: [x: number, y: number]) {
  const { x, y, width, height } = (await board(page).boundingBox())!
  const middle = [x + width / 2, y + height / 2]
  await page.mouse.move(middle[0] + from[0], middle[1] + from[1])
  await page.mouse.down()
  await page.mouse.move(middle[0] + to[0], middle[1] + to[1], { steps: 4 })
  await page.mouse.up()
}

async function save(page: Page) {
  await button(page, '完成').click()
  await button(page, '确定').click()
}

/** The versions of the only photo, oldest first. */
const versions = ({ state }: Backend) =>
  [...state.files].flatMap(([path, files]) => (path.includes('/rework/') ? [...files.values()] : []))

/** Colours at places that are given as shares of width and height. */
async function colors(bytes: Uint8Array, ...places: [number, number][]) {
  const { data, info } = await sharp(bytes).removeAlpha().raw().toBuffer({ resolveWithObject: true })
  return places.map(([x, y]) => {
    const at = (Math.floor(y * info.height) * info.width + Math.floor(x * info.width)) * info.channels
    return `#${data.subarray(at, at + 3).toString('hex')}`
  })
}

test('a photo keeps its pixels under what is drawn, without what was taken back', async ({ page, backend }) => {
  const slider = (await page.locator('.van-slider').boundingBox())!
  await page.mouse.click(slider.x + slider.width / 2, slider.y + slider.height / 2)
  await drag(page, [-150, -60], [-40, -60])
  await drag(page, [40, -60], [150, -60])
  await drag(page, [-150, 60], [-40, 60])
  await button(page, '橡皮').click()
  await drag(page, [-150, -60], [-40, -60])
  await button(page, '撤销').click()
  await button(page, '撤销').click()
  await save(page)
  await expect.poll(() => versions(backend)).toHaveLength(2)
  const marked = versions(backend)[1].bytes
  expect(await sharp(marked).metadata()).toMatchObject({ format: 'png', width: 1200, height: 900 })
  expect(await colors(marked, [0.25, 0.29], [0.75, 0.29], [0.25, 0.71], [0.25, 0.05])).toEqual([
    ...['#ff0000', '#ff0000', '#0000ff', '#ffffff'],
  ])
})

test('a photo is cut, then the cut one turned', async ({ page, backend }) => {
  await button(page, '裁剪').click()
  const { width, height } = (await board(page).boundingBox())!
  // Only the right half stays, from the photo's upper edge to its lower one.
  await drag(page, [20 - width / 2, 0], [0, 0])
  await drag(page, [width / 2 - 20, 0], [width / 2, 0])
  await drag(page, [50, 20 - height / 2], [50, -width * 0.375])
  await drag(page, [50, height / 2 - 20], [50, width * 0.375])
  await save(page)
  await button(page, '翻转').click()
  await save(page)
  await expect.poll(() => versions(backend)).toHaveLength(2)
  const cut = versions(backend)[1].bytes
  const size = await sharp(cut).metadata()
  expect(size.width / size.height).toBeCloseTo(1.5, 1)
  expect(await colors(cut, [0.25, 0.5], [0.75, 0.5])).toEqual(['#00ff00', '#ffff00'])
})

test('a long text can be read on the photo, from its first word to its last', async ({ page, backend }) => {
  await button(page, '文本').click()
  const { width, height } = (await board(page).boundingBox())!
  await board(page).click({ position: { x: width / 2, y: height / 2 } })
  await page.getByRole('textbox', { name: '文本' }).fill('此处邻接稍紧，请注意调整咬合高点，颈缘再延长半毫米')
  await save(page)
  await expect.poll(() => versions(backend)).toHaveLength(2)
  const { data, info } = await sharp(versions(backend)[1].bytes)
    .removeAlpha()
    .raw()
    .toBuffer({ resolveWithObject: true })
  const ink = Array.from({ length: info.width * info.height }, (_, i) => i).filter(
    (i) => data.readUIntBE(i * info.channels, 3) === 0xff0000,
  )
  const columns = ink.map((i) => i % info.width)
  const lowest = (values: number[]) => values.reduce((one, other) => Math.min(one, other))
  expect(lowest(columns)).toBeGreaterThan(20)
  expect(lowest(columns.map((column) => info.width - column))).toBeGreaterThan(20)
  // Two lines of letters.
  expect((ink.at(-1)! - ink[0]) / info.width).toBeGreaterThan(100)
})

test('nothing that was drawn gets lost, by two fingers, the way back or the connection', async ({ page, backend }) => {
  const { x, y } = (await board(page).boundingBox())!
  const touch = await page.context().newCDPSession(page)
  const fingers = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...places: number[]) =>
    touch.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: places.map((place, id) => ({ x: x + place, y: y + 200, id })),
    })
  await fingers('touchStart', 150)
  await fingers('touchMove', 140)
  await fingers('touchStart', 140, 200)
  for (let i = 0; i < 5; i++) await fingers('touchMove', 100, 240 + i)
  await fingers('touchEnd')
  await expect(button(page, '撤销')).toBeDisabled()

  await drag(page, [0, 0], [50, 50])
  await page.goBack()
  await expect(page.getByText('退出图片编辑？')).toBeVisible()
  await button(page, '取消').click()
  await expect(button(page, '撤销')).toBeEnabled()

  backend.switches.disconnect(/uploadFile/, { times: 1 })
  await save(page)
  await expect(page.getByRole('status')).toHaveText('上传失败')
  expect(versions(backend)).toHaveLength(1)
  await page.getByText('重新上传').click()
  await expect.poll(() => versions(backend)).toHaveLength(2)
})
