import { createHash, randomBytes } from 'node:crypto'
import { type Backend, defineArea, refuse, reply } from '../area'
import {
  type Account,
  checkPassword,
  hashPassword,
  newAccount,
  newToken,
  samplePassword,
  signedIn,
} from '../core/accounts'
import { clinicIds, clinicsOf } from '../core/clinics'

type CaptchaType = 'login' | 'register' | 'forget'

declare module '../area' {
  interface State {
    /** Accounts that proved themselves and still have to choose a clinic: user id → until when. */
    clinicChoices: Map<string, number>
    /** Codes that were sent: "type phone" → until when. */
    captchas: Map<string, number>
    /** Proofs of the carrier that a phone has this number: access token → phone. */
    carrierProofs: Map<string, string>
    pushClients: Map<string, { userId: string; platform: number }>
  }
  interface Lab {
    /** What the carrier hands to the app for its one-click sign-in. */
    proveNumber(phone: string): { openid: string; access_token: string }
  }
}

const minutes = 60_000

/** The answer to every kind of sign-in: an account with several clinics chooses one before it gets a token. */
export function signIn(backend: Backend, account: Account) {
  const { userId } = account
  const clinics = clinicsOf(backend, userId)
  if (clinics.length > 1) {
    backend.state.clinicChoices.set(userId, backend.clock.now() + 10 * minutes)
    const clinicList = clinics.map(({ clinicId, companyId, clinicName }) => ({ clinicId, companyId, clinicName }))
    return { token: '', companyId: '', clinicId: '', currentUserId: userId, clinicList }
  }
  const [clinic] = clinics
  const token = newToken(backend, userId, clinic?.clinicId ?? '')
  return { token, companyId: clinic?.companyId, clinicId: clinic?.clinicId, currentUserId: userId }
}

const byPhone = ({ state }: Backend, phone: unknown) => state.accounts.find((account) => account.phone === phone)

function useCaptcha({ state, clock, options }: Backend, type: CaptchaType, phone: string, code: unknown) {
  const key = `${type} ${phone}`
  if (String(code) !== options.smsCode || !((state.captchas.get(key) ?? 0) > clock.now())) refuse('验证码错误或已过期')
  state.captchas.delete(key)
}

const md5 = (text: string) => createHash('md5').update(text).digest('hex')

export const session = defineArea({
  seed() {
    const password = samplePassword()
    return {
      accounts: [
        newAccount('u1', '13800000001', password, { employeeName: '测试医生甲', nickName: '甲医生', gender: 0 }),
        newAccount('u2', '13800000002', password, { employeeName: '测试医生乙', nickName: '乙医生', gender: 1 }),
        newAccount('u3', '13800000003', password),
        newAccount('u4', '13800000004', password, { employeeName: '测试医生丁', nickName: '丁医生', gender: 1 }),
        newAccount('u5', '13800000005', password, { employeeName: '测试医生戊', nickName: '戊医生', gender: 0 }),
      ],
      signIns: new Map(),
      clinicChoices: new Map(),
      captchas: new Map(),
      carrierProofs: new Map(),
      pushClients: new Map(),
    }
  },

  handlers: {
    'POST /tenant-api/v1/phone-login': ({ backend, body }) => {
      const account = byPhone(backend, body.account)
      if (!account || !checkPassword(body.password, account.password)) refuse('账号或密码错误')
      return signIn(backend, account)
    },

    'POST /tenant-api/v1/sms-captcha4phone': ({ backend, body }) => {
      const { phone, type, noncestr, sign } = body
      if (!/^1\d{10}$/.test(phone)) refuse('请输入正确的手机号')
      if (!['login', 'register', 'forget'].includes(type)) refuse('验证码类型错误')
      if (sign !== md5(md5(phone + noncestr) + backend.options.smsSignKey)) refuse('签名错误')
      backend.state.captchas.set(`${type} ${phone}`, backend.clock.now() + 5 * minutes)
      return null
    },

    'POST /tenant-api/v1/login4code': ({ backend, body }) => {
      const account = byPhone(backend, body.phone)
      if (!account) refuse('该手机号尚未注册')
      useCaptcha(backend, 'login', account.phone, body.phoneCaptcha)
      return signIn(backend, account)
    },

    'POST /tenant-api/account/getPhoneNumber': ({ backend, state, body }) => {
      const phone = state.carrierProofs.get(body.accessToken)
      state.carrierProofs.delete(body.accessToken)
      const account = phone && byPhone(backend, phone)
      if (!account) refuse(phone ? '该手机号尚未注册' : '获取手机号失败')
      return signIn(backend, account)
    },

    'POST /tenant-api/account/phone-register': ({ backend, state, body }) => {
      const { phone, password, phoneCaptcha } = body
      if (!password) refuse('请输入密码')
      if (byPhone(backend, phone)) refuse('该手机号已注册，请直接登录')
      useCaptcha(backend, 'register', phone, phoneCaptcha)
      const account = newAccount(`u${backend.newId()}`, phone, hashPassword(password))
      state.accounts.push(account)
      return { token: newToken(backend, account.userId, ''), currentUserId: account.userId }
    },

    'POST /tenant-api/v1/forget-passwd': ({ backend, body }) => {
      const account = byPhone(backend, body.phone)
      if (!account) refuse('该手机号尚未注册')
      if (!body.password) refuse('请输入密码')
      useCaptcha(backend, 'forget', account.phone, body.phoneCaptcha)
      account.password = hashPassword(body.password)
      return null
    },

    // The request proves nothing by itself, so it counts once, soon after a sign-in of that account.
    'POST /tenant-api/v1/get-token': ({ backend, state, query }) => {
      const { clinicId, currentUserId } = query
      if (!((state.clinicChoices.get(currentUserId) ?? 0) > backend.clock.now())) refuse('登录已过期，请重新登录', 401)
      const clinic = clinicsOf(backend, currentUserId).find((own) => own.clinicId === clinicId)
      if (!clinic) refuse('您不属于该门诊')
      state.clinicChoices.delete(currentUserId)
      return reply(newToken(backend, currentUserId, clinicId), { ...clinicIds(clinic), clinicName: clinic.clinicName })
    },

    'POST /tenant-api/v1/change-clinic': ({ backend, token, query }) => {
      const { userId, series } = signedIn(backend, token)
      const clinic = clinicsOf(backend, userId).find((own) => own.clinicId === query.clinicId)
      if (!clinic) refuse('您不属于该门诊')
      return reply(newToken(backend, userId, clinic.clinicId, series), {
        ...clinicIds(clinic),
        clinicName: clinic.clinicName,
      })
    },

    'POST /tenant-api/v1/logout': ({ state, token }) => {
      const series = state.signIns.get(token)?.series
      for (const [other, signIn] of state.signIns) if (signIn.series === series) state.signIns.delete(other)
      return null
    },

    'POST /tenant-api/push/bindClientId': ({ state, account, body }) => {
      state.pushClients.set(String(body.clientId), { userId: account.userId, platform: body.platform })
      return null
    },

    // Sent while signing out, so its token may have ended already.
    'POST /tenant-api/push/unBindClientId': ({ state, body }) => {
      state.pushClients.delete(String(body.clientId))
      return null
    },
  },

  lab: (backend) => ({
    proveNumber(phone) {
      const access_token = randomBytes(12).toString('hex')
      backend.state.carrierProofs.set(access_token, phone)
      return { openid: md5(phone), access_token }
    },
  }),
})
