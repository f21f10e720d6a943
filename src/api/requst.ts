import {
  type NetworkAnswer,
  getCurrentPages,
  getStorage,
  hideLoading,
  navigateTo,
  partnerStart,
  removeStorage,
  sendRequest,
  setStorage,
  showModal,
  showToast,
  stopPullDownRefresh,
} from '@/host'
import { type OrderType, PRODUCTS } from '@/domain/products'
import { toRecord } from '@/utils/records'
import { SUCCESS_CODE } from '@/utils/resultCodes'
import { currentToken, endSignIn } from '@/utils/session'
import { isEmpty } from '@/utils/values'

interface PartnerAccount {
  pexId: string
  phone: string
  /** The partner platform's, which proves the account. */
  token: string
}

declare module '@/host/storage' {
  interface StorageKeys {
    tag: string
    /** Of the partner account that no account of ours is linked to yet. */
    pexLoginData: PartnerAccount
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
  /** Codes of refusals that the callers handle, after the message has been shown. */
  handles?: Handled
}

export type Handled = readonly number[] | 'all'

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
  }
}

const NOT_CERTIFIED = '您的账号未认证，请认证后重试！'

/** One lost request may be chance; the user hears of the second in a row. */
let lostInARow = 0

function tell(text: string): void {
  if (text.includes('非法请求')) return
  showToast(text.includes('不允许数据') ? '您的网络好像有问题，请先检查网络设置' : text)
}

function settled(): void {
  stopPullDownRefresh()
  hideLoading()
}

export async function request<Data = unknown, Extra = Record<string, unknown>>(
  options: RequestOptions,
): Promise<Answer<Data, Extra>> {
  const token = options.token ?? currentToken()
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
    if (++lostInARow >= 2) tell('网络请求失败，请先检测网络！')
    throw new RequestFailed(String(cause), undefined, { cause })
  }
  lostInARow = 0
  settled()

  if (answer.status !== 200) {
    tell(answer.status === 401 ? '登陆失效' : '服务器错误')
    if (answer.status === 401) void endSignIn(token)
    throw new RequestFailed(`status ${answer.status}`)
  }
  const body = toRecord(answer.data) as Answer<Data, Extra> | undefined
  if (!body) {
    // Not the back-end but something on the way to it, such as the sign-in page of a public network.
    tell('服务器错误')
    throw new RequestFailed('no answer of the back-end')
  }
  if (SUCCESS_CODE.includes(body.code) || !isEmpty(body.resultID)) return body
  refuse(body as Answer, token)
  if (options.handles === 'all' || options.handles?.includes(body.code)) return body
  throw new RequestFailed(body.message || body.msg, body.code)
}

/** Tells the user of a refusal, or leads to where it is settled. */
function refuse(body: Answer, token: string): void {
  const text = body.message || body.msg || body.errorMsg || ''
  if (body.code === 60012) return void offerOrder(body)
  if (body.code === 401) void endSignIn(token)
  if (body.msg === '用户不存在' && getStorage('token') === token) removeStorage('token')
  if (text === NOT_CERTIFIED && getCurrentPages().at(-1)?.route !== 'pages/account/account') {
    return void navigateTo('/components/myclinic/myclinic')
  }
  if (body.message !== 'token 不能为空') tell(text)
  if (body.code === 40013) {
    setStorage('pexLoginData', { ...(body.data as Omit<PartnerAccount, 'token'>), token })
    void navigateTo('/login/pexLogin/pexLogin')
  }
}

async function offerOrder({ message, extra }: Answer): Promise<void> {
  const confirmed = await showModal({
    title: '提示',
    content: message,
    cancelText: null,
    confirmText: '前往详情',
  })
  if (confirmed) await navigateTo(PRODUCTS[extra.orderType as OrderType].page, { orderId: extra.orderId, type: 'home' })
}
