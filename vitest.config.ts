import { defineConfig } from 'vitest/config'

export default defineConfig({
  test: {
    silent: 'passed-only',
    projects: [
      { test: { name: 'node', include: ['{model,service,scripts}/**/*.test.ts'] } },
      { test: { name: 'client', include: ['client/**/*.test.{ts,tsx}'], environment: 'jsdom' } },
    ],
  },
})
