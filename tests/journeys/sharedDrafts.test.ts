import type { BrowserContext, Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { type Order, latest, move, newOrder, statusOf } from '../../backend/core/orders'
import { expect, test } from './fixture'
import { loseAnswer, press, step, storedFiles, tap, tell } from './page'
import { VIEWS, pickPhotos } from './pickPhotos'

const NOTE = '请输入补充说明，限制在500字内'

let order: Order

const remark = () => (order.stages[0].diagnosis!.diagnosisInfo as { remark?: string }).remark

async function openAt(page: Page, stepNum: number) {
  await page.goto(`/#/create/invisiblePages/create/create?orderId=${order.orderId}&stepNum=${stepNum}`)
}

/** A colleague's tablet shows the same step. */
async function openTablet(context: BrowserContext, stepNum: number): Promise<Page> {
  const tablet = await context.newPage()
  await openAt(tablet, stepNum)
  return tablet
}

test.beforeEach(async ({ backend }) => {
  await backend.as('13800000002')
  order = newOrder(backend, 'c3', PRODUCT.aligner)
  move(latest(backend, order), STATUS.incomplete)
  const { patientId } = backend.state.patients.find(({ name }) => name === '测试患者丙')!
  Object.assign(order.info, { patientId, doctorName: '测试医生', brandId: 2, brandSerie: '极光版' })
  Object.assign(order.stages[0], {
    diagnosis: {
      diagnosisInfo: {
        ...{ mainDesc: [1], target: [1], willTarget: 1, except: 1, extractTooth: 1, mebrane: 2, design: 2 },
        ...{ crowdRemovalMethod: [1], repairSpaceForSmall: 1, repairSpaceForMissing: 2, prioritizeBeautyOrFunc: 2 },
      },
    },
    images: {
      imageInfoList: VIEWS.map((photoName) => ({ photoName, url: `tayuline/image/${photoName}.png`, version: '1' })),
      ...{ imagePathId: 'p1', postModel: false, scanOrderInfo: '{"scanType":6}', modelChecked: [8] },
    },
  })
})

test('two people work on the same draft, and both find all of it', async ({ page, context }) => {
  await openAt(page, 3)
  const tablet = await openTablet(context, 3)
  for (const [one, name] of [
    [tablet, 'one'],
    [page, 'two'],
  ] as const) {
    await pickPhotos(one, [name])
    await expect(one.locator('[data-drop="imagePool"] [data-photo]')).toHaveCount(1)
    await tap(one, '暂 存')
    await expect(one).toHaveURL(/stagingbox/)
  }
  expect(order.stages[0].images!.imageInfoList).toHaveLength(VIEWS.length + 2)

  // The tablet only shows the answers that are being changed, and its next tap leaves them alone.
  await openAt(page, 2)
  await openAt(tablet, 2)
  await expect(tablet.getByPlaceholder(NOTE)).toBeVisible()
  await page.getByPlaceholder(NOTE).fill('请尽快')
  await step(page, '影像资料').click()
  await tell(page, '已为您自动暂存')
  await step(tablet, '影像资料').click()
  await expect(tablet.getByText('全景片', { exact: true })).toBeVisible()
  expect(remark()).toBe('请尽快')
})

for (const late of ['image', 'order']) {
  test(`photos that wait for their case are in it before it can be sent, however fast the next tap comes: late ${late}`, async ({
    page,
    backend,
  }) => {
    await openAt(page, 3)
    const arrive = backend.switches.hang(/uploadFile/)
    await pickPhotos(page, ['one'])
    await expect.poll(() => storedFiles(page)).toBe(1)
    await page.reload()
    const load = backend.switches.hang(new RegExp(`GET .*/${late}/`))
    await page.reload()
    await step(page, '预览提交').click()
    load()
    arrive()
    await expect(page.getByText('诊断信息')).toBeVisible()
    expect(order.stages[0].images!.imageInfoList).toHaveLength(VIEWS.length + 1)
  })
}

for (const [answer, held] of [
  ['保留同事的', '请尽快'],
  ['替换', '不急'],
]) {
  test(`answers that two people have changed: ${answer}`, async ({ page, context }) => {
    await openAt(page, 2)
    const tablet = await openTablet(context, 2)
    await tablet.getByPlaceholder(NOTE).fill('不急')
    await page.getByPlaceholder(NOTE).fill('请尽快')
    await tap(page, '暂 存')
    await expect(page).toHaveURL(/stagingbox/)
    // What it is measured against survives a reload.
    await tablet.reload()
    await tap(tablet, '暂 存')
    await expect(tablet.getByText('同事已修改诊断设计，是否用您的内容替换？')).toBeVisible()
    await press(tablet, answer)
    await expect(tablet).toHaveURL(/stagingbox/)
    expect(remark()).toBe(held)
  })
}

test('nobody is asked about a save of his own whose answer was lost', async ({ page }) => {
  await openAt(page, 2)
  await page.getByPlaceholder(NOTE).fill('请尽快')
  await loseAnswer(page, /diagnosis\/save/)
  await tap(page, '暂 存')
  await tell(page, '网络请求失败，请先检测网络！')
  expect(remark()).toBe('请尽快')
  await page.reload()
  await page.getByPlaceholder(NOTE).fill('请尽快，谢谢')
  await tap(page, '暂 存')
  await expect(page).toHaveURL(/stagingbox/)
  expect(remark()).toBe('请尽快，谢谢')
})

test('a photo that was taken away after a lost answer stays away, though a colleague has added one', async ({
  page,
}) => {
  const pool = page.locator('[data-drop="imagePool"] [data-photo]')
  await openAt(page, 3)
  await pickPhotos(page, ['one', 'two'])
  await expect(pool).toHaveCount(2)
  await loseAnswer(page, /image\/save/)
  await tap(page, '暂 存')
  await tell(page, '网络请求失败，请先检测网络！')
  const files = order.stages[0].images!.imageInfoList!
  expect(files).toHaveLength(VIEWS.length + 2)
  files.push({ photoName: 'other', url: 'tayuline/image/three.png', version: '1' })
  await pool.first().getByLabel('删除').click()
  await press(page, '确定')
  await tap(page, '暂 存')
  await expect(page).toHaveURL(/stagingbox/)
  expect(order.stages[0].images!.imageInfoList).toHaveLength(VIEWS.length + 2)
})

test('a case that has changed under its preview is shown before it is sent', async ({ page }) => {
  await openAt(page, 4)
  await expect(page.getByText('诊断信息')).toBeVisible()
  Object.assign(order.stages[0].diagnosis!.diagnosisInfo as object, { remark: '上颌先行' })
  await tap(page, '提 交')
  await tell(page, '病例内容已更新，请确认后再提交')
  await expect(page.getByText('上颌先行')).toBeVisible()
  expect(statusOf(order)).toBe(STATUS.incomplete)
  await tap(page, '提 交')
  await expect(page).toHaveURL(/detail\/detail/)
  expect(statusOf(order)).toBe(STATUS.submitted)
})

test('a case that a colleague has changed and sent leads on to its order', async ({ page, backend }) => {
  await openAt(page, 4)
  await expect(page.getByText('诊断信息')).toBeVisible()
  Object.assign(order.stages[0].diagnosis!.diagnosisInfo as object, { remark: '上颌先行' })
  move(latest(backend, order), STATUS.submitted)
  await tap(page, '提 交')
  await tell(page, '同事已提交该病例')
  await expect(page).toHaveURL(/detail\/detail/)
})
