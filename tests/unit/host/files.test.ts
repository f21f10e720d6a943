import { File as NodeFile } from 'node:buffer'
import { type Server, createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest'
import { modals, picturePreview, toast } from '@/host/feedback'
import {
  displayAddress,
  downloadFile,
  fileInfo,
  keepFile,
  openDocument,
  pickFiles,
  pickPictures,
  releaseFiles,
  savePictureToAlbum,
  uploadFile,
} from '@/host/files'

let server: Server
let origin = ''
let received = ''

beforeAll(async () => {
  URL.createObjectURL = () => 'blob:http://localhost/1'
  URL.revokeObjectURL = vi.fn()
  server = createServer((request, response) => {
    response.setHeader('Access-Control-Allow-Origin', '*')
    response.setHeader('Access-Control-Allow-Headers', 'authorization')
    received = ''
    request.on('data', (piece) => (received += piece))
    request.on('end', () => {
      response.statusCode = request.method !== 'OPTIONS' && request.url === '/refuse' ? 500 : 200
      if (request.url !== '/silent') response.end('{"code":500}')
    })
  })
  await new Promise<void>((resolve) => server.listen(0, resolve))
  origin = `http://localhost:${(server.address() as AddressInfo).port}`
})

afterAll(() => {
  server.closeAllConnections()
  server.close()
})

afterEach(() => document.body.replaceChildren())

test.each([
  ['photo.jpg', 'image/jpeg', 'photo.jpg'],
  ['https notes.pdf', 'application/pdf', 'webs_notes.pdf'],
  ['a/b?c#d.png', 'image/png', 'a_b_c_d.png'],
  ['正面', 'image/jpeg', '正面.jpg'],
  ['', 'audio/mpeg', 'file.mp3'],
])('a file named "%s" of type %s gets a path that ends in %s', (name, type, end) => {
  const path = keepFile(new Blob(['x'], { type }), name)
  expect(path.split('/')).toEqual(['local', expect.any(String), end])
  expect(path).not.toContain('http')
  expect(fileInfo(path)).toEqual({ name: end, size: 1, type })
})

test('only a local path that is still kept leads to its file', () => {
  const path = keepFile(new Blob(['x']), 'a.txt')
  expect(displayAddress(path)).toMatch(/^blob:/)
  expect(displayAddress('https://pictures.test/a.png?version=1')).toBe('https://pictures.test/a.png?version=1')
  releaseFiles(path)
  expect(displayAddress(path)).toBe('')
})

test('an upload carries file, name and fields, and any status is an answer', async () => {
  const path = keepFile(new Blob(['sound'], { type: 'audio/mpeg' }), 'record.mp3')
  const answer = await uploadFile({
    url: `${origin}/refuse`,
    path,
    fields: { kind: 'voice' },
    headers: { Authorization: 't' },
  })
  expect(answer).toEqual({ status: 500, body: '{"code":500}' })
  expect(received).toMatch(/name="kind"\r\n\r\nvoice\r\n/)
  expect(received).toMatch(/name="file"; filename="record.mp3"\r\nContent-Type: audio\/mpeg\r\n\r\nsound\r\n/)
})

test('an upload without an answer rejects when its time is over', async () => {
  const upload = uploadFile({ url: `${origin}/silent`, path: keepFile(new Blob(['x']), 'a.txt'), timeout: 50 })
  await expect(upload).rejects.toMatchObject({ name: 'NetworkFailure' })
})

test('an error page does not pass for the downloaded file', async () => {
  await expect(downloadFile(`${origin}/refuse`)).rejects.toThrow('500')
  expect(await downloadFile(`${origin}/%E5%8F%91%E7%A5%A8.pdf?id=1`)).toMatch(/\/发票\.pdf$/)
})

async function openedInput() {
  return vi.waitFor(() => {
    const input = document.querySelector<HTMLInputElement>('input[type=file]')
    if (!input) throw new Error('no picker yet')
    return input
  })
}

test('a cancelled picker answers the empty list', async () => {
  const picked = pickPictures({ count: 2 })
  const input = await openedInput()
  input.dispatchEvent(new Event('cancel'))
  expect(await picked).toEqual([])
  expect(input.isConnected).toBe(false)
})

test('a picker that is closed without a word stops waiting once the app is back', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  try {
    const picked = pickPictures()
    window.dispatchEvent(new Event('focus'))
    await vi.advanceTimersByTimeAsync(2000)
    expect(await picked).toEqual([])
  } finally {
    vi.useRealTimers()
  }
})

test('pictures that no phone can read are counted for the user', async () => {
  const picked = pickPictures({ compressed: false })
  const input = await openedInput()
  const files = [
    new NodeFile(['heic'], 'a.heic', { type: 'image/heic' }),
    new NodeFile([new Uint8Array([0xff, 0xd8])], 'b.jpg', { type: 'image/jpeg' }),
    new NodeFile(['heic'], 'c.jpg', { type: 'image/jpeg' }),
  ]
  Object.defineProperty(input, 'files', { value: files })
  input.dispatchEvent(new Event('change'))
  expect((await picked).map((path) => fileInfo(path).name)).toEqual(['b.jpg'])
  expect(toast.value?.text).toBe('2张照片无法读取，请转为JPG格式后上传')
})

test('an upload ends as soon as nobody wants it', async () => {
  const course = new AbortController()
  const path = keepFile(new Blob(['x']), 'a.txt')
  const upload = uploadFile({ url: `${origin}/silent`, path, signal: course.signal })
  course.abort()
  await expect(upload).rejects.toMatchObject({ name: 'NetworkFailure' })
})

test('the camera is opened only when it is the only source', async () => {
  for (const [sources, capture] of [
    [['camera'], 'environment'],
    [['album', 'camera'], null],
  ] as const) {
    const picked = pickPictures({ sources: [...sources] })
    const input = await openedInput()
    expect(input.getAttribute('capture') ?? input.capture ?? null).toBe(capture)
    input.dispatchEvent(new Event('cancel'))
    await picked
  }
})

test('files beyond the allowed number are left out, and the user hears of it', async () => {
  const picked = pickFiles({ count: 2, extensions: ['pdf', 'stl'] })
  const input = await openedInput()
  expect(input.accept).toBe('.pdf,.stl')
  Object.defineProperty(input, 'files', { value: ['a.pdf', 'b.pdf', 'c.pdf'].map((name) => new File(['x'], name)) })
  input.dispatchEvent(new Event('change'))
  expect((await picked).map((path) => fileInfo(path).name)).toEqual(['a.pdf', 'b.pdf'])
  expect(toast.value?.text).toBe('最多选择2个')
})

test('a tab that is refused after a download is opened by the next tap', async () => {
  const tab = { opener: window }
  const open = vi
    .spyOn(window, 'open')
    .mockReturnValueOnce(null)
    .mockReturnValue(tab as unknown as Window)
  const opening = openDocument(keepFile(new Blob(['x'], { type: 'application/pdf' }), 'invoice.pdf'))
  expect(modals).toMatchObject([{ content: '文件已准备好', confirmText: '打开' }])
  modals[0].answer(true)
  await opening
  expect(open).toHaveBeenCalledTimes(2)
  expect(tab.opener).toBeNull()
})

test('an iPhone offers a picture to its own sheet, or shows it to be stored by hand', async () => {
  vi.stubGlobal('CSS', { supports: () => true })
  const share = vi.fn(async () => {})
  const picture = keepFile(new Blob(['x'], { type: 'image/png' }), 'poster.png')
  Object.assign(navigator, { share, canShare: () => true })
  expect(await savePictureToAlbum(picture)).toBe(false)
  expect(share).toHaveBeenCalledWith({ files: [expect.objectContaining({ name: 'poster.png', type: 'image/png' })] })
  expect(picturePreview.open).toBe(false)

  share.mockRejectedValue(new DOMException('too late', 'NotAllowedError'))
  expect(await savePictureToAlbum(picture)).toBe(false)
  expect(picturePreview).toMatchObject({ open: true, pictures: [picture] })
  expect(toast.value?.text).toBe('长按图片保存到相册')
})
