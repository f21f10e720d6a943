import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import { fileURLToPath } from 'node:url'
import pxToRem from 'postcss-pxtorem'
import Components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vitest/config'
import { localBackend } from './backend/vitePlugin.ts'
import { controlFont } from './icons/controlFont.ts'
import { iconFont } from './icons/vitePlugin.ts'
import { exampleHosts } from './scripts/exampleHosts.ts'
import { flexGaps } from './scripts/flexGaps.ts'
import { LICENCES, missingLicences } from './scripts/licences.ts'
import { earlyPageFiles } from './scripts/pageFiles.ts'
import { writePartTypes } from './scripts/sharedParts.mjs'

const port = Number(process.env.PORT || 8080)

/** The app begins with two files, and each page adds at most three: its own, what pages share, and their styles. */
const chunks = [
  { name: 'app', test: /\/index\.html$|\/routes\/login\/login\/login\.vue$/, priority: 3 },
  { name: 'pages', test: /\.css$/, priority: 2 },
  { name: 'shared', minShareCount: 2, priority: 1 },
]

/** On a small phone text shrinks with everything else, but 14 px never below 13, and notes of 12 px not at all. */
const fontSizes = {
  postcssPlugin: 'font-sizes',
  Declaration(declaration: { prop: string; value: string; parent?: { selector?: string } }) {
    if (declaration.prop !== 'font' && !declaration.prop.includes('font-size')) return
    if (lengths.selectorBlackList.some((kept) => kept.test(declaration.parent?.selector ?? ''))) return
    declaration.value = declaration.value.replace(/(?<![\w.(])(\d+(?:\.\d+)?)px\b/, (length, size) =>
      Number(size) > 12 ? `max(${Math.min(Number(size), 13)}PX, ${+(Number(size) / 37.5).toFixed(5)}rem)` : length,
    )
  },
}

const lengths = {
  rootValue: 37.5,
  // The measure itself, and what is seen before it is known.
  selectorBlackList: [/^html$/, /^\.splash/],
}

export default defineConfig({
  plugins: [
    vue(),
    { name: 'shared-parts', buildStart: writePartTypes },
    Components({ dirs: ['src/common'], resolvers: [VantResolver()], dts: false }),
    localBackend(),
    iconFont(),
    controlFont(),
    earlyPageFiles(),
    missingLicences(),
    exampleHosts(),
  ],
  resolve: {
    alias: {
      '@': fileURLToPath(new URL('./src', import.meta.url)),
      // With the bundler's own helper one lost request closes a page until the app is reloaded.
      '\0vite/preload-helper.js': fileURLToPath(new URL('./src/host/codeFiles.ts', import.meta.url)),
    },
  },
  css: {
    postcss: {
      plugins: [
        flexGaps,
        fontSizes,
        pxToRem({ ...lengths, propList: ['*', '!*font-size*', '!font'], minPixelValue: 1.01 }),
      ],
    },
  },
  // Several development servers may run side by side, each with its own cache.
  cacheDir: `node_modules/.vite/${port}`,
  server: { port, strictPort: true },
  build: {
    outDir: process.env.DIST || 'dist',
    // Older phones show a plainer app: `src/host/olderPhones.ts`.
    target: ['chrome80', 'ios14'],
    manifest: true,
    // The imported file too, not only what it needs.
    modulePreload: { resolveDependencies: (file, needed) => [...new Set([file, ...needed])] },
    license: { fileName: LICENCES },
    chunkSizeWarningLimit: 900,
    rolldownOptions: { output: { codeSplitting: { groups: chunks } } },
  },
  test: {
    include: ['tests/unit/**/*.test.ts'],
    environment: 'jsdom',
    env: { TZ: 'Asia/Shanghai' },
    // Newer versions of Node have a storage of their own, which would hide that of the page.
    execArgv: ['--no-experimental-webstorage'].filter((flag) => process.allowedNodeEnvironmentFlags.has(flag)),
    server: { deps: { inline: ['vant'] } },
  },
})
