import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/prepare.mjs'

export default defineConfig({
  testDir: 'tests',
  outputDir: 'test-results',
  fullyParallel: true,
  workers: '75%',
  // Only for what hangs: the longest roads go through ten pages of three people.
  timeout: 300_000,
  expect: { timeout: 30_000 },
  reporter: 'list',
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    // During a slide there are two pages to find things on.
    contextOptions: { reducedMotion: 'reduce' },
    // Its requests pass by what a test does to the network; the road that is about it lets it in.
    serviceWorkers: 'block',
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    launchOptions: { executablePath: findChromium() },
  },
})
