/*
 * Loads the back-end through Vite's module loader on each request and builds a new one when the
 * loader returns a different module. The middleware compares the request's path with the module's
 * roots, then hands it to the Hono listener or passes it on. Errors on the way go to Vite through
 * `next`.
 */
import { getRequestListener } from '@hono/node-server'
import type { Plugin } from 'vite'

type BackendModule = typeof import('./app')

/** Serves the local back-end from the development server's own origin, always as its sources stand. */
export function localBackend(): Plugin {
  return {
    name: 'local-backend',
    configureServer(server) {
      let loaded: BackendModule | undefined
      let backend: ReturnType<BackendModule['createBackend']>

      async function current() {
        const module = (await server.ssrLoadModule('/backend/app.ts')) as BackendModule
        // Unchanged sources give the same module object, so the back-end keeps its state between
        // requests. After an edit, `signIns` is the one part carried over.
        if (module !== loaded) {
          const signIns = backend?.state.signIns
          backend = module.createBackend({
            smsCode: process.env.SMS_CODE,
            smsSignKey: server.config.env.VITE_SMS_SIGN_KEY,
          })
          // Whoever is signed in stays so while the back-end is being worked on.
          if (signIns) backend.state.signIns = signIns
          loaded = module
        }
        return { backend, roots: module.roots }
      }

      const listen = getRequestListener(async (request, env) => (await current()).backend.fetch(request, env), {
        overrideGlobalObjects: false,
      })
      server.middlewares.use(async (request, response, next) => {
        try {
          const path = request.url?.split('?')[0] ?? ''
          const { roots } = await current()
          // The added slash keeps a root `/a` from catching `/ab`.
          if (roots.some((root) => path === root || path.startsWith(`${root}/`))) await listen(request, response)
          else next()
        } catch (error) {
          next(error)
        }
      })
    },
  }
}
