import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { newMember } from '../../backend/core/clinics'
import { latest, move, newOrder } from '../../backend/core/orders'
import { expect, test } from './fixture'
import { loseAnswer, shown, signIn } from './page'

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
  await loseAnswer(page, /relate-clinic/)
  await button(page, '确定').dblclick()
  await told(page, '提交关联门诊成功')
  await expect(shown(page).getByText('待审核')).toBeVisible()
  expect(sent('/relate-clinic').map(({ body }) => body)).toEqual([
    { clinicId: 'c1', firstName: '乙' },
    { clinicId: 'c1', firstName: '测' },
  ])

  await as(ADMIN)
  await page.goto('/#/components/associated/associated')
  await button(page, '退出门诊').click()
  await expect(page.getByText('您是唯一的管理员，如需退出门诊请联系客服')).toBeVisible()
  await page.getByRole('button', { name: '取消' }).click()
  await page.goto('/#/components/baseEmployee/baseEmployee')
  await expect(shown(page).getByText('1待审核')).toBeVisible()
  // Nobody deletes himself.
  await expect(button(page, '编辑')).toHaveCount(1)
  await expect(button(page, '删除')).toHaveCount(0)
  // Nor does he take his own rights away.
  await button(page, '编辑').click()
  await expect(shown(page).getByText('员工性别')).toBeVisible()
  await expect(shown(page).getByText('账号权益')).toHaveCount(0)
  await button(page, '取消').click()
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
  await loseAnswer(page, /apply-pass/)
  await button(page, '确认提交').click()
  await told(page, '审核成功')
  await expect(shown(page).getByText('0待审核')).toBeVisible()
  expect(sent('/apply-pass').map(({ body }) => body)).toEqual([
    {
      ...{ clinicId: 'c1', isBalance: 1, hidePrice: 0, isQuota: 0, job: 3, jobType: 2, phone: DOCTOR },
      ...{ realName: '测试医生乙', gender: 1, remark: '', userId: doctor.userId, workStatus: 1, workType: 0 },
    },
  ])

  expect(backend.state.members.find(({ userId }) => userId === doctor.userId)!.notes).toEqual({ gender: 1 })

  for (let cases = 0; cases < 2; cases++)
    move(latest(backend, newOrder(backend, 'c1', PRODUCT.denture, doctor.userId)), STATUS.incomplete)
  await as(DOCTOR)
  await page.goto('/#/pages/account/account')
  await expect(shown(page).getByText('余额')).toBeVisible()
  await expect(shown(page).getByText('员工管理')).toHaveCount(0)
  await button(page, '关联门诊').click()
  await button(page, '退出门诊').click()
  await expect(page.getByText('查询到当前账号下存在2条病例（包含待提交病例）')).toBeVisible()
  await loseAnswer(page, /disassociateEmployee/)
  await page.getByRole('dialog').getByRole('button', { name: '退出门诊' }).click()
  await told(page, '解除关联成功')
  await expect(page).toHaveURL(/login\/login/)
  expect(sent('/disassociateEmployee').map(({ path }) => path)).toEqual([
    '/tenant-api/v1/account/disassociateEmployee?clinicId=c1',
  ])
  expect(backend.state.members.some(({ userId }) => userId === doctor.userId)).toBe(false)
  expect(await page.evaluate(() => localStorage.getItem('token'))).toBeNull()
})

test('a refused application is deleted; one that was approved meanwhile opens the clinic', async ({
  page,
  backend,
}) => {
  const { state } = backend
  const apply = (clinicId: string) => newMember(backend.newId(), 'u3', clinicId)
  state.members.push({ ...apply('c2'), status: -1 }, apply('c1'))
  await page.goto('/#/pages/create/create')
  await signIn(page, DOCTOR)
  await button(page, '申请关联').click()
  await expect(button(page, '退出门诊')).toHaveCount(0)
  await button(page, '删除申请').click()
  await loseAnswer(page, /delete-relate/)
  await page.getByRole('dialog').getByRole('button', { name: '删除' }).click()
  await told(page, '删除成功')
  await expect(shown(page).getByText('未通过')).toHaveCount(0)
  await shown(page).getByRole('button', { name: '返回' }).click()
  await expect(page).toHaveURL(/pages\/create\/create/)

  state.members.at(-1)!.status = 1
  // The prompt may learn of it first, and be gone.
  await page.goto('/#/components/associated/associated')
  await expect(button(page, '退出门诊')).toBeVisible()
  await page.goBack()
  await expect(button(page, '申请关联')).toHaveCount(0)
})

test('a long staff list loses one employee and leaves out nobody', async ({ page, backend }) => {
  const { state } = backend
  for (let number = 10; number < 32; number++) {
    const member = newMember(backend.newId(), `staff${number}`, 'c1')
    state.members.push({
      ...member,
      name: `员工${number}`,
      phone: `139000000${number}`,
      status: 1,
      quotaPay: number % 2,
    })
  }
  await backend.as(ADMIN)
  await page.goto('/#/components/baseEmployee/baseEmployee')
  const names = shown(page).getByRole('heading', { name: /^员工\d/ })
  await expect(names).toHaveCount(9)
  await expect(shown(page).getByText('23员工总数')).toBeVisible()
  await loseAnswer(page, /disassociateEmployee/)
  await shown(page).locator('.card', { hasText: '员工12' }).getByRole('button', { name: '删除' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await told(page, '删除成功')
  await expect(shown(page).getByText('22员工总数')).toBeVisible()
  await expect(async () => {
    await names.last().scrollIntoViewIfNeeded()
    await expect(names).toHaveCount(21, { timeout: 500 })
  }).toPass()
  const listed = await names.allTextContents()
  expect(listed.map((name) => name.trim())).toEqual(
    [10, 11, ...Array.from({ length: 19 }, (_, index) => index + 13)].map((number) => `员工${number}`),
  )

  // While one leaves, another one can be deleted too.
  const answer = backend.switches.hang(/disassociateEmployee/)
  for (const name of ['员工10', '员工11']) {
    await shown(page).locator('.card', { hasText: name }).getByRole('button', { name: '删除' }).click()
    await page.getByRole('button', { name: '确定' }).click()
  }
  await expect.poll(() => backend.requests.filter(({ path }) => path.includes('disassociateEmployee'))).toHaveLength(3)
  answer()
  await expect(shown(page).getByText('20员工总数')).toBeVisible()

  await page.getByPlaceholder('搜索姓名/手机号').fill('员工2')
  await expect(names).toHaveCount(10)
  await shown(page).getByRole('button', { name: '账期支付' }).click()
  await page.getByText('账期开启').click()
  await expect(names).toHaveCount(5)
})

test('an employee whose first answer got lost is added once, as typed last', async ({ page, backend }) => {
  await backend.as(ADMIN)
  await page.goto('/#/components/baseEmployee/baseEmployeeChange')
  const [name, phone] = [page.getByPlaceholder('请输入').first(), page.getByPlaceholder('请输入').nth(1)]
  await name.fill('测试医生辛')
  await phone.fill('13900000077')
  await shown(page).getByRole('radio', { name: '女' }).click()
  await shown(page).getByText('所属岗位').click()
  await button(page, '护士').click()
  await shown(page).getByText('就职状态').click()
  await page.getByText('已转正', { exact: true }).last().click()
  // Whether it has arrived cannot be asked either.
  await page.route(/addEmployee/, async (route) => {
    await route.fetch()
    backend.switches.disconnect('/tenant-api/v1/employee/list2', { times: 1 })
    await route.abort()
  })
  await button(page, '确认提交').click()
  await told(page, '网络请求失败，请先检测网络！')
  await page.reload()
  await name.fill('测试医生壬')
  await button(page, '确认提交').click()
  await told(page, '新增成功')
  const added = backend.state.members.filter((one) => one.phone === '13900000077')
  expect(added.map((one) => one.name)).toEqual(['测试医生壬'])
})

test('an employee of two clinics keeps the other one; what was typed outlives a reload', async ({ page, backend }) => {
  const { state } = backend
  const post = { name: '测试医生丙·阿不都热西提', phone: DOCTOR, status: 1 as const }
  state.members.push(
    { ...newMember(backend.newId(), 'u3', 'c3'), ...post, postId: 2 },
    { ...newMember(7001, 'u3', 'c1'), ...post, postId: 3, notes: { gender: 1, education: '本科' } },
  )
  await backend.as(ADMIN)
  await page.goto('/#/components/baseEmployee/baseEmployee')
  await shown(page).locator('.card', { hasText: '测试医生丙' }).getByRole('button', { name: '编辑' }).click()
  await expect(shown(page).getByText('护士')).toBeVisible()
  await expect(page.getByPlaceholder('请输入').first()).toHaveValue(post.name)
  await shown(page).getByText('所属岗位').click()
  await button(page, '前台').click()
  await page.getByPlaceholder('请输入').first().fill('测试医生庚')
  await page.reload()
  await expect(page.getByPlaceholder('请输入').first()).toHaveValue('测试医生庚')
  await expect(shown(page).getByText('前台')).toBeVisible()
  await button(page, '确认提交').dblclick()
  await told(page, '修改成功')
  const saves = backend.requests.filter(({ path }) => path.includes('/editEmployee4post/7001'))
  expect(saves).toHaveLength(1)
  expect(saves[0].body).toMatchObject({
    ...{ name: '测试医生庚', gender: 1, education: '本科' },
    loginClinicForms: [{ clinicId: 'c1', clinicName: '甲门诊', postId: 5 }],
  })
  const posts = state.members.filter(({ userId }) => userId === 'u3').map(({ clinicId, postId }) => [clinicId, postId])
  expect(posts).toEqual([
    ['c3', 2],
    ['c1', 5],
  ])
})

test('an application is refused, whatever becomes of the answer', async ({ page, backend }) => {
  const applicant = { ...newMember(7003, 'u3', 'c1'), name: '测试医生丙', phone: DOCTOR }
  backend.state.members.push(applicant)
  await backend.as(ADMIN)
  await page.goto('/#/components/baseEmployee/baseEmployee')
  await loseAnswer(page, /apply-reject/)
  await button(page, '拒绝').click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(shown(page).getByText('0待审核')).toBeVisible()
  await expect(button(page, '拒绝')).toHaveCount(0)
  await expect(page.locator('.toast')).toHaveCount(0)
  expect(applicant.status).toBe(-1)
})

test('whoever asks to join can be let in though the staff list does not tell him from the others', async ({
  page,
  backend,
}) => {
  backend.state.members.push(newMember(7004, 'u3', 'c1'))
  const row = (userId: string, employeeId: number | null) => ({ userId, employeeId, name: userId, mobilePhone: DOCTOR })
  await backend.as(ADMIN)
  await page.goto('/#/components/baseEmployee/baseEmployee')
  for (const [employeeId, texts] of [
    [null, ['编辑', /^\s*删除.*编辑$/, /拒绝.*审核$/]],
    [3, ['编辑', /拒绝.*审核.*删除.*编辑/, /拒绝.*审核.*删除.*编辑/]],
  ] as const) {
    const list = [row('u1', 1), row('u2', 2), row('u3', employeeId)]
    backend.switches.clear()
    backend.switches.refuse(/employee\/list2/, { code: 200, data: { list } })
    await page.reload()
    await expect(shown(page).locator('.acts')).toHaveText([...texts])
  }
})

test('a message opens an application, which is approved for good unless another status is chosen', async ({
  page,
  backend,
}) => {
  const applicant = { ...newMember(7002, 'u3', 'c1'), name: '测试医生丙', phone: DOCTOR, workStatus: 0 }
  backend.state.members.push({ ...applicant, notes: { gender: 0 } })
  await backend.as(ADMIN)
  await page.goto('/#/components/baseEmployee/baseEmployeeReview?employeeId=7002')
  await expect(shown(page).getByText('已转正')).toBeVisible()
  await shown(page).getByText('所属岗位').click()
  await button(page, '医生').click()
  await button(page, '确认提交').click()
  await told(page, '审核成功')
  await expect(page).toHaveURL(/baseEmployee\/baseEmployee$/)
  const { body } = backend.requests.find(({ path }) => path.endsWith('/apply-pass'))!
  expect(body).toMatchObject({ employeeId: '7002', userId: 'u3', workStatus: 1, job: 2 })
})

test('an employee reads how his clinic stands, until he reads that it has dismissed him', async ({ page, backend }) => {
  await backend.as('13800000005')
  await page.goto('/#/components/myclinic/myclinic')
  await expect(shown(page).getByText('丁门诊')).toBeVisible()
  await expect(shown(page).getByText('已认证')).toBeVisible()
  await expect(shown(page).getByRole('button')).toHaveCount(1)

  backend.state.members = backend.state.members.filter(({ userId }) => userId !== 'u5')
  await page.goto('/#/components/points/accountPoint')
  await expect(page).toHaveURL(/myclinic/)
  await expect(shown(page).getByText('您已不在该门诊')).toBeVisible()
  await expect(button(page, '提交')).toBeVisible()
})

test('a message leads nobody to the staff who does not run the clinic', async ({ page, backend }) => {
  await backend.as('13800000005')
  for (const name of ['baseEmployee', 'baseEmployeeChange', 'baseEmployeeReview']) {
    await page.goto(`/#/components/baseEmployee/${name}`)
    await expect(page).toHaveURL(/pages\/account\/account/)
  }
})
