import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/chromium.mjs'

// Each worker keeps its window and empties it between journeys; a new one costs more than most journeys.
process.env.PW_TEST_REUSE_CONTEXT ??= '1'

export default defineConfig({
  testDir: 'tests/journeys',
  testMatch: '**/*.test.ts',
  outputDir: `${process.env.DIST || 'dist'}-results`,
  fullyParallel: true,
  workers: '75%',
  // Long enough for a machine that is busy with other work; a good journey never waits for it.
  timeout: 60_000,
  expect: { timeout: 15_000 },
  // Where a change is judged, one missed beat of a busy machine is no fault; a fault fails twice.
  retries: process.env.CI ? 1 : 0,
  reporter: 'list',
  use: {
    browserName: 'chromium',
    viewport: { width: 375, height: 812 },
    deviceScaleFactor: 2,
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    actionTimeout: 15_000,
    // A page that still slides in is missed by a tap inside its frames.
    contextOptions: { reducedMotion: 'reduce' },
    screenshot: 'only-on-failure',
    launchOptions: { executablePath: findChromium(), args: ['--disable-dev-shm-usage'] },
  },
})
