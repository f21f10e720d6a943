import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { newToken } from '../../backend/core/accounts'
import { latest, move, newOrder } from '../../backend/core/orders'
import { decide } from '../../backend/core/plans'
import { newSheet } from '../../backend/core/sheets'
import type { ImageRecord } from '../../src/domain/records/image'
import { ask } from '../unit/backend/ask'
import { expect, test } from './fixture'

test.beforeEach(({ backend }) => backend.as('13800000002'))

const json = JSON.stringify

const crown = {
  ...{ position: '13-12-11', texture: '臻瓷', textureType: '氧化锆全瓷冠', count: 3, price: 205 },
  ...{ color: { 13: 'V29-2M1', 12: 'V29-2M1', 11: 'V29-2M1' }, implantAddPrice: 100 },
}
const implant = {
  ...{ position: '12', implantSystem: '示例种植系统', hasAnalog: true, analog: true, analogPrice: 260, price: 260 },
  ...{ retention: '螺丝固位', adapterInfo: { adapterSeries: '标准', alternatFactory: '示例厂' } },
}
const denture = {
  implants: [implant],
  dentures: [crown, { ...crown, position: '21', count: 1, price: 80, tryIn: true }],
  postCore: [{ position: '21', texture: '玻璃纤维', textureType: '纤维桩核', count: 1, price: 180 }],
  ...{ subsDeposit: 100, markUp: { markUpNum: 2, percentage: 10 } },
}

const expander = {
  ...{ name: '扩弓器', price: 200, dentalJaw: 0, designMethod: 1, rubberTrayColor: { name: '天蓝色' }, accessory: 2 },
  accessoryList: [
    { name: '弹簧', price: 30, num: 2 },
    { name: '唇弓', price: 15.5, num: 1 },
  ],
}

const support = { type: '支架', specification: '钴铬合金', model: '标准', price: 500 }
const artificialTooth = { brand: '示例树脂牙', type: '树脂牙', price: 20 }
const upper = {
  ...{ missingWithRepair: [14, 15], abutmentTooth: [13], missingColor: { 14: 'B1', 15: 'A2' } },
  ...{ snapringDesign: { 13: { type: 5, snapPrice: 60 } }, material: { support, artificialTooth } },
}

interface Ordered {
  orderType: number
  kind: string
  brandSerie: string
  images?: ImageRecord | object
  diagnosis?: object
  /** What the page tells of it, and what is due for all of it, without the parcel. */
  shown: string[]
  total: string
}

/** Each product as its wizard saves it. */
const orders: Ordered[] = [
  {
    ...{ orderType: PRODUCT.denture, kind: 'dentureTeeth', brandSerie: '经典版' },
    images: { produceRequirement: json(denture), postSubs: false },
    shown: ['种植系统牙位：12', '厂家：示例厂', '纤维桩核', '11：2M1', '材料费用：￥788.00', '总价：￥80.00'],
    total: '￥1308.00',
  },
  {
    ...{ orderType: PRODUCT.sportsBraces, kind: 'sportsBraces', brandSerie: '专业系列' },
    images: { produceRequirement: json([{ price: 320, number: 2 }, { price: 380 }]) },
    shown: ['棠岳运动®专业系列', '总价：￥640.00'],
    total: '￥640.00',
  },
  {
    ...{ orderType: PRODUCT.whiteBraces, kind: 'whiteBraces', brandSerie: '居家系列' },
    images: { produceRequirement: json([{ price: 160, number: { upSteps: 1, downSteps: 1 } }]) },
    shown: ['品牌系列：棠岳美白®居家系列', '总价：￥320.00'],
    total: '￥320.00',
  },
  {
    ...{ orderType: PRODUCT.retainer, kind: 'retainer', brandSerie: '透明保持器' },
    images: { produceRequirement: '均包裹牙龈2mm;0.75mm', produceInfo: { upSteps: 2, downSteps: 1 } },
    shown: ['生产数量：上颌：2个下颌：1个', '总价：￥450.00'],
    total: '￥450.00',
  },
  {
    ...{ orderType: PRODUCT.appliance, kind: 'removeAppliance', brandSerie: '标准' },
    diagnosis: { applianceProduct: [expander, { ...expander, accessory: 1, accessoryList: [] }] },
    shown: ['总价：￥275.50', '胶托颜色 天蓝色', '配件小计：￥75.50', '总价：￥200.00', '允许技师按需要添加'],
    total: '￥475.50',
  },
  {
    ...{ orderType: PRODUCT.removable, kind: 'removeDenture', brandSerie: '标准' },
    images: { orderProperty: 1, upRestoreDesignGroup: [upper], modelChecked: [8] },
    shown: ['上颌修复体1', '支架-钴铬合金-标准*1', '牙色*1', '隐形卡环*1', '小计：￥615.00', '个性化托盘￥40.00'],
    total: '￥685.00',
  },
]

const open = (page: Page, query: Record<string, string>) =>
  page.goto(`/#/components/confirmOrder/index?${new URLSearchParams(query)}`)

for (const { orderType, kind, brandSerie, images, diagnosis, shown, total } of orders) {
  test(`${kind}: what it is made of, and costs`, async ({ page, backend }) => {
    const token = newToken(backend, 'u2', 'c3')
    const post = async (path: string, body: object = {}) =>
      (await ask(backend, `POST /tayuline-api/${path}`, { token, body })).data
    const brandId = backend.state.brands[orderType][0].id
    const { orderId } = await post('order/save', { orderType, brandId, brandSerie })
    if (images) await post('image/image/save', { orderId, ...images })
    if (diagnosis) await post('stealth-order/diagnosis/save', { orderId, ...diagnosis })
    await post(`order/submit/${orderId}`)

    await open(page, { orderType: kind, orderId })
    await expect(page.locator('.card', { hasText: '价格明细' })).toContainText(`总价${total}`)
    const folded = page.getByRole('button', { name: '展开' })
    while (await folded.count()) await folded.first().click()
    for (const text of shown) await expect(page.locator('main')).toContainText(text)
  })
}

test("a child's plan and what is charged later say what they are for", async ({ page, backend }) => {
  const order = newOrder(backend, 'c3', PRODUCT.child, 'u2')
  order.info = { orderType: PRODUCT.child, brandId: backend.state.brands[8][0].id }
  const at = latest(backend, order)
  const { orderId, clinicId } = order
  move(at, STATUS.submitted)
  for (const label of ['通过', '待设计', '设计中', '送审']) backend.lab.step(orderId, label)
  const { id: planId } = backend.state.plans.at(-1)!
  decide(backend, planId, true)
  backend.lab.step(orderId, '提供方案')
  await open(page, { orderType: 'childCorrect', orderId, programId: String(planId) })
  await expect(page.locator('.card', { hasText: '棠岳早矫' })).toContainText('总价：￥2800.00')

  const lines = [{ id: 901, name: '扩弓器', accessoryList: [{ name: '弹簧', num: 3, price: 12.5 }] }]
  const sheet = { kind: 9, orderId, clinicId, stageId: at.stage.id, price: 3750, remark: '加装弹簧', lines } as const
  order.orderType = at.stage.orderType = 7
  const { payInfoId } = newSheet(backend, { ...sheet, lines: [...lines] })
  await open(page, { orderType: 'priceDifference', type: '7', orderId, payInfoId: String(payInfoId) })
  const card = page.locator('.card', { hasText: '差价说明：加装弹簧' })
  await expect(card).toContainText('总价：￥37.50')
  await expect(card.getByRole('row').last()).toHaveText(/扩弓器\s*弹簧 x3\s*￥37.50$/)
})
