import { defineConfig } from '@playwright/test'

const port = Number(process.env.E2E_PORT ?? 8471)

/** Browser tests against the built client and a real service with a fresh sample company. */
export default defineConfig({
  testDir: 'e2e',
  testMatch: '*.test.ts',
  outputDir: 'dist/browser-tests',
  fullyParallel: true,
  workers: 4,
  reporter: [['list'], ['json']],
  use: {
    baseURL: `http://localhost:${port}`,
    launchOptions: { executablePath: process.env.CHROMIUM || undefined },
    trace: 'retain-on-failure',
  },
  webServer: {
    command: 'node e2e/serve.mjs',
    url: `http://localhost:${port}/health`,
    env: { PORT: String(port), VKX_DATA: `dist/e2e-${port}` },
    stdout: 'ignore',
  },
})
