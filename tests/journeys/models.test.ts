import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import type { ImageRecord } from '@/domain/records/image'
import type { Backend } from '../../backend/area'
import { type Order, latest, move, newOrder } from '../../backend/core/orders'
import { expect, stillPage, test } from './fixture'
import { press, sheet, tap, tell, tooth } from './page'
import { comeBack, withPartner } from './shell'

const REMIND = '/tayuline-api/modelSend/sendRemind'
const SCANS = '/tayuline-api/image/shining3d-order'

const photos = [
  ...['faceSmile', 'faceFront', 'faceLateral', 'maxilla', 'mandible'],
  ...['occlusionLeft', 'occlusionFront', 'occlusionRight', 'xrayPanoramic', 'xrayLateral'],
].map((photoName) => ({ photoName, url: `tayuline/image/1/${photoName}.png`, version: '1' }))

let order: Order

test.beforeEach(async ({ page, backend }) => {
  // The couriers of the samples have come.
  backend.reset('2027-05-01 10:00:00')
  backend.clock.set('2027-05-06 10:00:00')
  await page.clock.install({ time: new Date('2027-05-06T10:00:00+08:00') })
  await backend.as('13800000002')
  order = newOrder(backend, 'c3', PRODUCT.aligner)
  move(latest(backend, order), STATUS.incomplete)
})

/** The images step of a draft that has all photos. */
async function open(page: Page, saved: ImageRecord = {}) {
  order.stages[0].images = { imageInfoList: photos, ...saved }
  await page.goto(`/#/create/invisiblePages/create/create?stepNum=3&orderId=${order.orderId}`)
  await expect(page.getByText('2.邮寄模型')).toBeVisible()
}

const choice = (page: Page, name: string) => page.getByRole('checkbox', { name })
const saved = async (page: Page) => {
  await press(page, '暂 存')
  await tell(page, '暂存成功')
  return order.stages[0].images!
}
const asked = ({ requests }: Backend, path: string) =>
  requests.filter((one) => one.path === path).map(({ body }) => body)

test('mailed models join a parcel that waits at the same address, or travel on their own', async ({
  page,
  backend,
}) => {
  const waiting = backend.state.orders.find(({ stages }) => stages[0].images?.expressNo === 'SF1001')!
  Object.assign(waiting.stages[0].images!, {
    expressStartTime: '2027-05-07 09:00:00',
    expressEndTime: '2027-05-07 10:00:00',
  })
  await open(page)
  await choice(page, '硅橡胶印模/石膏模型').click()
  await expect(page.getByText('丙门诊')).toBeVisible()
  // An address can be chosen also where nobody says what could travel along.
  backend.switches.status(REMIND, 500, { times: 1 })
  await press(page, '切换')
  await page.getByRole('button', { name: '机构地址' }).click()
  await expect(page).toHaveURL(/invisiblePages\/create/)
  await expect(page.locator('.toast')).toHaveCount(0)
  await press(page, '切换')
  await page.getByRole('button', { name: '机构地址' }).click()
  await expect(page.getByText('寄件提醒')).toBeVisible()
  await expect(page.getByRole('row').last()).toContainText('05-07 09:00 ~ 10:00')
  await page.getByRole('button', { name: '暂未寄出，合并寄件' }).click()
  await expect(page.getByText('顺丰：SF1001')).toBeVisible()
  await press(page, '更换寄送方式')
  await page.getByRole('button', { name: '我已寄出' }).click()
  await expect(page.getByText('2027-05-06（今天） 一小时内')).toBeVisible()
  await page.clock.setFixedTime(new Date('2027-05-06T19:30:00+08:00'))
  await press(page, '下一步')
  await tell(page, '预约取件时间不能超过19点')
  await page.getByText('2027-05-06（今天） 一小时内').click()
  await press(page, '确 定')
  await expect(page.getByText('2027-05-07（明天） 08:00-09:00')).toBeVisible()
  expect(await saved(page)).toMatchObject({
    postModel: true,
    isCollect: false,
    expressStatus: '',
    expressStartTime: '2027-05-07 08:00:00',
    expressEndTime: '2027-05-07 09:00:00',
    accessory: '{"咬合记录":1}',
  })
})

test('a saved mailing keeps its address and hours though the reminder fails', async ({ page, backend }) => {
  const address = backend.state.addresses.find(({ clinicId }) => clinicId === 'c3')!
  const mailing = {
    postModel: true,
    expressType: 1,
    addressId: address.id,
    expressStartTime: '2027-05-08 14:00:00',
    expressEndTime: '2027-05-08 15:00:00',
    accessory: '{"咬合记录":1}',
  }
  backend.switches.refuse(REMIND, { message: '查询失败' })
  await open(page, mailing)
  await expect(page.getByText('2027-05-08（后天） 14:00-15:00')).toBeVisible()
  await expect(page.getByRole('button', { name: address.name })).toBeVisible()
  expect(await saved(page)).toMatchObject(mailing)
})

test('the courier comes when he was booked for, also after a look at other ways', async ({ page, backend }) => {
  const waiting = backend.state.orders.find(({ stages }) => stages[0].images?.expressNo === 'SF1001')!.stages[0].images!
  Object.assign(waiting, { expressStartTime: '2027-05-07 09:00:00', expressEndTime: '2027-05-07 10:00:00' })
  const mailing = {
    ...{ postModel: true, expressType: 1, addressId: waiting.addressId, accessory: '{"咬合记录":1}' },
    ...{ expressStartTime: '2027-05-08 14:00:00', expressEndTime: '2027-05-08 15:00:00' },
  }
  const isBooked = () => expect(page.getByText('2027-05-08（后天） 14:00-15:00')).toBeVisible()
  const frame = page.frameLocator('iframe')
  await open(page, mailing)
  await page.getByRole('button', { name: '我已寄出' }).click()
  await isBooked()
  await choice(page, '柯梵达口扫').click()
  await page.getByRole('dialog').getByRole('button', { name: '关闭' }).click()
  await isBooked()
  for (const leave of [() => page.goBack(), () => frame.getByText('不上传，返回').click()]) {
    await choice(page, '本地上传').click()
    await expect(frame.getByText('不上传，返回')).toBeVisible()
    await stillPage(page)
    await leave()
    await isBooked()
  }
  expect(await saved(page)).toMatchObject(mailing)
})

test("under the partner's app an upload counts once it has brought a file", async ({ page, backend }) => {
  await withPartner(page, { token: backend.lab.partnerToken('13900000001') })
  const toUpload = () => page.evaluate(() => JSON.parse(sessionStorage.payInfoParams ?? '{}').code as string)
  await open(page, { postModel: true, expressType: 2 })
  for (const [hasFile, chosen] of [
    [false, '硅橡胶印模/石膏模型'],
    [true, '本地上传'],
  ] as const) {
    await choice(page, '本地上传').click()
    await expect.poll(toUpload).toBeTruthy()
    if (hasFile) await page.request.post(`/web/modelUpload?code=${await toUpload()}`)
    await comeBack(page)
    await expect.poll(toUpload).toBeUndefined()
    await expect(page.getByRole('checkbox', { checked: true })).toHaveAccessibleName(chosen)
  }
})

test('uploaded models are back once the mail is unticked, also after a reload', async ({ page }) => {
  const files = [{ photoName: 'modelZip', url: 'tayuline/model/1/modelZip.zip', version: '1', initName: '患者.zip' }]
  await open(page, { imageInfoList: [...photos, ...files] })
  await choice(page, '硅橡胶印模/石膏模型').click()
  await expect(page.getByText('时间选择')).toBeVisible()
  await page.reload()
  await choice(page, '硅橡胶印模/石膏模型').click()
  await expect(page.getByText('患者.zip')).toBeVisible()
  expect(await saved(page)).toMatchObject({ postModel: false, imageInfoList: [...photos, ...files] })
})

test('another address can be chosen though its reminder fails', async ({ page, backend }) => {
  const address = backend.state.addresses.find(({ clinicId }) => clinicId === 'c3')!
  const another = { ...address, id: backend.newId(), name: '测试护士乙', isMain: 0, isDefault: 0 }
  backend.state.addresses.push(another)
  backend.switches.disconnect(REMIND)
  await open(page, { postModel: true, expressType: 1, addressId: address.id })
  await press(page, '切换')
  await page.getByRole('button', { name: another.name }).click()
  await expect(page.getByRole('button', { name: another.name })).toBeVisible()
  expect(await saved(page)).toMatchObject({ addressId: another.id })
})

test('a scan is picked from a platform: the last search counts, and closing the list picks nothing', async ({
  page,
  backend,
}) => {
  await open(page)
  await choice(page, '先临口扫').click()
  await expect(page.getByText('口扫患者1', { exact: true })).toBeVisible()
  await page.getByRole('dialog').getByRole('button', { name: '关闭' }).click()
  await expect(choice(page, '先临口扫')).not.toBeChecked()

  await choice(page, '先临口扫').click()
  const release = backend.switches.hang(SCANS, { times: 1 })
  const search = page.getByPlaceholder('请输入患者姓名')
  await search.fill('患者3')
  await search.fill('患者4')
  await expect(page.getByText('口扫患者3', { exact: true })).toBeHidden()
  release()
  await page.getByText('口扫患者4', { exact: true }).click()
  await expect(page.getByText('先临单号：SH1004')).toBeVisible()
  expect(asked(backend, SCANS).at(-1)).toMatchObject({
    patientName: '患者4',
    pageNum: 1,
    pageSize: 10,
    whetherPage: true,
  })
  expect(JSON.parse((await saved(page)).scanOrderInfo!)).toMatchObject({ orderNo: 'SH1004', scanType: 0 })
})

test('a setup guide opens above the wizard, which has saved the step and stays as it was', async ({ page }) => {
  await open(page)
  await choice(page, '棠小岳口扫平台').click()
  await press(page, '操作手册>')
  await expect(page.frameLocator('iframe').getByText('文件预览')).toBeVisible()
  expect(order.stages[0].images?.modelChecked).toEqual([])
  await page.goBack()
  await page.getByText('口扫文件2.zip').click()
  await expect(choice(page, '棠小岳口扫平台')).toBeChecked()
})

test("the clinic's usual scan rod is set on the way, and comes with its implants", async ({ page, backend }) => {
  await page.goto('/#/create/dentureTeeth/create')
  await tap(page, '种植')
  await tooth(page, 11).click()
  await tooth(page, 11, 'isExplant').click()
  await tap(page, '模型信息', '频泰口扫')
  const link = page.getByRole('button', { name: '设置常用品牌' })
  await expect(link.locator('.van-badge--dot')).toBeVisible()
  await link.click()
  await tap(page, '确认设置常用')
  await tell(page, '请选择常用扫描杆品牌')
  await sheet(page, '设置常用品牌').getByRole('radio', { name: '安特' }).click()
  await tap(page, '确认设置常用')
  await expect(page.getByRole('radio', { name: '安特 常用' })).toBeChecked()
  await expect(link.locator('.van-badge--dot')).toBeHidden()
  expect(backend.state.preferences).toMatchObject([{ orderType: PRODUCT.denture, content: { scanRod: '安特' } }])
})
