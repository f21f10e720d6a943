import { appendFileSync, readFileSync, readdirSync } from 'node:fs'
import { join } from 'node:path'
import type { Plugin } from 'vite'

export const LICENCES = 'licences.txt'

/** The build lists what each package says of its licence; this adds the texts that packages leave out. */
export function missingLicences(): Plugin {
  return {
    name: 'missing-licences',
    apply: 'build',
    writeBundle({ dir }) {
      for (const name of readdirSync('licences')) {
        appendFileSync(join(dir!, LICENCES), `\n${readFileSync(join('licences', name), 'utf8')}`)
      }
    },
  }
}
