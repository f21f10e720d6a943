import type { Page } from '@playwright/test'
import { type OrderType, PRODUCT } from '@/domain/products'
import type { Backend } from '../../backend/area'
import { expect, test } from './fixture'

const PAGE = '/#/components/preferences/preferences'
const EDIT = 'POST /tayuline-api/preference/edit'

test.beforeEach(({ backend }) => backend.as('13800000002'))

const keep = ({ state, newId }: Backend, orderType: OrderType, content: Record<string, unknown>) =>
  state.preferences.push({ id: newId(), clinicId: 'c3', orderType, content })

const tab = (page: Page, name: string) => page.getByRole('tab', { name })
const item = (page: Page, label: string) => page.locator('.card', { hasText: label })
const option = (page: Page, name: string) => page.getByRole('radio', { name, exact: true })
const save = (page: Page) => page.getByRole('button', { name: '保存' }).click()
const saved = (page: Page) => expect(page.getByRole('status').getByText('保存成功')).toBeVisible()
const sent = (backend: Backend) =>
  backend.requests
    .filter(({ path }) => path.endsWith('/preference/edit'))
    .map(({ body }) => (body as { preferences: { content: string }[] }).preferences[0])
    .map(({ content, ...entry }) => ({ ...entry, content: JSON.parse(content) }))

test('a clinic tells what it prefers for its dentures', async ({ page, backend }) => {
  keep(backend, 2, { scanRod: 'X' })
  await page.goto(`${PAGE}?type=2`)
  await option(page, '紧 0.1mm').click()
  await page.getByLabel('其他偏好').fill('1.0')
  await save(page)
  await saved(page)
  const none = { 1: '', 3: '', 4: '', 5: '', 6: '', 7: '', 8: '', 10: '' }
  const [{ id }] = backend.state.preferences
  expect(sent(backend)).toEqual([
    { id, orderType: PRODUCT.denture, content: { ...none, 2: 2, 9: '1.0', scanRod: 'X' } },
  ])

  await page.reload()
  await expect(page.getByLabel('其他偏好')).toHaveValue('1.0')
  await expect(option(page, '紧 0.1mm')).toBeChecked()

  const tip = page.getByText('确认时间直接影响发货时间')
  await option(page, '仅种植订单').click()
  await expect(tip).toBeVisible()
  await option(page, '无需确认直接发货').click()
  await expect(tip).toBeHidden()
  await tab(page, '定制硅胶').click()
  await tab(page, '固定义齿').click()
  await expect(option(page, '紧 0.1mm')).toBeChecked()
  await expect(option(page, '无需确认直接发货')).toBeChecked()

  // Whoever leaves and comes back sees what is his and what is stored.
  await page.goto('/#/pages/account/account')
  await page.getByRole('button', { name: '临床偏好' }).click()
  await tab(page, '隐形正畸').click()
  await option(page, '上下颌按照最快移动速度设计').click()
  await page.getByRole('button', { name: '返回' }).click()
  await page.getByRole('button', { name: '临床偏好' }).click()
  await expect(item(page, '双颌治疗')).toContainText('尚未保存')
  await expect(option(page, '上下颌按照最快移动速度设计')).toBeChecked()
  await save(page)
  await saved(page)
  await expect(page.getByText('尚未保存')).toHaveCount(0)
})

test('a number that goes with a choice keeps to its range', async ({ page, backend }) => {
  await page.goto(PAGE)
  const overbite = item(page, '覆𬌗/对刃𬌗的终末位设计')
  const field = overbite.locator('input')
  await option(page, '1-2mm覆𬌗').click()
  await overbite.getByText('其他').click()
  await expect(field).toBeFocused()
  await field.blur()
  await expect(option(page, '1-2mm覆𬌗')).toBeChecked()
  await field.fill('5')
  await field.blur()
  await expect(field).toHaveValue('3')
  await option(page, '1-2mm覆𬌗').click()
  await expect(field).toHaveValue('')
  await field.fill('1.5')
  await field.fill('')
  await save(page)
  await expect(page.getByRole('status')).toContainText('请填写“覆𬌗/对刃𬌗的终末位设计”')
  await field.fill('1.5')
  await save(page)
  await saved(page)
  expect(sent(backend)).toMatchObject([{ id: '', orderType: PRODUCT.aligner, content: { 12: '2:1.5', 13: '' } }])

  await item(page, '双颌治疗').getByRole('button', { name: '设置说明' }).click()
  await expect(page.getByRole('dialog')).toContainText('默认上下颌均按照最快移动速度设计')
  await page.getByRole('button', { name: '确认' }).click()
  await expect(page.getByRole('dialog')).toBeHidden()
})

test('a colour that is no longer made is not chosen', async ({ page, backend }) => {
  keep(backend, 7, { 2: 1, 7: 4 })
  await page.goto(`${PAGE}?type=7`)
  await expect(option(page, '覆盖全牙区（箭头卡固位）')).toBeChecked()
  await expect(item(page, '胶托颜色').getByRole('radio')).toHaveText(['天蓝色'])
  await expect(option(page, '天蓝色')).not.toBeChecked()
})

test('slow and lost answers mix no tabs and cost no answer', async ({ page, backend }) => {
  keep(backend, 2, { 2: 2 })
  await page.goto(`${PAGE}?type=2`)
  await option(page, '松 0.5mm').click()
  const finishSave = backend.switches.hang(EDIT)
  await save(page)
  await expect.poll(() => sent(backend)).toHaveLength(1)

  // The save is still on its way when the tab is left and opened again.
  await tab(page, '隐形正畸').click()
  await tab(page, '固定义齿').click()
  await expect(page.getByRole('button', { name: '保存' })).toBeDisabled()
  finishSave()
  await expect(option(page, '松 0.5mm')).toBeChecked()

  backend.switches.status('GET /tayuline-api/preference', 500, { times: 1 })
  await tab(page, '定制硅胶').click()
  await page.getByRole('button', { name: '重新加载' }).click()
  await option(page, '龈下2mm左右').click()
  await page.reload()
  await expect(option(page, '龈下2mm左右')).toBeChecked()
  await save(page)
  await expect.poll(() => sent(backend)).toHaveLength(2)
  expect(sent(backend)[1]).toMatchObject({ id: '', orderType: PRODUCT.child, content: { 3: 1 } })
})
