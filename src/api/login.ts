import { sendRequest } from '@/host'
import { config } from '@/utils/config'
import type { Account } from './account'
import { partner, path, tayuline, tenant } from './areas'
import type { Clinic } from './clinic'
import { type Answer, type Handled, request } from './requst'

export interface ClinicChoice {
  clinicId: string
  clinicName: string
}

/** What a successful sign-in answers; `token` is empty when a clinic must be chosen first. */
export interface SignInAnswer {
  token: string
  /** Neither for an account without a clinic. */
  companyId?: string
  clinicId?: string
  currentUserId: string
  clinicList?: ClinicChoice[]
}

/** An account that was just made or linked; it has no clinic yet. */
export type NewAccount = Pick<SignInAnswer, 'token' | 'currentUserId'>

export interface ClinicFields {
  companyId: string
  clinicId: string
}

export interface SmsRequest {
  phone: string
  type: 'login' | 'register' | 'forget'
  noncestr: string
  sign: string
  platformType?: number
}

export interface NewPassword {
  phone: string
  password: string
  phoneCaptcha: string
}

interface LoginForm {
  account: string
  password: string
  /** 1 on iOS, 2 elsewhere. */
  platform: number
  version: string
}

export const login = ({ account, password, platform, version }: LoginForm) =>
  tenant.post<SignInAnswer>('/v1/phone-login', { account, password, model: '', platform, version })

export const loginCaptcha = ({ phone, phoneCaptcha }: { phone: string; phoneCaptcha: string }) =>
  tenant.post<SignInAnswer>('/v1/login4code', { phone, phoneCaptcha })

export const getPhoneNumber = ({ openid, accessToken }: { openid: string; accessToken: string }) =>
  tenant.post<SignInAnswer>('/account/getPhoneNumber', { openid, accessToken }, 'all')

export const weChatAuthorizeLogin = (data: { code: string }) =>
  tenant.post<SignInAnswer>('/account/weChatAuthorizeLogin', data)

/** The answer's `data` is the token itself. */
export const getToken = ({ clinicId, currentUserId }: { clinicId: string; currentUserId: string }) =>
  tenant.post<string, ClinicFields>(path`/v1/get-token?clinicId=${clinicId}&currentUserId=${currentUserId}`, {})

export const changeclinic = ({ clinicId }: { clinicId: string }) =>
  tenant.post<string, ClinicFields>(path`/v1/change-clinic?clinicId=${clinicId}`)

export const logout = () => tenant.post('/v1/logout')

export const smsCaptcha = ({ phone, type, noncestr, platformType = 3, sign }: SmsRequest) =>
  tenant.post('/v1/sms-captcha4phone', { phone, type, noncestr, platformType, sign })

export const phoneRegister = ({ phone, password, phoneCaptcha }: NewPassword) =>
  tenant.post<NewAccount>('/account/phone-register', { phone, password, phoneCaptcha })

export const forgetWasswd = ({ phone, password, phoneCaptcha }: NewPassword) =>
  tenant.post('/v1/forget-passwd', { phone, password, phoneCaptcha })

/** A request that another token than the stored one authorises. */
const postAs = <Data, Extra = Record<string, unknown>>(
  token: string,
  address: string,
  data?: object,
  handles?: Handled,
) => request<Data, Extra>({ url: `${config.api}/tenant-api${address}`, method: 'POST', data, token, handles })

type PartnerSignIn = Omit<SignInAnswer, 'currentUserId'> & { currentUserId?: string }

export const pexResetTayue = (partnerToken: string) =>
  postAs<PartnerSignIn | string, ClinicFields>(partnerToken, '/account/pelidor-token')

export const accountcontact4mid = (partnerToken: string, data: { pexId: string }) =>
  postAs<NewAccount>(partnerToken, '/account/contact4mid', data)

/** The same as `changeclinic`, before the sign-in is stored; a clinic that the account has left refuses. */
export const changeclinicOf = (token: string, { clinicId }: { clinicId: string }) =>
  postAs<string, ClinicFields>(token, path`/v1/change-clinic?clinicId=${clinicId}`, undefined, 'all')

export const accountOf = (token: string) => postAs<Account>(token, '/account/info')
export const clinicsOf = (token: string) => postAs<Clinic[] | undefined>(token, '/v1/switch-clinic', undefined, 'all')

interface LinkedAccount {
  currentUserId?: string
  clinicId?: string
  phone?: string
}

/**
 * Links the signed-in account to the partner account of this token. The partner token takes the place of the
 * app's own, so this goes past `request`, and the caller tells of every failure.
 */
export function contactWithPex(partnerToken: string, { currentUserId, clinicId, phone }: LinkedAccount) {
  const query = path`kUserId=${currentUserId}&clinicId=${clinicId}&phone=${phone}&authed=true`
  return sendRequest({
    url: `${config.api}/tenant-api/account/contact-with-pex?${query}`,
    method: 'POST',
    data: {},
    timeout: 180000,
    headers: { Authorization: partnerToken, 'x-tag': 'vx', 'Access-Control-Allow-Origin': '*' },
  }) as Promise<{ status: number; data: Answer }>
}

interface PartnerLogin {
  userName?: string
  password?: string
  captcha?: string
  platform?: number | string
  version?: string
  autoLogin?: boolean
  deviceId?: string
}

export const pexLogin = (form: PartnerLogin) =>
  partner.post<{ token: string }>('/api/login', {
    userName: '',
    password: '',
    captcha: '',
    platform: '',
    version: '',
    autoLogin: false,
    deviceId: '',
    ...form,
  })

/** Status 1: the code was scanned, 3: confirmed, 2: cancelled. The id goes on as it was scanned. */
export const apiqrcodeActionty = (data: { status: number; platform: number; connectId: string }) =>
  partner.post(`/api/qrcodeAction-ty?connectId=${data.connectId}`, data)

export const assessToken = ({ programId }: { programId: string }) =>
  tayuline.post<{ accessKey: string; token: string; schemeType: string }>(
    path`/wechat/getAccessKey?programId=${programId}`,
  )

export const wxAuth = ({ code }: { code: string }) => tayuline.get(`${path`/wechat/getOpenId?code=${code}`}&state=''`)
