import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { type OrderType, PRODUCT, PRODUCTS } from '@/domain/products'
import { type Order, latest, move, newOrder } from '../../backend/core/orders'
import { expect, test } from './fixture'
import { addPhoto, card, loseAnswer, press, step, tap, tell, tooth } from './page'
import { pickPhotos } from './pickPhotos'

type Act = (page: Page) => Promise<unknown>

const DRAFTS = '/#/components/stagingbox/stagingbox'

const choose =
  (...texts: string[]): Act =>
  (page) =>
    tap(page, ...texts)
const fill =
  (placeholder: string, text: string): Act =>
  (page) =>
    page.getByPlaceholder(placeholder).fill(text)
const call = fill('请输入联系方式', '13800001234')
const photograph: Act = (page) => addPhoto(page, card(page, '其他照片').getByRole('button', { name: '照片' }))

const extract =
  (number: number): Act =>
  async (page) => {
    await tap(page, String(number))
    await press(page, '拔除')
  }

/** The ways in which a step is saved. */
const leave = {
  next: choose('下一步'),
  header: (page) => step(page, '预览提交').click(),
  previous: choose('上一步'),
  park: choose('暂 存'),
  async back(page) {
    await page.goBack()
    await press(page, '保存')
  },
} satisfies Record<string, Act>

/** What is changed in a step, how it is left, and what the record tells then. */
type Change = [step: string, way: keyof typeof leave, change: Act, kept: string | RegExp]

const changes: Record<OrderType, Change[]> = {
  [PRODUCT.aligner]: [
    ['诊断设计', 'park', choose('拔除以下牙齿', '14'), '"extractTooth":2'],
    ['诊断设计', 'header', choose('24'), /"fdi":"24"[^}]*"exelcymosisInfo":true/],
    ['影像资料', 'back', (page) => pickPhotos(page, ['one']), '"photoName":"imagePool"'],
    ['诊断设计', 'previous', fill('请输入补充说明，限制在500字内', '请尽快'), '"remark":"请尽快"'],
    ['基本信息', 'next', call, '"doctorMobile":"13800001234"'],
    ['系列选择', 'next', choose('TEEN版'), '"brandSerie":"TEEN版"'],
  ],
  [PRODUCT.denture]: [
    ['产品信息', 'park', (page) => tooth(page, 21).click(), '"position\\":\\"21\\"'],
    ['产品信息', 'header', choose('我确认后再发货'), '"confirmDelivery":1'],
    ['产品信息', 'back', photograph, '"photoName":"other"'],
    ['模型信息', 'previous', choose('硅橡胶印模/石膏模型', '合并寄件'), '"postModel":true'],
    ['基本信息', 'next', call, '"doctorMobile":"13800001234"'],
  ],
  [PRODUCT.sportsBraces]: [
    ['产品信息', 'next', (page) => press(page, '增加'), '"number\\":2'],
    ['产品信息', 'park', photograph, '"photoName":"other"'],
    ['产品信息', 'previous', fill('请输入内容，限制在500字内', '请尽快'), '"produceRemark":"请尽快"'],
    ['基本信息', 'header', call, '"doctorMobile":"13800001234"'],
  ],
  [PRODUCT.whiteBraces]: [
    ['产品信息', 'back', fill('请输入内容，限制在500字内', '请尽快'), '"produceRemark":"请尽快"'],
    ['基本信息', 'next', call, '"doctorMobile":"13800001234"'],
    ['基本信息', 'next', fill('请输入联系方式', ''), '"doctorMobile":""'],
  ],
  [PRODUCT.retainer]: [
    ['产品信息', 'header', choose('均短于临床牙冠2mm', '0.75mm'), '均短于临床牙冠2mm;0.75mm'],
    ['产品信息', 'back', photograph, '"photoName":"other"'],
    ['基本信息', 'next', call, '"doctorMobile":"13800001234"'],
  ],
  [PRODUCT.bracketGuide]: [
    ['诊断设计', 'park', extract(11), 'remove\\":[\\"11\\"]'],
    ['诊断设计', 'header', extract(21), 'remove\\":[\\"11\\",\\"21\\"]'],
    ['影像资料', 'back', photograph, '"photoName":"other"'],
    ['诊断设计', 'previous', fill('请输入内容，限制在500字内', '请尽快'), '"remark":"请尽快"'],
    ['基本信息', 'next', call, '"doctorMobile":"13800001234"'],
  ],
  [PRODUCT.appliance]: [
    ['产品信息', 'header', choose('直接生产'), '"programReview":1'],
    ['产品信息', 'back', fill('请输入补充说明，限制在500字内', '请尽快'), '"remark":"请尽快"'],
    ['模型信息', 'park', photograph, '"photoName":"other"'],
    ['基本信息', 'previous', call, '"doctorMobile":"13800001234"'],
  ],
  [PRODUCT.child]: [
    ['诊断设计', 'park', choose('一般'), '\\"comply\\":2'],
    ['诊断设计', 'header', choose('较差'), '\\"comply\\":3'],
    ['影像资料', 'back', (page) => pickPhotos(page, ['one']), '"photoName":"imagePool"'],
    ['模型信息', 'previous', choose('硅橡胶印模/石膏模型', '合并寄件'), '"postModel":true'],
    ['基本信息', 'next', call, '"doctorMobile":"13800001234"'],
    ['系列选择', 'next', choose('定制硅胶'), '"brandSerie":"2"'],
  ],
  [PRODUCT.removable]: [
    ['产品信息', 'next', choose('不试戴'), '"tryOnBracket":false'],
    ['产品信息', 'back', fill('请输入内容，限制在500字内', '请尽快'), '"produceRemark":"请尽快"'],
    ['模型信息', 'park', photograph, '"photoName":"other"'],
    ['患者信息', 'header', call, '"doctorMobile":"13800001234"'],
  ],
}

/** What a step shows and what is chosen there, but for its photos. */
const look = (page: Page) =>
  page
    .locator('.page-layer main')
    .last()
    .locator('input, textarea, button')
    .evaluateAll((controls) =>
      controls
        .filter((one) => !one.closest('.tile'))
        .map((one) => [one.textContent?.trim(), (one as HTMLInputElement).value, one.className].join(' ')),
    )

test.beforeEach(({ backend }) => backend.as('13800000002'))

for (const [type, rows] of Object.entries(changes)) {
  const orderType = Number(type) as OrderType
  test(`a draft keeps what is changed in it, by one person who is asked nothing: ${PRODUCTS[orderType].name}`, async ({
    page,
    backend,
  }) => {
    const { orders, patients } = backend.state
    const sample = orders.find(
      ({ clinicId, info, stages, ...one }) =>
        one.orderType === orderType && clinicId === 'c4' && stages[0].images && !info.fullCycle,
    )!
    const order: Order = newOrder(backend, 'c3', orderType)
    move(latest(backend, order), STATUS.incomplete)
    const { patientId } = patients.find(({ name }) => name === '测试患者丙')!
    Object.assign(order.info, structuredClone(sample.info), { patientId })
    const { diagnosis, images } = structuredClone(sample.stages[0])
    Object.assign(order.stages[0], { diagnosis, images })

    async function show(name: string) {
      await step(page, name).click()
      await expect(step(page, name).locator('..')).toHaveAttribute('aria-current', 'step')
      await expect(page.getByRole('main').last().locator('button, input').first()).toBeVisible()
    }
    async function open(name: string) {
      await page.goto(DRAFTS)
      await page.reload()
      await press(page, '编辑')
      await show(name)
    }
    const records = () => JSON.stringify([order.info, order.stages[0]])

    await open(rows[0][0])
    for (const [name, way, change, kept] of rows) {
      await show(name)
      expect(records()).not.toMatch(kept)
      await change(page)
      // A busy machine takes a moment to read a photo.
      await expect(page.getByText('处理中...')).toHaveCount(0)
      const changed = await look(page)
      if (way !== 'back') {
        await loseAnswer(page, /save$/)
        await leave[way](page)
        await tell(page, '网络请求失败，请先检测网络！')
      }
      await leave[way](page)
      if (way === 'park' || way === 'back') await expect(page).toHaveURL(/stagingbox/)
      else await expect(step(page, name).locator('..')).not.toHaveAttribute('aria-current', 'step')
      expect(records(), `${name}: ${way}`).toMatch(kept)
      await open(name)
      await expect.poll(() => look(page), `${name}: ${way}`).toEqual(changed)
    }
  })
}
