import { type Locator, type Page, expect } from '@playwright/test'
import type { Backend } from '../../backend/area'

/*
 * What journeys do and see on every page.
 */

/** The page on top; those below it are still there. */
export const shown = (page: Page) => page.locator('.page-layer:not([inert])')

export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last()

/** Taps the one button of this name. */
export const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

/** Taps these texts one after the other. */
export async function tap(page: Page, ...texts: string[]): Promise<void> {
  for (const text of texts) await page.getByText(text, { exact: true }).last().click()
}

/** On the sign-in page that the app shows, with the password of the sample accounts. */
export async function signIn(page: Page, phone: string): Promise<void> {
  await tap(page, '账号密码登录')
  await page.getByPlaceholder('请输入棠岳云舟账号').fill(phone)
  await page.getByPlaceholder('请输入密码').fill('Abc12345')
  await page.getByText('登录代表您已同意').click()
  await press(page, '登录')
}

/** Picks a photo from the album, which this button offers. */
export async function addPhoto(page: Page, opener: Locator): Promise<void> {
  const chooser = page.waitForEvent('filechooser')
  await opener.click()
  await tap(page, '相册')
  await (await chooser).setFiles('public/static/logo.png')
}

/** The user looks at another app and comes back. */
export const lookAway = (page: Page) =>
  page.evaluate(() => {
    for (const hidden of [true, false]) {
      Object.defineProperty(document, 'hidden', { value: hidden, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }
    Reflect.deleteProperty(document, 'hidden')
  })

/** The page's time stands still from here on. The next tap comes in time then, however busy the machine is. */
export async function stopClock(page: Page): Promise<void> {
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 10_000))
}

/** How many picked files lie on the phone. They get there a moment after they were picked, and only then outlive a reload. */
export const storedFiles = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<number>((resolve) => {
        const opening = indexedDB.open('files')
        opening.onsuccess = () => {
          const count = opening.result.transaction('files').objectStore('files').count()
          count.onsuccess = () => resolve(count.result)
          opening.result.close()
        }
      }),
  )

/** The provider's app takes the money, or says one of these texts first; "" takes it and says nothing. */
export const provide = (page: Page, ...messages: string[]) =>
  page.addInitScript((texts) => {
    window.phoneShell = {
      async requestPayment(_, order) {
        const message = texts.shift()
        if (message) return { paid: false, message }
        await fetch(`/web/done/pay?order=${encodeURIComponent(order)}`, { method: 'POST' })
        return message === '' ? new Promise(() => {}) : { paid: true, message: '' }
      },
    }
  }, messages)

/** The app tells it in a message. */
export const tell = (page: Page, text: string) =>
  expect(page.getByRole('status').filter({ hasText: text })).toBeVisible()

export const card = (page: Page, title: string) => page.locator('section.card').filter({ has: page.getByText(title) })

export const sheet = (page: Page, name: string) => page.getByRole('dialog', { name })

/** A step in a wizard's header. */
export const step = (page: Page, name: string) => page.getByRole('navigation').getByText(name)

/** On a tooth chart, the tooth or one of its marks. */
export const tooth = (page: Page, number: number, mark = 'selected') =>
  page.locator(`[data-tooth="${number}"][data-mark="${mark}"]`)

/** The bodies that the app has sent to a path of the main API, in their order. */
export const sent = ({ requests }: Backend, path: string) =>
  requests
    .filter((one) => one.method === 'POST' && one.path.split('?')[0] === `/tayuline-api${path}`)
    .map(({ body }) => body)

/** The first case of a patient. */
export function caseOf({ state }: Backend, patientName: string) {
  const { patientId } = state.patients.find(({ name }) => name === patientName)!
  return state.orders.find(({ info }) => info.patientId === patientId)!
}

/** Loses the answer to the first request. The route stays: taken away, it would swallow one that is just on its way. */
async function loseFirst(page: Page, path: RegExp, also?: () => Promise<void>): Promise<void> {
  let isLost = false
  await page.route(path, async (route) => {
    if (isLost) return route.fallback()
    isLost = true
    await route.fetch()
    await also?.()
    await route.abort()
  })
}

/** The back-end takes a request, but its answer gets lost. */
export const loseAnswer = (page: Page, path: RegExp) => loseFirst(page, path)

/** The same, and nothing else gets through until the context is online again. */
export const loseLine = (page: Page, path: RegExp) => loseFirst(page, path, () => page.context().setOffline(true))
