import type { IncomingMessage } from 'node:http'
import { expect, test } from 'vitest'
import { readJson } from './body'

test('many large calls at once from one address are refused, until some of them are through', async () => {
  const large = Buffer.alloc(30_000_000)
  large.write('{ "t": "", "fn": "x" no more of it can be read')
  const ends: (() => void)[] = []
  const slow = (body: Buffer = large) => send(() => new Promise<void>(resolve => ends.push(resolve)), body)
  const send = (end = async () => {}, body: Buffer = large) =>
    readJson(
      (async function* () {
        yield body
        await end()
      })() as unknown as IncomingMessage,
      '203.0.113.7',
      async () => {},
    )
  const first = Array.from({ length: 8 }, () => slow())
  await expect(send()).rejects.toMatchObject({ code: 'wait' })
  first.push(slow(large.subarray(0, 256 * 1024 * 1024 - 8 * large.length)))
  expect(await send(undefined, Buffer.from('{"fn":"versions"}'))).toEqual({ fn: 'versions' })
  for (const end of ends) end()
  await Promise.allSettled(first)
  await expect(send()).rejects.toThrow("can't be read")
})
