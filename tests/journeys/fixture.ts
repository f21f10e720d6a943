import { type BrowserContext, type Locator, type Page, test as base, expect } from '@playwright/test'
import { loadEnv } from 'vite'
import { createBackend } from '../../backend/app'
import type { Backend } from '../../backend/area'
import { newToken } from '../../backend/core/accounts'
import { clinicIds, clinicsOf } from '../../backend/core/clinics'
import { describe } from '../../backend/requests'
import { serve } from '../../backend/serve'

interface TestBackend extends Backend {
  /** The app starts signed in with this phone number, in the named clinic or the account's first. */
  as(phone: string, clinicName?: string): Promise<void>
}

interface Server {
  backend: Backend
  origin: string
}

declare global {
  interface Window {
    isTapRefused?: boolean
  }
}

/** The app lets no tap reach what has only just come up under the finger. Its pages note such a tap. */
export const noteRefusedTaps = (context: BrowserContext) =>
  context.addInitScript(() => {
    const note = ({ defaultPrevented, detail }: MouseEvent) => {
      // Of a double tap one is enough.
      if (detail === 1 || !defaultPrevented) window.isTapRefused = defaultPrevented
    }
    const capture = true
    // Listens anew at each tap, so that the app has judged it before.
    const listen = () => {
      window.removeEventListener('click', note, { capture })
      window.addEventListener('click', note, { capture })
    }
    window.addEventListener('pointerdown', listen, { capture })
  })

/** So long, in ms, a journey taps again: what has just come up takes no tap for half a second. */
const PATIENCE = 2000

/** A journey then taps again, as a user does. Returns a function that ends it. */
function tapAgain(page: Page): () => void {
  const isRefused = (one: Page) =>
    one
      .evaluate(() => {
        const { isTapRefused } = window
        window.isTapRefused = false
        return isTapRefused
      })
      // The tap itself may have closed the page.
      .catch(() => false)
  const locators = Object.getPrototypeOf(page.locator('html')) as Locator
  const { click, dblclick } = locators
  const untilTaken = (tap: typeof click) =>
    async function (this: Locator, options?: Parameters<typeof click>[0]) {
      // Real time: the page's own clock may stand still.
      let refusedAt = Infinity
      for (;;) {
        const began = performance.now()
        await tap.call(this, options)
        if (!(await isRefused(this.page()))) return
        if (began > refusedAt + PATIENCE) throw new Error(`The app goes on refusing each tap on ${String(this)}`)
        refusedAt = Math.min(refusedAt, performance.now())
      }
    }
  Object.assign(locators, { click: untilTaken(click), dblclick: untilTaken(dblclick) })
  return () => Object.assign(locators, { click, dblclick })
}

export const test = base.extend<{ backend: TestBackend }, { server: Server }>({
  server: [
    async ({}, use) => {
      const backend = createBackend({ smsSignKey: loadEnv('development', process.cwd()).VITE_SMS_SIGN_KEY })
      const { origin, close } = await serve(backend)
      await use({ backend, origin })
      await close()
    },
    { scope: 'worker' },
  ],

  baseURL: async ({ server }, use) => use(server.origin),

  // Every journey has a back-end of its own state, whether it names it or not.
  backend: [
    async ({ server: { backend }, context, page }, use, info) => {
      backend.reset()
      // It would lie over every journey that passes the home tab.
      backend.state.popups = []
      const faults: string[] = []
      await noteRefusedTaps(context)
      const tapOnce = tapAgain(page)
      context.on('weberror', (error) => faults.push(error.error().stack ?? String(error.error())))

      await use(
        Object.assign(Object.create(backend) as TestBackend, {
          async as(phone: string, clinicName?: string) {
            const account = backend.state.accounts.find((one) => one.phone === phone)
            if (!account) throw new Error(`No account has the phone ${phone}`)
            const clinics = clinicsOf(backend, account.userId)
            const ids = clinicIds(clinicName ? clinics.find((clinic) => clinic.clinicName === clinicName) : clinics[0])
            const token = newToken(backend, account.userId, ids.clinicId)
            const values = { token, ...ids, currentUserId: account.userId }
            // Written once, before the app's first script: a reload finds what the app has made of it.
            const script = await context.addInitScript((storage) => {
              for (const [key, value] of Object.entries(storage)) localStorage.setItem(key, JSON.stringify(value))
            }, values)
            page.once('framenavigated', () => script.dispose())
          },
        }),
      )

      tapOnce()
      if (info.status !== info.expectedStatus) {
        await info.attach('requests', { body: describe(backend.requests), contentType: 'text/plain' })
      }
      // A request that hangs must not outlive its test, nor what the window was allowed: all else counts as denied there.
      backend.switches.clear()
      await context.clearPermissions()
      expect(faults, 'errors that the app did not catch').toEqual([])
      expect(backend.unknown, 'paths that the back-end does not know').toEqual([])
    },
    { auto: true },
  ],
})

/** A page that has just come up takes no taps for a moment; Playwright waits for that by itself, but not inside a frame. */
export const stillPage = (page: Page) =>
  page
    .locator('.page-layer')
    .last()
    .evaluate((layer) => Promise.all(layer.getAnimations().map(({ finished }) => finished)).then(() => {}))

export { expect }
