import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { latest, move, newOrder } from '../../backend/core/orders'
import type { DiagnosisInfo } from '../../src/domain/diagnosis/record'
import { expect, test } from './fixture'

test('a full-cycle case takes its products along', async ({ page, backend }) => {
  await backend.as('13800000002')
  const order = newOrder(backend, 'c3', PRODUCT.aligner)
  move(latest(backend, order), STATUS.incomplete)
  Object.assign(order.info, { brandId: 2, brandSerie: '全周期版' })
  order.stages[0].diagnosis = {
    diagnosisInfo: { mainDesc: [1], target: [1], extractTooth: 1, design: 1 } satisfies Partial<DiagnosisInfo>,
  }
  const button = (name: string) => page.getByRole('button', { name })
  const tick = (name: string) => page.getByRole('checkbox', { name }).click()
  const choose = (name: string) => page.getByRole('radio', { name, exact: true }).last().click()
  const tell = (text: string) => expect(page.getByRole('status')).toHaveText(text)
  const next = async (missing: string) => {
    await button('下一步').click()
    await tell(missing)
  }

  await page.goto(`/#/create/invisiblePages/create/create?stepNum=2&orderId=${order.orderId}`)
  await next('儿童硅胶产品不可为空')
  await page.getByRole('radio', { name: '添加产品' }).first().click()
  await next('请添加儿童硅胶产品')
  await button('添加产品').click()
  for (const name of ['硅胶产品A', '硅胶产品B', '硅胶产品C']) await tick(name)
  await tell('当前最多可添加2个产品')
  await button('确认').click()
  await expect(page.getByText('至多选择2个产品，还可添加0个')).toBeVisible()
  await button('移除硅胶产品A').click()
  await button('确定').click()

  await choose('添加产品')
  await button('添加矫治产品').click()
  await tick('扩弓器')
  await page.getByText('产品详情介绍').locator('visible=true').first().click()
  await expect(page.getByText('牙弓狭窄')).toBeVisible()
  // The phone's back key closes what lies on top, and the picker below keeps its ticks.
  await page.goBack()
  await expect(page.getByText('牙弓狭窄')).toBeHidden()
  await button('确认').click()
  await next('产品 扩弓器 未选择胶托颜色')
  await page.getByText('选择胶托颜色').last().click()
  await choose('天蓝色')
  await button('确认').click()
  await next('产品 扩弓器 未选择制作牙颌')
  await expect(page.getByText('自选')).toBeHidden()
  await choose('上颌')
  await choose('自选')
  await next('产品 扩弓器 未添加配件')
  await button('添加配件').click()
  await button('增加').click()
  await button('确认').click()

  await page.getByRole('switch').click()
  await next('请选择隐形正畸颌位重置装置内容')
  await tick('隐形前导装置')
  await tick('隐形解剖颌垫装置')
  await tell('隐形前导装置与隐形解剖颌垫装置互斥，无法同时选择')
  await button('下一步').click()
  await expect(page.getByText('正面微笑照')).toBeVisible()

  const saved = order.stages[0].diagnosis.diagnosisInfo
  expect(saved).toMatchObject({
    childProductType: 2,
    childProduct: [{ productName: '硅胶产品B', num: 1 }],
    applianceProductType: 2,
    applianceProduct: [
      {
        ...{ name: '扩弓器', num: 1, dentalJaw: 0, accessory: 2, rubberTrayColor: { id: 1, name: '天蓝色' } },
        accessoryList: [{ name: '弹簧', num: 2 }],
      },
    ],
    isUsedJawPosition: true,
    jawPositionTypes: [{ type: 0, label: '隐形前导装置' }],
  })
})
