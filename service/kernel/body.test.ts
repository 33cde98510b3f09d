import type { IncomingMessage } from 'node:http'
import { Readable } from 'node:stream'
import { expect, test } from 'vitest'
import { takeCall, wholeCall } from './body'

const from = (pieces: Iterable<Buffer> | AsyncIterable<Buffer>) =>
  takeCall(Readable.from(pieces) as IncomingMessage, '203.0.113.7', async () => {})

test('many large calls at once from one address are refused, until some of them are through', async () => {
  const large = Buffer.alloc(30_000_000)
  large.write('{ "t": "", "fn": "x" no more of it can be read')
  const ends: (() => void)[] = []
  const slow = (body: Buffer = large) => send(() => new Promise<void>(resolve => ends.push(resolve)), body)
  const send = (end = async () => {}, body: Buffer = large) =>
    from(
      (async function* () {
        yield body
        await end()
      })(),
    )
  const first = Array.from({ length: 8 }, () => slow())
  await expect(send()).rejects.toMatchObject({ code: 'wait' })
  first.push(slow(large.subarray(0, 256 * 1024 * 1024 - 8 * large.length)))
  expect(await send(undefined, Buffer.from('{"fn":"versions"}'))).toMatchObject({ fn: 'versions' })
  for (const end of ends) end()
  await Promise.allSettled(first)
  const sent = await send()
  expect(() => wholeCall(sent)).toThrow("can't be read")
})

test('a large call is the one that was let in, whatever else it says', async () => {
  const begun = '{"t":"1.mine","fn":"join.upload","args":["1.key"'
  const whole = async (rest: string) =>
    wholeCall(await from([Buffer.from(`${begun},"${'A'.repeat(20_000)}"]${rest}}`)]))
  expect(await whole(',"as":"lipi"')).toMatchObject({
    t: '1.mine',
    args: ['1.key', 'A'.repeat(20_000)],
    as: 'lipi',
  })
  for (const other of ['"t":"1.theirs"', '"fn":"people.remove"', '"args":["1.other"]'])
    await expect(whole(`,${other}`)).rejects.toThrow("can't be read")
})
