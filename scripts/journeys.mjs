// Builds the app as it stands, then lets a browser walk through it: `npm run journeys -- tests/journeys/drafts.test.ts`.
import { fileURLToPath } from 'node:url'
import { installPackages, run } from './install.mjs'

process.chdir(fileURLToPath(new URL('..', import.meta.url)))

const tool = (file, ...args) => run(process.execPath, [`node_modules/${file}`, ...args])

process.exitCode =
  installPackages() ||
  tool('vite/bin/vite.js', 'build', '--bypass-lock', '--mode', 'development', '--logLevel', 'warn') ||
  tool('@playwright/test/cli.js', 'test', ...process.argv.slice(2))
