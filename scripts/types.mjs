// Checks the types of everything, templates included.
import { fileURLToPath } from 'node:url'
import { installPackages, run } from './install.mjs'
import { writePartTypes } from './sharedParts.mjs'

process.chdir(fileURLToPath(new URL('..', import.meta.url)))

function checkTypes() {
  writePartTypes()
  return run(process.execPath, ['node_modules/vue-tsc/bin/vue-tsc.js', '--noEmit'])
}

process.exitCode = installPackages() || checkTypes()
