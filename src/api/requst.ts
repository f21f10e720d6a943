import {
  LOST_LINE,
  type NetworkAnswer,
  getCurrentPages,
  getStorage,
  hidesLoading,
  partnerStart,
  removeStorage,
  sendRequest,
  showToast,
  stopPullDownRefresh,
} from '@/host'
import { toRecord } from '@/utils/records'
import { SUCCESS_CODE } from '@/utils/resultCodes'
import { currentToken, endSignIn } from '@/utils/session'
import { isEmpty } from '@/utils/values'

declare module '@/host/storage' {
  interface StorageKeys {
    tag: string
  }
}

export interface RequestOptions {
  url: string
  method?: string
  /** Body of a POST, query fields of a GET. */
  data?: object
  /** Milliseconds; 180000 unless given. */
  timeout?: number
  /** In place of the app's own. */
  token?: string
  handles?: Handled
}

/**
 * Codes of refusals that the callers handle, after the message has been shown; 'silence': they do without an answer,
 * and the user hears of none that fails.
 */
export type Handled = readonly number[] | 'all' | 'silence'

/** The body of every answer of the back-end. */
export interface Answer<Data = unknown, Extra = Record<string, unknown>> {
  code: number
  data: Data
  message?: string
  msg?: string
  /** Only a refused merge of payments tells it here. */
  errorMsg?: string
  extra: Extra
  /** Only in answers of the partner platform. */
  resultID?: number | string
}

/**
 * The request came to nothing and the user has been told.
 * Callers need not catch it: what follows their `await` does not run, their `finally` does.
 */
export class RequestFailed extends Error {
  override name = 'RequestFailed'

  constructor(
    message?: string,
    /** The body code of a refusal. */
    readonly code?: number,
    /** `cause`: the lost connection. */
    options?: ErrorOptions,
  ) {
    super(message, options)
    // Older browsers leave it out.
    this.cause = options?.cause
  }
}

/** The back-end has answered, and said no. An expired sign-in answers nothing. */
export const isRefusal = (error: unknown): error is RequestFailed =>
  error instanceof RequestFailed && error.code !== undefined && error.code !== 401

/** For what its caller can do without: nothing where the back-end refuses to tell it. */
export const unlessRefused = <Told>(answer: Promise<Told>): Promise<Told | undefined> =>
  answer.catch((error: unknown) => {
    if (!isRefusal(error)) throw error
    return undefined
  })

/** Who has asked, and for whom. */
export interface Asked {
  token: string
  /** Address of the page that was visible. */
  page?: string
}

/** Leads to where a refusal is settled, and returns whether that says all. The pages are known to who starts the app. */
type Settle = (refusal: Answer, asked: Asked) => boolean
let settle: Settle = () => false
export const settleRefusals = (by: Settle) => void (settle = by)

/** The answers of a form come back as they were saved: null is what was left open. */
const FORMS = ['diagnosisInfo', 'trayRequire']

/** What a record lacks may come as null, even a list. Left out, it is read by its default. */
function withoutNulls<Value>(value: Value): Value {
  if (Array.isArray(value)) return value.map(withoutNulls) as Value
  if (value === null || typeof value !== 'object') return value
  const given = Object.entries(value).filter(([, item]) => item !== null)
  return Object.fromEntries(given.map(([key, item]) => [key, FORMS.includes(key) ? item : withoutNulls(item)])) as Value
}

/** One lost request may be chance; the user hears of the second in a row. */
let lostInARow = 0

function tell(text: string): void {
  if (text.includes('非法请求')) return
  showToast(text.includes('不允许数据') ? '您的网络好像有问题，请先检查网络设置' : text)
}

export async function request<Data = unknown, Extra = Record<string, unknown>>(
  options: RequestOptions,
): Promise<Answer<Data, Extra>> {
  const token = options.token ?? currentToken()
  const page = getCurrentPages().at(-1)?.fullPath
  const { handles } = options
  const say = handles === 'silence' ? () => undefined : tell
  const hideLoading = hidesLoading()
  function settled(): void {
    stopPullDownRefresh()
    hideLoading()
  }
  let answer: NetworkAnswer
  try {
    answer = await sendRequest({
      url: options.url,
      method: options.method,
      data: options.data,
      timeout: options.timeout || 180000,
      headers: {
        Authorization: token,
        'x-tag': getStorage('tag') ?? '',
        platform: partnerStart.value ? '3' : '1',
        'Access-Control-Allow-Origin': '*',
      },
    })
  } catch (cause) {
    settled()
    if (++lostInARow >= 2) say(LOST_LINE)
    throw new RequestFailed(String(cause), undefined, { cause })
  }
  lostInARow = 0
  settled()

  if (answer.status !== 200) {
    say(answer.status === 401 ? '登陆失效' : '服务器错误')
    if (answer.status === 401) void endSignIn(token)
    throw new RequestFailed(`status ${answer.status}`)
  }
  const body = withoutNulls(toRecord(answer.data)) as Answer<Data, Extra> | undefined
  if (!body) {
    // Not the back-end but something on the way to it, such as the sign-in page of a public network.
    say('服务器错误')
    throw new RequestFailed('no answer of the back-end')
  }
  if (SUCCESS_CODE.includes(body.code) || !isEmpty(body.resultID)) return body
  refuse(body as Answer, { token, page }, say)
  if (handles === 'all' || (Array.isArray(handles) && handles.includes(body.code))) return body
  throw new RequestFailed(body.message || body.msg, body.code)
}

/** Tells the user of a refusal, unless he is led to where it is settled. */
function refuse(body: Answer, asked: Asked, say: typeof tell): void {
  if (body.code === 401) void endSignIn(asked.token)
  if (body.msg === '用户不存在' && getStorage('token') === asked.token) removeStorage('token')
  if (!settle(body, asked)) say(body.message || body.msg || body.errorMsg || '')
}
