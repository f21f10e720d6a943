import { PartLost } from './network'

/*
 * The built app gets its parts through here. Many phones' browsers never ask again for a module that was lost once, so
 * `import()` runs only when all of its files lie in the browser's cache.
 */

const PATIENCE = 60_000

const asked = new Map<string, Promise<void>>()

async function download(address: string, cache?: RequestCache): Promise<void> {
  const answer = await fetch(address, { cache, signal: AbortSignal.timeout(PATIENCE) })
  const type = answer.headers.get('Content-Type') ?? ''
  // Many hosts send their first page in place of a file that is missing.
  if (!answer.ok || !/javascript|css/.test(type)) throw new Error(`${address} is ${answer.status} ${type}`)
  await answer.arrayBuffer()
}

function link(address: string, parent: Element): Promise<void> {
  return new Promise((resolve, reject) => {
    const style = document.createElement('link')
    const lose = () => {
      style.remove()
      reject(new Error(`${address} did not load`))
    }
    const timer = setTimeout(lose, PATIENCE)
    style.onerror = lose
    style.onload = () => {
      clearTimeout(timer)
      // Browsers take anything for a style sheet without rules.
      if (style.sheet?.cssRules.length) resolve()
      else lose()
    }
    Object.assign(style, { rel: 'stylesheet', crossOrigin: '', href: address })
    parent.append(style)
  })
}

async function get(address: string, parent: Element): Promise<void> {
  const isStyle = address.endsWith('.css')
  try {
    // Phones lose single requests when they change networks.
    await (isStyle ? link(address, parent) : download(address)).catch(async () => {
      // The cache may hold an error, too.
      await download(address, 'reload')
      if (isStyle) await link(address, parent)
    })
  } catch (cause) {
    asked.delete(address)
    throw new PartLost(`${address} did not come`, { cause })
  }
}

function getOnce(address: string, parent: Element = document.head): Promise<void> {
  const coming = asked.get(address) ?? get(address, parent)
  asked.set(address, coming)
  return coming
}

/** The bundler wraps each `import()` in this name. */
export async function __vitePreload<Module>(load: () => Promise<Module>, files: string[] = []): Promise<Module> {
  await Promise.all(files.map((file) => getOnce(import.meta.env.BASE_URL + file)))
  return load()
}

/** Whether the built app has its own style sheet. Nothing can be read without it, which `index.html` then tells. */
export async function hasFirstStyle(): Promise<boolean> {
  const early = document.querySelector<HTMLLinkElement>('#first-style')
  if (!early) return true
  const address = early.getAttribute('href')!
  if (early.sheet?.cssRules.length) asked.set(address, Promise.resolve())
  else early.onload = null
  try {
    // It stands behind the styles of pages, whatever comes first.
    await getOnce(address, document.body)
    return true
  } catch {
    document.querySelector('.splash')!.dispatchEvent(new Event('error'))
    return false
  }
}
