// Checks the types of everything, templates included.
import { fileURLToPath } from 'node:url'
import { run } from './install.mjs'
import { writePartTypes } from './sharedParts.mjs'

process.chdir(fileURLToPath(new URL('..', import.meta.url)))
writePartTypes()
process.exitCode = run(process.execPath, ['node_modules/vue-tsc/bin/vue-tsc.js', '--noEmit'])
