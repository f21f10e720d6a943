import { newMember } from '../../backend/core/clinics'
import { expect, test } from './fixture'
import { lookAway, loseAnswer } from './page'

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
  const asked = () => backend.requests.slice(before).map(({ path }) => path)
  await expect.poll(asked).toContain('/tayuline-api/clinic/getClinicQuota')
  expect(asked().filter((path) => path.includes('get-token'))).toEqual([
    '/tenant-api/v1/get-token?clinicId=c2&currentUserId=u1',
  ])
  const read = (key: string) => page.evaluate((name) => JSON.parse(localStorage.getItem(name) ?? 'null'), key)
  expect([await read('clinicId'), await read('companyId'), await read('currentUserId')]).toEqual([
    'c2',
    expect.anything(),
    'u1',
  ])
  const token = await read('token')
  const signedIn = backend.requests.slice(before + 1)
  expect(signedIn.map(({ path }) => path)).toContain('/tenant-api/push/bindClientId')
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
  await page.getByPlaceholder('请输入手机号').fill('+86 138 0000 0002')
  backend.switches.refuse('/tenant-api/v1/sms-captcha4phone', { message: '发送太频繁', times: 1 })
  await page.getByText('获取验证码').click()
  await tell('发送太频繁')
  await page.getByText('获取验证码').click()
  await page.clock.runFor(1000)
  await page.getByText('59s后获取').click()
  await expect.poll(codes).toHaveLength(2)
  const [first, second] = codes().map(({ body }) => body as Record<string, unknown>)
  expect(second).toMatchObject({
    phone: '13800000002',
    type: 'login',
    platformType: 3,
    noncestr: expect.stringMatching(/^\d{6}$/),
  })
  expect(second.noncestr).not.toBe(first.noncestr)
  await page.clock.runFor(58_000)
  await expect(page.getByText('1s后获取')).toBeVisible()
  await page.clock.runFor(1000)
  await expect(page.getByText('获取验证码')).toBeVisible()

  // The phone has thrown the page away while the code was read.
  await page.reload()
  await expect(page.getByPlaceholder('请输入手机号')).toHaveValue('13800000002')
  await page.getByText('登录代表您已同意').click()
  await page.getByText('密码登录', { exact: true }).click()
  await page.getByText('手机号登录', { exact: true }).click()
  await expect(page.getByRole('checkbox')).not.toBeChecked()
  await page.getByText('登录代表您已同意').click()
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await tell('请输验证码')
  await page.getByPlaceholder('请输入验证码').fill('123 456')

  // The code is spent although nobody has heard of it: another one can be had at once.
  await page.getByText('获取验证码').click()
  await expect(page.getByText('s后获取')).toBeVisible()
  await loseAnswer(page, /login4code/)
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await page.getByText('获取验证码').click()
  await expect(page.getByText('s后获取')).toBeVisible()
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await expect(page).toHaveURL(/#\/pages\/account\/account$/)
})

test('a new account, then a forgotten password', async ({ page, backend }) => {
  const tell = (text: string) => expect(page.getByRole('status')).toHaveText(text)
  const field = (placeholder: string) => page.getByPlaceholder(placeholder).last()
  const phone = '13700000001'
  await page.goto('/#/login/login/login')
  await page.getByText('账号密码登录').click()
  await page.getByText('注册新账号').click()
  await expect(page).toHaveURL(/register$/)
  await page.reload()

  const register = page.getByRole('button', { name: '注册', exact: true })
  await register.click()
  await tell('请阅读并同意《用户协议》《隐私政策》')
  await page.getByText('同意', { exact: true }).click()
  for (const [placeholder, text] of [
    ['请输入手机号', phone],
    ['请输入验证码', '123456'],
    ['请输入密码', 'abcdef12'],
  ]) {
    await register.click()
    await tell(placeholder)
    await field(placeholder).fill(text)
  }
  await register.click()
  await tell('密码由8-20位包含数字、大小写字母、特殊字符中的至少3种组成')
  await field('请输入密码').fill('Abcdefg1')
  await register.click()
  await tell('验证码错误或已过期')
  await page.getByText('获取验证码').last().click()
  await expect(page.getByText('s后获取')).toBeVisible()
  const loseClinics = backend.switches.hang(/switch-clinic/, { times: 1 })
  backend.switches.disconnect(/switch-clinic/, { times: 1 })
  await register.dblclick()
  await expect(page).toHaveURL(/#\/pages\/home\/home$/)

  const { userId } = backend.state.accounts.at(-1)!
  const stored = () =>
    page.evaluate(() => ['clinicId', 'companyId', 'currentUserId'].map((key) => localStorage.getItem(key)))
  expect(await stored()).toEqual(Array(3).fill(JSON.stringify(userId)))
  expect(
    backend.requests.filter(({ path }) => path === '/tenant-api/account/phone-register').map(({ body }) => body),
  ).toEqual(Array(2).fill({ phone, password: 'Abcdefg1', phoneCaptcha: '123456' }))

  await page.getByText('病例', { exact: true }).click()
  await expect(page).toHaveURL(/orderList$/)
  loseClinics()
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByRole('button', { name: '申请关联' })).toBeVisible()
  backend.state.members.push({ ...newMember(7001, userId, 'c1'), status: 1 })
  await lookAway(page)
  await expect(page.getByText('病例ID')).toBeVisible()

  await page.evaluate(() => localStorage.clear())
  await page.goto('about:blank')
  await page.goto('/#/login/login/login')
  await page.getByText('账号密码登录').click()
  await page.getByText('忘记密码').click()
  await expect(page).toHaveURL(/forgetPassword$/)
  await page.reload()
  await field('请输入手机号').fill(phone)
  await field('请输入验证码').fill('123456')
  await field('请输入密码').fill('Xyz_98765')
  const reset = page.getByRole('button', { name: '找回密码' })
  await reset.click()
  await tell('验证码错误或已过期')
  await page.getByText('获取验证码').last().click()
  await expect(page.getByText('s后获取')).toBeVisible()
  await reset.click()

  await page.getByText('登录代表您已同意').last().click()
  await field('请输入棠岳云舟账号').fill(phone)
  for (const password of ['Abcdefg1', 'Xyz_98765']) {
    await field('请输入密码').fill(password)
    await page.getByRole('button', { name: '登录', exact: true }).click()
    if (password === 'Abcdefg1') await tell('账号或密码错误')
  }
  await expect(page).toHaveURL(/#\/pages\/home\/home$/)
})

test("a partner's account is linked; leaving halfway leaves no sign-in behind", async ({ page, backend }) => {
  const tell = (text: string) => expect(page.getByRole('status')).toHaveText(text)
  const visible = page.locator('.page-layer:not([inert])')
  const authorise = page.getByRole('button', { name: '授权登录' })
  const stored = (keys: string[]) =>
    page.evaluate(
      (names) => names.map((name) => JSON.parse(localStorage.getItem(name) ?? sessionStorage.getItem(name) ?? 'null')),
      keys,
    )
  const exchanges = () => backend.requests.filter(({ path }) => path.endsWith('/account/pelidor-token'))

  async function signInAtPartner() {
    await page.getByRole('button', { name: '沛可可登录' }).click()
    await expect(visible.getByText('同意将沛可可账号的以下信息授权给棠岳云舟')).toBeVisible()
    await authorise.click()
    await tell('请阅读并同意《用户授权协议》')
    await visible.getByText('登录代表您已同意').click()
    await authorise.click()
    await tell('请输入登录账号')
    await visible.getByPlaceholder('请输入沛可可账号').fill('13900000002')
    await authorise.click()
    await tell('请输入登录密码')
    await visible.getByPlaceholder('请输入密码').fill('wrong')
    await authorise.click()
    await tell('账号或密码错误')
    await visible.getByPlaceholder('请输入密码').fill('Abc12345')
    await authorise.click()
    await expect(visible.getByText('同意将13900000002的以下信息授权给棠岳云舟')).toBeVisible()
  }

  await page.goto('/#/login/login/login')
  await signInAtPartner()
  expect(backend.requests.findLast(({ path }) => path === '/pex-api/api/login')?.body).toEqual({
    userName: '13900000002',
    password: 'Abc12345',
    captcha: '',
    platform: 2,
    version: '',
    autoLogin: false,
    deviceId: '',
  })
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page).toHaveURL(/#\/login\/login\/login$/)
  expect(await stored(['token', 'pexLoginData'])).toEqual([null, null])

  await signInAtPartner()
  expect(exchanges()).toHaveLength(2)
  await expect(visible.getByPlaceholder('请输入密码')).toHaveCount(0)
  await visible.getByText('登录代表您已同意').click()
  await authorise.click()
  await expect(page).toHaveURL(/#\/pages\/home\/home$/)
  const link = backend.requests.find(({ path }) => path.endsWith('/account/contact4mid'))
  expect(link?.body).toEqual({ pexId: 'x9' })
  expect(link?.headers.authorization).toBe(exchanges()[1].headers.authorization)
  const { userId } = backend.state.accounts.at(-1)!
  expect(await stored(['clinicId', 'companyId', 'currentUserId', 'pexLoginData'])).toEqual([
    userId,
    userId,
    userId,
    null,
  ])
})

test('a signed-in account is linked with the partner', async ({ page, backend }) => {
  await backend.as('13800000002')
  await page.goto('/#/pages/account/account')
  await expect.poll(() => backend.requests.map(({ path }) => path)).toContain('/tenant-api/account/info')
  await page.evaluate(() => {
    localStorage.removeItem('currentUserId')
    sessionStorage.setItem('pexLoginData', '{"pexId":"x9","phone":"13900000002"}')
  })
  await page.goto('/#/login/pexLogin/pexempower')
  await page.getByText('登录代表您已同意').click()
  await page.getByPlaceholder('请输入密码').fill('Abc12345')
  for (const phone of ['13900000002', '13800000002']) {
    await page.getByPlaceholder('请输入沛可可账号').fill(phone)
    await page.getByRole('button', { name: '授权登录' }).click()
    if (phone === '13900000002') await expect(page.getByRole('status')).toHaveText('沛可可账号的手机号与当前账号不一致')
  }
  await expect(page).toHaveURL(/#\/pages\/account\/account$/)
  expect(backend.requests.findLast(({ path }) => path.includes('/contact-with-pex'))?.path).toBe(
    '/tenant-api/account/contact-with-pex?kUserId=u2&clinicId=c3&phone=13800000002&authed=true',
  )
  expect(backend.state.partnerAccounts.find(({ pexId }) => pexId === 'x2')?.userId).toBe('u2')
})
