import type { Plugin } from 'vite'

/** Says of a finished build which of its hosts nobody has set yet. */
export function exampleHosts(): Plugin {
  let unset: string[] = []
  return {
    name: 'example-hosts',
    apply: 'build',
    configResolved({ env }) {
      unset = Object.keys(env).filter((name) => /\.example\b/.test(env[name]))
    },
    closeBundle() {
      if (unset.length) this.warn(`These hosts are still examples: ${unset.join(', ')}`)
    },
  }
}
