// Runs a tool of node_modules, which a fresh clone installs first: `node scripts/tool.mjs eslint/bin/eslint.js .`
import { fileURLToPath } from 'node:url'
import { installPackages, run } from './install.mjs'

process.chdir(fileURLToPath(new URL('..', import.meta.url)))

const [file, ...args] = process.argv.slice(2)
process.exitCode = installPackages() || run(process.execPath, [`node_modules/${file}`, ...args])
