import type { IncomingMessage } from 'node:http'
import { expect, test } from 'vitest'
import { readJson } from './body'

test('many large calls at once from one address are refused, until some of them are through', async () => {
  const large = Buffer.alloc(30_000_000)
  large.write('{ "t": "", "fn": "x" no more of it can be read')
  const ends: (() => void)[] = []
  const slow = () => send(() => new Promise<void>(resolve => ends.push(resolve)))
  const send = (end = async () => {}) =>
    readJson(
      (async function* () {
        yield large
        await end()
      })() as unknown as IncomingMessage,
      '203.0.113.7',
      async () => {},
    )
  const first = Array.from({ length: 8 }, slow)
  await expect(send()).rejects.toMatchObject({ code: 'wait' })
  for (const end of ends) end()
  await Promise.allSettled(first)
  await expect(send()).rejects.toThrow("can't be read")
})
