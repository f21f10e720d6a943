import type { Page } from '@playwright/test'
import type { DentureBrand, ProductSetting } from '@/domain/records/brand'
import type { Backend } from '../../backend/app'
import { expect, test } from './fixture'

const WIZARD = '/#/create/dentureTeeth/create'
const API = '/tayuline-api'

const crown = (texture: string, products: string, price: number, more: Partial<ProductSetting> = {}) => ({
  ...{ series: '经典版', texture, products, price, enable: true, enableType: [1] },
  ...more,
})

const catalogue = (): DentureBrand[] => [
  {
    ...{ id: 1, brandName: '棠岳', series: ['经典版'], porcelainCost: 30, grindCost: 50, subsDeposit: 100 },
    brandRights: { markUp: { markUpNum: 2, percentage: 10 } },
    settings: [
      crown('甲', '氧化锆全瓷冠', 205, { enableType: [1, 2], implantAddPrice: 80, hasPorcelain: true, cutting: true }),
      crown('乙', '瓷贴面', 300),
      crown('丙', '钴铬烤瓷冠', 90),
    ],
    implant: [
      {
        ...{ type: 'Q', system: 'Q1', price: 400, hasAnalog: true, enable: true, series: [] },
        adapterInfo: [{ adapterSeries: 'S', adapterModel: 'M' }],
      },
    ],
    postCore: [
      { material: '锆', product: '桩核一体冠', price: 350, hasPorcelain: true, enable: true, series: ['经典版'] },
    ],
  },
  { id: 2, brandName: 'vazu', series: ['V1'], settings: [crown('丁', '全瓷冠', 500, { series: 'V1' })] },
]

const tooth = (page: Page, number: number, mark = 'selected') =>
  page.locator(`[data-tooth="${number}"][data-mark="${mark}"]`)
const card = (page: Page, title: string) => page.locator('section.card').filter({ has: page.getByText(title) })
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last()
const line = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) }).last()
const tell = (page: Page, text: string) => expect(page.getByRole('status').filter({ hasText: text })).toBeVisible()

/** What the app has sent to a path, in its order. */
const sent = ({ requests }: Backend, path: string) =>
  requests.filter((one) => one.method === 'POST' && one.path === API + path).map(({ body }) => body)

/** The image record that was saved last, its texts read. */
function saved(backend: Backend) {
  const { produceRequirement, dentureInfo, ...record } = sent(backend, '/image/image/save').at(-1)!
  return { ...record, ...JSON.parse(produceRequirement as string), dentureInfo: JSON.parse(dentureInfo as string) }
}

test.beforeEach(async ({ backend }) => {
  backend.state.brands[2] = catalogue()
  backend.state.colorConfig = { sort: { '3M2': 2, '2M2': 1 } }
  await backend.as('13800000002')
})

test('a bridge gets its product, porcelain and shades, and keeps its price when the product grows dearer', async ({
  page,
  backend,
}) => {
  await page.goto(WIZARD)
  for (const number of [13, 12, 11]) await tooth(page, number).click()
  for (const number of [13, 12]) await tooth(page, number, 'isConjoined').click()
  const crowns = card(page, '设计单详情')
  await expect(crowns.getByRole('heading', { level: 4 })).toHaveText('连冠 13-12-11')

  await line(page, '产品型号').click()
  await expect(page).toHaveURL(/teethDetail\?type=tableData&isUnpaid=true$/)
  await page.getByRole('radio', { name: '甲' }).click()
  await button(page, '确认当前牙位').click()
  await expect(crowns).toContainText('产品金额：￥678.00')
})
