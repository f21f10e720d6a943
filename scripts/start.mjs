// One command for a first try: installs what is missing, builds the app and serves it with the local back-end.
import { fileURLToPath } from 'node:url'
import { installPackages, run } from './install.mjs'

process.chdir(fileURLToPath(new URL('..', import.meta.url)))

const failed =
  installPackages() ||
  run(process.execPath, ['node_modules/vite/bin/vite.js', 'build', '--mode', 'development', '--logLevel', 'warn'])
if (failed) process.exit(failed)

const { register } = await import('tsx/esm/api')
register()
await import('../backend/main.ts')
