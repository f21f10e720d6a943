import type { Plugin } from 'vite'

/** Nobody can sign in by SMS, or transfer money to the company, without these. */
const needed = [
  'VITE_SMS_SIGN_KEY',
  ...['HOLDER', 'ACCOUNT', 'BRANCH'].flatMap((name) => [`VITE_BANK_${name}`, `VITE_BANK_${name}_TAYUVON`]),
]

/** Says of a finished build which of its hosts nobody has set yet, and which missing settings close a road. */
export function exampleHosts(): Plugin {
  let unset: string[] = []
  let empty: string[] = []
  return {
    name: 'example-hosts',
    apply: 'build',
    configResolved({ env }) {
      unset = Object.keys(env).filter((name) => /\.example\b/.test(env[name]))
      empty = needed.filter((name) => !env[name])
    },
    closeBundle() {
      if (unset.length) this.warn(`These hosts are still examples: ${unset.join(', ')}`)
      if (empty.length) this.warn(`No SMS codes or transfers without these settings: ${empty.join(', ')}`)
    },
  }
}
