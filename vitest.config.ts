import { defineConfig } from 'vitest/config'

/** A busy machine is slow, not wrong. */
const testTimeout = 60_000

export default defineConfig({
  test: {
    silent: 'passed-only',
    projects: [
      {
        test: {
          name: 'node',
          testTimeout,
          hookTimeout: testTimeout,
          include: ['{model,service,scripts}/**/*.test.ts'],
        },
      },
      {
        test: {
          name: 'client',
          include: ['client/**/*.test.{ts,tsx}'],
          environment: 'jsdom',
          testTimeout,
          setupFiles: 'client/core/patient-tests.ts',
          // as in a browser; one that needs a second try is shown with it
          retry: 1,
        },
      },
    ],
  },
})
