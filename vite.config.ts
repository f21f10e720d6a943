import { fileURLToPath } from 'node:url'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import pxToRem from 'postcss-pxtorem'
import Components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vitest/config'
import { localBackend } from './backend/vitePlugin.ts'
import { controlFont } from './icons/controlFont.ts'
import { iconFont } from './icons/vitePlugin.ts'
import { writePartTypes } from './scripts/sharedParts.mjs'

const port = Number(process.env.PORT || 8080)

export default defineConfig({
  plugins: [
    vue(),
    { name: 'shared-parts', buildStart: writePartTypes },
    Components({ dirs: ['src/common'], resolvers: [VantResolver()], dts: false }),
    localBackend(),
    iconFont(),
    controlFont(),
  ],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  css: {
    postcss: { plugins: [pxToRem({ rootValue: 37.5, propList: ['*'], minPixelValue: 1.01 })] },
  },
  // Several development servers may run side by side, each with its own cache.
  cacheDir: `node_modules/.vite/${port}`,
  server: { port, strictPort: true },
  build: { outDir: process.env.DIST || 'dist', target: 'es2022', manifest: true, chunkSizeWarningLimit: 900 },
  test: {
    include: ['tests/unit/**/*.test.ts'],
    environment: 'jsdom',
    env: { TZ: 'Asia/Shanghai' },
    server: { deps: { inline: ['vant'] } },
  },
})
