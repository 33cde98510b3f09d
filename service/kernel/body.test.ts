import type { IncomingMessage } from 'node:http'
import { Readable } from 'node:stream'
import { afterEach, expect, test, vi } from 'vitest'
import { takeCall, wholeCall } from './body'

afterEach(() => void vi.useRealTimers())

const from = (sent: Readable, company = 1) =>
  takeCall(sent as IncomingMessage, '203.0.113.7', async () => company)

test('a company has only so much coming in at once, others on its network have room, and who stalls gives theirs back', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const large = Buffer.alloc(30_000_000)
  large.write('{ "t": "", "fn": "x" no more of it can be read')
  const stalled = () => {
    const sent = new Readable({ read() {} })
    sent.push(large)
    return from(sent).catch(error => error.code)
  }
  const first = Array.from({ length: 17 }, stalled)
  await new Promise(resolve => setImmediate(resolve))
  await expect(from(Readable.from([large]))).rejects.toMatchObject({ code: 'wait' })
  expect(await from(Readable.from([Buffer.from('{"fn":"versions"}')]))).toMatchObject({ fn: 'versions' })
  const sent = await from(Readable.from([large]), 2)
  expect(() => wholeCall(sent)).toThrow("can't be read")

  await vi.advanceTimersByTimeAsync(20_000)
  await Promise.all(first)
  await from(Readable.from([large]))
})

test('a large call is the one that was let in, whatever else it says', async () => {
  const begun = '{"t":"1.mine","fn":"join.upload","args":["1.key"'
  const whole = async (rest: string) =>
    wholeCall(await from(Readable.from([Buffer.from(`${begun},"${'A'.repeat(20_000)}"]${rest}}`)])))
  expect(await whole(',"as":"lipi"')).toMatchObject({
    t: '1.mine',
    args: ['1.key', 'A'.repeat(20_000)],
    as: 'lipi',
  })
  for (const other of ['"t":"1.theirs"', '"fn":"people.remove"', '"args":["1.other"]'])
    await expect(whole(`,${other}`)).rejects.toThrow("can't be read")
})
