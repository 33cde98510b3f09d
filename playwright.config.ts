import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/find-chromium.mjs'

const port = Number(process.env.E2E_PORT ?? 8471)

/** Browser tests against the built client and a real service with a fresh sample company. */
export default defineConfig({
  testDir: 'e2e',
  testMatch: '*.test.ts',
  outputDir: 'dist/browser-tests',
  fullyParallel: true,
  workers: 4,
  // one that needs a second try is shown as flaky
  retries: 1,
  timeout: 180_000,
  expect: { timeout: 15_000 },
  reporter: process.env.PLAYWRIGHT_JSON_OUTPUT_NAME ? [['list'], ['json']] : 'list',
  use: {
    baseURL: `http://localhost:${port}`,
    launchOptions: { executablePath: findChromium() },
    trace: 'retain-on-failure',
  },
  webServer: {
    command: 'node e2e/serve.mjs',
    url: `http://localhost:${port}/health`,
    env: { PORT: String(port), VKX_DATA: `dist/e2e-${port}` },
    stdout: 'ignore',
  },
})
