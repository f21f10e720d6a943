import { createRequire } from 'node:module'
import { drawings } from './drawings.ts'
import { icons } from './names.ts'

// Tabler Icons, © Paweł Kuna, MIT licence.
const openSet = createRequire(import.meta.url)('@iconify-json/tabler/icons.json') as {
  icons: Record<string, { body: string }>
}

/** What every icon shares stands once around them, and the lines are a little finer than the open set's. */
function openIcon(name: string): string {
  const icon = openSet.icons[name]
  if (!icon) throw new Error(`The open icon set has no "${name}".`)
  return icon.body
    .replace(/ (?:fill="none"|stroke="currentColor"|stroke-(?:linecap|linejoin)="round"|stroke-width="2")/g, '')
    .replace(/fill="currentColor"/g, 'fill="#000" stroke="none"')
}

const bodyOf = (source: string) =>
  source.startsWith('tabler:') ? openIcon(source.slice('tabler:'.length)) : drawings[source as keyof typeof drawings]

/*
 * All icons are one drawing, of which each shows its own square: a browser sets up a document for every picture.
 * Between the squares lies a little space, as no phone cuts at parts of a pixel.
 */
const ICON = 24
const PITCH = ICON + 2
const COLUMNS = 12

const sources = [...new Set(Object.values(icons))]
const rows = Math.ceil(sources.length / COLUMNS)
const placeOf = (source: string) => {
  const at = sources.indexOf(source as (typeof sources)[number])
  return { x: (at % COLUMNS) * PITCH, y: Math.floor(at / COLUMNS) * PITCH }
}

export function iconSheet(): string {
  const squares = sources.map((source) => {
    const { x, y } = placeOf(source)
    return `<svg x="${x}" y="${y}" width="${ICON}" height="${ICON}">${bodyOf(source)}</svg>`
  })
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${COLUMNS * PITCH} ${rows * PITCH}" fill="none" stroke="#000" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round">${squares.join('')}</svg>`
}

const em = (length: number) => `${+(length / ICON).toFixed(4)}em`
const dataAddress = (svg: string) =>
  `url("data:image/svg+xml,${svg.replace(/"/g, "'").replace(/#/g, '%23').replace(/</g, '%3C').replace(/>/g, '%3E')}")`

// `:where` lets any rule of a page change the size; the drawing is a mask, so it takes the text's colour.
const base = () => {
  const mask = `var(--icons) var(--icon,9em 99em)/${em(COLUMNS * PITCH)} ${em(rows * PITCH)} no-repeat`
  return `
:root{--icons:${dataAddress(iconSheet())}}
:where(.iconfont){font-size:16px;font-style:normal;line-height:1}
:where(.iconfont[class*='icon-']){display:inline-flex;align-items:center;vertical-align:-.125em}
.iconfont[class*='icon-']::before{content:'';display:inline-block;flex:none;width:1em;height:1em;background:currentColor;-webkit-mask:${mask};mask:${mask}}
`
}

export function iconStyleSheet(): string {
  const rules = sources.map((source) => {
    const names = Object.keys(icons).filter((name) => icons[name] === source)
    const { x, y } = placeOf(source)
    return `${names.map((name) => `.${name}`).join(',')}{--icon:${em(-x)} ${em(-y)}}`
  })
  return base() + rules.join('\n')
}
