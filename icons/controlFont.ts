import { mkdirSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import type { Plugin } from 'vite'

const file = '/node_modules/.cache/control-icons.woff2'
const inlined = /url\((data:font\/woff2[^,]*,)([^)]+)\)/

/**
 * The control kit's own icons come as a font inside a style sheet, which the first screen would load as style.
 * As a file of its own it loads when one of them shows.
 */
export function controlFont(): Plugin {
  let root = ''
  return {
    name: 'control-icon-font',
    enforce: 'pre',
    configResolved: (config) => void (root = config.root),
    transform(code, id) {
      const font = id.includes('vant/es/icon/index.css') && inlined.exec(code)?.[2]
      if (!font) return
      mkdirSync(dirname(root + file), { recursive: true })
      writeFileSync(root + file, Buffer.from(font, 'base64'))
      return code.replace(inlined, `url(${file})`)
    },
  }
}
