import type { AddressInfo } from 'node:net'
import { resolve } from 'node:path'
import { createAdaptorServer } from '@hono/node-server'
import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'
import { roots } from './app'
import type { Backend } from './area'

/** Serves the built app and the back-end from one origin; port 0 takes any free one. */
export async function serve(backend: Backend, { dist = process.env.DIST || 'dist', port = 0 } = {}) {
  const app = new Hono()
  for (const root of roots) {
    app.all(root, (c) => backend.fetch(c.req.raw, c.env as object))
    app.all(`${root}/*`, (c) => backend.fetch(c.req.raw, c.env as object))
  }
  app.use('/*', async (c, next) => {
    await next()
    // The names of built files change with their content; all else is asked for anew, and so is a file that is missing.
    const isBuilt = c.res.ok && c.req.path.startsWith('/assets/')
    c.header('Cache-Control', isBuilt ? 'public, max-age=31536000, immutable' : 'no-cache')
    // Nobody shall tap in the app unseen, below a foreign page that has framed it.
    c.header('Content-Security-Policy', "frame-ancestors 'self'")
  })
  app.use('/*', serveStatic({ root: resolve(dist), precompressed: true }))

  const server = createAdaptorServer({ fetch: app.fetch, overrideGlobalObjects: false })
  await new Promise<void>((done, fail) => server.once('error', fail).listen(port, done))
  return {
    origin: `http://localhost:${(server.address() as AddressInfo).port}`,
    close: () =>
      new Promise<void>((done) => {
        server.close(() => done())
        if ('closeAllConnections' in server) server.closeAllConnections()
      }),
  }
}
