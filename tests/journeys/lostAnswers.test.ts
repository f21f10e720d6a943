import type { Page } from '@playwright/test'
import { expect, test } from './fixture'
import { loseAnswer, shown } from './page'

const tap = (page: Page, name: string) => shown(page).getByRole('button', { name, exact: true }).click()
const tell = (page: Page, text: string) => expect(page.getByRole('status')).toHaveText(text)

async function fill(page: Page, fields: Record<string, string>) {
  for (const [placeholder, text] of Object.entries(fields)) await shown(page).getByPlaceholder(placeholder).fill(text)
}

async function openForm(page: Page, link: string, phone: string) {
  await page.goto('/#/login/login/login')
  await tap(page, '账号密码登录')
  await tap(page, link)
  await fill(page, { 请输入手机号: phone, 请输入验证码: '123456', 请输入密码: 'Xyz_98765' })
  await tap(page, '获取验证码')
  await expect(shown(page).getByText('s后获取')).toBeVisible()
}

async function signIn(page: Page, phone: string, password = 'Abc12345') {
  await fill(page, { 请输入棠岳云舟账号: phone, 请输入密码: password })
  await shown(page).getByText('登录代表您已同意').click()
  await tap(page, '登录')
}

test('the latest sign-in counts: the late answer of a registration changes nothing', async ({ page, backend }) => {
  await openForm(page, '注册新账号', '13700000001')
  await shown(page).getByText('同意', { exact: true }).click()
  const release = backend.switches.hang('/tenant-api/account/phone-register')
  await tap(page, '注册')
  await page.goBack()
  await signIn(page, '13800000002')
  await expect(page).toHaveURL(/#\/pages\/home\/home$/)
  const answered = page.waitForResponse(/phone-register/)
  release()
  await answered
  await expect(page).toHaveURL(/#\/pages\/home\/home$/)
  expect(await page.evaluate(() => localStorage.getItem('currentUserId'))).toBe('"u2"')
})

test('a password that was reset without an answer holds: the next tap leads on', async ({ page }) => {
  await openForm(page, '忘记密码', '13800000002')
  await loseAnswer(page, /forget-passwd/)
  const lost = page.waitForEvent('requestfailed')
  await tap(page, '找回密码')
  await lost
  await tap(page, '找回密码')
  await expect(page).toHaveURL(/#\/login\/login\/login$/)
  await tell(page, '密码已重置，请登录')
  await tap(page, '账号密码登录')
  await signIn(page, '13800000002', 'Xyz_98765')
  await expect(page).toHaveURL(/#\/pages\/home\/home$/)
})

test('an account that was made without an answer is entered by the next tap', async ({ page }) => {
  await openForm(page, '注册新账号', '13700000001')
  await shown(page).getByText('同意', { exact: true }).click()
  await loseAnswer(page, /phone-register/)
  const lost = page.waitForEvent('requestfailed')
  await tap(page, '注册')
  await lost
  await tap(page, '注册')
  await expect(page).toHaveURL(/#\/pages\/home\/home$/)
})

test('a clinic chosen without an answer is asked for again after a new sign-in', async ({ page }) => {
  await page.goto('/#/login/login/login')
  await tap(page, '账号密码登录')
  await signIn(page, '13800000001')
  await shown(page).getByText('乙门诊').click()
  await loseAnswer(page, /get-token/)
  const lost = page.waitForEvent('requestfailed')
  await tap(page, '登录')
  await lost
  await tap(page, '登录')
  await tell(page, '登录已过期，请重新登录')
  await tap(page, '登录')
  await shown(page).getByText('乙门诊').click()
  await tap(page, '登录')
  await expect(page).toHaveURL(/#\/pages\/home\/home$/)
})
