import type { Plugin } from 'vite'
import { iconStyleSheet } from './styleSheet.ts'

const name = 'virtual:icons.css'
// An address that looks like a file, so that the bundler treats it as a style sheet.
const address = '/__icons.css'

/** Serves the icon classes as the style sheet `virtual:icons.css`. */
export function iconFont(): Plugin {
  return {
    name: 'icon-font',
    resolveId: (id) => (id === name || id === address ? address : undefined),
    load: (id) => (id === address ? iconStyleSheet() : undefined),
  }
}
