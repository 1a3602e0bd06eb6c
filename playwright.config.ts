import { defineConfig } from '@playwright/test'

const port = Number(process.env.ROADS_PORT ?? 8099)

export default defineConfig({
  testDir: 'tests',
  outputDir: 'test-results',
  fullyParallel: true,
  workers: 4,
  timeout: 60_000,
  expect: { timeout: 10_000 },
  reporter: 'list',
  use: {
    baseURL: `http://localhost:${port}`,
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    launchOptions: { executablePath: process.env.CHROMIUM || '/usr/bin/chromium' },
  },
  webServer: {
    command: 'npx tsx mall/start.ts',
    env: { PORT: String(port) },
    url: `http://localhost:${port}/api/bottom/getBottomList`,
    reuseExistingServer: false,
  },
})
