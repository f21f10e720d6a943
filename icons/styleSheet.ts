import { createRequire } from 'node:module'
import { drawings } from './drawings.ts'
import { icons } from './names.ts'

// Tabler Icons, © Paweł Kuna, MIT licence.
const openSet = createRequire(import.meta.url)('@iconify-json/tabler/icons.json') as {
  icons: Record<string, { body: string }>
}

/** What every icon shares stands once around it, and the lines are a little finer than the open set's. */
function openIcon(name: string): string {
  const icon = openSet.icons[name]
  if (!icon) throw new Error(`The open icon set has no "${name}".`)
  return icon.body
    .replace(/ (?:fill="none"|stroke="currentColor"|stroke-(?:linecap|linejoin)="round"|stroke-width="2")/g, '')
    .replace(/fill="currentColor"/g, 'fill="#000" stroke="none"')
}

function dataAddress(body: string): string {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24" fill="none" stroke="#000" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round">${body}</svg>`
  return `url("data:image/svg+xml,${svg.replace(/"/g, "'").replace(/#/g, '%23').replace(/</g, '%3C').replace(/>/g, '%3E')}")`
}

// `:where` lets any rule of a page change the size; the drawing is a mask, so it takes the text's colour.
const base = `
:where(.iconfont){font-size:16px;font-style:normal;line-height:1}
:where(.iconfont[class*='icon-']){display:inline-flex;align-items:center;vertical-align:-.125em}
.iconfont[class*='icon-']::before{content:'';flex:none;width:1em;height:1em;background:currentColor;-webkit-mask:var(--icon) center/contain no-repeat;mask:var(--icon) center/contain no-repeat}
`

export function iconStyleSheet(): string {
  const classes = new Map<string, string[]>()
  for (const [name, source] of Object.entries(icons)) {
    classes.set(source, [...(classes.get(source) ?? []), `.${name}`])
  }
  const rules = [...classes].map(([source, names]) => {
    const body = source.startsWith('tabler:')
      ? openIcon(source.slice('tabler:'.length))
      : drawings[source as keyof typeof drawings]
    return `${names.join(',')}{--icon:${dataAddress(body)}}`
  })
  return base + rules.join('\n')
}
