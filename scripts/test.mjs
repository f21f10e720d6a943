// Every check of the repository, from a fresh clone on. The last line sums up the tests.
import { execFileSync, spawn } from 'node:child_process'
import { existsSync, mkdtempSync, readFileSync, readdirSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { gzipSync } from 'node:zlib'
import { findChromium } from './chromium.mjs'
import { installPackages, run } from './install.mjs'

process.chdir(fileURLToPath(new URL('..', import.meta.url)))

const dist = process.env.DIST || 'dist'
const reports = mkdtempSync(join(tmpdir(), 'reports-'))
const unitReport = join(reports, 'unit.json')
const journeyReport = join(reports, 'journeys.json')

const tool = (file, args, env) => run(process.execPath, [`node_modules/${file}`, ...args], env)

/** Runs one of several checks that go side by side; what it prints comes in one piece. */
function check(name, ...args) {
  const start = Date.now()
  const child = spawn(process.execPath, args)
  let output = ''
  child.stdout.on('data', (text) => (output += text))
  child.stderr.on('data', (text) => (output += text))
  return new Promise((resolve) => {
    child.on('close', (code) => {
      console.log(`${output}  ${name}${code ? ' failed' : ''}: ${((Date.now() - start) / 1000).toFixed(1)} s`)
      resolve(code ?? 1)
    })
  })
}

let listsAreFresh = false

/** Installs a package of the system where this user may; says whether it is there now. */
function installFromSystem(...names) {
  if (process.getuid?.() !== 0 || !existsSync('/usr/bin/apt-get')) return false
  const quiet = { DEBIAN_FRONTEND: 'noninteractive' }
  if (!listsAreFresh) run('apt-get', ['update', '-qq'], quiet)
  listsAreFresh = true
  return names.some((name) => run('apt-get', ['install', '-y', '-qq', '--no-install-recommends', name], quiet) === 0)
}

function installBrowser() {
  if (findChromium() || installFromSystem('chromium-headless-shell', 'chromium')) return 0
  return tool('playwright/cli.js', ['install', 'chromium'])
}

/** Without a Chinese font the pages still work, but their measures and pictures are off. */
function installFont() {
  let fonts = ''
  try {
    fonts = execFileSync('fc-list', [':lang=zh'], { encoding: 'utf8', stdio: ['ignore', 'pipe', 'ignore'] })
  } catch {
    // No font tool, so no fonts to speak of.
  }
  if (!fonts.trim() && !installFromSystem('fonts-noto-cjk', 'fonts-wqy-zenhei')) {
    console.warn('No Chinese font found: install one for true pictures of the pages.')
  }
  return 0
}

/** What a phone loads before it can show the sign-in page, which is a part of the app's own files. */
function printFirstScreen() {
  const manifest = JSON.parse(readFileSync(join(dist, '.vite/manifest.json'), 'utf8'))
  const { file, css } = manifest['index.html']
  const size = (name) => gzipSync(readFileSync(join(dist, name))).length / 1000
  const [script, style] = [size(file), size(css[0])]
  console.log(
    `First screen, compressed: ${(script + style).toFixed(1)} kB (script ${script.toFixed(1)}, style ${style.toFixed(1)}; at most 120)`,
  )
  return 0
}

/** What `src/host/olderPhones.ts` brings, and what libraries use only where it is there. */
const KNOWN = [
  ...['ArrayPrototypeAt', 'ArrayFindLast', 'ArrayFindLastIndex', 'ArrayWith'],
  ...['ArrayToSorted', 'ArrayToReversed', 'ArrayToSpliced', 'ObjectHasOwn', 'StringReplaceAll', 'SymbolDispose'],
]

/** Phones that clinics carry must be able to run what was built. */
function checkOlderPhones() {
  const scripts = readdirSync(join(dist, 'assets')).filter((name) => name.endsWith('.js'))
  const broken = scripts.filter((name) => /\(\?<[=!]/.test(readFileSync(join(dist, 'assets', name), 'utf8')))
  if (broken.length) {
    console.error(`Some iPhones cannot read regular expressions that look behind, as in ${broken.join(', ')}`)
    return 1
  }
  return tool('es-check/lib/cli/index.js', [
    ...['checkBrowser', `${dist}/assets/*.js`, '--module', '--checkFeatures'],
    ...['--browserslistQuery=chrome 88, ios_saf 15', `--ignore=${KNOWN}`],
  ])
}

function readReport(file) {
  return existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : undefined
}

function countTests() {
  const unit = readReport(unitReport)
  const journeys = readReport(journeyReport)
  // A file that cannot be loaded has no tests to count, and is a failure all the same.
  const brokenFiles = (unit?.testResults ?? []).filter(
    ({ status, assertionResults }) => status === 'failed' && !assertionResults.some((test) => test.status === 'failed'),
  )
  const { expected = 0, flaky = 0, unexpected = 0 } = journeys?.stats ?? {}
  return {
    passed: (unit?.numPassedTests ?? 0) + expected + flaky,
    failed: (unit?.numFailedTests ?? 0) + brokenFiles.length + unexpected + (journeys?.errors?.length ?? 0),
  }
}

const steps = {
  packages: installPackages,
  browser: installBrowser,
  font: installFont,
  build: () => tool('vite/bin/vite.js', ['build', '--bypass-lock', '--mode', 'development', '--logLevel', 'warn']),
  size: printFirstScreen,
  'older phones': checkOlderPhones,
  'format, lint and types': async () => {
    const codes = await Promise.all([
      check('format', 'node_modules/prettier/bin/prettier.cjs', '--check', '--log-level', 'warn', '.'),
      check('lint', 'node_modules/eslint/bin/eslint.js', '.', '--max-warnings', '0', '--concurrency', 'auto'),
      check('types', 'scripts/types.mjs'),
    ])
    return Math.max(...codes)
  },
  'unit tests': () =>
    tool('vitest/vitest.mjs', [
      'run',
      // A busy machine takes long to load the control kit.
      '--testTimeout=60000',
      '--hookTimeout=60000',
      '--reporter=default',
      '--reporter=json',
      `--outputFile.json=${unitReport}`,
    ]),
  journeys: () =>
    tool('@playwright/test/cli.js', ['test', '--pass-with-no-tests', '--reporter=list,json'], {
      PLAYWRIGHT_JSON_OUTPUT_FILE: journeyReport,
    }),
}

let failed = 0
for (const [name, step] of Object.entries(steps)) {
  const start = Date.now()
  console.log(`\n— ${name}`)
  try {
    failed = await step()
  } catch (error) {
    console.error(error)
    failed = 1
  }
  if (failed) {
    console.error(`\n${name} failed`)
    break
  }
  console.log(`  ${((Date.now() - start) / 1000).toFixed(1)} s`)
}

const { passed, failed: failures } = countTests()
rmSync(reports, { recursive: true })
console.log(`\n${passed} passed, ${failures} failed`)
process.exitCode = failed
