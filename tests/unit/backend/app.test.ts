// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import { PRODUCT } from '@/domain/products'
import { createBackend } from '../../../backend/app'
import type { Backend } from '../../../backend/area'
import { describe as print } from '../../../backend/requests'
import { ask } from './ask'

let backend: Backend
let token: string
beforeEach(async () => {
  backend = createBackend()
  const { data } = await ask(backend, 'POST /tenant-api/v1/phone-login', {
    body: { account: '13800000002', password: 'Abc12345' },
  })
  token = data.token
})

test('reads without a handler are empty, writes say so, unknown paths are noted', async () => {
  expect(await ask(backend, 'POST /tayuline-api/product-group/open/list')).toMatchObject({
    code: 200,
    data: { list: null, total: 0 },
  })
  const write = await ask(backend, 'POST /tayuline-api/order/saveInfoNew', { token })
  expect(write).toMatchObject({ code: 500, message: expect.stringContaining('本地后端尚未实现') })
  expect(backend.unknown).toEqual([])
  expect((await ask(backend, 'POST /tayuline-api/tyOrderRemark/feedback', { token })).code).toBe(404)
  expect((await ask(backend, 'GET /tayuline-api/order/detail/', { token })).code).toBe(404)
  expect(backend.unknown).toEqual(['POST /tayuline-api/tyOrderRemark/feedback', 'GET /tayuline-api/order/detail/'])
})

test('every area is listed, or its reads would be answered as if there were nothing to tell', () => {
  const files = import.meta.glob<Record<string, unknown>>('../../../backend/areas/*.ts', { eager: true })
  const areas: unknown[] = backend.areas
  const left = Object.keys(files).filter((file) => !Object.values(files[file]).some((one) => areas.includes(one)))
  expect(left).toEqual([])
})

test('a visitor is told silently, an ended sign-in by 401', async () => {
  const read = 'GET /tayuline-api/preference'
  expect(await ask(backend, read)).toMatchObject({ code: 500, message: 'token 不能为空' })
  expect((await ask(backend, read, { token: 'old' })).code).toBe(401)
  const { data } = await ask(backend, 'GET /tayuline-api/order/open/order/name', { token: 'old' })
  expect(data).toHaveLength(Object.keys(PRODUCT).length)
})

test('an app from elsewhere may send its own headers', async () => {
  const preflight = await backend.fetch(
    new Request('http://localhost/tayuline-api/order-remark/5', {
      method: 'OPTIONS',
      headers: {
        Origin: 'http://phone.example',
        'Access-Control-Request-Method': 'DELETE',
        'Access-Control-Request-Headers': 'access-control-allow-origin,authorization,content-type,platform,x-tag',
      },
    }),
  )
  expect(preflight.ok).toBe(true)
  expect(preflight.headers.get('access-control-allow-origin')).toBe('*')
  expect(preflight.headers.get('access-control-allow-methods')).toContain('DELETE')
  const allowed = preflight.headers.get('access-control-allow-headers')?.toLowerCase().split(',')
  expect(allowed).toEqual(
    expect.arrayContaining(['access-control-allow-origin', 'authorization', 'content-type', 'platform', 'x-tag']),
  )
  expect(backend.requests).toHaveLength(1)
})

test('behind a proxy that speaks https, pictures come by https', async () => {
  const headers = { 'X-Forwarded-Proto': 'https' }
  const answer = await backend.fetch(
    new Request('http://phone.example/tayuline-api/home/open/mall', { method: 'POST', headers }),
  )
  const { data } = (await answer.json()) as { data: { homeBtns: { icon: string }[] } }
  expect(data.homeBtns[0].icon).toMatch(/^https:\/\/phone\.example\/static/)
})

test('switches count their requests and end with a reset', async () => {
  const read = () => ask(backend, 'GET /tayuline-api/order/detail/5', { token })
  backend.switches.refuse('GET /tayuline-api/order/detail/{orderId}', { code: 60012, message: '去看看', times: 1 })
  expect(await read()).toMatchObject({ code: 60012, message: '去看看' })
  expect((await read()).message).toBe('病例不存在')
  backend.switches.disconnect('/tayuline-api/order/detail/5', { times: 1 })
  await expect(read()).rejects.toThrow('fetch failed')
  backend.switches.hang(/order\/detail/)
  const waiting = read()
  backend.reset()
  expect((await waiting).code).toBe(401)
})

test('a printed log holds no secrets, the log itself does', async () => {
  await ask(backend, 'POST /tenant-api/push/bindClientId?token=abc', { token, body: { clientId: 'phone' } })
  const text = print(backend.requests)
  expect(text).toContain('13800000002')
  for (const secret of ['Abc12345', token, 'abc']) expect(text).not.toContain(secret)
  expect(backend.requests[0].body).toMatchObject({ password: 'Abc12345' })
  expect(backend.requests[1].headers.authorization).toBe(token)
})

test('files are kept by version, in parts on request, inside their own folder', async () => {
  const send = (key: string, text: string) => {
    const body = new FormData()
    body.append('file', new File([text], 'faceSmile.jpg'))
    return ask(backend, `POST /tayuline-api/stealth-order/uploadFile?objectKey=${encodeURIComponent(key)}`, {
      token,
      body,
    })
  }
  const get = (path: string, headers = {}) => backend.fetch(new Request(`http://localhost/files/${path}`, { headers }))
  const first = (await send('tayuline/image/5/a.jpg', 'first')).data.versionId
  await send('tayuline/image/5/a.jpg', 'second')
  const old = await get(`obs/tayuline/image/5/a.jpg?version=${first}&x-image-process=style/small`)
  expect([await old.text(), old.headers.get('content-type')]).toEqual(['first', 'image/jpeg'])
  expect(await (await get('obs/tayuline/image/5/a.jpg')).text()).toBe('second')

  for (const [range, text, shown] of [
    ['bytes=1-3', 'eco', 'bytes 1-3/6'],
    ['bytes=4-', 'nd', 'bytes 4-5/6'],
    ['bytes=-2', 'nd', 'bytes 4-5/6'],
    ['bytes=9-', '', 'bytes */6'],
  ]) {
    const part = await get('obs/tayuline/image/5/a.jpg', { Range: range })
    expect([await part.text(), part.headers.get('content-range')]).toEqual([text, shown])
  }

  expect((await send('../upload/logo.png', 'x')).code).toBe(500)
  await send('a.html', '<script>')
  expect((await get('obs/a.html')).headers.get('content-type')).toBe('application/octet-stream')
})

test("the desk is this machine's own, and resets the sample data", async () => {
  const post = (host: string, origin = `http://${host}`, remoteAddress = '::ffff:127.0.0.1', proxy = {}) =>
    backend.fetch(
      new Request(`http://${host}/lab/reset`, {
        method: 'POST',
        headers: { Origin: origin, 'Content-Type': 'application/x-www-form-urlencoded', ...proxy },
        body: 'args=%5B%5D',
      }),
      { incoming: { socket: { remoteAddress } } },
    )
  backend.state.clinics[0].clinicName = '改名'
  expect((await post('192.168.1.5')).status).toBe(403)
  expect((await post('localhost', 'http://evil.example')).status).toBe(403)
  expect((await post('localhost', undefined, '192.168.1.7')).status).toBe(403)
  expect((await post('localhost', undefined, undefined, { 'X-Forwarded-For': '192.168.1.7' })).status).toBe(403)
  expect(backend.state.clinics[0].clinicName).toBe('改名')
  expect((await post('localhost')).status).toBe(303)
  expect(backend.state.clinics[0].clinicName).toBe('甲门诊')
})

test('the desk tells in words what was ordered, and what waits before all else', async () => {
  const page = await (await backend.fetch(new Request('http://localhost/lab'))).text()
  const told = page
    .replace(/<style>.*?<\/style>/gs, '')
    .replace(/<[^>]+>/g, ' ')
    .replace(/\s+/g, ' ')
  for (const text of [
    '牙冠 13-12-11 材料：臻瓷(氧化锆全瓷冠)，牙色：VITA 29色 13：A2 12：A2 11：A2',
    '种植 36 示例种植系统，螺丝固位',
    '上颌 14、15 支架材料：支架-钴铬合金-标准，人工牙：示例树脂牙-树脂牙*2，牙色：14-A2、15-A2',
    '扩弓器 上颌，活动固位，天蓝色，弹簧 x2，配件需求：不添加，返工原因：固位不良 其他返工原因 戴入后容易松动',
    '单色，3mm，蓝色，1个',
    '均包裹牙龈2mm，1mm（推荐），上颌2个，下颌1个',
    '方案调整要求 导板边缘请避开牙龈',
    '主诉 牙齿不齐 主要矫治目标 排齐牙齿',
    '主诉 反𬌗 矫治目标 改善反𬌗，调整弓形',
  ])
    expect(told).toContain(text)
  expect(told).not.toContain('无法读取')
  expect(told.indexOf('已收件')).toBeLessThan(told.indexOf('待审核'))
  expect(told.indexOf('待审核')).toBeLessThan(told.indexOf('汇款已到'))
})

test('the desk stays open beside a case whose records are no records', async () => {
  const [{ stages }] = backend.state.orders
  Object.assign(stages.at(-1)!, { images: { imageInfoList: null, produceRequirement: '{' } })
  expect((await backend.fetch(new Request('http://localhost/lab'))).status).toBe(200)
})
