// Renders the drawings under pictures/, the app's own into public/static/: `npm run pictures`, or with a part of a name to draw only those.
import { mkdir, readdir, writeFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import sharp from 'sharp'
import { register } from 'tsx/esm/api'

const root = fileURLToPath(new URL('..', import.meta.url))
const sheets = join(root, 'pictures/sheets')
/** The app never shows what only the local back-end's samples need. */
const folderOf = (sheet) => (sheet === 'samples.mjs' ? 'backend/samples/pictures' : 'public/static')
const wanted = process.argv[2] ?? ''

const render = (svg) => sharp(Buffer.from(svg))

async function animation({ frames, delay }) {
  const stills = await Promise.all(frames.map((frame) => render(frame.svg).png().toBuffer()))
  return sharp(stills, { join: { animated: true } })
    .gif({ delay: frames.map(() => delay), loop: 0, effort: 10, colours: 64, dither: 0 })
    .toBuffer()
}

const still = ({ svg }) => render(svg).png({ palette: true, quality: 92, effort: 10, compressionLevel: 9 }).toBuffer()

// Some sheets use the icons' lines, which are written in TypeScript.
register()

const drawn = new Map()
for (const sheet of (await readdir(sheets)).sort()) {
  const { default: pictures } = await import(join(sheets, sheet))
  for (const [name, drawing] of Object.entries(pictures)) {
    if (drawn.has(name)) throw new Error(`${name} is drawn twice: in ${drawn.get(name)} and in ${sheet}`)
    drawn.set(name, sheet)
    if (!name.includes(wanted)) continue
    const file = join(root, folderOf(sheet), name)
    await mkdir(dirname(file), { recursive: true })
    await writeFile(file, await (drawing.frames ? animation(drawing) : still(drawing)))
  }
}
console.log(`${[...drawn.keys()].filter((name) => name.includes(wanted)).length} pictures drawn`)
