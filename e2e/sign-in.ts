/*
 * Adds a signIn fixture to Playwright's test: it runs the built command line to get a person's
 * link, takes the key out of it and opens the wanted path with that key.
 */
import { execFileSync } from 'node:child_process'
import { test as base, type Page } from '@playwright/test'

export { expect } from '@playwright/test'

interface SignedIn {
  /** Opens the app as somebody of the sample company, by the first part of their address. */
  signIn(who?: string, path?: string, on?: Page): Promise<void>
}

export const test = base.extend<SignedIn>({
  signIn: async ({ page, baseURL }, use) => {
    await use(async (who = 'ayesha', path = '/', on = page) => {
      const { port } = new URL(baseURL ?? '')
      // The port also picks the data folder, so port 4000 means dist/e2e-4000.
      const env = { ...process.env, PORT: port, VKX_DATA: `dist/e2e-${port}` }
      const link = execFileSync('node', ['dist/service/cli.js', 'link', `${who}@padma.example`], {
        env,
        encoding: 'utf8',
      })
      const key = new URL(link.trim()).searchParams.get('k') ?? ''
      await on.goto(`${path}${path.includes('?') ? '&' : '?'}k=${key}`)
    })
  },
})
