import { expect, it } from 'vitest'
import { icons } from '../../icons/names'
import { iconStyleSheet } from '../../icons/styleSheet'

const sources = import.meta.glob<string>('/src/**/*.{ts,vue}', { query: '?raw', import: 'default', eager: true })

/** Icon classes in an element marked `iconfont`, and those that a script keeps as a text of their own. */
function iconClasses(source: string): string[] {
  const elements = source.match(/<[^<]*\biconfont\b[^<]*/g) ?? []
  const texts = source.match(/(['"`])(?:iconfont )?icon-[\w-]+\1/g) ?? []
  return [...elements, ...texts].flatMap((part) => part.match(/(?<![\w/-])icon-[\w-]+(?![\w.-])/g) ?? [])
}

it('has every icon that the app shows', () => {
  const missing = Object.entries(sources).flatMap(([file, source]) =>
    iconClasses(source)
      .filter((name) => !(name in icons))
      .map((name) => `${file}: ${name}`),
  )
  expect(missing).toEqual([])
})

it('draws each icon as a sound picture', () => {
  const sheet = iconStyleSheet()
  for (const name of Object.keys(icons)) {
    const address = sheet.match(new RegExp(`\\.${name}[,{][^}]*url\\("data:image/svg\\+xml,([^"]+)"`))?.[1] ?? ''
    const picture = new DOMParser().parseFromString(decodeURIComponent(address), 'image/svg+xml')
    expect(picture.querySelector('parsererror'), name).toBeNull()
    const lines = [...picture.querySelectorAll('path')].map((path) => path.getAttribute('d')).join('')
    expect(lines, name).toMatch(/^[MmLlHhVvCcSsQqTtAaZz\d\s.,-]+$/)
  }
})
