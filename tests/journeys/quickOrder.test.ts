import { readFileSync } from 'node:fs'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import type { ImageRecord } from '@/domain/records/image'
import { storeFile } from '../../backend/core/files'
import { latest, move, newOrder } from '../../backend/core/orders'
import { expect, test } from './fixture'

test('quick cases: what was sent with each, page by page, and where they lead', async ({ page, backend }) => {
  await backend.as('13800000002')
  const cases = Array.from({ length: 45 }, () =>
    Object.assign(newOrder(backend, 'c3', PRODUCT.denture), { quick: true }),
  )
  for (const order of cases) move(latest(backend, order), STATUS.dataPassed)
  const [incomplete, scanned, mailed] = cases.slice(-3)
  const picture = new Uint8Array(readFileSync('public/static/logo.png'))
  const photo = (url: string) => ({ photoName: 'other', url, version: storeFile(backend, `obs/${url}`, picture) })
  const model = (photoName: string) => ({ photoName, url: `model/${photoName}.stl` })
  const send = ({ stages }: (typeof cases)[0], images: ImageRecord) => (stages[0].images = images)
  send(mailed, {
    imageInfoList: [model('scanningRod2'), photo('a.png'), model('fileMaxilla'), photo('b.png')],
    paperProduct: 'sheet.png',
    postModel: true,
    expressType: 1,
    expressNo: 'jdv007',
    expressStatus: '1',
    produceRemark: '邻接稍紧',
  })
  storeFile(backend, 'upload/sheet.png', picture)
  send(scanned, {
    imageInfoList: [model('fileMaxilla')],
    scanOrderInfo: '{"scanType":6}',
    postModel: true,
    expressType: 2,
  })
  move(latest(backend, incomplete), STATUS.incomplete)

  await page.goto('/#/create/quickCreate/quickOrder?backType=home')
  const rows = page.locator('.card')
  await expect(rows).toHaveCount(20)
  await expect(rows.nth(0)).toContainText(
    new RegExp(
      `${mailed.orderId}.*邮寄模型：京东快递 jdv007.*数字模型：上颌.STL 下颌扫描杆.STL.*补充说明：邻接稍紧`,
      's',
    ),
  )
  await expect(rows.nth(1)).toContainText(/邮寄模型：合并取件\s*数字模型$/)

  for (const count of [40, 45, 45]) {
    await rows.last().scrollIntoViewIfNeeded()
    await page.mouse.wheel(0, 10_000)
    await expect(rows).toHaveCount(count)
  }
  const asked = backend.requests.filter(({ path }) => path.endsWith('/denture-order/list')).map(({ body }) => body)
  expect(asked).toEqual(
    [1, 2, 3].map((pageNum) =>
      expect.objectContaining({ orderType: PRODUCT.denture, pageNum, pageSize: 20, whetherPage: true }),
    ),
  )

  await rows.nth(0).getByRole('button', { name: '图片' }).last().click()
  await expect(page.getByText('3 / 3')).toBeVisible()
  await page.getByRole('button', { name: '关闭' }).click()

  await rows.nth(0).getByText('查看物流').click()
  await expect(page).toHaveURL(/#\/components\/logistics\/logistics\?expressNo=jdv007$/)
  await page.goBack()
  for (const [place, address] of [
    [0, `/order/detail/index?orderId=${mailed.orderId}&type=quickOrder`],
    [2, `/create/dentureTeeth/create?orderId=${incomplete.orderId}`],
  ] as const) {
    await rows.nth(place).getByText('病例详情').click()
    await expect(page).toHaveURL((url) => url.hash === `#${address}`)
    await page.goBack()
  }
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page).toHaveURL(/#\/pages\/home\/home$/)
})
