/*
 * Runs real programs through `runTool`: shell signs in an argument come out unchanged, an unknown
 * program rejects with code 127, and endless doubling of a text hits the memory limit.
 */
import { expect, test } from 'vitest'
import { runTool } from './run-tool'

const LIMITS = { timeout: 30_000, maxBuffer: 1000 }

test('a program gets its arguments as they are, and no more memory than there is for it', async () => {
  expect(await runTool('printf', ['%s', '$(id) "; *'], LIMITS)).toBe('$(id) "; *')
  await expect(runTool('no-such-program', [], LIMITS)).rejects.toMatchObject({ code: 127 })
  const fills = 'BEGIN { text = "x"; while (length(text) < 2e9) text = text text }'
  await expect(runTool('awk', [fills], LIMITS)).rejects.toThrow(/memory/)
})
