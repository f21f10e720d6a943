import type { Page } from '@playwright/test'
import type { DentureBrand, ProductSetting } from '../../src/domain/records/brand'
import type { useDesignStore } from '../../src/store/design'
import { expect, test } from './fixture'

type Design = Partial<ReturnType<typeof useDesignStore>['$state']>

const crown = (texture: string, products: string, price: number, more: Partial<ProductSetting> = {}) => ({
  ...{ series: '经典版', texture, products, price, enable: true, enableType: [1] },
  ...more,
})

const own: DentureBrand = {
  id: 1,
  brandName: '棠岳',
  settings: [
    crown('甲', '氧化锆全瓷冠', 205, { enableType: [1, 2], implantAddPrice: 80, hasPorcelain: true }),
    crown('乙', '瓷贴面', 300),
    crown('魅影', '全瓷冠', 400),
    crown('瓷倍健', '全瓷冠', 450),
  ],
  brandRights: { markUp: { markUpNum: 2, percentage: 10 } },
}
const partner: DentureBrand = { id: 2, brandName: 'vazu', settings: [crown('丁', '全瓷冠', 500, { series: 'V1' })] }
const branded = ({ settings = [], id, brandName }: DentureBrand) =>
  settings.map((product) => ({ ...product, _brandId: id, _brandName: brandName }))

const offer: Design = {
  brand: own,
  brands: [own, partner],
  seriesSettings: [...branded(own), ...branded(partner)],
  implant: [
    { type: 'Q', system: 'Q1', price: 400, hasAnalog: true, enable: true },
    { type: 'R', system: 'R1', enable: true },
  ],
  colorConfig: { sort: { '3M2': 2, '2M2': 1 } },
  defaultProductOf: { brandId: 1, series: '经典版' },
}

/** Reads and writes what pages hand each other. */
const design = (page: Page, changes: object = {}) =>
  page.evaluate((changes) => {
    const { __vue_app__: app } = document.querySelector('#app') as unknown as {
      __vue_app__: { config: { globalProperties: { $pinia: { state: { value: { design: Design } } } } } }
    }
    return JSON.parse(JSON.stringify(Object.assign(app.config.globalProperties.$pinia.state.value.design, changes)))
  }, changes) as Promise<Design>

const emptyRow = { texture: '', textureType: '', positionColor: null, porcelainTeeth: [], opaqueTeeth: [] }

/** Opens the page as the product step does. */
async function edit(page: Page, type: string, handOver: object) {
  // Without a row there is nothing to edit.
  await page.goto('/#/create/dentureTeeth/teethDetail')
  await expect(page).toHaveURL(/pages\/create\/create/)
  await design(page, { ...offer, ...handOver })
  await page.evaluate((type) => (location.hash = `/create/dentureTeeth/teethDetail?type=${type}&isUnpaid=true`), type)
}

const answer = async (page: Page) => {
  await expect(page).toHaveURL(/pages\/create\/create/)
  const { teethDetail, teethConfirmType, isReload, colorimetic } = await design(page)
  expect(isReload).toBe(true)
  return { teethDetail, teethConfirmType, colorimetic }
}

test.beforeEach(({ backend }) => backend.as('13800000002'))

test('a product is chosen for a bridge by its price, and for all crowns when the series changes', async ({ page }) => {
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  const product = (name: string) => page.getByRole('radio', { name })
  await edit(page, 'tableData', {
    teethDetail: { ...emptyRow, position: '14-13-12', implantAddPrice: 80 },
    changeType: 'texture',
    explantData: [{ position: '12' }],
    caseSeries: { brandName: '棠岳', series: '经典版' },
  })
  await expect(product('甲')).toHaveText(/￥285\s*￥314\s*￥205\s*￥226$/)
  await expect(product('丁')).toHaveText(/￥500\s*-\s*￥500\s*-$/)

  await button('确认当前牙位').click()
  await expect(page.getByRole('status')).toHaveText('请选择产品型号')
  await product('魅影').click()
  await button('确认当前牙位').click()
  await expect(page.getByText('建议优选硬度更高的产品')).toBeVisible()
  await button('重新选择').click()
  await expect(page.getByRole('radio', { checked: true })).toHaveCount(0)

  await page.getByRole('searchbox').fill('丁')
  await expect(page.getByRole('radio')).toHaveCount(1)
  await product('丁').click()
  await button('确认当前牙位').click()
  await expect(page.getByText('不能同时选择【棠岳琅】与【V1】，继续选择将清空其他牙位产品')).toBeVisible()
  await button('关闭').click()
  await button('同步所有牙位').click()
  await expect(page.getByText('是否将【V1】同步至适用牙位。')).toBeVisible()
  await button('确认同步').click()

  expect(await answer(page)).toMatchObject({
    teethConfirmType: 'all',
    teethDetail: { texture: '丁', textureType: '全瓷冠', price: 500, implantAddPrice: 0, _brandId: 2 },
  })
})

test('shades stand from neck to edge, change places when they are dragged, and go to all teeth of a bridge', async ({
  page,
}) => {
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  await edit(page, 'tableData', {
    teethDetail: { ...emptyRow, position: '13-12-11', positionColor: { 12: 'V29-1M1' } },
    changeType: 'color',
    colorimetric: ['a.jpg'],
  })
  await button('2M2').click()
  await button('3M2').click()
  await button('确认当前牙位').click()
  await expect(page.getByRole('status')).toHaveText('11号牙位颜色未选择')

  const neck = page.getByRole('button', { name: '13', exact: true }).getByText('3M2')
  const { x, y, height } = (await neck.boundingBox())!
  await page.mouse.move(x + 5, y + 5)
  await page.mouse.down()
  await expect(neck).toHaveCount(2)
  await page.mouse.move(x + 5, y + height * 1.5)
  await page.mouse.up()

  await button('同步连冠牙位').click()
  await expect(page.getByText('确认同步连冠牙位？')).toBeVisible()
  await button('确定').click()
  const { teethDetail, ...rest } = await answer(page)
  expect(rest).toMatchObject({ teethConfirmType: 'concat', colorimetic: ['a.jpg'] })
  const shade = 'V29-颈:2M2/切:3M2'
  expect(teethDetail).toMatchObject({ positionColor: { 11: shade, 12: shade, 13: shade } })
})

test('an implant that the laboratory does not know is typed, and another becomes the common one', async ({
  page,
  backend,
}) => {
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  backend.state.brands[2] = [own, partner]
  await edit(page, 'explantData', {
    teethDetail: {
      position: '26',
      activeTab: '1',
      implantType: 'Q',
      implantSystem: 'Q1',
      hasAnalog: true,
      analogPrice: 300,
    },
    changeType: 'implantType',
  })
  // Its price has changed since.
  await expect(page.getByRole('radio', { checked: true })).toHaveText('常规')

  await button('设置常用产品').click()
  await button('确认常用产品').click()
  await expect(page.getByRole('status')).toHaveText('请选择产品型号')
  const panel = page.getByRole('dialog', { name: '设置常用产品' })
  await panel.getByText('R1(R)').click()
  await button('确认常用产品').click()
  await expect(panel).toBeHidden()
  await expect(page.getByRole('radio', { name: '常用' })).toHaveText(/R1/)
  const sent = backend.requests.find(({ path }) => path.endsWith('/brand-product/common/add'))
  expect(sent?.body).toEqual({ type: 2, series: '经典版', brandId: 1, productName: 'R1;R' })

  await page.getByRole('radio', { name: '其他' }).click()
  await button('确认当前牙位').click()
  await expect(page.getByRole('status')).toHaveText('请选择种植系统')
  await page.getByPlaceholder('请输入植体品牌').fill('ABC')
  await button('确认当前牙位').click()
  const { teethDetail } = await answer(page)
  expect(teethDetail).toMatchObject({ implantType: '其他', implantSystem: 'ABC', hasAnalog: false, price: null })
  expect(teethDetail).not.toHaveProperty('analogPrice')
})
