import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto'
import { type Backend, refuse } from '../area'

export interface Account {
  userId: string
  phone: string
  password: string
  employeeName: string
  nickName: string
  /** 0 male, 1 female. */
  gender: number | null
  birthDay: string
  avatar: string
  productNew: boolean
  tayuProtocolConfirm: boolean
}

export interface SignIn {
  userId: string
  /** '' when the account has no clinic. */
  clinicId: string
  /** Shared by the tokens that one sign-in got by changing clinics; they end together. */
  series: string
}

declare module '../area' {
  interface State {
    accounts: Account[]
    /** By token. */
    signIns: Map<string, SignIn>
  }
}

export function hashPassword(password: string, salt = randomBytes(16)) {
  return `${salt.toString('hex')}:${scryptSync(password, salt, 32).toString('hex')}`
}

export function checkPassword(password: unknown, stored: string) {
  const [salt, hash] = stored.split(':').map((part) => Buffer.from(part, 'hex'))
  return timingSafeEqual(scryptSync(String(password ?? ''), salt, 32), hash)
}

let sampleHash: string | undefined

/** The password of all sample accounts, hashed once: a reset must be quick. */
export const samplePassword = () => (sampleHash ??= hashPassword('Abc12345'))

export function newAccount(userId: string, phone: string, password: string, details: Partial<Account> = {}): Account {
  return {
    userId,
    phone,
    password,
    employeeName: '',
    nickName: '',
    gender: null,
    birthDay: '',
    avatar: '',
    productNew: false,
    tayuProtocolConfirm: false,
    ...details,
  }
}

export function signedIn(backend: Backend, token: string): SignIn & { account: Account } {
  // The app keeps this message to itself: a visitor is not sent to the sign-in page.
  if (!token) refuse('token 不能为空')
  const signIn = backend.state.signIns.get(token)
  const account = backend.state.accounts.find(({ userId }) => userId === signIn?.userId)
  if (!signIn || !account) refuse('登录已过期，请重新登录', 401)
  return { ...signIn, account }
}

export function newToken(
  { state }: Backend,
  userId: string,
  clinicId: string,
  series = randomBytes(8).toString('hex'),
) {
  const token = randomBytes(24).toString('hex')
  state.signIns.set(token, { userId, clinicId, series })
  return token
}
