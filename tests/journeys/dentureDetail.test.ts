import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import type { DentureBrand, ProductSetting } from '@/domain/records/brand'
import type { DentureRequirement } from '@/domain/records/requirement'
import type { Backend } from '../../backend/area'
import { latest, move, newOrder } from '../../backend/core/orders'
import { sampleBridge } from '../../backend/samples/denture'
import { expect, test } from './fixture'
import { button, sent, tell, tooth } from './page'

const WIZARD = '/#/create/dentureTeeth/create'

const crown = (texture: string, products: string, price: number, more: Partial<ProductSetting> = {}) => ({
  ...{ series: '经典版', texture, products, price, enable: true, enableType: [1] },
  ...more,
})

const own: DentureBrand = {
  ...{ id: 1, brandName: '棠岳', series: ['经典版'] },
  settings: [
    crown('甲', '氧化锆全瓷冠', 205, { enableType: [1, 2], implantAddPrice: 80, hasPorcelain: true }),
    crown('乙', '瓷贴面', 300),
    crown('魅影', '全瓷冠', 400),
    crown('瓷倍健', '全瓷冠', 450),
  ],
  implant: [
    { type: 'Q', system: 'Q1', price: 400, hasAnalog: true, enable: true, series: [] },
    { type: 'R', system: 'R1', enable: true, series: [] },
  ],
  brandRights: { markUp: { markUpNum: 2, percentage: 10 } },
}
const partner: DentureBrand = {
  ...{ id: 2, brandName: 'vazu', series: ['V1'] },
  settings: [crown('丁', '全瓷冠', 500, { series: 'V1' })],
}

const product = (page: Page, name: string) => page.getByRole('radio', { name })

/** Opens a line of the last row on the page under test. */
async function edit(page: Page, name: string) {
  const line = page.getByRole('button', { name: new RegExp(`^${name}`) })
  await line.last().click()
  await expect(page.getByRole('heading', { name })).toBeVisible()
}

/** Opens a case whose rows were saved like this. */
async function openCase(page: Page, backend: Backend, rows: Partial<DentureRequirement>) {
  const order = newOrder(backend, 'c3', PRODUCT.denture)
  move(latest(backend, order), STATUS.incomplete)
  Object.assign(order.info, { orderType: PRODUCT.denture, brandId: 1, brandSerie: '经典版' })
  order.stages[0].images = { produceRequirement: JSON.stringify({ ...sampleBridge(), dentures: [], ...rows }) }
  await page.goto(`${WIZARD}?orderId=${order.orderId}`)
}

/** The rows as they are saved now. */
async function saved(page: Page, backend: Backend): Promise<DentureRequirement> {
  await button(page, '暂 存').click()
  await tell(page, '暂存成功')
  const record = sent(backend, '/image/image/save').at(-1) as { produceRequirement: string }
  return JSON.parse(record.produceRequirement)
}

test.beforeEach(async ({ backend }) => {
  backend.state.brands[2] = [own, partner]
  await backend.as('13800000002')
})

test('a product is chosen for a bridge by its price, and for all crowns when the series changes', async ({
  page,
  backend,
}) => {
  // Without a row there is nothing to edit.
  await page.goto('/#/create/dentureTeeth/teethDetail')
  await expect(page).toHaveURL(/pages\/create\/create/)

  await page.goto(WIZARD)
  await tooth(page, 21).click()
  await edit(page, '产品型号')
  await product(page, '甲').click()
  await button(page, '确认当前牙位').click()
  for (const number of [14, 13, 12]) await tooth(page, number).click()
  for (const number of [14, 13]) await tooth(page, number, 'isConjoined').click()
  await edit(page, '产品型号')
  await expect(product(page, '甲')).toHaveText(/￥205\.00\s*￥226\.00$/)
  await expect(product(page, '丁')).toHaveText(/￥500\.00\s*-$/)

  await button(page, '确认当前牙位').click()
  await expect(page.getByRole('status')).toHaveText('请选择产品型号')
  await product(page, '魅影').click()
  await button(page, '确认当前牙位').click()
  await expect(page.getByText('建议优选硬度更高的产品')).toBeVisible()
  await button(page, '重新选择').click()
  await expect(page.getByRole('radio', { checked: true })).toHaveCount(0)

  await page.getByRole('searchbox').fill('丁')
  await expect(page.getByRole('radio')).toHaveCount(1)
  await product(page, '丁').click()
  await button(page, '确认当前牙位').click()
  await expect(page.getByText('不能同时选择【棠岳琅】与【V1】，继续选择将清空其他牙位产品')).toBeVisible()
  await button(page, '关闭').click()
  await button(page, '同步所有牙位').click()
  await expect(page.getByText('是否将【V1】同步至适用牙位。')).toBeVisible()
  await button(page, '确认同步').click()

  const ordered = { texture: '丁', textureType: '全瓷冠', price: 500, implantAddPrice: 0 }
  expect((await saved(page, backend)).dentures).toMatchObject([
    { position: '21', ...ordered },
    { position: '14-13-12', ...ordered },
  ])
  expect(sent(backend, '/order/save')).toMatchObject([{ brandId: partner.id }])
})

test('shades stand from neck to edge, change places when they are dragged, and go to all teeth of a bridge', async ({
  page,
  backend,
}) => {
  const [bridge] = sampleBridge().dentures
  await openCase(page, backend, { dentures: [{ ...bridge, color: { 12: 'V29-1M1' } }], colorimetric: ['a.jpg'] })
  await edit(page, '牙色')
  await button(page, '2M2').click()
  await button(page, '3M2').click()
  await button(page, '确认当前牙位').click()
  await expect(page.getByRole('status')).toHaveText('11号牙位颜色未选择')

  const neck = page.getByRole('button', { name: '13', exact: true }).getByText('3M2')
  const { x, y, height } = (await neck.boundingBox())!
  await page.mouse.move(x + 5, y + 5)
  await page.mouse.down()
  await expect(neck).toHaveCount(2)
  await page.mouse.move(x + 5, y + height * 1.5)
  await page.mouse.up()

  await button(page, '同步连冠牙位').click()
  await expect(page.getByText('确认同步连冠牙位？')).toBeVisible()
  await button(page, '确定').click()
  const shade = 'V29-2M2/3M2'
  expect(await saved(page, backend)).toMatchObject({
    dentures: [{ color: { 11: shade, 12: shade, 13: shade } }],
    colorimetric: ['a.jpg'],
  })
})

test('an implant that the laboratory does not know is typed, and another becomes the common one', async ({
  page,
  backend,
}) => {
  const [bridge] = sampleBridge().dentures
  const implant = {
    ...{ position: '12', count: 1, activeTab: '1', implantType: 'Q', implantSystem: 'Q1' },
    ...{ hasAnalog: true, analog: true, analogPrice: 300, price: 300, grindCost: 0 },
    ...{ retention: '', edge: '', adapterInfo: {} },
  }
  await openCase(page, backend, { dentures: [{ ...bridge, position: '14-13-12' }], implants: [implant] })
  await edit(page, '产品型号')
  await expect(product(page, '甲')).toHaveText(/￥285\.00\s*￥314\.00\s*￥205\.00\s*￥226\.00$/)
  await button(page, '返回').click()

  await edit(page, '植体品牌')
  // Its price has changed since.
  await expect(page.getByRole('radio', { checked: true })).toHaveText('常规')

  await button(page, '设置常用产品').click()
  await button(page, '确认常用产品').click()
  await expect(page.getByRole('status')).toHaveText('请选择产品型号')
  const panel = page.getByRole('dialog', { name: '设置常用产品' })
  await panel.getByText('R1(R)').click()
  await button(page, '确认常用产品').click()
  await expect(panel).toBeHidden()
  await expect(page.getByRole('radio', { name: '常用' })).toHaveText(/R1/)
  const added = backend.requests.find(({ path }) => path.endsWith('/brand-product/common/add'))
  expect(added?.body).toEqual({ type: 2, series: '经典版', brandId: 1, productName: 'R1;R' })

  await page.getByRole('radio', { name: '其他' }).click()
  await button(page, '确认当前牙位').click()
  await expect(page.getByRole('status')).toHaveText('请选择种植系统')
  await page.getByPlaceholder('请输入植体品牌').fill('ABC')
  await button(page, '确认当前牙位').click()
  const [typed] = (await saved(page, backend)).implants
  expect(typed).toMatchObject({ implantType: '其他', implantSystem: 'ABC', hasAnalog: false, price: null })
  expect(typed).not.toHaveProperty('analogPrice')
})
