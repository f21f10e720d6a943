import { type Page } from '@playwright/test'
import { draft, latest, move, newOrder } from '../../backend/orders'
import { expect, test } from './fixture'

const shown = (page: Page) => page.locator('.page-layer:not([inert])')
const button = (page: Page, name: string) => shown(page).getByRole('button', { name, exact: true })
const told = (page: Page, text: string) => expect(page.locator('.toast')).toHaveText(text)

const ADMIN = '13800000001'
const DOCTOR = '13800000003'

test('a doctor asks to join a clinic, is let in with rights, and leaves it', async ({ page, backend }) => {
  const doctor = backend.state.accounts.find(({ phone }) => phone === DOCTOR)!
  doctor.employeeName = '测试医生乙'
  const sent = (path: string) => backend.requests.filter((request) => request.path.includes(path))
  async function as(phone: string) {
    await page.goto('/static/logo.png')
    await page.evaluate(() => localStorage.clear())
    await backend.as(phone)
  }

  await as(DOCTOR)
  await page.goto('/#/components/associated/associated')
  await expect(shown(page).getByText('暂无数据')).toBeVisible()
  await button(page, '添加关联门诊').click()
  await page.getByPlaceholder('搜索门诊名称').pressSequentially('甲门诊')
  await button(page, '关联').click()
  expect(sent('/search-clinic').map(({ body }) => body)).toEqual([{ name: '甲门诊' }])
  const first = page.getByLabel('法人姓名的第一个字')
  await first.fill('乙')
  await button(page, '确定').click()
  await told(page, '法人姓名校验失败')
  await first.fill('测')
  await button(page, '确定').dblclick()
  await told(page, '提交关联门诊成功')
  await expect(shown(page).getByText('待审核')).toBeVisible()
  expect(sent('/relate-clinic').map(({ body }) => body)).toEqual([
    { clinicId: 'c1', firstName: '乙' },
    { clinicId: 'c1', firstName: '测' },
  ])

  await as(ADMIN)
  await page.goto('/#/components/baseEmployee/baseEmployee')
  await expect(shown(page).getByText('1待审核')).toBeVisible()
  await button(page, '审核').click()
  await expect(page.getByRole('heading', { name: '申请审核' })).toBeVisible()
  await button(page, '确认提交').click()
  await told(page, '请选择性别')
  await shown(page).getByRole('radio', { name: '女' }).click()
  await button(page, '确认提交').click()
  await told(page, '请选择岗位')
  await shown(page).getByText('所属岗位').click()
  await button(page, '护士').click()
  await shown(page).getByText('就职状态').click()
  await page.getByText('已转正', { exact: true }).last().click()
  await shown(page).getByRole('radiogroup', { name: '余额支付' }).getByText('开启').click()
  await button(page, '确认提交').click()
  await told(page, '审核成功')
  await expect(shown(page).getByText('0待审核')).toBeVisible()
  expect(sent('/apply-pass').map(({ body }) => body)).toEqual([
    {
      ...{ clinicId: 'c1', isBalance: 1, hidePrice: 0, isQuota: 0, job: 3, jobType: 2, phone: DOCTOR },
      ...{ realName: '测试医生乙', remark: '', userId: doctor.userId, workStatus: 1, workType: 0 },
    },
  ])

  for (let cases = 0; cases < 2; cases++) move(latest(backend, newOrder(backend, 'c1', 2, doctor.userId)), draft)
  await as(DOCTOR)
  await page.goto('/#/pages/account/account')
  await expect(shown(page).getByText('余额')).toBeVisible()
  await expect(shown(page).getByText('员工管理')).toHaveCount(0)
  await button(page, '关联门诊').click()
  await button(page, '退出门诊').click()
  await expect(page.getByText('查询到当前账号下存在2条病例（包含待提交病例）')).toBeVisible()
  await page.getByRole('dialog').getByRole('button', { name: '退出门诊' }).click()
  await told(page, '解除关联成功')
  await expect(page).toHaveURL(/login\/login/)
  expect(backend.state.members.some(({ userId }) => userId === doctor.userId)).toBe(false)
  expect(await page.evaluate(() => localStorage.getItem('token'))).toBeNull()
})
