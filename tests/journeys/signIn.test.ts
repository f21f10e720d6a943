import { expect, test } from './fixture'

const push = () => {
  window.phoneShell = { getPushClientId: async () => 'device-1' }
}

test('password, clinic choice, and back to the page that was opened', async ({ page, backend }) => {
  await page.addInitScript(push)
  await page.goto('/#/order/detail/index?orderId=5&type=home')
  await expect(page.getByText('仅限口腔医生登录使用')).toBeVisible()
  await expect(page.getByText('手机号快捷登录')).toBeVisible()
  await page.getByText('账号密码登录').click()

  const signIn = page.getByRole('button', { name: '登录', exact: true })
  const tell = (text: string) => expect(page.getByRole('status')).toHaveText(text)
  await signIn.click()
  await tell('请阅读并同意《用户协议》《隐私政策》')
  await page.getByText('登录代表您已同意').click()
  await signIn.click()
  await tell('请输入账号')
  await page.getByPlaceholder('请输入棠岳云舟账号').fill('13800000001')
  await signIn.click()
  await tell('请输入密码')
  await page.getByPlaceholder('请输入密码').fill('wrong')
  await signIn.click()
  await tell('账号或密码错误')
  await expect(page.getByPlaceholder('请输入棠岳云舟账号')).toHaveValue('13800000001')
  await page.getByPlaceholder('请输入密码').fill('Abc12345')
  await signIn.click()

  await expect(page.getByText('选择门诊')).toBeVisible()
  expect(backend.requests.at(-1)).toMatchObject({
    path: '/tenant-api/v1/phone-login',
    body: { account: '13800000001', password: 'Abc12345', model: '', platform: 2, version: '' },
  })
  await signIn.click()
  await tell('请选择要登录的门诊')
  await page.getByText('乙门诊').click()
  const before = backend.requests.length
  await signIn.dblclick()

  await expect(page).toHaveURL(/#\/order\/detail\/index\?orderId=5&type=home$/)
  await expect.poll(() => backend.requests.slice(before).map(({ path }) => path)).toEqual([
    '/tenant-api/v1/get-token?clinicId=c2&currentUserId=u1',
    ...[expect.any(String), expect.any(String)],
    '/tenant-api/account/info',
    '/tayuline-api/order/open/order/name',
    '/tayuline-api/clinic/getClinicQuota',
  ])
  const read = (key: string) => page.evaluate((name) => JSON.parse(localStorage.getItem(name) ?? 'null'), key)
  expect([await read('clinicId'), await read('companyId'), await read('currentUserId')]).toEqual(['c2', expect.anything(), 'u1'])
  const token = await read('token')
  const signedIn = backend.requests.slice(before + 1)
  expect(signedIn.map(({ path }) => path)).toContain('/tenant-api/push/bindClientId')
  expect(signedIn.map(({ path }) => path)).toContain('/tenant-api/v1/switch-clinic')
  expect(new Set(signedIn.map(({ headers }) => headers.authorization))).toEqual(new Set([token]))
  expect(await page.evaluate(() => sessionStorage.getItem('redirect'))).toBeNull()

  await page.reload()
  await expect(page).toHaveURL(/orderId=5/)
  await expect(page.getByText('登录', { exact: true })).toHaveCount(0)
})

test('SMS code: a refusal starts no count-down, a count-down sends nothing', async ({ page, backend }) => {
  await page.clock.install()
  await page.goto('/#/pages/account/account')
  await page.getByText('手机号快捷登录').click()
  const tell = (text: string) => expect(page.getByRole('status')).toHaveText(text)
  const codes = () => backend.requests.filter(({ path }) => path.endsWith('/v1/sms-captcha4phone'))

  await page.getByText('获取验证码').click()
  await tell('请输入手机号')
  await page.getByPlaceholder('请输入手机号').fill('13800000002')
  backend.switches.refuse('/tenant-api/v1/sms-captcha4phone', { message: '发送太频繁', times: 1 })
  await page.getByText('获取验证码').click()
  await tell('发送太频繁')
  await page.getByText('获取验证码').click()
  await page.clock.runFor(1000)
  await page.getByText('59s后获取').click()
  await expect.poll(codes).toHaveLength(2)
  const [first, second] = codes().map(({ body }) => body as Record<string, unknown>)
  expect(second).toMatchObject({ phone: '13800000002', type: 'login', platformType: 3, noncestr: expect.stringMatching(/^\d{6}$/) })
  expect(second.noncestr).not.toBe(first.noncestr)
  await page.clock.runFor(58_000)
  await expect(page.getByText('1s后获取')).toBeVisible()
  await page.clock.runFor(1000)
  await expect(page.getByText('获取验证码')).toBeVisible()

  await page.getByText('登录代表您已同意').click()
  await page.getByText('密码登录', { exact: true }).click()
  await page.getByText('手机号登录', { exact: true }).click()
  await expect(page.getByRole('checkbox')).not.toBeChecked()
  await page.getByText('登录代表您已同意').click()
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await tell('请输验证码')
  await page.getByPlaceholder('请输入验证码').fill('123456')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await expect(page).toHaveURL(/#\/pages\/account\/account$/)
})

test('an expired sign-in ends at the sign-in page, with nothing left of the account', async ({ page, backend }) => {
  await backend.as('13800000002')
  await page.goto('/#/pages/home/home')
  await expect.poll(() => backend.requests.map(({ path }) => path)).toContain('/tayuline-api/clinic/getClinicQuota')
  backend.switches.status('/tenant-api/v1/switch-clinic', 401, { times: 1 })
  await page.reload()
  await expect(page.getByText('登陆失效')).toBeVisible()
  await expect(page.getByText('账号密码登录')).toBeVisible()
  expect(await page.evaluate(() => Object.keys(localStorage))).toEqual([])
})
