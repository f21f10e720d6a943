// One command for a first try: installs what is missing, builds the app and serves it with the local back-end.
import { readFileSync, readdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { gzipSync } from 'node:zlib'
import { installPackages, run } from './install.mjs'

process.chdir(fileURLToPath(new URL('..', import.meta.url)))

// Its own folder: another build must not take the files of the app that is being served.
process.env.DIST = process.env.DIST || 'dist-start'

const failed =
  installPackages() ||
  run(process.execPath, [
    'node_modules/vite/bin/vite.js',
    'build',
    '--bypass-lock',
    '--mode',
    'development',
    '--logLevel',
    'warn',
  ])
if (failed) process.exit(failed)

// Compressed once, not for every visitor.
const dist = process.env.DIST
for (const name of readdirSync(dist, { recursive: true })) {
  const file = join(dist, name)
  if (/\.(html|js|css|svg|wasm)$/.test(name)) writeFileSync(`${file}.gz`, gzipSync(readFileSync(file), { level: 9 }))
}

const { register } = await import('tsx/esm/api')
register()
await import('../backend/main.ts')
