import { NetworkFailure } from './network'

/*
 * The built app gets its parts through here. Many phones' browsers never ask again for a module that was lost once, so
 * `import()` runs only when all of its files lie in the browser's cache.
 */

const PATIENCE = 60_000

const asked = new Map<string, Promise<void>>()

async function getScript(address: string): Promise<void> {
  const answer = await fetch(address, { signal: AbortSignal.timeout(PATIENCE) })
  if (!answer.ok) throw new Error(`${address} has status ${answer.status}`)
  await answer.arrayBuffer()
}

function getStyle(address: string): Promise<void> | undefined {
  if (document.querySelector(`link[rel=stylesheet][href="${address}"]`)) return
  return new Promise((resolve, reject) => {
    const link = document.createElement('link')
    Object.assign(link, { rel: 'stylesheet', crossOrigin: '', href: address })
    link.onload = () => resolve()
    link.onerror = () => {
      link.remove()
      reject(new Error(`${address} did not load`))
    }
    document.head.append(link)
  })
}

async function get(file: string): Promise<void> {
  const address = import.meta.env.BASE_URL + file
  const ask = async () => (file.endsWith('.css') ? getStyle : getScript)(address)
  try {
    // Phones lose single requests when they change networks.
    await ask().catch(ask)
  } catch (cause) {
    asked.delete(file)
    throw new NetworkFailure(`${file} did not come`, { cause })
  }
}

function getOnce(file: string): Promise<void> {
  const coming = asked.get(file) ?? get(file)
  asked.set(file, coming)
  return coming
}

/** The bundler wraps each `import()` in this name. */
export async function __vitePreload<Module>(load: () => Promise<Module>, files: string[] = []): Promise<Module> {
  await Promise.all(files.map(getOnce))
  return load()
}
