import type { Page } from '@playwright/test'
import { PRODUCT } from '@/domain/products'
import type { RemovableBrand } from '@/domain/records/brand'
import { latest, move } from '../../backend/core/orders'
import { paidOrder } from '../../backend/samples/paidOrder'
import { samplePhotos } from '../../backend/samples/photos'
import { sampleDesign } from '../../backend/samples/removable'
import { expect, stillPage, test } from './fixture'
import { button, sent, sheet, step } from './page'

const received = 25
const accepted = 47

const choose = (page: Page, name: string) => page.getByRole('radio', { name, exact: true }).last().click()

async function fillPatient(page: Page): Promise<void> {
  await page.getByText('频泰口扫', { exact: true }).last().click()
  await button(page, '下一步').click()
  await page.getByPlaceholder('请输入诊断患者姓名').fill('测试患者甲')
  await page.getByText('男', { exact: true }).last().click()
  await button(page, '下一步').click()
}

test.beforeEach(async ({ backend }) => {
  await backend.as('13800000002')
  const brand = backend.state.brands[9][0] as RemovableBrand
  const limits = { isMissMidline: true, missToothMaxNum: 14, noMissMidline: true, nomissToothMaxNum: 7 }
  brand.support = [
    { type: '支架', specification: '钴铬合金', model: '标准', price: 500, enable: true, applyLimit: limits },
    { type: '纯钛', specification: '标准', model: 'M1', price: 500, productType: 1, enable: true },
  ]
  brand.artificialTooth = [{ brand: '甲牌', type: '树脂', price: 12, series: ['标准'], enable: true }]
  brand.otherAccessory = [{ id: 21, product: '加强网', price: 15, series: ['标准'], enable: true }]
})

test('a full denture costs the same from its form to its payment', async ({ page, backend }) => {
  await page.goto('/#/createB/removeDenture/create')
  await choose(page, '全口义齿')
  await choose(page, '全颌')
  await page.getByRole('button', { name: '基托' }).first().click()
  const form = sheet(page, '选择')
  await form.getByRole('radio', { name: '纯钛-标准' }).click()
  await form.getByRole('tab', { name: '人工牙' }).click()
  await form.getByRole('radio', { name: '甲牌-树脂' }).click()
  await expect(form.locator('.total')).toContainText('668.00')
  await form.getByRole('button', { name: '减少' }).click()
  await form.getByRole('button', { name: '减少' }).click()
  await form.getByRole('tab', { name: '牙色' }).click()
  await form.getByRole('radio', { name: 'A2' }).click()
  await form.getByRole('tab', { name: '其他配件' }).click()
  await form.getByRole('button', { name: '增加' }).click()
  await form.getByRole('button', { name: '增加' }).click()
  backend.switches.delay('GET /tayuline-api/image/image/{orderId}[/{stageId}]', 1000, { times: 1 })
  await page.reload()
  await expect(form.locator('.total')).toContainText('674.00')
  await form.getByRole('button', { name: '确定' }).click()

  await button(page, '下一步').click()
  await expect(page.getByText('请完善全口义齿下颌基托信息')).toBeVisible()
  await choose(page, '上颌')
  await button(page, '下一步').click()
  await fillPatient(page)

  await expect(page.getByText('A2*12')).toBeVisible()
  await page.getByText('收费明细').click()
  await expect(sheet(page, '收费明细')).toContainText(/500\.00.*12\.00x12.*15\.00x2.*总价：￥674\.00/)
  await sheet(page, '收费明细').getByLabel('关闭').click()
  await button(page, '提 交').dblclick()
  await expect(page).toHaveURL(/confirmOrder\/index\?orderType=removeDenture/)
  const { images } = backend.state.orders.at(-1)!.stages[0]
  expect(images).toMatchObject({ orderProperty: 3, upRestoreDesignGroup: [expect.anything()] })
  expect([images!.downRestoreDesignGroup ?? [], images!.trayRequire ?? null]).toEqual([[], null])
  await expect(page.getByText('704.00').last(), 'with the work on the scan').toBeVisible()
})

test('a partial denture is marked here and designed on its own page', async ({ page, backend }) => {
  await page.goto('/#/createB/removeDenture/create')
  for (const name of ['模型信息', '产品信息']) await step(page, name).click()
  expect(sent(backend, '/order/save'), 'no draft of nothing').toEqual([])
  await choose(page, '全颌')
  await page.getByLabel('补充说明').fill('前牙靠唇侧')
  await button(page, '下一步').click()
  await expect(page.getByText('请选择上颌修复牙位')).toBeVisible()

  await page.getByRole('button', { name: '标记修复牙位' }).first().click()
  const marks = sheet(page, '上颌-修复体牙位信息')
  await marks.getByRole('button', { name: '14', exact: true }).click()
  await marks.getByRole('button', { name: '15', exact: true }).click()
  await marks.getByRole('button', { name: '开始设计修复体' }).click()

  const designer = page.frameLocator('iframe')
  await designer.getByRole('button', { name: '完成设计' }).waitFor()
  await stillPage(page)
  // The first answer is lost: the design must not be.
  backend.switches.disconnect('GET /tayuline-api/removable/temp-g', { times: 1 })
  await designer.getByRole('button', { name: '完成设计' }).click()
  await page.getByText('重新加载').click()

  await expect(page.getByText('14、15')).toBeVisible()
  await expect(page.getByLabel('补充说明')).toHaveValue('前牙靠唇侧')
  await expect(page.getByRole('radio', { name: '全颌' })).toHaveAttribute('aria-checked', 'true')
  await button(page, '下一步').click()
  await expect(page.getByText('请选择下颌修复牙位')).toBeVisible()

  // Half a design is kept, with both jaws.
  await button(page, '返回').click()
  await button(page, '保存').click()
  await expect(page).not.toHaveURL(/removeDenture/)
  const { orderId } = backend.state.orders.at(-1)!
  await page.goto(`/#/createB/removeDenture/create?orderId=${orderId}`)
  await expect(page.getByText('14、15')).toBeVisible()
  await expect(page.getByRole('button', { name: '标记修复牙位' })).toHaveCount(1)
  await choose(page, '全口义齿')
  await expect(page.getByText('切换将清空已填写的修复体设计，确认切换？')).toBeVisible()
  await button(page, '取消').click()
  await choose(page, '上颌')
  await button(page, '下一步').click()
  await fillPatient(page)
  await expect(page.getByText('上颌-修复体设计')).toBeVisible()
  await button(page, '提 交').click()
  await expect(page).toHaveURL(/confirmOrder\/index\?orderType=removeDenture/)
})

test('of a refused denture that was paid, what decides its price stays, and nothing is due again', async ({
  page,
  backend,
}) => {
  await backend.as('13800000004')
  const sample = { name: '示例患者付', mobile: '13900000098', orderType: PRODUCT.removable, brandSerie: '标准' }
  const images = { ...sampleDesign(), imageInfoList: samplePhotos([]) }
  const { order } = paidOrder(backend, sample, { images })
  backend.lab.step(order.orderId, '不通过')
  await page.goto(`/#/order/detail/index?orderId=${order.orderId}&type=home`)
  await button(page, '完善资料').click()
  // The photos that were refused stand beside the models.
  await expect(page.getByText('其他照片')).toBeVisible()
  await step(page, '产品信息').click()
  await expect(page.getByRole('radio', { name: '全口义齿' })).toBeDisabled()
  await expect(page.getByRole('button', { name: '修改方案' })).toHaveCount(0)
  await page.getByLabel('补充说明').fill('请看新照片')
  for (const next of ['模型信息', '患者信息', '预览提交']) {
    await button(page, '下一步').click()
    await expect(page.locator('[aria-current="step"]')).toContainText(next)
  }
  await button(page, '提 交').click()
  await expect(page).toHaveURL(/order\/detail\/index/)
  const { upRestoreDesignGroup, downRestoreDesignGroup } = sampleDesign()
  const produceRemark = '请看新照片'
  expect(order.stages[0].images).toMatchObject({ produceRemark, upRestoreDesignGroup, downRestoreDesignGroup })
})

test('of a delivered denture one jaw is made again, for reasons with their price', async ({ page, backend }) => {
  await backend.as('13800000004')
  const { patientId } = backend.state.patients.find(({ name }) => name === '示例患者未')!
  const order = backend.state.orders.find(({ info }) => info.patientId === patientId)!
  for (const status of [received, accepted]) move(latest(backend, order), status)
  await page.goto(`/#/order/detail/index?orderId=${order.orderId}&type=home`)
  await button(page, '售后返工').click()
  const chooser = sheet(page, '返工产品')
  await chooser.getByRole('checkbox').last().click()
  await chooser.getByRole('button', { name: '确认' }).click()
  await button(page, '确认提交').click()
  await expect(page.getByText('请完善上颌修复体返工原因')).toBeVisible()

  await page.getByRole('button', { name: '返工原因' }).click()
  const reasons = sheet(page, '返工原因')
  await reasons.getByRole('checkbox', { name: '就位困难' }).click()
  await reasons.getByRole('checkbox', { name: '卡环松动' }).click()
  await expect(reasons).toContainText(/已选原因\(2\).*预估费用：￥80\.50/)
  await reasons.getByRole('button', { name: '确认' }).click()
  await page.reload()
  await expect(page.getByText('卡环松动/￥30.50'), 'kept through a reload').toBeVisible()
  await button(page, '确认提交').click()
  await expect(page.getByText('请完善模型信息')).toBeVisible()

  await choose(page, '原模型返工')
  await button(page, '确认提交').dblclick()
  await expect(page).toHaveURL(/order\/detail\/index/)
  const rework = {
    checkStatus: false,
    imageInfo: {
      modelRework: 0,
      upRestoreDesignGroup: [{ missingWithRepair: [14, 15], reworkItem: [{ id: 1 }, { id: 2 }] }],
      downRestoreDesignGroup: [],
    },
  }
  const path = `/removable/check/${order.orderId}`
  expect(sent(backend, path)).toMatchObject([rework])

  backend.lab.step(order.orderId, '不通过')
  await page.reload()
  await button(page, '完善资料').click()
  await expect(page.getByText('卡环松动/￥30.50'), 'what was sent before').toBeVisible()
  await button(page, '修改返工产品').click()
  await expect(chooser.getByRole('checkbox', { checked: false })).toHaveCount(1)
  await chooser.getByRole('button', { name: '确认' }).click()
  await button(page, '确认提交').click()
  await expect(page).toHaveURL(/order\/detail\/index/)
  expect(sent(backend, path)).toMatchObject([rework, rework])
})
