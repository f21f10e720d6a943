import type { Page } from '@playwright/test'
import { expect, test } from './fixture'
import { signIn } from './page'

async function enter(page: Page, phone: string) {
  await page.goto('/#/login/login/login')
  await signIn(page, phone)
  await expect(page).toHaveURL(/#\/pages\/home\/home$/)
}

async function typePatient(page: Page) {
  await page.goto('/#/create/invisiblePages/create/create')
  await page.getByRole('button', { name: '极光版' }).click()
  await page.getByRole('button', { name: '下一步' }).click()
  const searched = page.waitForResponse(/likePatient/)
  await page.getByPlaceholder('请输入诊断患者姓名').fill('王小明')
  await searched
}

test('the same account signs in anew in a second tab: the first goes on with what is being typed', async ({
  page,
  context,
  backend,
}) => {
  await backend.as('13800000002')
  await typePatient(page)
  backend.state.signIns.clear()
  await enter(await context.newPage(), '13800000002')
  await expect(page.getByPlaceholder('请输入诊断患者姓名')).toHaveValue('王小明')
  await page.getByRole('button', { name: '暂 存' }).click()
  await expect(page.getByText('暂存成功')).toBeVisible()
})

test('whoever signs in keeps what he types when the last sign-in turns out to have expired', async ({
  page,
  backend,
}) => {
  await backend.as('13800000002')
  backend.state.signIns.clear()
  const answer = backend.switches.hang(/switch-clinic/, { times: 1 })
  await page.goto('/#/login/login/login')
  await page.getByText('账号密码登录').click()
  await page.getByPlaceholder('请输入密码').fill('Abc12345')
  answer()
  await expect(page.getByText('登录已过期，请重新登录')).toBeVisible()
  await expect(page.getByPlaceholder('请输入密码')).toHaveValue('Abc12345')
})

test('another account signs in in a second tab: the first keeps nothing of the clinic that it was for', async ({
  page,
  context,
  backend,
}) => {
  await backend.as('13800000002')
  await typePatient(page)
  const starts: string[] = []
  page.on('request', (request) => request.isNavigationRequest() && starts.push(request.url()))
  await enter(await context.newPage(), '13800000005')
  await expect(page).toHaveURL(/#\/pages\/home\/home$/)
  await page.goto('/#/create/invisiblePages/create/create')
  await expect(page.getByText('系列选择')).toBeVisible()
  expect(JSON.stringify(await page.evaluate(() => ({ ...sessionStorage })))).not.toContain('王小明')
  expect(starts).toHaveLength(1)
})

test('a link that waits for a sign-in opens when a second tab has signed in', async ({ page, context }) => {
  await page.goto('/#/components/accountSetting/accountSetting?from=link')
  await expect(page.getByText('账号密码登录')).toBeVisible()
  await enter(await context.newPage(), '13800000002')
  await expect(page).toHaveURL(/#\/components\/accountSetting\/accountSetting\?from=link$/)
})

for (const [way, phone, button] of [
  ['signs in as a partner', '13900000001', ''],
  ['links a partner account', '13900000002', '授权登录'],
]) {
  test(`whoever ${way} stays signed in while a second tab is open`, async ({ page, context, backend }) => {
    const other = await context.newPage()
    await other.goto('/#/pages/home/home')
    await page.goto('/#/login/login/login')
    await page.getByRole('button', { name: '沛可可登录' }).click()
    const visible = page.locator('.page-layer:not([inert])')
    await visible.getByText('登录代表您已同意').click()
    await visible.getByPlaceholder('请输入沛可可账号').fill(phone)
    await visible.getByPlaceholder('请输入密码').fill('Abc12345')
    await visible.getByRole('button', { name: '授权登录' }).click()
    if (button) {
      await expect(visible.getByText(`同意将${phone}的以下信息授权给棠岳云舟`)).toBeVisible()
      await visible.getByText('登录代表您已同意').click()
      await visible.getByRole('button', { name: button }).click()
    }
    await expect(page).toHaveURL(/#\/pages\/home\/home$/)
    await expect
      .poll(
        () => backend.requests.filter(({ path, code }) => path.endsWith('/v1/switch-clinic') && code === 200).length,
      )
      .toBeGreaterThanOrEqual(2)
    const token = await page.evaluate(() => JSON.parse(localStorage.getItem('token')!))
    expect(backend.state.signIns.has(token)).toBe(true)
  })
}
