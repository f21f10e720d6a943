import { randomBytes } from 'node:crypto'
import type { Context } from 'hono'
import { type Ask, defineArea, refuse } from '../area'
import { type StoredFile, findFile, storeFile } from '../core/files'
import { samplePdf } from '../samples/document'

/** Only what a browser shows without running it; everything else is a download. */
const types: Record<string, string> = {
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
  gif: 'image/gif',
  webp: 'image/webp',
  bmp: 'image/bmp',
  mp3: 'audio/mpeg',
  m4a: 'audio/mp4',
  wav: 'audio/wav',
  mp4: 'video/mp4',
  mov: 'video/quicktime',
  webm: 'video/webm',
  pdf: 'application/pdf',
}

const extensionOf = (path: string) => /\.(\w+)$/.exec(path)?.[1].toLowerCase() ?? ''

async function sentFile(body: Ask['body']) {
  if (!(body.file instanceof File)) refuse('请选择文件')
  return { name: body.file.name, bytes: new Uint8Array(await body.file.arrayBuffer()) }
}

async function upload({ backend, body, query, origin }: Ask) {
  const { name, bytes } = await sentFile(body)
  const kind = (query.paperType ?? '').replace(/\W/g, '') || 'other'
  const path = `${kind}/${backend.clock.date()}/${randomBytes(8).toString('hex')}.${extensionOf(name) || 'jpg'}`
  storeFile(backend, `upload/${path}`, bytes, name)
  return { path, prefix: `${origin}/files/upload/` }
}

function send(c: Context, { bytes }: StoredFile, path: string) {
  const headers: Record<string, string> = {
    'Content-Type': types[extensionOf(path)] ?? 'application/octet-stream',
    'X-Content-Type-Options': 'nosniff',
    'Accept-Ranges': 'bytes',
    'Cache-Control': c.req.query('version') ? 'private, max-age=31536000, immutable' : 'no-cache',
  }
  const range = /^bytes=(\d*)-(\d*)$/.exec(c.req.header('range') ?? '')
  if (!range || (!range[1] && !range[2])) return c.body(bytes, 200, headers)
  // "-500" asks for the last 500 bytes.
  const start = range[1] ? Number(range[1]) : Math.max(0, bytes.length - Number(range[2]))
  const end = range[1] && range[2] ? Math.min(Number(range[2]), bytes.length - 1) : bytes.length - 1
  if (start > end) return c.body(null, 416, { 'Content-Range': `bytes */${bytes.length}` })
  return c.body(bytes.slice(start, end + 1), 206, {
    ...headers,
    'Content-Range': `bytes ${start}-${end}/${bytes.length}`,
  })
}

export const files = defineArea({
  seed(backend) {
    backend.state.files = new Map()
    storeFile(backend, 'upload/document/refused.pdf', samplePdf('资料不合格说明', '请按说明补充资料后重新提交。'))
    return {}
  },

  handlers: {
    // The files of a case lie under its number: "tayuline/image/{orderId}/…".
    'POST /tayuline-api/stealth-order/uploadFile': async ({ backend, state, clinic, body, query }) => {
      const orderId = query.objectKey?.split('/')[2]
      const order = state.orders.find((one) => one.orderId === orderId)
      if (order && order.clinicId !== clinic.clinicId) refuse('病例不存在')
      const { name, bytes } = await sentFile(body)
      return { versionId: storeFile(backend, `obs/${query.objectKey ?? ''}`, bytes, name) }
    },
    'POST /sms-api/upload': upload,
    'POST /tenant-api/upload': upload,
  },

  routes(app, backend) {
    app.get('/files/*', (c) => {
      const path = decodeURIComponent(c.req.path.slice('/files/'.length))
      const file = findFile(backend, path, c.req.query('version'))
      return file ? send(c, file, path) : c.notFound()
    })
  },
})
