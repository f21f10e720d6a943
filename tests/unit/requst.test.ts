import { beforeEach, describe, expect, it, vi } from 'vitest'
import * as host from '@/host'
import { type Handled, RequestFailed, request } from '@/api/requst'
import { uploadObject } from '@/utils/phone/objectStore'
import { forgetAccount, storeSignIn, whoIsSignedIn } from '@/utils/session'

vi.mock('@/host', async (original) => ({
  ...(await original<typeof host>()),
  getCurrentPages: vi.fn(() => [{ route: 'pages/home/home' }]),
  showToast: vi.fn(),
  reLaunch: vi.fn(),
  fileInfo: vi.fn(),
  uploadFile: vi.fn(),
}))

const toasts = () => vi.mocked(host.showToast).mock.calls.map(([text]) => text)

/** Lets the network answer each request in turn; undefined is a lost connection. */
function answers(...list: ({ status?: number; body?: object } | undefined)[]) {
  const send = vi.fn(async (_url: string, _options: RequestInit) => {
    const answer = list.shift()
    if (!answer) throw new TypeError('lost')
    return new Response(JSON.stringify(answer.body ?? {}), { status: answer.status ?? 200 })
  })
  vi.stubGlobal('fetch', send)
  return send
}

const ask = (handles?: Handled) => request({ url: '/x', method: 'POST', data: {}, handles })

beforeEach(() => {
  vi.clearAllMocks()
  forgetAccount()
  sessionStorage.clear()
  host.partnerStart.value = false
})

describe('what the caller gets', () => {
  it.each<[string, object, Handled | undefined, boolean, string[]]>([
    ['a success code', { code: 0 }, undefined, true, []],
    ['a success that carries a message', { code: 39700, message: '券已变更' }, undefined, true, []],
    ["the partner platform's result", { resultID: 0 }, undefined, true, []],
    ['a refusal', { code: 500, message: '保存失败' }, undefined, false, ['保存失败']],
    ['any refusal, where all are handled', { code: 500, msg: '无权限' }, 'all', true, ['无权限']],
    ['a refusal that is handled', { code: 39701, message: '积分不足' }, [39701, 39702], true, ['积分不足']],
    ['another one', { code: 39703, message: '价格变动' }, [39701, 39702], false, ['价格变动']],
    ['one that the caller does without', { code: 500, message: '服务繁忙' }, 'silence', false, []],
    ['a refusal without words', { code: 500 }, undefined, false, ['']],
    ['an illegal request', { code: 500, message: '非法请求!' }, undefined, false, []],
    ['refused data', { code: 500, message: '不允许数据' }, undefined, false, ['您的网络好像有问题，请先检查网络设置']],
  ])('%s', async (_name, body, handles, reaches, told) => {
    answers({ body })
    if (reaches) await expect(ask(handles)).resolves.toEqual(body)
    else await expect(ask(handles)).rejects.toBeInstanceOf(RequestFailed)
    expect(toasts()).toEqual(told)
  })
})

it('leaves out what a record lacks, though it comes as null, but not what a form has left open', async () => {
  const forms = { diagnosisInfo: { attach: null }, trayRequire: { material: null } }
  const lines = [{ name: '扩弓器', accessoryList: null }]
  answers({ body: { code: 0, data: { imageInfoList: null, lines, ...forms } } })
  expect((await ask()).data).toStrictEqual({ lines: [{ name: '扩弓器' }], ...forms })
})

it('tells of a lost connection from the second in a row, and frees the mask', async () => {
  answers(undefined, { body: { code: 0 } }, undefined, undefined)
  host.showLoading()
  await expect(ask()).rejects.toBeInstanceOf(RequestFailed)
  await ask()
  await expect(ask()).rejects.toBeInstanceOf(RequestFailed)
  expect(toasts()).toEqual([])
  await expect(ask()).rejects.toBeInstanceOf(RequestFailed)
  expect(toasts()).toEqual(['网络请求失败，请先检测网络！'])
})

it('carries token and platform, and a GET its data as query', async () => {
  const send = answers({ body: { code: 0 } })
  host.setStorage('token', 't1')
  host.partnerStart.value = true
  await request({ url: '/x?a=1', data: { b: '甲&乙' } })
  const [url, options] = send.mock.calls[0]
  expect(url).toBe(`/x?a=1&b=${encodeURIComponent('甲&乙')}`)
  expect(options).toMatchObject({ method: 'GET', body: undefined, headers: { Authorization: 't1', platform: '3' } })
})

describe('an expired sign-in', () => {
  it.each([
    [{ status: 401 }, '登陆失效'],
    [{ body: { code: 401, message: '请重新登录' } }, '请重新登录'],
  ])('%o ends at the sign-in page; what was begun waits for its account and clinic', async (answer, told) => {
    answers(answer)
    const account = { token: 't1', currentUserId: 'u1', clinicId: 'c1' }
    storeSignIn(account)
    host.setStorage('orderId', '5')
    await expect(ask()).rejects.toBeInstanceOf(RequestFailed)
    expect(host.reLaunch).toHaveBeenCalledWith('login/login/login')
    expect(toasts()).toEqual([told])
    expect([host.getStorage('token'), whoIsSignedIn()]).toEqual([undefined, 'u1 c1'])

    storeSignIn({ ...account, token: 't2' })
    expect(host.getStorage('orderId')).toBe('5')
    storeSignIn({ ...account, token: 't3', clinicId: 'c2' })
    expect(host.getStorage('orderId')).toBeUndefined()
  })

  it.each([
    { status: 401, body: '' },
    { status: 200, body: '{"code":401,"data":null}' },
  ])('is found by an upload too: %o', async (answer) => {
    host.setStorage('token', 't1')
    vi.mocked(host.uploadFile).mockResolvedValue(answer)
    expect(await uploadObject('a.jpg', 'a')).toBe('')
    expect(host.reLaunch).toHaveBeenCalledWith('login/login/login')
  })

  it('keeps what is being typed on the sign-in page', async () => {
    answers({ body: { code: 401, message: '密码错误' } })
    const signIn = [{ route: 'login/login/login', query: {}, fullPath: '' }]
    vi.mocked(host.getCurrentPages).mockReturnValueOnce(signIn).mockReturnValueOnce(signIn)
    await expect(ask()).rejects.toBeInstanceOf(RequestFailed)
    expect(toasts()).toEqual(['密码错误'])
    expect(host.reLaunch).not.toHaveBeenCalled()
  })

  it('leaves the sign-in that has followed alone', async () => {
    answers({ status: 401 })
    host.setStorage('token', 'old')
    const late = ask()
    host.setStorage('token', 'new')
    await expect(late).rejects.toBeInstanceOf(RequestFailed)
    expect(host.getStorage('token')).toBe('new')
    expect(host.reLaunch).not.toHaveBeenCalled()
  })
})
