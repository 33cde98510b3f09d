import { readdirSync, readFileSync } from 'node:fs'
import { defineConfig } from 'vitest/config'

/** A busy machine is slow, not wrong: a test with skills of its own learns them first, with all others. */
const testTimeout = 300_000

/** They put something in the place of a module, and must be its first readers. */
const REPLACING = readdirSync('service', { recursive: true, encoding: 'utf8' })
  .filter(file => file.endsWith('.test.ts'))
  .map(file => `service/${file}`)
  .filter(file => readFileSync(file, 'utf8').includes('vi.mock('))

export default defineConfig({
  test: {
    silent: 'passed-only',
    projects: [
      {
        test: {
          name: 'node',
          testTimeout,
          hookTimeout: 2 * testTimeout,
          include: ['{model,service,scripts}/**/*.test.ts'],
          exclude: REPLACING,
          // to load all modules anew takes longer than most files' tests
          isolate: false,
        },
      },
      { test: { name: 'alone', testTimeout, hookTimeout: 2 * testTimeout, include: REPLACING } },
      {
        test: {
          name: 'client',
          include: ['client/**/*.test.{ts,tsx}'],
          environment: 'jsdom',
          testTimeout,
          expect: { poll: { timeout: 10_000 } },
          setupFiles: ['client/core/patient-tests.ts', 'client/texts.ts'],
          // as in a browser; one that needs a second try is shown with it
          retry: 1,
        },
      },
    ],
  },
})
