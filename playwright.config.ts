import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/prepare.mjs'

export default defineConfig({
  testDir: 'tests',
  outputDir: 'test-results',
  fullyParallel: true,
  workers: '75%',
  // Only for what hangs: the longest roads go through ten pages of three people.
  timeout: 600_000,
  expect: { timeout: 30_000, toPass: { intervals: [100] } },
  reporter: 'list',
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    // What has gone can't be tapped any more, however long a road waits.
    actionTimeout: 60_000,
    isMobile: true,
    // While one page slides over another, both are there, and a search would find things twice.
    contextOptions: { reducedMotion: 'reduce' },
    // A service worker's requests would escape what tests do to the network. ownFiles.spec.ts allows it.
    serviceWorkers: 'block',
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    launchOptions: { executablePath: findChromium() },
  },
})
