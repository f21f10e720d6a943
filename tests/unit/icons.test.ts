import { expect, it } from 'vitest'
import { icons } from '../../icons/names'
import { iconSheet } from '../../icons/styleSheet'

const sources = import.meta.glob<string>('/src/**/*.{ts,vue}', { query: '?raw', import: 'default', eager: true })

/** Icon classes of elements marked `iconfont`, and those that a script keeps as a text of their own. */
function iconClasses(source: string): string[] {
  const code = source.replace(/<style[^]*?<\/style>/g, '')
  const [script = code] = code.match(/<script[^]*?<\/script>/) ?? []
  const elements = code.match(/<[^<]*\biconfont\b[^<]*/g) ?? []
  const texts = script.match(/(['"`])(?:iconfont )?icon-[\w-]+\1/g) ?? []
  return [...new Set([...elements, ...texts].flatMap((part) => part.match(/(?<![\w/-])icon-[\w-]+(?![\w.-])/g) ?? []))]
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
  const sheet = new DOMParser().parseFromString(iconSheet(), 'image/svg+xml')
  expect(sheet.querySelector('parsererror')).toBeNull()
  const drawn = [...sheet.documentElement.children]
  expect(drawn).toHaveLength(new Set(Object.values(icons)).size)
  for (const icon of drawn) {
    const lines = [...icon.querySelectorAll('path')].map((path) => path.getAttribute('d')).join('')
    expect(lines, icon.outerHTML).toMatch(/^[MmLlHhVvCcSsQqTtAaZz\d\s.,-]+$/)
  }
})
