import { readFileSync, readdirSync, renameSync, writeFileSync } from 'node:fs'
import { basename, dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))

/** The view parts that every template knows by name, each with its file. */
export function findSharedParts() {
  const parts = new Map()
  for (const file of readdirSync(join(root, 'src/common'), { recursive: true }).sort()) {
    if (!file.endsWith('.vue')) continue
    const name = basename(file, '.vue')
    if (parts.has(name))
      throw new Error(`Two shared parts are called ${name}: ${parts.get(name)} and src/common/${file}`)
    parts.set(name, `src/common/${file}`)
  }
  return parts
}

/** The control kit's index exports each of its parts from a folder named after it. */
function findControls() {
  const kit = join(dirname(fileURLToPath(import.meta.resolve('vant/package.json'))), 'es')
  return readdirSync(kit, { withFileTypes: true })
    .filter(
      (entry) => entry.isDirectory() && !['composables', 'lazyload', 'locale', 'style', 'utils'].includes(entry.name),
    )
    .map(({ name }) => name.replace(/(?:^|-)(\w)/g, (_, letter) => letter.toUpperCase()))
}

/** Tells the type check what the names in templates mean. It follows from the sources alone, so any build may write it. */
export function writePartTypes() {
  const lines = [
    ...[...findSharedParts()].map(([name, file]) => `${name}: (typeof import('./${file}'))['default']`),
    ...findControls().map((name) => `Van${name}: (typeof import('vant'))['${name}']`),
  ]
  const text = `export {}\ndeclare module 'vue' {\n  export interface GlobalComponents {\n    ${lines.join('\n    ')}\n  }\n}\n`
  const file = join(root, 'components.d.ts')
  try {
    if (readFileSync(file, 'utf8') === text) return
  } catch {
    // There is none yet.
  }
  // Whoever reads it meanwhile finds a whole file.
  const draft = join(root, `components.${process.pid}.log`)
  writeFileSync(draft, text)
  renameSync(draft, file)
}
