import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PAY } from '@/domain/pay/payTypes'
import { PRODUCT } from '@/domain/products'
import type { Backend } from '../../backend/area'
import { placeTreatment } from '../../backend/areas/fullCycle'
import { latest, statusOf } from '../../backend/core/orders'
import { pay } from '../../backend/core/payments'
import { beginFullCycle } from '../../backend/core/treatments'
import { sendCase } from '../../backend/samples/aligners'
import { sampleExpander } from '../../backend/samples/appliance'
import { expect, stillPage, test } from './fixture'
import { caseOf, loseLine, press, shown } from './page'
import { pickPhotos } from './pickPhotos'

const AGAIN = '上次已提交成功，本次未重复提交'

test.beforeEach(async ({ page, backend }) => {
  // It goes on: where time stands still, a tap reaches one listener only.
  await page.clock.install({ time: '2026-05-06T10:30:00+08:00' })
  backend.reset('2026-05-06 10:30:00')
  // None is taken off the sums.
  backend.state.clinicCoupons = []
  await backend.as('13800000004')
})

const sent = (backend: Backend, path: string) =>
  backend.requests.filter((one) => one.path === `/tayuline-api${path}`).map(({ body }) => body)

async function uploadModels(page: Page) {
  await page.getByText('本地上传').click()
  const upload = page.frameLocator('iframe').getByRole('button', { name: '上传上下颌模型' })
  await upload.waitFor()
  await stillPage(page)
  await upload.click()
}

/** The laboratory tells more about a plan than the local one knows. */
const tell = (page: Page, path: RegExp, more: unknown) =>
  page.route(path, async (route) => {
    const response = await route.fetch()
    const answer = await response.json()
    const data = typeof more === 'object' ? { ...answer.data, ...more } : more
    await route.fulfill({ response, json: { ...answer, data } })
  })

const placeAt = (page: Page, { orderId, stages }: ReturnType<typeof caseOf>, query: object = { fullPay: 1 }) =>
  page.goto(
    `/#/order/invisiblePages/create/placeProduction?${new URLSearchParams({ orderId, stageId: String(stages[0].id), ...query })}`,
  )

const FIRST_BATCHES = [
  { name: 'is chosen by who has paid', query: { fullPay: '1' }, steps: '第0步至第', end: 20, remindDate: '2027-03-02' },
  {
    name: 'is proposed though the laboratory refuses to tell of others',
    query: { fullPay: '1' },
    refused: /unPaidProd|maxActiveStep/,
    steps: '第0步至第',
    end: 20,
    remindDate: '2027-03-02',
  },
  {
    name: 'has five steps after a first instalment',
    query: { fullPay: '0' },
    steps: '第0步至第5步',
    end: 5,
    remindDate: '2026-07-20',
  },
  {
    name: 'is the whole of a short plan',
    query: { fullPay: '0' },
    plan: { totalStep: 3 },
    steps: '第0步至第3步',
    end: 3,
  },
  {
    name: 'has all active steps of a plan that is made in one go',
    query: { fullPay: '1' },
    plan: { produceWay: 1 },
    lastActive: 28,
    steps: '第0步至第28步',
    end: 28,
    remindDate: '2027-06-30',
  },
]

for (const { name, query, plan = {}, lastActive, refused, steps, end, remindDate } of FIRST_BATCHES) {
  test(`the first batch ${name}`, async ({ page, backend }) => {
    await tell(page, /stealth-place-order\/findInfo/, { ...plan, isOpenMebrane: false })
    if (lastActive) await tell(page, /maxActiveStep/, lastActive)
    if (refused) backend.switches.refuse(refused)
    await placeAt(page, caseOf(backend, '示例患者丙'), query)
    await expect(page.getByText(steps)).toBeVisible()
    await expect(page.getByRole('textbox', { name: '数量' })).toHaveCount(steps.endsWith('步') ? 0 : 1)
    await expect(page.getByText('后续步数下单提醒：')).toHaveCount(remindDate ? 1 : 0)
    await press(page, '提交生产单')
    await expect(page.getByText('生产下单成功')).toBeVisible()
    expect(sent(backend, '/stealth-place-order/placeOrder')).toMatchObject([
      { begin: 0, end, remark: '', mebraneType: null, isCloseMebraneTip: null, ...(remindDate && { remindDate }) },
    ])
  })
}

test('the new membrane is told of once and goes with the order, which arrives once', async ({ page, backend }) => {
  const order = caseOf(backend, '示例患者丙')
  await placeAt(page, order)
  const news = page.getByRole('dialog', { name: '矫治器材料升级' })
  await news.getByRole('button', { name: /^升级/ }).click()
  await expect(news).toBeHidden()
  await expect(page.getByRole('radio', { name: '三层复合膜片' })).toBeChecked()
  await page.getByRole('radio', { name: '单层膜片' }).click()

  await page.getByRole('textbox', { name: '数量' }).fill('30')
  await page.reload()
  await press(page, '关闭')
  await expect(page.getByRole('textbox', { name: '数量' })).toHaveValue('30')
  // The address book is thrown away, and the reminder on the home tab leads here again.
  const address = page.url()
  await page.locator('button.card').first().click()
  await expect(page).toHaveURL(/selectaddress/)
  await page.reload()
  await press(page, '返回')
  await expect(page).toHaveURL(/home/)
  await page.goto(`${address}&type=homepage`)
  await press(page, '关闭')
  await expect(page.getByRole('textbox', { name: '数量' })).toHaveValue('30')
  await expect(page.getByRole('radio', { name: '单层膜片' })).toBeChecked()

  await loseLine(page, /stealth-place-order\/placeOrder/)
  await press(page, '提交生产单')
  await expect(page.getByText('网络请求失败，请先检测网络！')).toBeVisible()
  await page.context().setOffline(false)
  await press(page, '提交生产单')
  await expect(page.getByText(AGAIN)).toBeVisible()
  expect(sent(backend, '/stealth-place-order/placeOrder')).toMatchObject([
    { begin: 0, end: 30, mebraneType: 1, isCloseMebraneTip: true },
  ])
  await expect(page).not.toHaveURL(/placeProduction/)
  await placeAt(page, order)
  await expect(page.getByText('已生产步数：')).toBeVisible()
  await expect(news).toBeHidden()
})

test('steps that were changed after a lost answer are not told as ordered', async ({ page, backend }) => {
  const order = caseOf(backend, '示例患者丙')
  await placeAt(page, order)
  await press(page, '关闭')
  await loseLine(page, /stealth-place-order\/placeOrder/)
  await press(page, '提交生产单')
  await expect(page.getByText('网络请求失败，请先检测网络！')).toBeVisible()
  await page.context().setOffline(false)
  await page.getByRole('textbox', { name: '数量' }).fill('25')
  await press(page, '提交生产单')
  await expect(page.getByText('上次已提交成功，本次内容有变化，是否再次提交？')).toBeVisible()
  await press(page, '不提交')
  await expect(page).not.toHaveURL(/placeProduction/)
  expect(sent(backend, '/stealth-place-order/placeOrder')).toMatchObject([{ end: 20 }])
})

test('a step that is corrected as its field is left is seen before it is ordered', async ({ page, backend }) => {
  await placeAt(page, caseOf(backend, '示例患者丙'))
  await press(page, '关闭')
  const end = page.getByRole('textbox', { name: '数量' })
  await end.fill('2')
  await press(page, '提交生产单')
  await expect(page.getByText('步数须在5至40之间')).toBeVisible()
  await expect(end).toHaveValue('5')
  expect(sent(backend, '/stealth-place-order/placeOrder')).toEqual([])
  await press(page, '提交生产单')
  await expect(page.getByText('生产下单成功')).toBeVisible()
  expect(sent(backend, '/stealth-place-order/placeOrder')).toMatchObject([{ end: 5 }])
})

test('nothing can be ordered of a finished plan, or before there is one', async ({ page, backend }) => {
  const order = caseOf(backend, '示例患者己')
  const texts = ['当前方案矫治步数已生产完成', '当前阶段方案暂未确认']
  for (const [index, text] of texts.entries()) {
    await placeAt(page, order, { stageId: order.stages[index].id })
    await expect(page.getByText(text)).toBeVisible()
    await expect(page.getByRole('button', { name: '提交生产单' })).toHaveCount(0)
  }
  await page.goto(`/#/order/invisiblePages/detail/detail?orderId=${order.orderId}&type=home`)
  await page.getByRole('button', { name: '生产下单', exact: true }).first().click()
  await expect(page.getByRole('status')).toHaveText(texts[1])
  await expect(page).toHaveURL(/detail\/detail/)
})

test('who does not wait for the answer finds the order in the case all the same', async ({ page, backend }) => {
  const { orderId } = caseOf(backend, '示例患者丙')
  await page.goto(`/#/order/invisiblePages/detail/detail?orderId=${orderId}&type=home`)
  await page.getByRole('button', { name: '生产下单', exact: true }).first().click()
  await press(page, '关闭')
  const answer = backend.switches.hang(/stealth-place-order\/placeOrder/)
  await press(page, '提交生产单')
  await page.goBack()
  await expect(page.locator('.status')).toHaveText('已付款')
  answer()
  await expect(page.locator('.status')).toHaveText('生产中')
})

test('aligners beyond the limit of their series are paid for, or the series is left', async ({ page, backend }) => {
  const order = caseOf(backend, '示例患者丙')
  order.info.brandSerie = 'TEEN版'
  await placeAt(page, order)
  const end = page.getByRole('textbox', { name: '数量' })
  await end.fill('35')
  await expect(page.getByText('矫治器单价：￥80.50，数量：10个，小计：￥805.00')).toBeVisible()
  await expect(page.getByRole('button', { name: '提交生产单' })).toHaveCount(0)
  await press(page, '继续下单')
  await expect(page).toHaveURL(/confirmOrder\/index\?orderType=invisibleExceedLimitStep/)
  await expect(page.locator('.footer').last()).toContainText('￥805.00')

  // The unpaid steps are proposed again.
  await placeAt(page, order)
  await expect(end).toHaveValue('35')
  await press(page, '系列升级')
  await expect(page.getByText('可升级系列（原系列：TEEN版）')).toBeVisible()
  order.info.brandSerie = '极光版'
  await page.goBack()
  await press(page, '关闭')
  await press(page, '提交生产单')
  await expect(page.getByText('生产下单成功')).toBeVisible()
  expect(backend.state.sheets.filter(({ orderId, paid }) => orderId === order.orderId && !paid)).toEqual([])
})

test('extra pieces are ordered once, however often their payment is begun', async ({ page, backend }) => {
  const order = caseOf(backend, '示例患者丁')
  const query = { orderId: order.orderId, stageId: String(order.stages[0].id), series: '极光版' }
  await page.goto(`/#/order/invisiblePages/create/attachProduction?${new URLSearchParams(query)}`)
  await expect(page.getByText('上颌：20步；下颌：20步')).toBeVisible()
  await press(page, '提交生产单')
  await expect(page.getByText('附加生产至少选择一项下单')).toBeVisible()

  const field = (name: string) => page.getByRole('textbox', { name, exact: true })
  await field('矫治器-A/软膜上颌起始步数').click()
  await page.keyboard.type('12')
  await field('矫治器-A/软膜上颌结束步数').click()
  await page.keyboard.type('15')
  await field('保持器下颌步数').click()
  await expect(field('矫治器-A/软膜上颌结束步数')).toHaveValue('15')
  await field('矫治器-A/软膜上颌结束步数').click()
  await page.keyboard.type('7')
  await expect(field('矫治器-A/软膜上颌结束步数')).toHaveValue('7')
  await field('矫治器-A/软膜上颌结束步数').fill('99')
  await field('保持器下颌步数').fill('30')
  await press(page, '提交生产单')
  await expect(page.getByText('步数须在0至20之间')).toBeVisible()
  await expect(field('保持器下颌步数')).toHaveValue('20')
  await expect(field('矫治器-A/软膜上颌结束步数')).toHaveValue('20')
  await expect(page.getByRole('checkbox', { name: '上颌不生产' }).first()).not.toBeChecked()
  await page.getByPlaceholder('请输入生产留言备注（限制200字）').fill('患者遗失')

  await loseLine(page, /stealth-place-order\/attachPlace/)
  await press(page, '提交生产单')
  await expect(page.getByText('网络请求失败，请先检测网络！')).toBeVisible()
  await page.context().setOffline(false)
  await page.reload()
  const placed = () => backend.state.batches.filter(({ orderId, type }) => orderId === order.orderId && type === 2)
  for (let time = 0; time < 2; time++) {
    await press(page, '提交生产单')
    await expect(page).toHaveURL(/confirmOrder\/index\?orderType=additionalProduction/)
    // Of nine aligners one is free, and so is the retainer.
    await expect(page.locator('.footer').last()).toContainText('￥644.00')
    await page.goBack()
    expect(placed()).toMatchObject([{ status: 0, remark: '患者遗失' }])
  }

  // What has been paid can be ordered again.
  const { sheets } = backend.state
  pay(
    backend,
    sheets.find(({ produceId }) => produceId === placed()[0].id)!,
    { payType: PAY.balance },
  )
  await press(page, '提交生产单')
  await expect(page).toHaveURL(/confirmOrder/)
  expect(placed()).toHaveLength(2)
  await page.goBack()

  // Beside what still waits for its payment, others are ordered only on purpose.
  await page.getByRole('checkbox', { name: '下颌不生产' }).nth(2).click()
  await press(page, '提交生产单')
  await expect(page.getByText('已有待付款的附加生产，是否继续提交？')).toBeVisible()
  await press(page, '确定')
  await expect(page).toHaveURL(/confirmOrder/)
  expect(placed()).toHaveLength(3)
  expect(placed()[2].content).toMatchObject({ activeAUp: { stepStart: 12, stepEnd: 20 }, retainerDown: '' })

  // Also where the form was left meanwhile.
  await press(page, '返回')
  await shown(page).getByRole('button', { name: '附加生产' }).first().click()
  await field('保持器下颌步数').fill('20')
  await press(page, '提交生产单')
  await expect(page.getByText('已有待付款的附加生产，是否继续提交？')).toBeVisible()

  // Nobody needs to know of them to order.
  await press(page, '取消')
  backend.switches.refuse(/list-pay-info/)
  await press(page, '提交生产单')
  await expect(page).toHaveURL(/confirmOrder/)
})

test('a case that combines treatments orders an appliance with its data, then products for children', async ({
  page,
  backend,
}) => {
  const { order } = sendCase(backend, 'c4', '示例患者亥', '13900000099')
  order.info.brandSerie = '全周期版'
  beginFullCycle(latest(backend, order))
  const branch = backend.state.addresses.find(({ clinicId, isMain }) => clinicId === 'c4' && !isMain)!
  const open = () => page.goto(`/#/order/invisiblePages/detail/cycle/placeOrder?orderId=${order.orderId}`)
  const refused = async (text: string) => {
    await press(page, '提交')
    await expect(page.getByText(text)).toBeVisible()
  }
  await open()
  await refused('请选择治疗倾向')
  await page.getByRole('radio', { name: '活动矫治器' }).click()
  await refused('请选择矫治器产品')
  await page.getByText('设计方式：').first().click()
  await refused('请选择扩弓器产品胶托颜色')
  await page.getByText('请选择胶托颜色').first().click()
  await page.getByRole('radio', { name: '天蓝色' }).click()
  await press(page, '确认')
  await pickPhotos(page, ['faceSmile'])
  await expect(page.locator('[data-photo^=imagePool_]')).toHaveCount(1)

  // A courier fetches the models at one address; the appliance is sent to the other.
  await page.getByText('硅橡胶印模/石膏模型').click()
  await page.getByText('请选择取件地址').click()
  await expect(page.getByRole('heading', { name: '邮寄地址' })).toBeVisible()
  await page.getByRole('button', { name: '机构地址' }).click()
  await page.getByRole('button', { name: '示例路4号' }).first().click()
  await page.getByRole('button', { name: '个人地址' }).click()
  await expect(page.getByRole('button', { name: '路' })).toContainText(['示例路14号前台', '示例路4号'])

  // A look at another treatment, and the page on which models are uploaded, change nothing.
  await page.getByRole('radio', { name: '儿童早矫' }).click()
  await page.getByRole('radio', { name: '活动矫治器' }).click()
  await uploadModels(page)
  await press(page, '提交')
  await expect(page).toHaveURL(/detail\/detail\?orderId/)
  const [sentOrder] = sent(backend, '/stealth-order/placeOrder')
  expect(sentOrder).toMatchObject({
    ...{ orderType: PRODUCT.appliance, surplus: 1, programReview: 1, hasImage: null, produceAddressId: branch.id },
    applianceProduct: [{ name: '扩弓器', rubberTrayColor: { name: '天蓝色' } }],
    imageInfoList: [{ photoName: 'imagePool' }],
    modelLists: [{ photoName: 'fileMaxilla' }, { photoName: 'fileMandible' }],
  })

  await open()
  await expect(page.getByRole('radio', { name: '活动矫治器' })).toBeDisabled()
  await page.getByRole('radio', { name: '儿童早矫' }).click()
  const products = page.getByRole('checkbox', { name: '硅胶产品' })
  await products.nth(0).click()
  await products.nth(1).click()
  await products.nth(2).click()
  await expect(page.getByText('不可超出剩余可制作数量')).toBeVisible()
  await products.nth(1).click()
  await loseLine(page, /stealth-order\/placeOrder/)
  await refused('网络请求失败，请先检测网络！')
  await page.context().setOffline(false)
  await page.reload()
  await press(page, '提交')
  await expect(page).toHaveURL(/detail\/detail\?orderId/)
  expect(order.stages.slice(1).map(({ orderType }) => orderType)).toEqual([7, 8])

  // The products for children have no tab; what can be done with them stands under none of the others.
  await expect(page.getByRole('tab', { name: '活动矫治器' })).toHaveAttribute('aria-selected', 'false')
})

test('refused models of an appliance are sent again', async ({ page, backend }) => {
  const { order } = sendCase(backend, 'c4', '示例患者亥', '13900000099')
  order.info.brandSerie = '全周期版'
  const at = latest(backend, order)
  beginFullCycle(at)
  placeTreatment(at, { orderType: PRODUCT.appliance, applianceProduct: [sampleExpander()], programReview: 1 })
  backend.lab.step(order.orderId, '不通过')
  const { id } = order.stages.at(-1)!
  await page.goto(`/#/create/invisiblePages/cycleModelQcComplete/index?orderId=${order.orderId}&stageId=${id}`)
  await press(page, '提 交')
  await expect(page.getByText('请至少选择一种模型类型')).toBeVisible()
  const bring = backend.switches.hang(/order\/temp-g/)
  await uploadModels(page)
  await expect(page.getByRole('checkbox', { name: '本地上传' })).toBeChecked()
  await page.getByRole('button', { name: '返回' }).first().click()
  await press(page, '提交')
  bring()
  await expect(page).toHaveURL(/detail\/detail\?orderId/)
  expect(sent(backend, '/stealth-order/submitImageInfo')).toMatchObject([
    {
      postModel: false,
      stageId: String(id),
      imageInfoList: [{ photoName: 'fileMaxilla' }, { photoName: 'fileMandible' }],
    },
  ])
  expect(statusOf(order)).toBe(STATUS.submitted)
  backend.lab.step(order.orderId, '不通过')
  expect(order.stages.at(-1)!.events.at(-1)!.remark.dataType).toBe('模型')
})
