import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { describe, expect, it } from 'vitest'

const root = join(import.meta.dirname, '../..')
const filesBelow = (folder: string) =>
  readdirSync(join(root, folder), { recursive: true, encoding: 'utf8' }).map((file) => file.replaceAll('\\', '/'))

const pictures = filesBelow('public/static')
const literal = (part: string) => part.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')

/** A name may be put together in the code: `${…}` stands for any text within one folder. */
function isThere(name: string) {
  const [path] = name.split('?')
  const pattern = new RegExp(
    `^${path!
      .split(/\$\{[^}]*\}/)
      .map(literal)
      .join('[^/]+')}$`,
  )
  return pictures.some((picture) => pattern.test(picture))
}

const named = (source: string) =>
  [...source.matchAll(/static\/((?:\$\{[^}]*\}|[\w./-])+\.(?:png|gif|jpe?g|svg|webp))/g)].map(([, name]) => name!)

/** Constant tables name files alone; the folder is put before them where they are used. */
const listed = (file: string, source: string) =>
  file.startsWith('utils/') || /static\/\$\{/.test(source)
    ? [...source.matchAll(/['"`]([\w-][\w./-]*\.(?:png|gif))['"`]/g)]
        .map(([, name]) => name!)
        .filter((name) => !name.startsWith('static/'))
    : []
const isListed = (name: string) => pictures.some((picture) => picture === name || picture.endsWith(`/${name}`))

describe('pictures', () => {
  it('finds names in code, also those put together', () => {
    const code = "img('/static/logo.png') + `${root}/static/gender/${age}.png` + url(/static/none/${fdi}-sel.png)"
    expect(named(code).map((name) => [name, isThere(name)])).toEqual([
      ['logo.png', true],
      ['gender/${age}.png', true],
      ['none/${fdi}-sel.png', false],
    ])
  })

  it('supplies every picture that the app names', () => {
    const missing = filesBelow('src')
      .filter((file) => /\.(ts|vue|css)$/.test(file))
      .flatMap((file) => {
        const source = readFileSync(join(root, 'src', file), 'utf8')
        const unknown = [
          ...named(source).filter((name) => !isThere(name)),
          ...listed(file, source).filter((name) => !isListed(name)),
        ]
        return unknown.map((name) => `${file}: ${name}`)
      })
    expect(missing).toEqual([])
  })
})
