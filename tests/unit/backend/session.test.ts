// @vitest-environment node
import { createHash } from 'node:crypto'
import { beforeEach, expect, test } from 'vitest'
import { createBackend } from '../../../backend/app'
import type { Backend } from '../../../backend/area'
import { ask } from './ask'

let backend: Backend
beforeEach(() => {
  backend = createBackend({ smsSignKey: 'key' })
})

const signIn = (account: string, password = 'Abc12345') =>
  ask(backend, 'POST /tenant-api/v1/phone-login', { body: { account, password } })

const md5 = (text: string) => createHash('md5').update(text).digest('hex')
const askCode = (phone: string, type: string, sign = md5(md5(`${phone}012345`) + 'key')) =>
  ask(backend, 'POST /tenant-api/v1/sms-captcha4phone', {
    body: { phone, type, noncestr: '012345', platformType: 3, sign },
  })

test('an account with two clinics chooses one, once, soon, and only its own', async () => {
  const { data } = await signIn('13800000001')
  expect(data).toMatchObject({ token: '', currentUserId: 'u1' })
  const choose = (clinicId: string, user = 'u1') =>
    ask(backend, `POST /tenant-api/v1/get-token?clinicId=${clinicId}&currentUserId=${user}`, { body: {} })

  expect((await choose('c3')).code).toBe(500)
  expect((await choose('c3', 'u2')).code).toBe(401)
  const { data: token, extra } = await choose('c2')
  expect(extra).toMatchObject({ clinicId: 'c2' })
  expect((await ask(backend, 'POST /tenant-api/account/info', { token })).data).toMatchObject({
    userId: 'u1',
    admin: true,
  })
  expect((await choose('c2')).code).toBe(401)

  await signIn('13800000001')
  backend.clock.advance(11 * 60_000)
  expect((await choose('c2')).code).toBe(401)
})

test('one clinic gives its token at once, none gives a token without clinic, a wrong password nothing', async () => {
  expect((await signIn('13800000002')).data).toMatchObject({ token: expect.stringMatching(/./), clinicId: 'c3' })
  expect((await signIn('13800000003')).data).toMatchObject({ token: expect.stringMatching(/./), clinicId: null })
  expect(await signIn('13800000002', 'abc12345')).toMatchObject({ code: 500, data: null, message: '账号或密码错误' })
})

test('a change of clinic stays within the account; signing out ends all its tokens', async () => {
  const { token } = (await signIn('13800000002')).data
  expect((await ask(backend, 'POST /tenant-api/v1/change-clinic?clinicId=c1', { token })).code).toBe(500)
  const { data: next } = await ask(backend, 'POST /tenant-api/v1/change-clinic?clinicId=c3', { token })
  await ask(backend, 'POST /tenant-api/v1/logout', { token: next })
  for (const old of [token, next]) {
    expect((await ask(backend, 'POST /tenant-api/account/info', { token: old })).code).toBe(401)
  }
})

test('an SMS code needs a signed request and holds for its phone and purpose, once', async () => {
  const phone = '13800000003'
  const use = () => ask(backend, 'POST /tenant-api/v1/login4code', { body: { phone, phoneCaptcha: '123456' } })

  expect((await askCode(phone, 'login', 'forged')).code).toBe(500)
  expect((await use()).code).toBe(500)
  await askCode(phone, 'register')
  await askCode('13800000002', 'login')
  expect((await use()).code).toBe(500)
  await askCode(phone, 'login')
  expect((await use()).data.currentUserId).toBe('u3')
  expect((await use()).code).toBe(500)
})

test('a forgotten password is replaced, and kept as a hash only', async () => {
  const phone = '13800000003'
  await askCode(phone, 'forget')
  await ask(backend, 'POST /tenant-api/v1/forget-passwd', {
    body: { phone, password: 'New_1234', phoneCaptcha: '123456' },
  })
  expect((await signIn(phone)).code).toBe(500)
  expect((await signIn(phone, 'New_1234')).code).toBe(200)
  expect(JSON.stringify(backend.state.accounts)).not.toContain('New_1234')
})

test("a partner's account is linked only by its own token and phone number", async () => {
  const exchange = (token: string) => ask(backend, 'POST /tenant-api/account/pelidor-token', { token })
  const token = backend.lab.partnerToken('13900000002')
  expect(await exchange(token)).toMatchObject({ code: 40013, data: { pexId: 'x9', phone: '13900000002' } })
  const link = (pexId: string) => ask(backend, 'POST /tenant-api/account/contact4mid', { token, body: { pexId } })
  expect((await link('x2')).code).toBe(500)
  expect((await link('x9')).data.token).toBeTruthy()
  expect((await exchange(token)).data.token).toBeTruthy()

  const take = (phone: string) =>
    ask(backend, 'POST /tenant-api/account/contact-with-pex?kUserId=u2&clinicId=c3&phone=13800000002&authed=true', {
      token: backend.lab.partnerToken(phone),
      body: {},
    })
  expect((await take('13900000002')).code).toBe(500)
  expect((await take('13800000002')).code).toBe(200)
})
